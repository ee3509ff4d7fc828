/*
 * Keeps the filters of the hub's reports and turns them into form fields and request parameters. A
 * state starts from defaultFilters, with the result of startingWith laid over it when the user
 * comes from another report; followQuarter then brings the dates in line with a chosen quarter.
 * What is shown and what is sent are decided separately, in hubFields and reportRequestParams,
 * both by the report's kind, so a new filter has to be added to both. Dates are ISO texts and are
 * compared as such.
 */
import type { QueryParams } from '@/core/api-types';
import { newVoucherDate, type YearBounds } from '@/core/financial-years';
import type { Choices } from '@/shared/choice-lists';
import type { Check } from '@/shared/form/checks';
import type { ChoiceField, Field } from '@/shared/form/fields';
import { pickerField } from '@/shared/picker/picker-field';
import { periodInOrder, type ReportPeriod } from '@/shared/report/report-filters';
import {
  currentQuarter,
  quarterLabel,
  type TdsQuarterTable,
  tdsQuarterKeys,
} from '@/shared/tds-quarters';
import type { HubReportEntry } from './report-catalogue';

/** What the reports of the hub are asked for. One set of filters serves them all. */

export interface HubFilterState extends ReportPeriod {
  item_id: string;
  party_id: string;
  /**
   * Empty stands for all statuses, while Pending is the text '0'.
   */
  trans_status: string;
  column_name: 'qty' | 'taxable_amount';
  report_category: 'CATEGORYWISE' | 'ITEMWISE' | 'PARTYWISE';
  /** Voucher codes in the service's own notation: each in single quotes, commas between them. */
  vou_name_s: string;
  /**
   * A key of the quarters table, such as Q3.
   */
  quarter: string;
  report_type: '_tcsChallanDetails' | '_tcsPartyDetails';
  report_name: '26Q' | '92B';
  /** Empty until they are known. */
  quarters: TdsQuarterTable;
}

type HubReport = Pick<HubReportEntry, 'kind' | 'category'>;

export function isTaxReport({ kind }: Pick<HubReport, 'kind'>): boolean {
  return kind === 'tds' || kind === 'tcs';
}

/**
 * The first choice of each side is the default one. The single quotes belong to the value, and
 * comparisonOf reads the comma and the letters Ord in it, so a new code has to fit that reading.
 */
const voucherTypes = {
  Sales: [
    { value: "'Sale'", label: 'Sales' },
    { value: "'SOrd'", label: 'Order' },
    { value: "'SOrd','Sale'", label: 'Ord. vs Sales' },
  ],
  Purchase: [
    { value: "'PurInv'", label: 'Purchase' },
    { value: "'POrd'", label: 'Order' },
    { value: "'POrd','PurInv'", label: 'Ord. vs Pur' },
  ],
} as const;

/**
 * Whatever is not Sales counts as Purchase, the tax reports too; their voucher type is set but not
 * sent.
 */
const sideOf = ({ category }: HubReport) => (category === 'Sales' ? 'Sales' : 'Purchase');

export function defaultFilters(
  report: HubReport,
  { fyStart, fyEnd }: YearBounds,
  quarters: TdsQuarterTable,
): HubFilterState {
  const to_date = newVoucherDate();
  // The first eight characters of the date keep year and month: 2026-05-17 gives 2026-05- and so
  // 2026-05-01. The spreads at the end must stay last, as they replace these dates with the year
  // for an analysis and with the quarter for a tax report. While the quarters are unknown, a tax
  // report keeps the dates of the month.
  return {
    from_date: `${to_date.slice(0, 8)}01`,
    to_date,
    item_id: '',
    party_id: '',
    trans_status: '',
    column_name: 'qty',
    report_category: 'CATEGORYWISE',
    vou_name_s: voucherTypes[sideOf(report)][0].value,
    report_type: '_tcsChallanDetails',
    report_name: '26Q',
    quarters,
    quarter: currentQuarter(quarters),
    ...(report.kind === 'analysis' && { from_date: fyStart, to_date: fyEnd }),
    ...(isTaxReport(report) && datesOfQuarter(quarters, currentQuarter(quarters))),
  };
}

function datesOfQuarter(quarters: TdsQuarterTable, quarter: string): Partial<ReportPeriod> {
  const { start, end } = quarters[quarter] ?? {};
  // A missing date is left out instead of being set to undefined, which would wipe out the date
  // already there when the result is spread over a state. An unknown quarter therefore gives an
  // empty object.
  return { ...(start && { from_date: start }), ...(end && { to_date: end }) };
}

/** A chosen quarter brings its dates, unless some come with it. */
export function followQuarter(
  { quarter, quarters }: HubFilterState,
  changed: Partial<HubFilterState>,
): Partial<HubFilterState> {
  // The first argument must be the state after the change, as the quarter is read from it. A
  // change of { quarter: 'Q1' } brings the dates of Q1; one that also has a from_date brings none,
  // so the dates given with it stay.
  const isAlone = changed.quarter !== undefined && changed.from_date === undefined;
  return isAlone ? datesOfQuarter(quarters, quarter) : {};
}

/** Either date may be missing. */
export const datesInOrder: Check<HubFilterState> = {
  ...periodInOrder,
  key: 'to_date',
  // ISO dates sort as texts in the order of time, so no parsing is needed: '2026-05-01' comes
  // before '2026-05-02'. Equal dates pass.
  fails: ({ from_date, to_date }) => from_date !== '' && to_date !== '' && to_date < from_date,
};

/** What goes with the user from one report to the next. */
export interface HeldFilters {
  /** The one before. */
  report: HubReport;
  filters: Pick<HubFilterState, 'from_date' | 'to_date' | 'quarter' | 'quarters'>;
}

/** An analysis begins with the whole year, the first tax report with the running quarter. */
export function startingWith(
  report: HubReport,
  held: HeldFilters | undefined,
): Partial<HubFilterState> {
  if (!held) return {};
  const { from_date, to_date, quarter, quarters } = held.filters;
  // A quarter is carried only together with its table, since without the table its dates cannot be
  // found.
  const chosen = Object.keys(quarters).length > 0 ? { quarter, quarters } : undefined;
  if (!isTaxReport(report)) {
    // The quarter goes along although these reports do not show it, so that a later tax report
    // finds it. An analysis gets no dates here and so keeps the whole year of its defaults.
    return { ...chosen, ...(report.kind !== 'analysis' && { from_date, to_date }) };
  }
  // The dates of another report would stand over the tax of a single quarter.
  const dates = isTaxReport(held.report)
    ? { from_date, to_date }
    : datesOfQuarter(quarters, quarter);
  // Without a table nothing is taken over, not even the dates, and the tax report starts from its
  // defaults.
  return chosen ? { ...chosen, ...dates } : {};
}

/** The quarter is told by its dates. */
export function hubFiltersChanged(filters: HubFilterState, defaults: HubFilterState): boolean {
  const { quarter, quarters } = filters;
  const now = new Map<string, unknown>(Object.entries(filters));
  // Quarter and table are copied from the filters into the defaults, so they compare as equal.
  // Otherwise a table loaded later would count as a change by the user, being another object. A
  // quarter other than the default one still shows through its dates.
  return Object.entries({ ...defaults, quarter, quarters }).some(
    ([key, value]) => now.get(key) !== value,
  );
}

/** What is empty is not sent. */
export function reportRequestParams(
  { kind }: Pick<HubReport, 'kind'>,
  filters: HubFilterState,
): QueryParams {
  const { from_date, to_date, item_id, party_id, trans_status } = filters;
  // Each date is sent under two names.
  const period = { from_date, start_date: from_date, to_date, end_date: to_date };
  if (isTaxReport({ kind })) {
    const { quarter, report_type, report_name } = filters;
    // The view follows from the report type: party for _tcsPartyDetails, challan for the other.
    const view = report_type === '_tcsPartyDetails' ? 'party' : 'challan';
    return { ...period, quarter, report_type, view, ...(kind === 'tds' && { report_name }) };
  }
  const documents = { ...period, item_id, party_id, trans_status };
  if (kind !== 'analysis') return documents;
  const { column_name, report_category, vou_name_s } = filters;
  // Here report_type repeats the grouping. The filter of the same name belongs to the tax reports
  // and is not sent for an analysis.
  return {
    ...documents,
    column_name,
    report_category,
    report_type: report_category,
    vou_name_s,
    voucher: comparisonOf(vou_name_s),
  };
}

function comparisonOf(vouchers: string): string {
  // The comma must be looked for first, because a pair contains Ord as well: 'SOrd','Sale' is
  // order_vs_invoice, 'POrd' alone is order and 'PurInv' is invoice.
  if (vouchers.includes(',')) return 'order_vs_invoice';
  return vouchers.includes('Ord') ? 'order' : 'invoice';
}

const statusField: Field<HubFilterState> = {
  kind: 'choice',
  key: 'trans_status',
  label: 'Transaction Status',
  options: [
    { value: '', label: 'ALL Status' },
    { value: '0', label: 'Pending' },
    { value: '1', label: 'Confirmed' },
    { value: '2', label: 'Completed' },
    { value: '3', label: 'Closed' },
  ],
};

const analysisFields: readonly ChoiceField<HubFilterState>[] = [
  {
    kind: 'choice',
    key: 'column_name',
    label: 'Summary Column',
    options: [
      { value: 'qty', label: 'Qty. Summary' },
      { value: 'taxable_amount', label: 'Taxable Amount' },
    ],
  },
  {
    kind: 'choice',
    key: 'report_category',
    label: 'Grouping',
    options: [
      { value: 'CATEGORYWISE', label: 'Category Wise' },
      { value: 'ITEMWISE', label: 'Product Wise' },
      { value: 'PARTYWISE', label: 'Party Wise' },
    ],
  },
];

const taxFields: readonly ChoiceField<HubFilterState>[] = [
  {
    kind: 'choice',
    key: 'quarter',
    label: 'Financial Quarter',
    // Until the quarters are known, the general keys are offered, so that the field is not empty;
    // their labels are then made without an entry of the table.
    options: ({ quarters }) => {
      const known = Object.keys(quarters);
      return (known.length > 0 ? known : tdsQuarterKeys).map((key) => ({
        value: key,
        label: quarterLabel(key, quarters[key]),
      }));
    },
  },
  {
    kind: 'choice',
    key: 'report_type',
    label: 'Report Type',
    options: [
      { value: '_tcsChallanDetails', label: 'Challan Details' },
      { value: '_tcsPartyDetails', label: 'Annex-I Party Details' },
    ],
  },
];

const formField: Field<HubFilterState> = {
  kind: 'choice',
  key: 'report_name',
  label: 'Form Type',
  options: [
    { value: '26Q', label: '26Q (Non-Salary)' },
    { value: '92B', label: '92B (Salary)' },
  ],
};

/** The fields of a report, without the dates that all of them have. */
export function hubFields(
  report: HubReport,
  { parties = [], products = [] }: Choices,
): Field<HubFilterState>[] {
  const { kind } = report;
  // Only a tds report chooses a form, which matches the report_name sent for that kind alone.
  if (isTaxReport(report)) return [...taxFields, ...(kind === 'tds' ? [formField] : [])];
  const party = pickerField<HubFilterState>({
    key: 'party_id',
    label: 'Party',
    listTitle: 'Select Party',
    all: 'ALL Party',
    options: parties,
  });
  const product = pickerField<HubFilterState>({
    key: 'item_id',
    label: 'Product',
    listTitle: 'Select Product',
    all: 'ALL Product',
    options: products,
  });
  // An enquiry has no choice of party, and its party list is not loaded either. The remaining
  // documents have both pickers and the status.
  if (kind === 'enquiry') return [product, statusField];
  if (kind !== 'analysis') return [party, product, statusField];
  return [
    party,
    product,
    ...analysisFields,
    {
      kind: 'choice',
      key: 'vou_name_s',
      label: 'Voucher Type',
      options: voucherTypes[sideOf(report)],
    },
  ];
}
