/*
 * Turns a loosely typed answer into a table of names by months, with totals both ways. The rows of
 * the answer are first brought to one shape and filtered against its names and months; every
 * figure is then summed from that one filtered list, which is why row totals, footers and grand
 * total agree. Columns and row cells meet through shared keys, and pivotCells lays a row out under
 * them.
 */
import { textOf } from '@/core/answers';
import { formatAmount, formatQty, sumDecimals, toNumber } from '@/core/decimal';
import { isRecord, recordOf } from '@/core/json';
import { monthNames } from '@/shared/report/formats';
import type { ReportColumn } from '@/shared/report/table/grid-rows';
import type { HubFilterState } from './hub-filters';

/** Monthly figures of categories, products or parties: a row for each of them, a column for each month. */
export interface MonthlyPivot {
  bannerTitle: string;
  columns: readonly ReportColumn[];
  rows: readonly PivotRow[];
  grandTotalDisplay: string;
}

export interface PivotRow {
  name: string;
  /**
   * One entry for each month column, in the same order, even where the row has no figures.
   */
  months: readonly PivotMonth[];
  totalDisplay: string;
}

export interface PivotMonth {
  /** The column of the table. */
  key: string;
  label: string;
  /**
   * Formatted text; in a comparison it holds two figures, such as "5.00 / 3.00".
   */
  display: string;
  /** Of orders and invoices together. */
  sum: number;
}

const groupings = {
  CATEGORYWISE: { idField: 'category_id', title: 'Category Wise', entityTitle: 'Category Name' },
  ITEMWISE: { idField: 'item_id', title: 'Product Wise', entityTitle: 'Product Name' },
  PARTYWISE: { idField: 'party_id', title: 'Party Wise', entityTitle: 'Party Name' },
} as const;

export function groupingOf(name: string) {
  const known = new Map<string, (typeof groupings)[keyof typeof groupings]>(
    Object.entries(groupings),
  );
  // Case does not matter: 'partywise' finds PARTYWISE. An unknown name falls back to categories.
  return known.get(name.toUpperCase()) ?? groupings.CATEGORYWISE;
}

const summaries = new Map([
  ['qty', 'Qty. Summary'],
  ['net_amount', 'Net Amount Summary'],
]);

interface PivotValue {
  entity: string;
  month: string;
  value: number;
  /**
   * True where the report type contains "Ord" in exactly this case: 'SOrd' is an order, 'Sale' is
   * not.
   */
  isOrder: boolean;
}

/** The answer tells how it is grouped and summed up; where it does not, it is as it was asked for. */
export function buildMonthlyPivot(
  data: unknown,
  asked: Pick<HubFilterState, 'report_category' | 'column_name'>,
): MonthlyPivot {
  const answer = recordOf(data);
  const { idField, title, entityTitle } = groupingOf(
    textOf(answer.report_category) || asked.report_category,
  );
  // Picks both the banner words and the number format. A name that summaries lacks, such as
  // 'taxable_amount', gets the taxable amount title and the amount format.
  const summary = textOf(answer.column_name) || asked.column_name;
  const isCompared = textOf(answer.voucher).toLowerCase() === 'order_vs_invoice';

  // A repeated month would give two columns with the same key, so the set keeps the first of each,
  // in the order of the answer.
  const months = [...new Set(listOf(answer.months).map(textOf))];
  const names = recordOf(answer.names);
  // The id comes from the field of the grouping, then entity_id, then id; only null or undefined
  // moves on to the next. Ids become text because the keys of names are text. Object.hasOwn keeps
  // inherited keys such as 'constructor' from passing as names.
  const values = listOf(answer.rows)
    .filter(isRecord)
    .map(
      (row): PivotValue => ({
        entity: textOf(row[idField] ?? row.entity_id ?? row.id),
        month: textOf(row.month),
        value: toNumber(row.column_value ?? row.value),
        isOrder: textOf(row.report_type).includes('Ord'),
      }),
    )
    // A month without a column would make the grand total differ from the sum of the rows.
    .filter(({ entity, month }) => Object.hasOwn(names, entity) && months.includes(month));

  const written = summary === 'qty' ? formatQty : formatAmount;
  // The empty default serves months without values, which then show a zero figure. Without a
  // comparison, orders and invoices add up: 5 and 3 show as 8.00.
  const display = (some: readonly PivotValue[] = []) => {
    if (!isCompared) return written(sumOf(some));
    // The order of true and false puts orders on the left and invoices on the right.
    const [orders, invoices] = [true, false].map((isOrder) =>
      written(sumOf(some.filter((each) => each.isOrder === isOrder))),
    );
    return `${orders} / ${invoices}`;
  };

  const ofEntity = groupedBy(values, ({ entity }) => entity);
  const ofMonth = groupedBy(values, ({ month }) => month);
  // The prefix keeps a month's key from ever equaling entity_name or row_total.
  const keyOf = (month: string) => `m_${month}`;
  const grandTotalDisplay = display(values);
  return {
    bannerTitle: `${title} ${summaries.get(summary) ?? 'Taxable Amount Summary'}`,
    grandTotalDisplay,
    columns: [
      { key: 'entity_name', title: entityTitle, footer: 'Total' },
      ...months.map((month) => ({
        key: keyOf(month),
        title: shortMonthLabel(month),
        numeric: true,
        footer: display(ofMonth.get(month)),
      })),
      { key: 'row_total', title: 'Total', numeric: true, footer: grandTotalDisplay },
    ],
    rows: Object.entries(names).map(([id, name]) => {
      // Rows follow names, not values, so a name without any values still gets a row of zeros.
      const own = ofEntity.get(id) ?? [];
      const ownMonths = groupedBy(own, ({ month }) => month);
      return {
        name: textOf(name) || `#${id}`,
        months: months.map((month) => ({
          key: keyOf(month),
          label: shortMonthLabel(month),
          display: display(ownMonths.get(month)),
          sum: sumOf(ownMonths.get(month)),
        })),
        totalDisplay: display(own),
      };
    }),
  };
}

/** A row as the table shows it. */
export function pivotCells({ name, months, totalDisplay }: PivotRow): Record<string, string> {
  return {
    entity_name: name,
    ...Object.fromEntries(months.map(({ key, display }) => [key, display])),
    row_total: totalDisplay,
  };
}

function listOf(value: unknown): readonly unknown[] {
  return Array.isArray(value) ? value : [];
}

/**
 * Takes undefined as an empty list, as a month missing from a group map is passed in directly.
 */
function sumOf(values: readonly PivotValue[] = []): number {
  return sumDecimals(values.map(({ value }) => value));
}

function groupedBy(values: readonly PivotValue[], keyOf: (value: PivotValue) => string) {
  const groups = new Map<string, PivotValue[]>();
  for (const value of values) {
    const key = keyOf(value);
    const group = groups.get(key);
    if (group) group.push(value);
    else groups.set(key, [value]);
  }
  return groups;
}

/** 2026-04 as "Apr - 2026". */
export function shortMonthLabel(text: string): string {
  // Text of another shape leaves year undefined and is returned unchanged.
  const [, year, month = ''] = /^(\d{4})-(\d{2})$/.exec(text) ?? [];
  // For '04' the index is 3, which gives "Apr"; '13' has no name, so the digits stay: "13 - 2026".
  return year ? `${monthNames[Number(month) - 1]?.slice(0, 3) ?? month} - ${year}` : text;
}
