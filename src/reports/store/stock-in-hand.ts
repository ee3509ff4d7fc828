/*
 * Describes the stock valuation report as one object that the shared report screen is built from.
 * The filters go to fetchStockInHand, the answered items gain their cost and profit in withProfit,
 * and the table, cards, figures and export work on those widened rows. One list of figure columns,
 * narrowed by the chosen view, serves the table, its cells and the file, so the three stay in
 * step. Headings and the file title name the valuation method from the answer rather than from the
 * filters, so they match the values beside them.
 */
import { walletOutline } from 'ionicons/icons';
import {
  addDecimal,
  divideDecimal,
  formatAmount,
  formatQty,
  multiplyDecimal,
  roundDecimal,
  subtractDecimal,
} from '@/core/decimal';
import { pickerField } from '@/shared/picker/picker-field';
import { reportScreen } from '@/shared/report/ReportScreen';
import type { ReportDescription } from '@/shared/report/report-description';
import type { ReportPeriod } from '@/shared/report/report-filters';
import type { ReportColumn } from '@/shared/report/table/grid-rows';
import {
  fetchCategoryOptions,
  fetchItemOptions,
  fetchStockInHand,
  type StockInHandReport,
  type StockValuationRow,
  type StoreGoods,
  totalOf,
} from './store-data';
import {
  amountText,
  categoryField,
  goodsCells,
  goodsColumns,
  goodsHeaders,
  goodsLine,
  goodsSearch,
  goodsTexts,
  itemChoice,
  productHistoryLink,
  qtyText,
  registerPath,
  signTone,
  storePath,
} from './store-frame';

/** What the stock is worth, and what was earned with the goods that left it. */

interface ValuationFilters extends ReportPeriod {
  stock_method: string;
  report_view: string;
  category_id: string;
  item_id: string;
}

/**
 * Each goes to the service as stock_method and serves as its own label, so a new entry appears in
 * the choice exactly as it is spelled here.
 */
const methods = ['FIFO', 'LIFO', 'LASTPRICE', 'AVGPRICE'];

/**
 * The values are also read as text: columnsIn, showsProfit and showsMovement look for IN-OUT and
 * PNL inside them. A new view has to spell those parts the same way, or its columns and card
 * figures stay hidden.
 */
const views = [
  { value: 'OP-CL', label: 'Opening - Closing (OP-CL)' },
  { value: 'OP-CL-PNL', label: 'Opening - Closing + P&L (OP-CL-PNL)' },
  { value: 'OP-IN-OUT-CL', label: 'Opening - In - Out - Closing (OP-IN-OUT-CL)' },
  { value: 'OP-IN-OUT-CL-PNL', label: 'Full View + P&L (OP-IN-OUT-CL-PNL)' },
];

/**
 * The four added figures do not come from the service; withProfit works them out for each row,
 * whichever view is chosen.
 */
interface ProfitRow extends StockValuationRow {
  cogs: number;
  pnl_amount: number;
  /** Of the cost of the goods. */
  pnl_per: number;
  /** Of what they were sold for. */
  profit_margin: number;
}

/** More places than are ever shown. */
const places = 8;

/**
 * Gives 0 where the whole is zero or negative, so nothing is divided by zero. The part may be
 * negative: -30 of 120 gives -25.
 */
const percentOf = (part: number, whole: number) =>
  whole > 0 ? divideDecimal(multiplyDecimal(part, 100), whole, places) : 0;

/**
 * With an opening value of 100, 50 inward, 30 closing and 150 outward, cogs is 120 and pnl_amount
 * 30. That is 25 percent of the cost (pnl_per) but 20 percent of the outward value
 * (profit_margin).
 */
export function withProfit(row: StockValuationRow): ProfitRow {
  const { opening_stock_value, inward_stock_value, outward_stock_value, closing_stock_value } = row;
  // What lay there plus what came in, less what is left, is the cost of what went out.
  const cogs = subtractDecimal(
    addDecimal(opening_stock_value, inward_stock_value),
    closing_stock_value,
  );
  // The outward value counts as the proceeds here, so goods that left for less than their cost
  // give a negative figure.
  const pnl_amount = subtractDecimal(outward_stock_value, cogs);
  return {
    ...row,
    cogs,
    pnl_amount,
    pnl_per: percentOf(pnl_amount, cogs),
    profit_margin: percentOf(pnl_amount, outward_stock_value),
  };
}

/** How a figure is written on screen, and in the file. */
const writing = {
  qty: { shown: qtyText, filed: formatQty },
  amount: { shown: amountText, filed: formatAmount },
  percent: {
    // The sign is added on screen only. The file gets the bare number, and its percent headers
    // carry the sign instead.
    shown: (figure: number) => `${roundDecimal(figure)}%`,
    filed: (figure: number) => roundDecimal(figure),
  },
};

interface FigureColumn {
  /**
   * Leaving out item_id and the text fields of the goods means that row[key] is always a number,
   * which the writers and totalOf rely on.
   */
  key: keyof Omit<ProfitRow, 'item_id' | keyof StoreGoods>;
  title: string;
  /** In the file, where it says more there. */
  header?: string;
  /**
   * Picks the pair of writers, one for the screen and one for the file.
   */
  kind: keyof typeof writing;
  /**
   * Set on amounts only, since the footer is written with amountText. Without it the column has no
   * footer.
   */
  hasTotal?: boolean;
  /** The part of a view's name that asks for it. */
  ofView?: 'IN-OUT' | 'PNL';
}

/**
 * Their order here is the order of the columns both in the table and in the file. Entries without
 * ofView belong to every view.
 */
const figureColumns: readonly FigureColumn[] = [
  { key: 'opening_stock', title: 'Op. Qty', kind: 'qty' },
  { key: 'opening_stock_value', title: 'Op. Amount', kind: 'amount', hasTotal: true },
  { key: 'inward_stock', title: 'Inward Qty', kind: 'qty', ofView: 'IN-OUT' },
  {
    key: 'inward_stock_value',
    title: 'Inward Amount',
    kind: 'amount',
    hasTotal: true,
    ofView: 'IN-OUT',
  },
  { key: 'outward_stock', title: 'Outward Qty', kind: 'qty', ofView: 'IN-OUT' },
  {
    key: 'outward_stock_value',
    title: 'Outward Amount',
    kind: 'amount',
    hasTotal: true,
    ofView: 'IN-OUT',
  },
  { key: 'closing_stock', title: 'Cl. Qty', kind: 'qty' },
  { key: 'closing_stock_value', title: 'Cl. Amount', kind: 'amount', hasTotal: true },
  { key: 'cogs', title: 'COGS', kind: 'amount', ofView: 'PNL' },
  {
    key: 'pnl_amount',
    title: 'P&L Amt',
    header: 'P&L Amount',
    kind: 'amount',
    hasTotal: true,
    ofView: 'PNL',
  },
  { key: 'pnl_per', title: 'P&L %', kind: 'percent', ofView: 'PNL' },
  {
    key: 'profit_margin',
    title: 'Margin %',
    header: 'Profit Margin %',
    kind: 'percent',
    ofView: 'PNL',
  },
];

/**
 * For OP-CL-PNL the opening, closing and profit columns stay and the four IN-OUT ones drop out,
 * which leaves 8 of 12.
 */
const columnsIn = ({ report_view }: ValuationFilters) =>
  figureColumns.filter(({ ofView = '' }) => report_view.includes(ofView));
const showsProfit = ({ report_view }: ValuationFilters) => report_view.includes('PNL');
/**
 * Decides about the inward and outward figures on a card, by the same part of the view's name that
 * columnsIn looks for.
 */
const showsMovement = ({ report_view }: ValuationFilters) => report_view.includes('IN-OUT');

/**
 * Cards put quantity and value into one figure, where the table has a column for each.
 */
const worth = (qty: number, value: number) => `${qtyText(qty)} (${amountText(value)})`;

export const stockInHand: ReportDescription<ValuationFilters, StockInHandReport, ProfitRow> = {
  title: 'Stock In Hand',
  backPath: storePath,
  texts: { empty: 'No stock valuation records found.', emptyIcon: walletOutline },
  filters: {
    // The method and the view have to be among the values of `methods` and `views`, or the choice
    // fields would start on something they do not offer.
    start: ({ period }) => ({
      ...period,
      stock_method: 'FIFO',
      report_view: 'OP-CL',
      category_id: '',
      item_id: '',
    }),
    lists: {
      categories: fetchCategoryOptions,
      // itemChoice makes the product id the value, so the item_id filter holds the id and not the
      // product code.
      items: async () => (await fetchItemOptions()).map(itemChoice),
    },
    fields: ({ lists }) => [
      {
        kind: 'choice',
        key: 'stock_method',
        label: 'Valuation Method',
        options: methods.map((value) => ({ value, label: value })),
        width: 'quarter',
      },
      {
        kind: 'choice',
        key: 'report_view',
        label: 'Report View',
        options: views,
        width: 'quarter',
      },
      categoryField(lists),
      pickerField({
        key: 'item_id',
        label: 'Product',
        options: lists.items ?? [],
        all: 'All Products',
        width: 'quarter',
      }),
    ],
    hasPeriod: true,
    drawAtOnce: ['report_view'],
  },
  // All filters are sent along. The stock_method among them also names the method when the answer
  // does not.
  load: (filters) => fetchStockInHand({ ...filters }),
  // Profit is added before anything is drawn, so totals can be taken of pnl_amount just as of the
  // service's own figures.
  rows: ({ items }) => items.map(withProfit),
  search: goodsSearch,

  // Footers, badges and the count are worked out from the rows handed in, not from the items of
  // the answer.
  table: ({ answer: { stock_method }, filters, rows }) => ({
    id: 'sto-hand',
    title: `Stock In Hand (${stock_method})`,
    columns: [
      ...goodsColumns(`Totals (${rows.length})`),
      ...columnsIn(filters).map(
        ({ key, title, hasTotal }): ReportColumn => ({
          key,
          title,
          numeric: true,
          footer: hasTotal ? amountText(totalOf(rows, key)) : undefined,
        }),
      ),
    ],
    badges: [
      `Items: ${rows.length}`,
      `Closing Value: ${amountText(totalOf(rows, 'closing_stock_value'))}`,
      ...(showsProfit(filters) ? [`P&L: ${amountText(totalOf(rows, 'pnl_amount'))}`] : []),
    ],
  }),
  // The cells are keyed like the columns of the table and go through the same columnsIn, so both
  // change together with the view.
  cells: (row, { filters }) => ({
    ...goodsCells(row),
    ...Object.fromEntries(
      columnsIn(filters).map(({ key, kind }) => [key, writing[kind].shown(row[key])]),
    ),
  }),
  // Opening and closing are on every card; movement and profit figures join them when the view
  // asks for them.
  card: (row, { filters }) => ({
    title: row.item_name,
    subtitle: goodsLine(row),
    figures: [
      { label: 'Opening', value: worth(row.opening_stock, row.opening_stock_value) },
      {
        label: 'Closing',
        value: worth(row.closing_stock, row.closing_stock_value),
        tone: 'success',
      },
      ...(showsMovement(filters)
        ? [
            { label: 'Inward', value: worth(row.inward_stock, row.inward_stock_value) },
            { label: 'Outward', value: worth(row.outward_stock, row.outward_stock_value) },
          ]
        : []),
      ...(showsProfit(filters)
        ? [
            { label: 'COGS', value: amountText(row.cogs) },
            {
              label: `P&L (${roundDecimal(row.pnl_per, 1)}%)`,
              value: amountText(row.pnl_amount),
              tone: signTone(row.pnl_amount),
            },
          ]
        : []),
    ],
  }),
  leadsInto: registerPath,
  // The period in `shown` goes into the link, so the history opens for the same dates.
  leadsTo: ({ item_id }, shown) => productHistoryLink(item_id, shown),
  figures: ({ answer: { stock_method }, filters, rows }) => {
    // Summed in any view but shown only in those with P&L. A total of exactly 0 takes the primary
    // tone, not the danger one.
    const profit = totalOf(rows, 'pnl_amount');
    return [
      { label: 'Method / Items', value: `${stock_method} • ${rows.length}` },
      {
        label: 'Closing Stock Value',
        value: amountText(totalOf(rows, 'closing_stock_value')),
      },
      ...(showsProfit(filters)
        ? [
            {
              label: 'Total P&L',
              value: amountText(profit),
              tone: profit < 0 ? ('danger' as const) : ('primary' as const),
            },
          ]
        : []),
    ];
  },
  export: {
    text: 'Export CSV',
    file: ({ answer: { stock_method }, filters, rows }) => {
      // Headers and rows both walk this one list, which keeps each value under its header. A
      // column without a header of its own uses its title.
      const columns = columnsIn(filters);
      return {
        title: `Stock_In_Hand_${stock_method}`,
        headers: [...goodsHeaders, ...columns.map(({ title, header = title }) => header)],
        rows: rows.map((row) => [
          ...goodsTexts(row),
          ...columns.map(({ key, kind }) => writing[kind].filed(row[key])),
        ]),
      };
    },
  },
};

/**
 * Made once when the module loads, so the component stays the same from one render to the next.
 */
const StockInHandScreen = reportScreen(stockInHand);
export default StockInHandScreen;
