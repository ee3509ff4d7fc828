/*
 * Builds the descriptions of the monthly sales and purchase reports with one function, summaryOf,
 * which takes their differences from the table of kinds. The list figureFields drives cells,
 * columns and totals alike, so a figure added there turns up in all of them. Rows come from
 * monthsOf and totals from totalsOf, which reads them from the answer rather than adding up
 * months. Both descriptions are made when the module loads and share one screen.
 */
import { firstFilled } from '@/core/answers';
import { type JsonRecord, recordOf } from '@/core/json';
import { purchaseSide, salesSide } from '@/shared/code-tables/tax-classes';
import type { ReportAnswer } from '@/shared/report/fetchers';
import { formatInr, parseAmount } from '@/shared/report/formats';
import { fetchTaxClassesForSide } from '@/shared/report/option-lists';
import { reportScreenOfKind } from '@/shared/report/ReportScreen';
import type { ReportDescription } from '@/shared/report/report-description';
import type { ReportPeriod } from '@/shared/report/report-filters';
import type { ReportColumn } from '@/shared/report/table/grid-rows';
import { fetchPeriodSummary, monthName, monthsOf, type SummaryKind } from './summary-months';

/** Sales or purchases month by month. The service forms the months and every figure. */

export const salesSummaryVoucherTypes = [
  { value: 'sale', label: 'Sales' },
  { value: 'income', label: 'GST Income' },
  { value: 'credit_note', label: 'Credit Note' },
  { value: 'debit_note', label: 'Debit Note' },
  { value: 'net', label: 'Net Sales' },
];

export const purchaseSummaryVoucherTypes = [
  { value: 'purchase', label: 'Purchase' },
  { value: 'expense', label: 'GST Expense' },
  { value: 'credit_note', label: 'Credit Note' },
  { value: 'debit_note', label: 'Debit Note' },
  { value: 'net', label: 'Net Purchase' },
];

/**
 * The voucher of a kind has to be among its voucherTypes, because the filters fall back to it
 * without a further check.
 */
const kinds = {
  sales: {
    title: 'Sales Summary',
    voucher: 'sale',
    voucherTypes: salesSummaryVoucherTypes,
    side: salesSide,
  },
  purchase: {
    title: 'Purchase Summary',
    voucher: 'purchase',
    voucherTypes: purchaseSummaryVoucherTypes,
    side: purchaseSide,
  },
} as const;

interface FigureField {
  key: string;
  title: string;
  /** Another name under which it is sent. */
  alias?: string;
}

/**
 * The order here is the order of the columns. A key serves three times: as the name in a record,
 * as the column's key and as the cell's key.
 */
const figureFields: readonly FigureField[] = [
  { key: 'taxable_amount', title: 'Taxable Amount' },
  { key: 'igst_amount', title: 'IGST Amount', alias: 'tax_1_amount' },
  { key: 'cgst_amount', title: 'CGST Amount', alias: 'tax_2_amount' },
  { key: 'sgst_amount', title: 'SGST Amount', alias: 'tax_3_amount' },
  { key: 'cess_amount', title: 'CESS Amount', alias: 'tax_4_amount' },
  { key: 'tds_taxable_amount', title: 'TDS Taxable Amount', alias: 'tds_taxable' },
  { key: 'tds_amount', title: 'TDS Amount' },
  { key: 'tcs_taxable_amount', title: 'TCS Taxable Amount', alias: 'tcs_taxable' },
  { key: 'tcs_amount', title: 'TCS Amount' },
  { key: 'net_amount', title: 'Net Amount', alias: 'total_amount' },
];

/**
 * The alias counts only if the main name is not filled: an empty igst_amount beside a tax_1_amount
 * of 18 gives 18, while an igst_amount of 0 stays 0. Without an alias the same key is simply tried
 * twice.
 */
function figure(source: JsonRecord, key: string, alias = key): number {
  return parseAmount(firstFilled(source, [key, alias]));
}

/**
 * The result has a number for each key of figureFields, even for an empty record, so callers can
 * look up a figure without checking that it is there.
 */
function figuresOf(source: JsonRecord): JsonRecord {
  return Object.fromEntries(
    figureFields.map(({ key, alias }) => [key, figure(source, key, alias)]),
  );
}

/**
 * A net total of 0 counts as not told and is replaced by total_net_amount: 0 beside '590' gives
 * 590. The other totals have no such second source.
 */
export function totalsOf({ totals, total_net_amount }: ReportAnswer): JsonRecord {
  const figures = figuresOf(recordOf(totals));
  return { ...figures, net_amount: figures.net_amount || parseAmount(total_net_amount) };
}

/**
 * Figures that a month lacks read ₹0.00, not blank.
 */
export function monthCells(month: JsonRecord): JsonRecord {
  const figures = Object.entries(figuresOf(month)).map(([key, value]) => [key, formatInr(value)]);
  return { month: monthName(month), ...Object.fromEntries(figures) };
}

/**
 * The footer counts the rows as monthsOf gives them, so a month that keeps its place without a
 * record is counted too.
 */
export function summaryColumns(answer: ReportAnswer): ReportColumn[] {
  const totals = totalsOf(answer);
  return [
    { key: 'month', title: 'Month', footer: `Total (${monthsOf(answer).length})` },
    ...figureFields.map(({ key, title }) => ({
      key,
      title,
      numeric: true,
      footer: formatInr(totals[key]),
    })),
  ];
}

export interface SummaryFilters extends ReportPeriod {
  voucher: string;
  /** Empty for all. */
  tax_class_id: string;
}

function summaryOf(kind: SummaryKind): ReportDescription<SummaryFilters, ReportAnswer, JsonRecord> {
  const { title, voucher, voucherTypes, side } = kinds[kind];
  return {
    title,
    backPath: '/reports/accounting',
    texts: { empty: 'No monthly summary data found.' },
    filters: {
      hasPeriod: true,
      // A voucher in the address is taken only if this kind offers it. For purchases "net" is
      // kept, while "sale" is not in the list and becomes "purchase".
      start: ({ period, address }) => ({
        ...period,
        voucher: voucherTypes.find(({ value }) => value === address.voucher)?.value ?? voucher,
        tax_class_id: '',
      }),
      lists: { taxClasses: () => fetchTaxClassesForSide(side) },
      // The list of tax classes may still be undefined here; "All Tax Classes" can be chosen even
      // then.
      fields: ({ lists: { taxClasses = [] } }) => [
        {
          kind: 'choice',
          key: 'voucher',
          label: 'Voucher Type',
          options: voucherTypes,
          width: 'quarter',
        },
        {
          kind: 'choice',
          key: 'tax_class_id',
          label: 'Tax Class',
          options: [{ value: '', label: 'All Tax Classes' }, ...taxClasses],
          width: 'quarter',
        },
      ],
    },
    // An empty tax class is not sent.
    load: (filters) => fetchPeriodSummary(kind, { ...filters }),
    // An empty answer needs no special case in the totals, as totalsOf reads every figure of it as
    // 0.
    nothing: () => ({}),
    rows: monthsOf,
    // The kind in the id keeps the two tables apart: acc-sales-sum and acc-purchase-sum.
    table: ({ answer }) => {
      const totals = totalsOf(answer);
      return {
        id: `acc-${kind}-sum`,
        columns: summaryColumns(answer),
        badges: [
          `Taxable: ${formatInr(totals.taxable_amount)}`,
          `Total Net: ${formatInr(totals.net_amount)}`,
        ],
      };
    },
    cells: monthCells,
    // Tax is read from tax_amount or else gst_amount, neither of which is in figureFields, so this
    // figure has no column in the table. The alias of the net amount is passed by hand because
    // figure does not consult that list.
    card: (month) => ({
      title: monthName(month),
      amount: formatInr(figure(month, 'net_amount', 'total_amount')),
      tone: 'success',
      figures: [
        { label: 'Taxable', value: formatInr(figure(month, 'taxable_amount')) },
        { label: 'Tax', value: formatInr(figure(month, 'tax_amount', 'gst_amount')) },
      ],
    }),
    // Goes through totalsOf like the badges and footers, so the net amount has the same fallback
    // in all three places.
    footBar: ({ answer }) => {
      const totals = totalsOf(answer);
      return [
        { label: 'Taxable', value: formatInr(totals.taxable_amount) },
        { label: 'Net', value: formatInr(totals.net_amount) },
      ];
    },
  };
}

/**
 * The keys are the kinds that the routes pass as props, so renaming one means changing the routes
 * as well.
 */
export const periodSummaries = { sales: summaryOf('sales'), purchase: summaryOf('purchase') };

const MonthlySummaryScreen = reportScreenOfKind(periodSummaries);
export default MonthlySummaryScreen;
