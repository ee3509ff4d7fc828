import { firstFilled, recordsIn, textOf, unwrapData } from '@/core/answers';
import { apiClient } from '@/core/api-client';
import type { QueryParams } from '@/core/api-types';
import { sumDecimals, toNumber } from '@/core/decimal';
import { isRecord, type JsonRecord, recordOf } from '@/core/json';
import { recordPath } from '@/core/record-id';
import { codeOf, partyChoices, readRows } from '@/shared/choice-lists';
import type { CodeOption } from '@/shared/code-tables/options';
import { readReport } from '@/shared/report/fetchers';
import { optionOf } from '@/shared/report/option-lists';

/** What the service tells of the store, each answer as a record without gaps. */

const startsWithNumber = /^[+-]?\.?\d/;

/** The number that a value begins with, "1,250 PCS" being 1250; the fallback where there is none. */
export function parseStoreNumber(value: unknown, fallback = 0): number {
  // The check comes first so that a value without a leading number, such as "none" or "PCS 12",
  // gives the fallback. A sign and a bare decimal point may precede the digit, so "-.5" counts as
  // a number.
  return startsWithNumber.test(textOf(value)) ? toNumber(value) : fallback;
}

/** Groups the digits as in India, with exactly this many decimals. */
export { formatNumberIn as formatStoreNumber } from '@/shared/report/formats';

/**
 * Ties a list of field names to a row type, so that numbersOf and totalOf accept only keys that
 * hold numbers.
 */
type Amounts<Key extends string> = Record<Key, number>;

/**
 * Reads just the named fields; one that is missing or not a number becomes 0. The cast is needed
 * because Object.fromEntries forgets the key names, and it holds since each key gets an entry.
 */
function numbersOf<Key extends string>(row: JsonRecord, keys: readonly Key[]): Amounts<Key> {
  return Object.fromEntries(keys.map((key) => [key, parseStoreNumber(row[key])])) as Amounts<Key>;
}

/**
 * Adds with sumDecimals because plain addition drifts: 0.1 + 0.2 gives 0.30000000000000004.
 */
export function totalOf<Key extends string>(rows: readonly Amounts<Key>[], key: Key): number {
  return sumDecimals(rows.map((row) => row[key]));
}

/** A product as it stands in the rows of a report. */
export interface StoreGoods {
  item_code: string;
  item_name: string;
  category_name: string;
  unit_name: string;
}

/**
 * `names` lists the fields that may hold the product name, in order of preference. Name and
 * category fall back to a dash, while code and unit may stay empty, which the cells and card lines
 * have to allow for.
 */
function goodsOf(row: JsonRecord, names = ['item_name']): StoreGoods {
  return {
    item_code: textOf(row.item_code),
    item_name: firstFilled(row, names) || '-',
    category_name: textOf(row.category_name) || '-',
    unit_name: textOf(row.unit_name),
  };
}

/**
 * Serves both as the fields to read and as the source of StockQtySummary, so a name added here
 * reaches the type and the reader together.
 */
const flows = ['opening_qty', 'in_qty', 'out_qty', 'balance_qty'] as const;

/** What lay there at first, came, went, and lies there at the end. */
export type StockQtySummary = Amounts<(typeof flows)[number]>;

export interface StockRegisterRow extends StoreGoods, StockQtySummary {
  id: string;
  /**
   * Handed on just as the service sent it; whoever needs its meaning has to parse it.
   */
  stock_eff: unknown;
}

export async function fetchStockSummary(query: QueryParams): Promise<StockRegisterRow[]> {
  const answer = await readReport('reports/stock-summary', query);
  // The products may lie under `items` or be the whole answer, and both give the same rows.
  return recordsIn(answer, ['items', '']).map((row) => ({
    id: firstFilled(row, ['id', 'item_id']),
    ...goodsOf(row, ['item_name', 'name']),
    ...numbersOf(row, flows),
    stock_eff: row.stock_eff,
  }));
}

/** Goods that a voucher has moved. */
export interface ItemHistoryEntry {
  id: string;
  vou_name_s: string;
  ref_no: string;
  ref_date: string;
  location_name: string;
  batch_no: string;
  qty: number;
  /** 1 into the store, -1 out of it. */
  p_or_m: 1 | -1;
}

export interface ItemHistoryReport {
  item: Omit<StoreGoods, 'category_name'> & { id: string; stock_eff: unknown };
  summary: StockQtySummary;
  transactions: readonly ItemHistoryEntry[];
}

/**
 * item_id is required in the query because it stands in as the product's id when the answer brings
 * none.
 */
export async function fetchItemHistory(
  query: QueryParams & { item_id: string },
): Promise<ItemHistoryReport> {
  const answer = await readReport('reports/item-history', query);
  const item = recordOf(answer.item);
  return {
    item: {
      id: textOf(item.id) || query.item_id,
      item_code: textOf(item.item_code),
      item_name: textOf(item.item_name) || 'Product',
      unit_name: textOf(item.unit_name),
      stock_eff: item.stock_eff,
    },
    summary: numbersOf(recordOf(answer.summary), flows),
    transactions: recordsIn(answer, ['transactions']).map(historyEntry),
  };
}

/**
 * The position becomes the id of a movement without one, so rows can still be told apart. p_or_m
 * is narrowed to 1 or -1 because the running balance multiplies the quantity by it: a negative
 * number means out, while 0 or a missing value means in.
 */
function historyEntry(row: JsonRecord, position: number): ItemHistoryEntry {
  return {
    id: textOf(row.id) || String(position),
    vou_name_s: textOf(row.vou_name_s) || '-',
    ref_no: firstFilled(row, ['ref_no', 'trans_number']) || '-',
    ref_date: firstFilled(row, ['ref_date', 'trans_date']),
    location_name: textOf(row.location_name) || 'N/A',
    batch_no: textOf(row.batch_no),
    qty: parseStoreNumber(row.qty),
    p_or_m: parseStoreNumber(row.p_or_m) < 0 ? -1 : 1,
  };
}

/**
 * The quantity and value pairs of the valuation, named as in the answer. As with `flows`, the row
 * type is derived from this list.
 */
const valuations = [
  'opening_stock',
  'opening_stock_value',
  'inward_stock',
  'inward_stock_value',
  'outward_stock',
  'outward_stock_value',
  'closing_stock',
  'closing_stock_value',
] as const;

export interface StockValuationRow extends StoreGoods, Amounts<(typeof valuations)[number]> {
  item_id: string;
}

export interface StockInHandReport {
  /** By which the values were worked out. */
  stock_method: string;
  items: readonly StockValuationRow[];
}

/**
 * The method named in the answer wins over the one asked for, which is used only when the answer
 * names none.
 */
export async function fetchStockInHand(
  query: QueryParams & { stock_method: string },
): Promise<StockInHandReport> {
  const answer = await readReport('reports/stock-in-hand', query);
  return {
    stock_method: textOf(answer.stock_method) || query.stock_method,
    items: recordsIn(answer, ['items', '']).map((row) => ({
      item_id: firstFilled(row, ['item_id', 'id']),
      ...goodsOf(row, ['item_name', 'name']),
      ...numbersOf(row, valuations),
    })),
  };
}

/** A batch or a serial number at one place of the store. */
export interface StoreLot extends StoreGoods {
  item_id: string;
  location_name: string;
  batch_no: string;
  expiry_date: string;
  qty: number;
}

/**
 * Called without names, goodsOf reads a lot's product name from item_name alone. The expiry date
 * stays raw text here and is formatted in lotCells.
 */
function lotOf(row: JsonRecord): StoreLot {
  return {
    item_id: firstFilled(row, ['item_id', 'id']),
    ...goodsOf(row),
    location_name: textOf(row.location_name) || 'N/A',
    batch_no: textOf(row.batch_no) || '-',
    expiry_date: textOf(row.expiry_date),
    qty: parseStoreNumber(row.qty),
  };
}

/**
 * There is no balance_qty among them; a lot has its own `qty`, read in lotOf.
 */
const lotFlows = ['opening_qty', 'in_qty', 'out_qty'] as const;

export type BatchSerialLotRow = StoreLot & Amounts<(typeof lotFlows)[number]>;

export interface BatchSerialStockReport {
  /**
   * Left unknown, like `totals`, so a reader has to check its shape before using it.
   */
  show_expiry: unknown;
  /** `op`, `in`, `out` and `cl`, where the service has summed up. */
  totals: unknown;
  lots: readonly BatchSerialLotRow[];
}

export async function fetchBatchSerialStock(query: QueryParams): Promise<BatchSerialStockReport> {
  const answer = await readReport('reports/batch-serial-stock', query);
  return {
    show_expiry: answer.show_expiry,
    totals: answer.totals,
    lots: recordsIn(answer, ['lots', 'items']).map((row) => ({
      ...lotOf(row),
      ...numbersOf(row, lotFlows),
    })),
  };
}

export interface ExpiryLotRow extends StoreLot {
  /** Below 0 once the lot has expired. */
  days_left: number;
}

/**
 * A row without days_left gets 0, which by the rule of that field does not count as expired.
 */
export async function fetchExpiryStock(query: QueryParams): Promise<ExpiryLotRow[]> {
  const answer = await readReport('reports/expiry-stock', query);
  return recordsIn(answer, ['lots', 'items']).map((row) => ({
    ...lotOf(row),
    days_left: parseStoreNumber(row.days_left),
  }));
}

export interface StoreItemOption {
  id: string;
  item_code: string;
  item_name: string;
  stock_eff: unknown;
}

export async function fetchCategoryOptions(): Promise<CodeOption[]> {
  const rows = await readRows('categories');
  return rows.map((row) => optionOf(row, ['category_name', 'name'], 'Category'));
}

export async function fetchLocationOptions(): Promise<CodeOption[]> {
  const rows = await readRows('locations');
  return rows.map((row) => optionOf(row, ['location_name', 'name'], 'Location'));
}

export async function fetchItemOptions(): Promise<StoreItemOption[]> {
  const rows = await readRows('items');
  return rows.map((row) => {
    // optionOf settles the id and the name, which are then kept apart from the code, since
    // itemChoice builds its own label from both.
    const { value, label } = optionOf(row, ['item_name', 'name'], 'Item');
    return {
      id: value,
      item_code: firstFilled(row, ['item_code', 'code']),
      item_name: label,
      stock_eff: row.stock_eff,
    };
  });
}

export const fetchSupplierOptions = () =>
  partyChoices({ party_category: '2,3' }, 'Supplier', codeOf);

/**
 * The product may lie under `item` or be the answer itself. An `item` that is no record is passed
 * over and the whole answer returned.
 */
export async function fetchItemRecord(id: string): Promise<JsonRecord> {
  const answer = recordOf(unwrapData(await apiClient.get(recordPath('items', id))));
  return isRecord(answer.item) ? answer.item : answer;
}

/** Another unit in which a product is counted. */
export interface UnitConversion {
  id: string;
  unit_name: string;
  /** How many of the product's own unit are in it. */
  std_qty: number;
}

/** Quantities are divided by it. */
const leastFactor = 0.000001;

/**
 * The factor never falls below leastFactor, because quantities are divided by it: 0 or -5 becomes
 * 0.000001, while a missing factor becomes 1. With a factor of 12, 24 of the product's own unit
 * count as 2.
 */
export function unitConversion(row: JsonRecord): UnitConversion {
  const factor = firstFilled(row, ['std_qty', 'conversion_qty', 'factor']);
  return {
    id: firstFilled(row, ['id', 'unit_id', 'unit_name']),
    unit_name: firstFilled(row, ['unit_name', 'uom', 'unit']) || 'Unit',
    std_qty: Math.max(parseStoreNumber(factor, 1), leastFactor),
  };
}

export async function fetchUnitConversions(itemId: string): Promise<UnitConversion[]> {
  const rows = await readRows(`${recordPath('items', itemId)}/conversions`);
  return rows.map(unitConversion);
}
