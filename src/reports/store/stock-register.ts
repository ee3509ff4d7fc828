/*
 * Describes the stock register, which lists products with their opening, incoming, outgoing and
 * remaining quantities. The filters go to fetchStockSummary, whose rows are shown as they come,
 * with nothing worked out but totals. One list of quantities drives the columns, cells, footers
 * and file. A product leads on to its movements over the same period.
 */
import { cubeOutline } from 'ionicons/icons';
import { formatQty } from '@/core/decimal';
import { reportScreen } from '@/shared/report/ReportScreen';
import type { ReportDescription } from '@/shared/report/report-description';
import { periodInOrder, type ReportPeriod } from '@/shared/report/report-filters';
import {
  fetchCategoryOptions,
  fetchStockSummary,
  type StockRegisterRow,
  totalOf,
} from './store-data';
import {
  categoryField,
  goodsCells,
  goodsColumns,
  goodsHeaders,
  goodsLine,
  goodsSearch,
  goodsTexts,
  productHistoryLink,
  qtyText,
  registerPath,
  signTone,
  storePath,
} from './store-frame';

/** What lay in the store of each product, came, went, and is left. */

interface RegisterFilters extends ReportPeriod {
  category_id: string;
  stock_type: string;
  inventory_type: string;
}

/**
 * Only the values reach the service, which does the selecting; nothing here filters rows by them.
 */
const stockTypes = [
  { value: '', label: 'All Stock' },
  { value: '1', label: 'With Stock' },
  { value: '2', label: 'Without Stock' },
  { value: '3', label: 'Negative Stock' },
];

const inventoryTypes = [
  { value: '', label: 'All Inventory' },
  { value: '1', label: 'Low Inventory' },
  { value: '2', label: 'Over Stock' },
];

/**
 * `as const` keeps the keys as exact names, so row[key] and totalOf are checked against
 * StockRegisterRow. The order is that of the columns in the table and in the file.
 */
const quantities = [
  { key: 'opening_qty', title: 'Opening Qty' },
  { key: 'in_qty', title: 'In Qty' },
  { key: 'out_qty', title: 'Out Qty' },
  { key: 'balance_qty', title: 'Balance Qty' },
] as const;

const stockRegister: ReportDescription<
  RegisterFilters,
  readonly StockRegisterRow[],
  StockRegisterRow
> = {
  title: 'Stock Register',
  backPath: storePath,
  texts: { empty: 'No stock items found.', emptyIcon: cubeOutline },
  filters: {
    // Begins with "With Stock" rather than "All Stock", so products outside that choice appear
    // only after the filter is changed.
    start: ({ period }) => ({ ...period, category_id: '', stock_type: '1', inventory_type: '' }),
    lists: { categories: fetchCategoryOptions },
    fields: ({ lists }) => [
      categoryField(lists),
      {
        kind: 'choice',
        key: 'stock_type',
        label: 'Stock Type',
        options: stockTypes,
        width: 'quarter',
      },
      {
        kind: 'choice',
        key: 'inventory_type',
        label: 'Inventory Type',
        options: inventoryTypes,
        width: 'quarter',
      },
    ],
    hasPeriod: true,
    periodCheck: {
      ...periodInOrder,
      message: 'Please select a valid date range (To Date >= From Date).',
    },
  },
  load: (filters) => fetchStockSummary({ ...filters }),
  // fetchStockSummary already returns complete rows, so there is no step like withProfit here.
  rows: (answer) => answer,
  search: goodsSearch,

  // Each quantity has a total in the footer, and the balance total is repeated as a badge.
  table: ({ rows }) => ({
    id: 'sto-reg',
    columns: [
      ...goodsColumns(`Total (${rows.length})`),
      ...quantities.map(({ key, title }) => ({
        key,
        title,
        numeric: true,
        footer: qtyText(totalOf(rows, key)),
      })),
    ],
    badges: [`Items: ${rows.length}`, `Total Stock: ${qtyText(totalOf(rows, 'balance_qty'))}`],
  }),
  // Keyed by the same names as the columns, which is how a quantity finds its place.
  cells: (row) => ({
    ...goodsCells(row),
    ...Object.fromEntries(quantities.map(({ key }) => [key, qtyText(row[key])])),
  }),
  // The plus and minus are only text put in front of the quantities. The tone of the balance
  // follows its real sign, so a negative stock stands out.
  card: (row) => ({
    title: row.item_name,
    subtitle: goodsLine(row),
    figures: [
      { label: 'Opening Qty', value: qtyText(row.opening_qty) },
      { label: 'Balance Qty', value: qtyText(row.balance_qty), tone: signTone(row.balance_qty) },
      { label: 'In Qty', value: `+${qtyText(row.in_qty)}` },
      { label: 'Out Qty', value: `-${qtyText(row.out_qty)}` },
    ],
  }),
  leadsInto: registerPath,
  // stock_eff travels as link state beside the path and does not appear in the address.
  leadsTo: ({ id, stock_eff }, shown) => productHistoryLink(id, shown, { stock_eff }),
  figures: ({ rows }) => {
    // Summed once for both the text and the tone; a total of 0 counts as success in signTone.
    const stock = totalOf(rows, 'balance_qty');
    return [
      { label: 'Total Items', value: String(rows.length) },
      { label: 'Total Stock Qty', value: qtyText(stock), tone: signTone(stock) },
    ];
  },
  export: {
    text: 'Export CSV',
    // The file starts with a row number counted from 1, so '#' in the headers and `at + 1` in the
    // rows belong together. Dropping one of them would shift every value by a column.
    file: ({ rows }) => ({
      title: 'Stock_Register',
      headers: ['#', ...goodsHeaders, ...quantities.map(({ title }) => title)],
      rows: rows.map((row, at) => [
        at + 1,
        ...goodsTexts(row),
        ...quantities.map(({ key }) => formatQty(row[key])),
      ]),
    }),
  },
};

const StockRegisterScreen = reportScreen(stockRegister);
export default StockRegisterScreen;
