import {
  addDecimal,
  divideDecimal,
  multiplyDecimal,
  percentOfDecimal,
  subtractDecimal,
  sumDecimals,
  toNumber,
} from '@/core/decimal';
import { nextId, type Row, type Tables } from '../books';
import { text } from '../desk';
import {
  type DocumentKind,
  type DocumentLine,
  type DocumentRow,
  documentKinds,
  isBooked,
  isOnLedger,
} from '../documents/kinds';
import { refuse } from '../envelope';
import type { ItemRow } from '../sample/products';

interface Place {
  item_id: number;
  location_id: number;
  batch_no: string;
}

/** What a lot is known by. What lies in it follows from the movements. */
export interface LotRow extends Row, Place {}

/** What of a product lay in the store when the books began. */
export interface OpeningStockRow extends Row, Place {
  expiry_date: string | null;
  qty: number;
  amount: number;
  ref_date: string;
}

/** Anything that moves goods. The rows of `stock-journal` are kept in this shape. */
export interface StockVoucher {
  vou_name_s: string;
  trans_number: string;
  trans_date: string;
  itemList: StockLine[];
}

interface StockLine {
  item_id: unknown;
  qty: unknown;
  /** 1 into the store, -1 out of it. */
  p_or_m: unknown;
  taxable_amount?: unknown;
  /** The lots, as a list or as JSON text. Without any, the goods lie in the general batch. */
  stock_detail?: unknown;
}

interface LotOnLine {
  location_id?: unknown;
  batch_no?: unknown;
  batch_qty?: unknown;
  unique_id?: unknown;
  expiry_date?: string | null;
}

/** Goods that a voucher has put into a lot, or taken out of it. */
export interface Movement extends Place {
  /** The id of the lot. */
  unique_id: number;
  expiry_date: string | null;
  qty: number;
  /** 1 into the lot, -1 out of it. */
  p_or_m: 1 | -1;
  /** The worth of one on the voucher, after discount and before tax. */
  rate: number;
  vou_name_s: string;
  trans_number: string;
  trans_date: string;
}

/** A lot with what lies in it. */
export type Lot = Place & Pick<Movement, 'unique_id' | 'expiry_date' | 'qty'>;

const generalBatch = 'GB';
const mainLocation = 1;

/** Every movement of some products, or of all when none is named, in the order of their dates. */
export function movements(tables: Tables, ...itemIds: unknown[]): Movement[] {
  const documents = documentKinds
    .filter(({ stock }) => stock !== 0)
    .flatMap((kind) => tables.read<DocumentRow>(kind.path).map((row) => goodsOf(kind, row)));
  const vouchers = [
    ...tables.read<OpeningStockRow>('opening-stock').map(openingVoucher),
    ...documents,
    ...tables.read<Row & StockVoucher>('stock-journal'),
  ];
  return movementsIn(tables, vouchers, itemIds).sort(
    (a, b) => a.trans_date.localeCompare(b.trans_date) || b.p_or_m - a.p_or_m,
  );
}

/** The lots that movements have touched, emptied ones too, with what they leave in them. */
export function lotsAfter(moved: readonly Movement[]): Lot[] {
  const lots = new Map<number, Lot>();
  for (const { item_id, unique_id, location_id, batch_no, expiry_date, qty, p_or_m } of moved) {
    const lot = lots.get(unique_id);
    lots.set(unique_id, {
      item_id,
      unique_id,
      location_id,
      batch_no,
      expiry_date: (p_or_m > 0 && expiry_date) || lot?.expiry_date || null,
      qty: addDecimal(lot?.qty, multiplyDecimal(qty, p_or_m)),
    });
  }
  return [...lots.values()].sort((a, b) => a.unique_id - b.unique_id);
}

/**
 * Refuses a voucher that takes more out of a lot than lies there. What its former version took it may take
 * again, whatever has gone since. Goods without batches may be sold before their purchase has been entered.
 */
export function requireStock(tables: Tables, voucher: StockVoucher, former?: StockVoucher): void {
  const isJournal = voucher.vou_name_s === 'StJrnl';
  const taken = lotsAfter(movementsIn(tables, [voucher])).filter(
    ({ qty, batch_no }) => qty < 0 && (isJournal || batch_no !== generalBatch),
  );
  if (taken.length === 0) return;
  const givenBack = movementsIn(tables, former ? [former] : []).map(
    (moved): Movement => ({ ...moved, p_or_m: moved.p_or_m > 0 ? -1 : 1 }),
  );
  const known = movements(tables, ...taken.map(({ item_id }) => item_id));
  const [before, now] = [lotsAfter(givenBack), lotsAfter([...known, ...givenBack])];
  for (const { unique_id, batch_no, qty } of taken) {
    const [formerly = 0, left = 0] = [before, now].map(
      (lots) => lots.find((lot) => lot.unique_id === unique_id)?.qty,
    );
    const held = Math.max(formerly, left, 0);
    if (addDecimal(held, qty) < 0) throw refuse(`Lot ${batch_no} holds only ${held}.`);
  }
}

/** A document as the store sees it. */
export function goodsOf(kind: DocumentKind, row: DocumentRow): StockVoucher {
  const { stock, returnType } = kind;
  const movesGoods = stock !== 0 && (!returnType || row.order_type === returnType) && isBooked(row);
  // Goods without a product are sold by their name alone: nobody knows what lies there of them.
  const isStocked = (line: DocumentLine) => !isOnLedger(line) && Number(line.item_id) > 0;
  const goods = movesGoods ? row.itemList.filter(isStocked) : [];
  return {
    vou_name_s: kind.code,
    trans_number: text(row[kind.numberField]),
    trans_date: text(row[kind.dateField]),
    itemList: goods.map(({ item_id, qty, taxable_amount, stock_detail }) => ({
      item_id,
      qty,
      p_or_m: stock,
      taxable_amount,
      stock_detail,
    })),
  };
}

function openingVoucher(entry: OpeningStockRow): StockVoucher {
  const { item_id, qty, amount, location_id, batch_no, expiry_date, ref_date } = entry;
  const stock_detail = [{ location_id, batch_no, expiry_date, batch_qty: qty }];
  return {
    vou_name_s: 'OpStk',
    trans_number: 'Opening Stock',
    trans_date: ref_date,
    itemList: [{ item_id, qty, p_or_m: 1, taxable_amount: amount, stock_detail }],
  };
}

function movementsIn(
  tables: Tables,
  vouchers: StockVoucher[],
  itemIds: unknown[] = [],
): Movement[] {
  const wanted = new Set(itemIds.map(Number));
  const items = new Map(tables.read<ItemRow>('items').map((item) => [item.id, item]));
  const lotOf = lotFinder(tables);
  return vouchers.flatMap(({ vou_name_s, trans_number, trans_date, itemList }) =>
    itemList
      .flatMap((line) => partsOf(line, items.get(Number(line.item_id))))
      .filter(({ item_id }) => wanted.size === 0 || wanted.has(Number(item_id)))
      .filter(({ item_id }) => Number(items.get(Number(item_id))?.stock_eff) !== 0)
      .flatMap((line) =>
        lotsOn(line).map((entry): Movement => {
          const p_or_m = Number(line.p_or_m) < 0 ? -1 : 1;
          const { id, item_id, location_id, batch_no } = lotOf(line, entry, p_or_m);
          return {
            item_id,
            unique_id: id,
            location_id,
            batch_no,
            expiry_date: entry.expiry_date || null,
            qty: toNumber(entry.batch_qty),
            p_or_m,
            rate: divideDecimal(line.taxable_amount, line.qty),
            vou_name_s,
            trans_number,
            trans_date,
          };
        }),
      ),
  );
}

/** A virtual kit lies in the store as its components, which share its worth by their prices. */
function partsOf(line: StockLine, item?: ItemRow): StockLine[] {
  const components = (item && isVirtualKit(item) && item.kit_items) || [];
  if (components.length === 0) return [line];
  const prices = components.map(({ qty, price, disc_per }) =>
    multiplyDecimal(qty, subtractDecimal(price, percentOfDecimal(price, disc_per))),
  );
  const whole = sumDecimals(prices);
  return components.map(({ component_item_id, qty }, at) => ({
    item_id: component_item_id,
    qty: multiplyDecimal(line.qty, qty),
    p_or_m: line.p_or_m,
    taxable_amount: divideDecimal(multiplyDecimal(line.taxable_amount, prices[at]), whole),
  }));
}

export function isVirtualKit({ is_kit, kit_stock_mode }: ItemRow): boolean {
  return Number(is_kit) === 1 && Number(kit_stock_mode) !== 2;
}

function lotsOn({ qty, stock_detail }: StockLine): LotOnLine[] {
  const lots = lotsTold(stock_detail);
  return lots.length > 0 ? lots : [{ batch_qty: qty }];
}

/** The lots that a line names itself. */
export function lotsTold(stock_detail: unknown): LotOnLine[] {
  const lots = typeof stock_detail === 'string' ? parsed(stock_detail) : stock_detail;
  return Array.isArray(lots) ? lots : [];
}

function parsed(lots: string): unknown {
  try {
    return lots && JSON.parse(lots);
  } catch {
    throw refuse('The lots of a line cannot be read.');
  }
}

/** Outward lines name a lot in stock; inward ones tell its number and place, and may begin a new one. */
function lotFinder(tables: Tables) {
  const lots = tables.read<LotRow>('lots');
  const byId = new Map(lots.map((lot) => [text(lot.id), lot]));
  const byPlace = new Map(lots.map((lot) => [placeOf(lot), lot]));
  return (line: StockLine, entry: LotOnLine, p_or_m: Movement['p_or_m']): LotRow => {
    const batch_no = text(entry.batch_no) || generalBatch;
    const place = {
      item_id: Number(line.item_id),
      location_id: Number(entry.location_id) || (batch_no === generalBatch ? mainLocation : 0),
      batch_no,
    };
    const named = p_or_m < 0 ? byId.get(text(entry.unique_id)) : undefined;
    const lot = named?.item_id === place.item_id ? named : byPlace.get(placeOf(place));
    if (lot) return lot;
    const begun = { id: nextId(tables.read('lots')), ...place };
    tables.rows('lots').push(begun);
    byPlace.set(placeOf(begun), begun);
    return begun;
  };
}

function placeOf({ item_id, location_id, batch_no }: Place): string {
  return `${item_id} ${location_id} ${batchKey(batch_no)}`;
}

/** Whoever types the number of a batch or a serial number in small letters means the same one. */
export function batchKey(batch_no: unknown): string {
  return text(batch_no).toUpperCase();
}
