/*
 * Describes the sales and purchase analyses, which differ in title, request path and table id. The
 * chosen view, by party or by item, selects an entry of the views table, and that entry says which
 * measures appear as columns, on cards, as figures and as totals. Values pass through one reader,
 * which knows the names they are sent under, and one writer, which formats them. Totals come from
 * the service until a search narrows the rows, and are then summed from what is left.
 */
import { firstFilled, recordsIn } from '@/core/answers';
import type { QueryParams } from '@/core/api-types';
import { sumDecimals } from '@/core/decimal';
import { isRecord, type JsonRecord } from '@/core/json';
import { getFirmSettings } from '@/core/settings';
import { type ReportAnswer, readReport } from '@/shared/report/fetchers';
import { formatInr, formatNumberIn, parseAmount } from '@/shared/report/formats';
import { reportScreenOfKind } from '@/shared/report/ReportScreen';
import type { ShownReport } from '@/shared/report/report-answer';
import type { ReportDescription } from '@/shared/report/report-description';
import type { ReportPeriod } from '@/shared/report/report-filters';
import type { Figure } from '@/shared/report/report-rows';

/** The parties or products that most was sold to or bought from, or least. The service ranks them. */

type AnalysisKind = 'sales' | 'purchase';

const titles = { sales: 'Sales Analysis', purchase: 'Purchase Analysis' };

/**
 * These names serve as keys of the service's totals, of the columns and of the cells, so a renamed
 * one has to change in all three.
 */
type Measure = 'qty' | 'taxable_amount' | 'tax_amount' | 'tds_amount' | 'tcs_amount' | 'net_amount';

/** Other names under which a row sends them. */
const sentAs: Partial<Record<Measure, readonly string[]>> = {
  qty: ['total_qty', 'qty'],
  net_amount: ['net_amount', 'total_amount', 'amount'],
};

/** In the order in which they are shown. */
type Labels = readonly (readonly [Measure, string])[];

/**
 * Each list pairs a measure with its label, since the same measure is worded differently by place:
 * taxable_amount is 'Taxable Amount' in a column and 'Taxable' on a card.
 */
interface AnalysisView {
  noun: string;
  nameField: string;
  nameTitle: string;
  /** Stands out among the others. */
  main: Measure;
  columns: Labels;
  onCard: Labels;
  figures: Labels;
  /** For badges and the foot of the screen. */
  totals: Labels;
}

/**
 * Checked with "satisfies" so that the keys stay exact: report_type is derived from them, and a
 * new entry becomes a valid filter value at once. The choices offered in the filter field are a
 * separate list and need the same addition.
 */
const views = {
  PARTYWISE: {
    noun: 'party',
    nameField: 'party_name',
    nameTitle: 'Party Name',
    main: 'net_amount',
    columns: [
      ['taxable_amount', 'Taxable'],
      ['tax_amount', 'Tax'],
      ['tds_amount', 'TDS'],
      ['tcs_amount', 'TCS'],
      ['net_amount', 'Net Amount'],
    ],
    onCard: [
      ['taxable_amount', 'Taxable'],
      ['tax_amount', 'Tax'],
      ['tds_amount', 'TDS'],
      ['tcs_amount', 'TCS'],
    ],
    figures: [
      ['taxable_amount', 'Taxable'],
      ['tax_amount', 'Tax'],
      ['net_amount', 'Net Amount'],
    ],
    totals: [
      ['taxable_amount', 'Taxable'],
      ['net_amount', 'Net'],
    ],
  },
  ITEMWISE: {
    noun: 'item',
    nameField: 'item_name',
    nameTitle: 'Product Name',
    main: 'taxable_amount',
    columns: [
      ['qty', 'Qty'],
      ['taxable_amount', 'Taxable Amount'],
    ],
    onCard: [
      ['qty', 'Qty'],
      ['taxable_amount', 'Taxable'],
    ],
    figures: [
      ['qty', 'Total Qty'],
      ['taxable_amount', 'Taxable Amount'],
    ],
    totals: [
      ['qty', 'Qty'],
      ['taxable_amount', 'Taxable'],
    ],
  },
} satisfies Record<string, AnalysisView>;

export interface AnalysisFilters extends ReportPeriod {
  report_type: keyof typeof views;
  order_by: 'DESC' | 'ASC';
}

type ShownAnalysis = ShownReport<AnalysisFilters, ReportAnswer, JsonRecord>;

/**
 * The declared return type widens the literal entries, so the code below treats both views alike.
 */
const viewOf = ({ report_type }: AnalysisFilters): AnalysisView => views[report_type];

/**
 * Falls back to the general field 'name', and then to '-', so a row without a name still has a
 * title.
 */
function nameOf(row: JsonRecord, { nameField }: AnalysisView): string {
  return firstFilled(row, [nameField, 'name']) || '-';
}

/**
 * Takes the first filled name in the order of sentAs. A 0 counts as filled: a row with total_qty 0
 * and qty 3 measures 0, not 3.
 */
function measured(row: JsonRecord, measure: Measure): number {
  return parseAmount(firstFilled(row, sentAs[measure] ?? [measure]));
}

/** The service's own total where there is one; what a search has left is summed up here. */
function totalOf({ answer, rows, search }: ShownAnalysis, measure: Measure): number {
  const { totals } = answer;
  // A record of totals is trusted for each measure asked of it, so an unreadable entry gives 0 and
  // not the sum of the rows. With a search, or without such a record, the rows shown are added up.
  if (!search && isRecord(totals)) return parseAmount(totals[measure]);
  return sumDecimals(rows.map((row) => measured(row, measure)));
}

function written(measure: Measure, value: number): string {
  // Quantities get the number of decimals set for the firm, looked up at each call; the other
  // measures are money.
  return measure === 'qty'
    ? formatNumberIn(value, getFirmSettings().qty_decimal)
    : formatInr(value);
}

/**
 * Serves both the badges and the foot of the screen, so the two cannot differ for the same state.
 */
function totalFigures(shown: ShownAnalysis, labels: Labels): Figure[] {
  return labels.map(([measure, label]) => ({
    label,
    value: written(measure, totalOf(shown, measure)),
  }));
}

export function fetchAnalysis(kind: AnalysisKind, query: QueryParams) {
  return readReport(`reports/${kind}-analysis`, query);
}

function analysisOf(
  kind: AnalysisKind,
): ReportDescription<AnalysisFilters, ReportAnswer, JsonRecord> {
  return {
    title: titles[kind],
    backPath: '/reports/accounting',
    texts: { empty: 'No analysis data found.' },
    filters: {
      hasPeriod: true,
      start: ({ period }) => ({ ...period, report_type: 'PARTYWISE', order_by: 'DESC' }),
      fields: () => [
        {
          kind: 'choice',
          key: 'report_type',
          label: 'View',
          options: [
            { value: 'PARTYWISE', label: 'Party-wise' },
            { value: 'ITEMWISE', label: 'Item-wise' },
          ],
          width: 'quarter',
        },
        {
          kind: 'choice',
          key: 'order_by',
          label: 'Sort Order',
          options: [
            { value: 'DESC', label: 'Top (High → Low)' },
            { value: 'ASC', label: 'Bottom (Low → High)' },
          ],
          width: 'quarter',
        },
      ],
    },
    // Sends the filters as they are, with period, view and order. Grouping and ranking happen at
    // the service, and nothing here sorts the rows again.
    load: (filters) => fetchAnalysis(kind, { ...filters }),
    nothing: () => ({}),
    rows: (answer) => recordsIn(answer, ['rows']),
    search: {
      placeholder: (filters) => `Search ${viewOf(filters).noun}...`,
      // Searches the name as it is displayed, by party or by item, and none of the amounts.
      fields: (row, { filters }) => [nameOf(row, viewOf(filters))],
    },

    table: (shown) => {
      const { rows, filters } = shown;
      // The columns' keys have to match those returned by cells below, with 'label' for the name,
      // or a column would find no value.
      const { nameTitle, columns, totals } = viewOf(filters);
      return {
        id: `acc-${kind}-ana-${filters.report_type}`,
        columns: [
          { key: 'label', title: nameTitle, footer: `Total (${rows.length})` },
          ...columns.map(([key, title]) => ({
            key,
            title,
            numeric: true,
            footer: written(key, totalOf(shown, key)),
          })),
        ],
        badges: [
          `Rows: ${rows.length}`,
          ...totalFigures(shown, totals).map(({ label, value }) => `${label}: ${value}`),
        ],
      };
    },
    cells: (row, { filters }) => {
      const view = viewOf(filters);
      // Written with the same function as the footers, so a column and its total share their
      // decimals and currency sign.
      const amounts = view.columns.map(([key]) => [key, written(key, measured(row, key))]);
      return { label: nameOf(row, view), ...Object.fromEntries(amounts) };
    },
    card: (row, { filters }) => {
      // The headline is the view's main measure, net_amount for parties and taxable_amount for
      // items. The list for the party card leaves it out, while the item card repeats it among its
      // figures.
      const view = viewOf(filters);
      return {
        title: nameOf(row, view),
        amount: written(view.main, measured(row, view.main)),
        tone: 'success',
        figures: view.onCard.map(([measure, label]) => ({
          label,
          value: written(measure, measured(row, measure)),
        })),
      };
    },
    figures: (shown) => {
      const { figures, main } = viewOf(shown.filters);
      // Just the figure of the main measure is given a tone.
      return figures.map(([measure, label]) => ({
        label,
        value: written(measure, totalOf(shown, measure)),
        tone: measure === main ? 'success' : undefined,
      }));
    },
    footBar: (shown) => totalFigures(shown, viewOf(shown.filters).totals),
  };
}

export const analyses = { sales: analysisOf('sales'), purchase: analysisOf('purchase') };

const AnalysisScreen = reportScreenOfKind(analyses);
export default AnalysisScreen;
