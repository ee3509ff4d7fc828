/*
 * Describes a report of lots at or near their expiry and turns that description into the screen
 * exported as default. The filters are held as text and checked; load then makes a number of the
 * days and asks for the lots, and the answer is itself the list of rows. Table, cards and file
 * take a lot's status from expiryOf, so they agree on it. Totals are summed from the rows handed
 * to each part, not read from the answer.
 */
import { hourglassOutline } from 'ionicons/icons';
import { formatDate, today } from '@/core/dates';
import { formatQty } from '@/core/decimal';
import { reportScreen } from '@/shared/report/ReportScreen';
import type { ReportDescription } from '@/shared/report/report-description';
import { type ExpiryLotRow, fetchCategoryOptions, fetchExpiryStock, totalOf } from './store-data';
import {
  categoryField,
  lotCells,
  lotColumns,
  lotFields,
  lotHeaders,
  lotLine,
  lotTexts,
  qtyText,
  storePath,
} from './store-frame';

/** The lots that have expired on a day, and those that will soon. */

interface ExpiryFilters {
  /**
   * Sent along with the request; the rows that come back are not filtered by it again. Empty
   * stands for both kinds.
   */
  expiry_status: string;
  category_id: string;
  /** For which a lot must still be good, or it is near its end. */
  days: string;
  as_on_date: string;
}

const statuses = [
  { value: '', label: 'Expired + Near Expiry' },
  { value: 'expired', label: 'Expired Only' },
  { value: 'near', label: 'Near Expiry Only' },
];

/** By its days, whatever was asked for. */
export function expiryOf({ days_left }: Pick<ExpiryLotRow, 'days_left'>) {
  // Zero days left is still near expiry: -1 gives Expired, while 0 and 12 give Near Expiry. There
  // is no third outcome, so 400 would read Near Expiry too; which lots belong in the report is
  // settled by the fetch.
  return days_left < 0
    ? ({ text: 'Expired', tone: 'danger' } as const)
    : ({ text: 'Near Expiry', tone: 'warning' } as const);
}

export const expiryStock: ReportDescription<ExpiryFilters, ExpiryLotRow[], ExpiryLotRow> = {
  title: 'Expiry Stock',
  backPath: storePath,
  texts: { empty: 'No expired or near-expiry lots found.', emptyIcon: hourglassOutline },
  filters: {
    // A function, so that today is worked out when the filters start and not once when the module
    // loads.
    start: () => ({ expiry_status: '', category_id: '', days: '30', as_on_date: today() }),
    lists: { categories: fetchCategoryOptions },
    fields: ({ lists }) => [
      {
        kind: 'choice',
        key: 'expiry_status',
        label: 'Expiry Status',
        options: statuses,
        width: 'quarter',
      },
      categoryField(lists),
      {
        kind: 'number',
        key: 'days',
        label: 'Near Expiry (Days)',
        // Let through to be refused: without its minus, another number would be asked for.
        signed: true,
        width: 'quarter',
      },
      { kind: 'date', key: 'as_on_date', label: 'As On Date', width: 'quarter' },
    ],
    checks: [
      {
        key: 'as_on_date',
        fails: ({ as_on_date }) => !as_on_date,
        message: 'As On Date is required.',
      },
      {
        key: 'days',
        // Negated so that text which is no number fails as well: Number('abc') is NaN, and NaN >=
        // 0 is false, whereas a plain days < 0 would let it pass. '-5' fails, '0' passes, and
        // empty text counts as 0.
        fails: ({ days }) => !(Number(days) >= 0),
        message: 'Days must be 0 or greater.',
      },
    ],
  },
  load: ({ days, ...filters }) => fetchExpiryStock({ ...filters, days: Number(days) }),
  rows: (answer) => answer,
  search: { placeholder: 'Search item, code, batch or location...', fields: lotFields },

  // The total is formatted once, so the footer of the Qty column and the badge show the same
  // figure.
  table: ({ rows }) => {
    const total = qtyText(totalOf(rows, 'qty'));
    return {
      id: 'sto-exp',
      columns: [
        ...lotColumns(`Total Lots (${rows.length})`),
        { key: 'expiry_date', title: 'Expiry Date' },
        { key: 'days_left', title: 'Days Left', numeric: true },
        { key: 'status_label', title: 'Status' },
        { key: 'qty', title: 'Qty', numeric: true, footer: total },
        { key: 'unit_name', title: 'Unit' },
      ],
      badges: [`Total Lots: ${rows.length}`, `Total Qty: ${total}`],
    };
  },
  // The keys have to match the column keys of the table; status_label is worked out from the days
  // left.
  cells: (lot) => ({
    ...lotCells(lot),
    days_left: String(lot.days_left),
    status_label: expiryOf(lot).text,
    qty: qtyText(lot.qty),
  }),
  card: (lot) => ({
    title: lot.item_name,
    subtitle: lotLine(lot),
    badge: expiryOf(lot),
    figures: [
      { label: 'Expiry Date', value: formatDate(lot.expiry_date) },
      { label: 'Days Left', value: String(lot.days_left), tone: expiryOf(lot).tone },
      { label: 'Qty', value: `${qtyText(lot.qty)} ${lot.unit_name}` },
      { label: 'Category', value: lot.category_name },
    ],
  }),
  figures: ({ rows }) => [
    { label: 'Total Lots', value: String(rows.length) },
    { label: 'Total Qty', value: qtyText(totalOf(rows, 'qty')), tone: 'danger' },
  ],
  export: {
    text: 'Export CSV',
    // Headers and cells are matched by position: the five titles after lotHeaders stand for the
    // five values after lotTexts, in the same order. Add or move one in both lists.
    file: ({ rows }) => ({
      title: 'Expiry_Stock',
      headers: [...lotHeaders, 'Expiry Date', 'Days Left', 'Status', 'Qty', 'Unit'],
      rows: rows.map((lot) => [
        ...lotTexts(lot),
        formatDate(lot.expiry_date),
        lot.days_left,
        expiryOf(lot).text,
        formatQty(lot.qty),
        lot.unit_name,
      ]),
    }),
  },
};

const ExpiryStockScreen = reportScreen(expiryStock);
export default ExpiryStockScreen;
