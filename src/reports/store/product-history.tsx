/*
 * Shows the stock movements of one product with the balance after each, the product being named by
 * the page address. loadHistory joins three requests into one answer; from then on the chosen unit
 * merely changes how movementRows and summaryIn read that answer. The hasLots flag settled during
 * loading decides whether locations and batches appear in the table, the cards and the file.
 * NamedProduct wraps the ordinary report body and adds a heading where the table's banner is
 * absent.
 */
import { cubeOutline } from 'ionicons/icons';
import { textOf } from '@/core/answers';
import { formatDate } from '@/core/dates';
import { formatQty } from '@/core/decimal';
import { ReportBody } from '@/shared/report/ReportBody';
import { reportScreen } from '@/shared/report/ReportScreen';
import type { ReportBodyProps } from '@/shared/report/report-controls';
import type { ReportDescription } from '@/shared/report/report-description';
import { periodInOrder, type ReportPeriod } from '@/shared/report/report-filters';
import { useReportViewMode } from '@/shared/report/view-mode';
import styles from './product-history.module.css';
import {
  keepsLots,
  type MovementRow,
  movementRows,
  type ProductMovements,
  summaryIn,
  unitLabel,
} from './stock-movements';
import {
  fetchItemHistory,
  fetchItemRecord,
  fetchLocationOptions,
  fetchUnitConversions,
} from './store-data';
import {
  locationField,
  lotNumberField,
  productName,
  qtyText,
  registerPath,
  signTone,
} from './store-frame';

/** Where every piece of a product came from and where it went, and what was left each time. */

interface HistoryFilters extends ReportPeriod {
  /**
   * Taken from the address at the start; no filter field is drawn for it.
   */
  item_id: string;
  location_id: string;
  batch_no: string;
  /** The id of one of its further units; empty for its own. */
  unit: string;
  /** As the link has told it: until the first answer nobody else knows. */
  stock_eff: string;
}

type HistoryProps = ReportBodyProps<HistoryFilters, ProductMovements, MovementRow>;

/**
 * The unit is not read here, because it has no part in what is fetched.
 */
async function loadHistory({
  item_id,
  from_date,
  to_date,
  location_id,
  batch_no,
  stock_eff,
}: HistoryFilters): Promise<ProductMovements> {
  // The three run side by side, but just the history is essential: if it fails, the whole load
  // fails. A failed record becomes undefined, and failed conversions become an empty list, which
  // hides the choice of unit.
  const [history, record, conversions] = await Promise.all([
    fetchItemHistory({ item_id, from_date, to_date, location_id, batch_no: batch_no.trim() }),
    fetchItemRecord(item_id).catch(() => undefined),
    fetchUnitConversions(item_id).catch(() => []),
  ]);
  // The first text that is not empty wins: the history's own item, then the item record, then the
  // link. If the history gives '' and the record could not be read, the link's value decides; if
  // all are empty, keepsLots is given undefined.
  const effect = [history.item.stock_eff, record?.stock_eff, stock_eff].map(textOf).find(Boolean);
  return { ...history, conversions, hasLots: keepsLots(effect) };
}

/**
 * Refers to NamedProduct as its body, while NamedProduct hands this same description on to
 * ReportBody. That works because a function declaration is hoisted and the constant is read at
 * drawing time.
 */
export const productHistory: ReportDescription<HistoryFilters, ProductMovements, MovementRow> = {
  title: 'Product History',
  backPath: registerPath,
  texts: { empty: 'No stock transactions found.', emptyIcon: cubeOutline },
  filters: {
    // Missing address values become empty text, so the filters hold strings from the start.
    start: ({ period, address: { itemId = '', stock_eff = '' } }) => ({
      ...period,
      item_id: itemId,
      location_id: '',
      batch_no: '',
      unit: '',
      stock_eff,
    }),
    lists: { locations: fetchLocationOptions },
    fields: ({ lists, answer }) => {
      // Once there is an answer its flag decides, even when it is false. With || in place of ??, a
      // false would fall back to the link's value and could bring the lot fields back.
      const hasLots = ({ stock_eff }: HistoryFilters) => answer?.hasLots ?? keepsLots(stock_eff);
      return [
        { ...locationField(lists), shownWhen: hasLots },
        { ...lotNumberField, shownWhen: hasLots },
        {
          kind: 'choice',
          key: 'unit',
          label: 'UOM',
          options: unitOptions(answer),
          width: 'quarter',
          // Hidden before the first answer, and also for a product without conversions, which has
          // no other unit to choose.
          shownWhen: () => Boolean(answer?.conversions.length),
        },
      ];
    },
    hasPeriod: true,
    periodCheck: {
      ...periodInOrder,
      // Replaces the check taken from periodInOrder so that an open end passes: '' sorts before
      // any date and would otherwise be refused. Dates are compared as text, which follows the
      // calendar when they are written year first: an end of 2024-05-01 fails against a start of
      // 2024-05-10.
      fails: ({ from_date, to_date }) => to_date !== '' && to_date < from_date,
    },
    drawAtOnce: ['unit'],
  },
  load: loadHistory,
  // Rows are derived from the loaded answer for the unit chosen, so another unit needs no new
  // request.
  rows: (answer, { unit }) => movementRows(answer, unit),
  search: {
    placeholder: 'Search voucher, ref no, location or batch...',
    fields: ({ ref_no, vou_name_s, batch_no, location_name }) => [
      ref_no,
      vou_name_s,
      batch_no,
      location_name,
    ],
  },

  table: ({ answer, filters: { unit } }) => {
    // Totals come from the whole answer in the chosen unit, not from the rows, so they do not
    // depend on which rows are listed.
    const { opening_qty, in_qty, out_qty, balance_qty } = summaryIn(answer, unit);
    return {
      id: 'sto-item-hist',
      banner: productName(answer.item.item_code, answer.item.item_name),
      columns: [
        { key: 'ref_date', title: 'Date', footer: 'Closing Totals' },
        { key: 'vou_name_s', title: 'Voucher' },
        { key: 'ref_no', title: 'Ref No.' },
        ...(answer.hasLots
          ? [
              { key: 'location_name', title: 'Location' },
              { key: 'batch_no', title: 'Batch / Serial' },
            ]
          : []),
        { key: 'in_qty', title: 'In Qty', numeric: true, footer: qtyText(in_qty) },
        { key: 'out_qty', title: 'Out Qty', numeric: true, footer: qtyText(out_qty) },
        { key: 'balance_qty', title: 'Balance Qty', numeric: true, footer: qtyText(balance_qty) },
      ],
      badges: [
        `UOM: ${unitLabel(answer, unit)}`,
        `Opening: ${qtyText(opening_qty)}`,
        `Closing: ${qtyText(balance_qty)}`,
      ],
    };
  },
  // A quantity that is not above zero shows as a dash: a receipt of 5 gives '5' under In Qty and
  // '-' under Out Qty. Location and batch are filled in even when the table has left out their
  // columns.
  cells: ({ ref_date, vou_name_s, ref_no, location_name, batch_no, ...row }) => ({
    ref_date: formatDate(ref_date),
    vou_name_s,
    ref_no,
    location_name,
    batch_no: batch_no || '-',
    in_qty: row.inQty > 0 ? qtyText(row.inQty) : '-',
    out_qty: row.outQty > 0 ? qtyText(row.outQty) : '-',
    balance_qty: qtyText(row.runningBalance),
  }),
  // The number travels with the row instead of being its place in the list; the file writes the
  // same one in its first column.
  numberOf: ({ rowIndex }) => rowIndex,
  // The sign of p_or_m picks badge and figure together: above zero is IN with a plus, anything
  // else OUT with a minus. Subtitle parts that are false or empty are dropped before joining, so
  // no stray separator remains.
  card: ({ p_or_m, inQty, outQty, runningBalance, ...entry }, { answer: { hasLots } }) => ({
    title: `${entry.vou_name_s} • ${entry.ref_no}`,
    subtitle: [
      formatDate(entry.ref_date),
      hasLots && entry.location_name,
      hasLots && entry.batch_no && `Batch: ${entry.batch_no}`,
    ]
      .filter(Boolean)
      .join(' • '),
    badge: p_or_m > 0 ? { text: 'IN', tone: 'success' } : { text: 'OUT', tone: 'danger' },
    figures: [
      p_or_m > 0
        ? { label: 'In Qty', value: `+${qtyText(inQty)}` }
        : { label: 'Out Qty', value: `-${qtyText(outQty)}` },
      { label: 'Balance Qty', value: qtyText(runningBalance), tone: signTone(runningBalance) },
    ],
  }),
  figures: ({ answer, filters: { unit } }) => {
    const { in_qty, out_qty, balance_qty } = summaryIn(answer, unit);
    return [
      { label: 'Total In Qty', value: qtyText(in_qty) },
      { label: 'Total Out Qty', value: qtyText(out_qty) },
      { label: 'Closing Stock', value: qtyText(balance_qty), tone: signTone(balance_qty) },
    ];
  },
  body: NamedProduct,
  export: {
    text: 'Export CSV',
    // The same hasLots test guards headers and cells, giving nine columns with lots and seven
    // without; if the two differed, the quantities would slip under the wrong titles. Missing
    // quantities are written as '0' here, not as the dash seen on screen.
    file: ({ answer: { item, hasLots }, filters, rows }) => ({
      title: `Product_History_${item.item_code || filters.item_id}`,
      headers: [
        ...['#', 'Date', 'Voucher', 'Ref No'],
        ...(hasLots ? ['Location', 'Batch/Serial'] : []),
        ...['In Qty', 'Out Qty', 'Balance Qty'],
      ],
      rows: rows.map((row) => [
        ...[row.rowIndex, formatDate(row.ref_date), row.vou_name_s, row.ref_no],
        ...(hasLots ? [row.location_name, row.batch_no || '-'] : []),
        row.inQty > 0 ? formatQty(row.inQty) : '0',
        row.outQty > 0 ? formatQty(row.outQty) : '0',
        formatQty(row.runningBalance),
      ]),
    }),
  },
};

/**
 * The empty value is the product's own unit and matches the filter's start. Before any answer this
 * is the single option, labelled 'Base UOM (Std)'. A further unit named Box with a std_qty of 12
 * reads 'Box (÷ 12)'.
 */
function unitOptions(answer: ProductMovements | undefined) {
  const conversions = answer?.conversions ?? [];
  return [
    { value: '', label: `Base UOM (${answer?.item.unit_name || 'Std'})` },
    ...conversions.map(({ id, unit_name, std_qty }) => ({
      value: id,
      label: `${unit_name} (÷ ${std_qty})`,
    })),
  ];
}

/** The table says in its banner whose movements it shows; nothing else does. */
function NamedProduct(props: HistoryProps) {
  const { isTableView } = useReportViewMode();
  const { answer, filters, rows } = props.shown;
  const { opening_qty } = summaryIn(answer, filters.unit);
  // Without rows the heading is needed in table view too, so the product stays named above an
  // empty report.
  const isNamed = isTableView && rows.length > 0;
  return (
    <>
      {!isNamed && (
        <header className={styles.product}>
          <h2>{productName(answer.item.item_code, answer.item.item_name)}</h2>
          {`UOM: ${unitLabel(answer, filters.unit)} • Opening Stock: ${qtyText(opening_qty)}`}
        </header>
      )}
      <ReportBody report={productHistory} {...props} />
    </>
  );
}

const ProductHistoryScreen = reportScreen(productHistory);
export default ProductHistoryScreen;
