import { textOf } from '@/core/answers';
import { normalizeDecimal, subtractDecimal, toNumber } from '@/core/decimal';
import { newVoucherDate } from '@/core/financial-years';
import type { Location, LocationStockRow } from '@/core/lookups/locations';
import type { Item } from '@/core/product';
import { stockEffect } from '@/core/stock-effect';
import { type Check, missing } from '@/shared/form/checks';
import { lotNumbered, numberMissing, numberOf } from '../lots';
import { goodsOf, stockPrice } from '../products';
import type { LocationStock } from '../store-reads';

/** From where to where goods go. On a line, an empty place follows the one of the whole transfer. */
interface Route {
  from_location_id: string;
  to_location_id: string;
}

export interface TransferValues extends Route {
  trans_date: string;
  remark: string;
  skip_stock_check: boolean;
  lines: readonly StockTransferLine[];
}

interface Goods extends Route {
  item_id: string;
  item_name: string;
  stock_eff: number;
}

export interface StockTransferLine extends Goods {
  batch: NamedBatch;
  qty: number;
  /** None where its field was left empty; 0 is a price. */
  price?: number;
  remark: string;
}

/** A batch or serial number, at the place for which it was named. */
export interface NamedBatch {
  location_id: string;
  batch_no: string;
  /** Of the lot that was chosen there; a number that was typed has none. */
  unique_id?: string;
}

/** A line while it is in the editor. */
export interface TransferEntry extends Goods {
  /** None until the user has named one. */
  batch?: NamedBatch;
  qty: string;
  price: string;
  remark: string;
}

export function newTransfer([from, to]: readonly Location[]): TransferValues {
  return {
    trans_date: newVoucherDate(),
    from_location_id: textOf(from?.id),
    to_location_id: textOf(to?.id),
    remark: '',
    skip_stock_check: false,
    lines: [],
  };
}

export const newEntry: TransferEntry = {
  item_id: '',
  item_name: '',
  stock_eff: stockEffect.quantity,
  from_location_id: '',
  to_location_id: '',
  qty: '',
  price: '',
  remark: '',
};

/** The way that a line really goes. */
export function routeOf(line: Route, whole: Route): Route {
  return {
    from_location_id: line.from_location_id || whole.from_location_id,
    to_location_id: line.to_location_id || whole.to_location_id,
  };
}

function leadsNowhere({ from_location_id, to_location_id }: Route): boolean {
  return from_location_id === to_location_id;
}

export function chooseProduct(entry: TransferEntry, item: Item): TransferEntry {
  return {
    ...entry,
    ...goodsOf(item),
    batch: undefined,
    price: stockPrice(item),
  };
}

/** A lot on offer, chosen for the place that was asked about. */
export function batchOfLot(
  { batch_no, unique_id }: LocationStockRow,
  location_id: string,
): NamedBatch {
  return { location_id, batch_no, unique_id: textOf(unique_id) };
}

/**
 * The batch that a line takes from a place: the one that was named for it, else the only one that lies
 * there. A lot chosen at another place does not come along, a number that was typed does.
 */
export function batchAt(
  location_id: string,
  { batch, stock_eff }: Pick<TransferEntry, 'batch' | 'stock_eff'>,
  lots: readonly LocationStockRow[],
): NamedBatch {
  if (batch?.location_id === location_id) return batch;
  const [only, ...others] = lots;
  if (only && others.length === 0) return batchOfLot(only, location_id);
  const isTyped = batch !== undefined && batch.unique_id === undefined;
  return { location_id, batch_no: isTyped ? batch.batch_no : numberOf('', stock_eff) };
}

/** Whether a batch was named by choosing this lot. Several may lie there under one id. */
export function isChosenLot({ batch_no, unique_id }: NamedBatch, lot: LocationStockRow): boolean {
  return lot.batch_no === batch_no && textOf(lot.unique_id) === unique_id;
}

/** The lot against which a quantity is judged. */
export function lotOfBatch(
  batch: NamedBatch,
  { stock_eff }: Pick<Goods, 'stock_eff'>,
  lots: readonly LocationStockRow[],
): LocationStockRow | undefined {
  const chosen = lots.find((lot) => isChosenLot(batch, lot));
  return chosen ?? lotNumbered(numberOf(batch.batch_no, stock_eff), lots);
}

/** What the lines of a transfer leave of a product at one place. */
export function lotsLeft(
  lots: readonly LocationStockRow[],
  { item_id }: Pick<Goods, 'item_id'>,
  location_id: string,
  transfer: TransferValues,
): LocationStockRow[] {
  const left = new Map(lots.map((lot) => [lot, lot.qty]));
  for (const line of transfer.lines) {
    const isThere = routeOf(line, transfer).from_location_id === location_id;
    const lot = isThere && line.item_id === item_id && lotOfBatch(line.batch, line, lots);
    if (lot) left.set(lot, subtractDecimal(left.get(lot), line.qty));
  }
  return [...left].filter(([, qty]) => qty > 0).map(([lot, qty]) => ({ ...lot, qty }));
}

/** In the order in which the user is told. The number of the batch has a field of its own. */
export function entryChecks(
  transfer: TransferValues,
  { rows, error }: Pick<LocationStock, 'rows' | 'error'>,
): readonly Check<TransferEntry & { batch_no?: string }>[] {
  const batchOf = (entry: TransferEntry) =>
    batchAt(routeOf(entry, transfer).from_location_id, entry, rows);
  const lotOf = (entry: TransferEntry) => lotOfBatch(batchOf(entry), entry, rows);
  const isChecked = !transfer.skip_stock_check;
  return [
    missing('item_id', 'Please select a product.'),
    {
      message: 'Please select both From Location and To Location.',
      fails(entry) {
        const { from_location_id, to_location_id } = routeOf(entry, transfer);
        return !from_location_id || !to_location_id;
      },
    },
    {
      key: 'from_location_id',
      message: 'Source and destination locations cannot be the same.',
      fails: (entry) => leadsNowhere(routeOf(entry, transfer)),
    },
    {
      key: 'qty',
      message: 'Transfer quantity must be greater than 0.',
      fails: ({ qty }) => !(toNumber(qty) > 0),
    },
    {
      key: 'qty',
      message(entry) {
        const lot = lotOf(entry);
        const [asked, held] = [toNumber(entry.qty), lot?.qty].map(normalizeDecimal);
        return `Transfer qty (${asked}) exceeds available stock (${held}) for batch "${lot?.batch_no}".`;
      },
      fails(entry) {
        const lot = lotOf(entry);
        return isChecked && lot !== undefined && toNumber(entry.qty) > lot.qty;
      },
    },
    {
      message:
        'No available stock at the selected source location (enable "Skip Stock Check" to force).',
      // Unread stock is not none: then the service decides.
      fails: () => isChecked && rows.length === 0 && !error,
    },
    {
      key: 'batch_no',
      message: ({ stock_eff }) => numberMissing(stock_eff),
      fails: (entry) => !numberOf(batchOf(entry).batch_no, entry.stock_eff),
    },
  ];
}

export function lineOf(
  { qty, price, remark, ...goods }: TransferEntry,
  batch: NamedBatch,
): StockTransferLine {
  return {
    ...goods,
    batch: { ...batch, batch_no: numberOf(batch.batch_no, goods.stock_eff) },
    qty: toNumber(qty),
    ...(price !== '' && { price: toNumber(price) }),
    remark: remark.trim(),
  };
}

export const transferChecks: readonly Check<TransferValues>[] = [
  missing('trans_date', 'Transfer Date is required.'),
  {
    message: 'Default From and To Locations are required.',
    fails: ({ from_location_id, to_location_id }) => !from_location_id || !to_location_id,
  },
  {
    key: 'to_location_id',
    message: 'From Location and To Location cannot be the same.',
    fails: leadsNowhere,
  },
  { message: 'Please add at least one transfer line.', fails: ({ lines }) => lines.length === 0 },
  {
    message: (transfer) =>
      `Line "${lineToNowhere(transfer)?.item_name}" cannot transfer to the same location.`,
    fails: (transfer) => lineToNowhere(transfer) !== undefined,
  },
];

function lineToNowhere(transfer: TransferValues): StockTransferLine | undefined {
  return transfer.lines.find((line) => leadsNowhere(routeOf(line, transfer)));
}

export function transferBody(transfer: TransferValues) {
  const { trans_date, from_location_id, to_location_id, remark, skip_stock_check } = transfer;
  return {
    trans_date,
    from_location_id: Number(from_location_id),
    to_location_id: Number(to_location_id),
    remark: remark.trim(),
    skip_stock_check,
    transfers: transfer.lines.map(({ item_id, qty, batch, price, remark, ...own }) => {
      // The lot lies where it was chosen; from elsewhere the goods are known by their number alone.
      const isThere = batch.location_id === routeOf(own, transfer).from_location_id;
      return {
        item_id: Number(item_id),
        qty,
        batch_no: batch.batch_no,
        ...(isThere && batch.unique_id && { unique_id: batch.unique_id }),
        ...(own.from_location_id && { from_location_id: Number(own.from_location_id) }),
        ...(own.to_location_id && { to_location_id: Number(own.to_location_id) }),
        ...(price !== undefined && { price }),
        ...(remark && { remark }),
      };
    }),
  };
}
