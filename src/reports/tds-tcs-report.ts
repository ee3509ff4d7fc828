/*
 * Describes two tax reports that share their filters, columns and cards and differ in wording and
 * in the choice of a form. The filters go to the service as a query, and the rows of its answer
 * are written into text cells by one list of columns, which depends on kind and view. Table, cells
 * and cards draw on that same list, so a column is changed in one place. Footers and badges are
 * summed from the rows shown, while the period comes from the answer or, failing that, from the
 * quarters kept in the filters.
 */
import { firstFilled, recordsIn, textOf } from '@/core/answers';
import type { QueryParams } from '@/core/api-types';
import { formatDate } from '@/core/dates';
import { normalizeDecimal, sumDecimals } from '@/core/decimal';
import { type JsonRecord, recordOf } from '@/core/json';
import type { Field } from '@/shared/form/fields';
import { fetchTdsQuarters, type ReportAnswer, readReport } from '@/shared/report/fetchers';
import { formatIndianNumber, formatInr } from '@/shared/report/formats';
import { reportScreenOfKind } from '@/shared/report/ReportScreen';
import type { LoadedReport } from '@/shared/report/report-answer';
import type { ReportDescription } from '@/shared/report/report-description';
import type { Figure, ReportCard } from '@/shared/report/report-rows';
import {
  currentQuarter,
  quartersIn,
  type TdsQuarter,
  type TdsQuarterTable,
  tdsQuarterKeys,
} from '@/shared/tds-quarters';

/** Tax that was deducted or collected in a quarter, by challan or by the parties that it concerns. */

type TaxKind = 'tds' | 'tcs';

/**
 * The words in which the two kinds differ. The keys also become part of the request path and of
 * the table's id.
 */
const kinds = {
  tds: {
    title: 'TDS Report',
    section: 'Section Code',
    partyView: 'Annex-I Deductee Details',
    sought: 'Section',
  },
  tcs: {
    title: 'TCS Report',
    section: 'Collection Code',
    partyView: 'Annex-I Party Details',
    sought: 'Collection Code',
  },
} as const;

export interface TaxReportFilters {
  quarter: string;
  view: 'challan' | 'party';
  /** The return that is filed; there is but one for collected tax. */
  report_name: '26Q' | '92B';
  /** As they were known when the report opened. */
  quarters: TdsQuarterTable;
}

/**
 * The key names the cell, whichever name the value was sent under. The type decides how a value is
 * written and whether the column gets a total; without one the text is shown as it came.
 */
interface TaxColumn {
  key: string;
  title: string;
  /** Another name under which it is sent. */
  alias?: string;
  type?: 'amount' | 'rate' | 'date';
}

/**
 * Both views open with the challan number and section. The footer with the count of rows hangs on
 * the key chl_no, so a view without that column would lose its count.
 */
function columnsOf(kind: TaxKind, view: TaxReportFilters['view']): readonly TaxColumn[] {
  const challan: TaxColumn[] = [
    { key: 'chl_no', title: 'CHL. No.', alias: 'challan_no' },
    { key: 'section_code', title: kinds[kind].section, alias: 'section' },
  ];
  const tax: TaxColumn = { key: 'tax_amount', title: 'Tax Amount', type: 'amount' };
  if (view === 'party') {
    return [
      ...challan,
      { key: 'party_code', title: 'Party Code' },
      { key: 'party_name', title: 'Party Name' },
      { key: 'pan_no', title: 'PAN No.' },
      { key: 'vou_date', title: 'Vou. Date', alias: 'trans_date', type: 'date' },
      { key: 'vou_amount', title: 'Vou. Amount', type: 'amount' },
      { key: 'taxable_amount', title: 'Taxable Amount', type: 'amount' },
      { key: 'tax_per', title: 'Tax Rate', type: 'rate' },
      tax,
    ];
  }
  return [
    ...challan,
    tax,
    { key: 'interest_amount', title: 'Interest Amount', type: 'amount' },
    { key: 'total_tax_amount', title: 'Total Tax Deposited', type: 'amount' },
    { key: 'bank_vou_no', title: 'Bank Vou. No.' },
    { key: 'brs_code', title: 'BRS Code' },
    { key: 'chl_date', title: 'CHL Date', alias: 'challan_date', type: 'date' },
  ];
}

const formField: Field<TaxReportFilters> = {
  kind: 'choice',
  key: 'report_name',
  label: 'Form / Report Name',
  options: [
    { value: '26Q', label: '26Q (Non-Salary)' },
    { value: '92B', label: '92B (Salary)' },
  ],
};

/** Without the currency sign. A text that is more than a number counts as 0. */
function formatPlainAmount(value: unknown): string {
  return formatIndianNumber(normalizeDecimal(value));
}

/**
 * Looks under the key first and then under the alias. A missing amount becomes 0.00, but a missing
 * rate becomes '-', since 0.00% would claim a rate that nobody sent. A rate of 5 is written as
 * 5.00%.
 */
function written(row: JsonRecord, { key, alias = key, type }: TaxColumn): string {
  const value = firstFilled(row, [key, alias]);
  if (type === 'amount') return formatPlainAmount(value);
  if (type === 'date') return formatDate(value);
  return type === 'rate' && value ? `${formatPlainAmount(value)}%` : value || '-';
}

type Cells = Readonly<Record<string, string>>;

/**
 * Cells are filed under the column's key even if the value came by its alias, so the cards can ask
 * for chl_no when the row holds challan_no.
 */
function cellsOf(row: JsonRecord, columns: readonly TaxColumn[]): Cells {
  return Object.fromEntries(columns.map((column) => [column.key, written(row, column)]));
}

/**
 * Reads the key alone and ignores aliases. That suffices while no amount column has an alias; one
 * that gets it would show its values in the cells and miss them in the total.
 */
function totalOf(rows: readonly JsonRecord[], key: string): number {
  return sumDecimals(rows.map((row) => row[key]));
}

function footerOf({ key, type }: TaxColumn, rows: readonly JsonRecord[]): string | undefined {
  if (key === 'chl_no') return `Total (${rows.length})`;
  return type === 'amount' ? formatPlainAmount(totalOf(rows, key)) : undefined;
}

const fixedLabels: Readonly<Record<string, string>> = {
  Q1: 'Q1 (Apr - Jun)',
  Q2: 'Q2 (Jul - Sep)',
  Q3: 'Q3 (Oct - Dec)',
  Q4: 'Q4 (Jan - Mar)',
};

/**
 * Gives an empty text unless both dates are there, and takes an unknown quarter as one without
 * dates. Callers rely on this to pass on to their next choice with a plain "or".
 */
function spanOf({ start, end }: TdsQuarter = {}, joint = ' to '): string {
  return start && end ? `${formatDate(start)}${joint}${formatDate(end)}` : '';
}

/** The quarters to choose from, with their dates once these are known. */
export function quarterOptions(quarters: TdsQuarterTable) {
  return tdsQuarterKeys.map((value) => {
    // With dates, Q2 reads 'Q2 (01-07-2026 - 30-09-2026)'; without them the months of fixedLabels
    // stand in.
    const span = spanOf(quarters[value], ' - ');
    return { value, label: span ? `${value} (${span})` : (fixedLabels[value] ?? value) };
  });
}

export function periodLabel({
  answer,
  filters: { quarter, quarters },
}: LoadedReport<TaxReportFilters, ReportAnswer>): string {
  // Quarters sent with the answer go before those in the filters. The period of the answer goes
  // before both, and the bare key such as Q4 comes last.
  const known = quartersIn(answer) ?? quarters;
  return spanOf(recordOf(answer.period)) || spanOf(known[quarter]) || quarter;
}

/** What there is of these, in one line. The date has its place even where it is missing. */
function lineOf(parts: readonly (string | undefined)[], date: string | undefined): string {
  // Drops the parts that are exactly '-', so '194C', '-', '-' with the date '-' becomes '194C •
  // -'.
  return [...parts.filter((part) => part !== '-'), date].join(' • ');
}

/**
 * The headline is the total deposited, or the tax alone where the row has no total. It is read
 * from the raw row because the cell already holds 0.00 for a missing total and would hide the gap.
 */
function challanCard(row: JsonRecord, cells: Cells): ReportCard {
  return {
    title: `CHL: ${cells.chl_no}`,
    subtitle: lineOf([cells.section_code, cells.bank_vou_no, cells.brs_code], cells.chl_date),
    amount: formatInr(firstFilled(row, ['total_tax_amount', 'tax_amount'])),
    tone: 'success',
    figures: figuresOf(cells, {
      tax_amount: 'Tax',
      interest_amount: 'Interest',
      total_tax_amount: 'Deposited',
    }),
  };
}

function partyCard(row: JsonRecord, cells: Cells): ReportCard {
  const { chl_no, section_code, party_code, pan_no, vou_date } = cells;
  // A missing number has to stay a bare '-', as lineOf would not recognise 'CHL: -' as empty and
  // would keep it.
  const challan = chl_no === '-' ? chl_no : `CHL: ${chl_no}`;
  return {
    title: textOf(cells.party_name),
    subtitle: lineOf([challan, section_code, party_code, pan_no], vou_date),
    amount: formatInr(row.tax_amount),
    tone: 'success',
    figures: figuresOf(cells, {
      vou_amount: 'Vou. Amt',
      taxable_amount: 'Taxable',
      tax_per: 'Rate',
    }),
  };
}

/**
 * The figures follow the order in which the labels are written. A key that the view has no column
 * for shows '-'.
 */
function figuresOf(cells: Cells, labels: Readonly<Record<string, string>>): Figure[] {
  return Object.entries(labels).map(([key, label]) => ({ label, value: cells[key] ?? '-' }));
}

export function fetchTdsTcsReport(kind: TaxKind, query: QueryParams) {
  return readReport(`reports/${kind}`, query);
}

/**
 * Builds the description for one kind; the functions inside keep that kind, so the two reports
 * share no state.
 */
function taxReportOf(kind: TaxKind): ReportDescription<TaxReportFilters, ReportAnswer, JsonRecord> {
  const { title, partyView, sought } = kinds[kind];
  const isTds = kind === 'tds';
  return {
    title,
    backPath: '/reports/accounting',
    texts: { empty: 'No data available', load: 'Load' },
    filters: {
      // These values hold until startWith has fetched the quarters and picked the current one.
      // View and form are not part of what it returns.
      start: () => ({ quarter: 'Q1', view: 'challan', report_name: '26Q', quarters: {} }),
      startWith: async () => {
        const quarters = quartersIn(await fetchTdsQuarters()) ?? {};
        return { quarters, quarter: currentQuarter(quarters) };
      },
      fields: ({ answer }) => [
        {
          kind: 'choice',
          key: 'quarter',
          label: 'Quarter',
          // The answer's own quarters win here too, which keeps the labels in step with
          // periodLabel.
          options: ({ quarters }) => quarterOptions(quartersIn(answer) ?? quarters),
        },
        ...(isTds ? [formField] : []),
        {
          kind: 'segment',
          key: 'view',
          label: 'View',
          options: [
            { value: 'challan', label: 'Challan Details' },
            { value: 'party', label: partyView },
          ],
        },
      ],
      loadAtOnce: ['quarter', 'report_name', 'view'],
    },
    load: ({ quarter, view, report_name }) =>
      fetchTdsTcsReport(kind, { quarter, view, ...(isTds && { report_name }) }),
    failures: { 403: { text: `You do not have permission to view ${title}.` } },
    rows: (answer) => recordsIn(answer, ['rows']),
    search: {
      placeholder: `Search Challan No., Party Name, PAN, ${sought}...`,
      // Number and section are searched under both of their names, as the cells show them either
      // way.
      fields: (row) => [
        firstFilled(row, ['chl_no', 'challan_no']),
        row.party_name,
        row.pan_no,
        firstFilled(row, ['section_code', 'section']),
      ],
    },

    table: (shown) => {
      const { rows, filters } = shown;
      const { quarter, view, report_name } = filters;
      // The party view has no column for the total deposited, so its badge sums the tax.
      const [label, total] =
        view === 'party' ? ['Total Tax', 'tax_amount'] : ['Total Deposited', 'total_tax_amount'];
      return {
        id: `tax-${kind}-${view}`,
        title: `${title} (${isTds ? `${quarter} • ${report_name}` : quarter})`,
        columns: columnsOf(kind, view).map((column) => ({
          key: column.key,
          title: column.title,
          numeric: column.type === 'amount' || column.type === 'rate',
          footer: footerOf(column, rows),
        })),
        badges: [
          `Rows: ${rows.length}`,
          `Period: ${periodLabel(shown)}`,
          `${label}: ${formatInr(totalOf(rows, total))}`,
        ],
      };
    },
    cells: (row, { filters: { view } }) => cellsOf(row, columnsOf(kind, view)),
    card: (row, { filters: { view } }) => {
      // The card takes the written cells for its texts and the raw row for its headline amount.
      const cells = cellsOf(row, columnsOf(kind, view));
      return view === 'party' ? partyCard(row, cells) : challanCard(row, cells);
    },
    // The count is the service's total_rows where it is sent, which a search does not change. With
    // 9 in the answer and 2 rows left, this shows 9 and the badge shows 2.
    figures: (shown) => [
      { label: 'Rows', value: textOf(shown.answer.total_rows) || `${shown.rows.length}` },
      { label: 'Period', value: periodLabel(shown) },
    ],
  };
}

export const taxReports = { tds: taxReportOf('tds'), tcs: taxReportOf('tcs') };

const TdsTcsReportScreen = reportScreenOfKind(taxReports);
export default TdsTcsReportScreen;
