/*
 * Describes the report of stock per batch or serial number, from which reportScreen builds the
 * page. Filters go to the service through load, rows takes the lots out of the answer, and the
 * table, cards, figures and export are all derived from the rows shown. The four quantities are
 * listed once and drive columns, cells, footers and export. Totals come from the service until a
 * search narrows the rows, and from then on they are summed here.
 */
import { layersOutline } from 'ionicons/icons';
import { formatDate } from '@/core/dates';
import { formatQty } from '@/core/decimal';
import { recordOf } from '@/core/json';
import { pickerField } from '@/shared/picker/picker-field';
import { reportScreen } from '@/shared/report/ReportScreen';
import type { ShownReport } from '@/shared/report/report-answer';
import type { ReportDescription } from '@/shared/report/report-description';
import type { ReportPeriod } from '@/shared/report/report-filters';
import { keepsLots } from './stock-movements';
import {
  type BatchSerialLotRow,
  type BatchSerialStockReport,
  fetchBatchSerialStock,
  fetchCategoryOptions,
  fetchItemOptions,
  fetchLocationOptions,
  parseStoreNumber,
  totalOf,
} from './store-data';
import {
  categoryField,
  itemChoice,
  locationField,
  lotCells,
  lotColumns,
  lotFields,
  lotHeaders,
  lotLine,
  lotNumberField,
  lotTexts,
  qtyText,
  storePath,
} from './store-frame';

/** What lay in each batch, came, went and is left, and where the batch lies. */

interface LotFilters extends ReportPeriod {
  category_id: string;
  item_id: string;
  location_id: string;
  batch_no: string;
}

type ShownLots = ShownReport<LotFilters, BatchSerialStockReport, BatchSerialLotRow>;

/**
 * Ties the field of a lot to its heading and to the name of its sum in the service's totals. The
 * order is that of the columns, and closingText relies on the closing quantity being the fourth.
 */
const quantities = [
  { key: 'opening_qty', title: 'Op. Qty', total: 'op' },
  { key: 'in_qty', title: 'In Qty', total: 'in' },
  { key: 'out_qty', title: 'Out Qty', total: 'out' },
  { key: 'qty', title: 'Cl. Qty', total: 'cl' },
] as const;

/**
 * The literal types kept by "as const" let totalOf accept key as a field of a lot.
 */
type Quantity = (typeof quantities)[number];

/** The service's own total, as long as all of its lots are on screen. */
function lotTotal(
  { answer: { totals }, search, rows }: Pick<ShownLots, 'answer' | 'search' | 'rows'>,
  { key, total }: Quantity,
): number {
  // The service's sums do not know of the search. With a closing total of 40 and a search that
  // leaves lots of 5 and 7, the footer shows 12. Without totals in the answer the rows are summed
  // as well.
  return totals && !search ? parseStoreNumber(recordOf(totals)[total]) : totalOf(rows, key);
}

/**
 * Picks the closing quantity by position. Reordering the list above would put another sum under
 * this name without a type error.
 */
const closingText = (shown: ShownLots) => qtyText(lotTotal(shown, quantities[3]));

/**
 * Anything but a plain true from the service leaves the decision to the rows. They are the rows
 * left by the search, so the column can go when none of them has a date.
 */
const showsExpiry = ({ answer: { show_expiry }, rows }: ShownLots) =>
  show_expiry === true || rows.some(({ expiry_date }) => expiry_date);

export const batchSerialStock: ReportDescription<
  LotFilters,
  BatchSerialStockReport,
  BatchSerialLotRow
> = {
  title: 'Batch / Serial Stock',
  backPath: storePath,
  texts: {
    empty: 'No batch or serial stock found.',
    emptyIcon: layersOutline,
    failed: 'Failed to load Batch/Serial Stock.',
  },
  filters: {
    // Empty texts stand for no restriction, and the period is the one the screen supplies.
    start: ({ period }) => ({
      ...period,
      category_id: '',
      item_id: '',
      location_id: '',
      batch_no: '',
    }),
    lists: {
      categories: fetchCategoryOptions,
      // Other items have no lots to report, so they are dropped before the rest become choices.
      items: async () =>
        (await fetchItemOptions()).filter(({ stock_eff }) => keepsLots(stock_eff)).map(itemChoice),
      locations: fetchLocationOptions,
    },
    fields: ({ lists }) => [
      categoryField(lists),
      pickerField({
        key: 'item_id',
        label: 'Batch / Serial Item',
        options: lists.items ?? [],
        all: 'All Batch/Serial Items',
        width: 'quarter',
      }),
      locationField(lists),
      lotNumberField,
    ],
    hasPeriod: true,
  },
  // Blanks around a typed or pasted number are cut off before it is sent. The filter itself keeps
  // them, so the text does not change under the user's hands.
  load: ({ batch_no, ...filters }) =>
    fetchBatchSerialStock({ ...filters, batch_no: batch_no.trim() }),
  rows: ({ lots }) => lots,
  search: {
    placeholder: 'Search item, code, batch/serial or location...',
    fields: lotFields,
  },

  // Works on the rows after the search, so the counts, the footers and the expiry column follow
  // what is on screen.
  table: (shown) => ({
    id: 'sto-batch',
    title: 'Batch / Serial Wise Stock',
    columns: [
      ...lotColumns(`Totals (${shown.rows.length})`),
      ...(showsExpiry(shown) ? [{ key: 'expiry_date', title: 'Expiry Date' }] : []),
      ...quantities.map((quantity) => ({
        key: quantity.key,
        title: quantity.title,
        numeric: true,
        footer: qtyText(lotTotal(shown, quantity)),
      })),
      { key: 'unit_name', title: 'Unit' },
    ],
    badges: [`Lots: ${shown.rows.length}`, `Total Closing Qty: ${closingText(shown)}`],
  }),
  // Keyed like the columns above. The quantities are spread last, so their formatted texts win
  // over any cell of the same key from lotCells.
  cells: (lot) => ({
    ...lotCells(lot),
    ...Object.fromEntries(quantities.map(({ key }) => [key, qtyText(lot[key])])),
  }),
  card: (lot) => ({
    title: lot.item_name,
    subtitle: [lotLine(lot), lot.expiry_date && `Exp: ${formatDate(lot.expiry_date)}`]
      .filter(Boolean)
      .join(' • '),
    figures: [
      { label: 'Op. Qty', value: qtyText(lot.opening_qty) },
      { label: `Cl. Qty (${lot.unit_name || '-'})`, value: qtyText(lot.qty), tone: 'success' },
      { label: 'In Qty', value: qtyText(lot.in_qty) },
      { label: 'Out Qty', value: qtyText(lot.out_qty) },
    ],
  }),
  // The same closing text as in the badge of the table, so the two views cannot disagree.
  figures: (shown) => [
    { label: 'Total Lots', value: String(shown.rows.length) },
    { label: 'Total Closing Qty', value: closingText(shown) },
  ],
  export: {
    text: 'Export CSV',
    file: (shown) => {
      // Decided once for headers and rows alike. If the two differed, each value after the lot's
      // own texts would slip into a neighbouring column.
      const hasExpiry = showsExpiry(shown);
      return {
        title: 'Batch_Serial_Stock',
        headers: [
          ...lotHeaders,
          ...(hasExpiry ? ['Expiry Date'] : []),
          ...quantities.map(({ title }) => title),
          'Unit',
        ],
        rows: shown.rows.map((lot) => [
          ...lotTexts(lot),
          ...(hasExpiry ? [formatDate(lot.expiry_date)] : []),
          ...quantities.map(({ key }) => formatQty(lot[key])),
          lot.unit_name,
        ]),
      };
    },
  },
};

/**
 * Built once when the module loads. Calling reportScreen during a render would give a new
 * component type each time and lose the state of the screen.
 */
const BatchSerialStockScreen = reportScreen(batchSerialStock);
export default BatchSerialStockScreen;
