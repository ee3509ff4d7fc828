import { textOf } from '@/core/answers';
import { apiClient } from '@/core/api-client';
import type { QueryParams } from '@/core/api-types';
import { type DecimalInput, subtractDecimal, sumDecimals, toNumber } from '@/core/decimal';
import { firstFilledList, isRecord, type JsonRecord, recordOf } from '@/core/json';
import type { Location } from '@/core/lookups/locations';
import type { RecordId } from '@/core/record-id';
import { stockEffect } from '@/core/stock-effect';

/** `purchase`: stock comes in and makes new lots. `sales`: stock goes out of lots that exist. */
export type LotMode = 'purchase' | 'sales';

/** One lot of a document line, as screens hold it. */
export interface StockLotEntry {
  /** The lot in stock that the quantity is taken from. */
  unique_id?: RecordId;
  location_id: RecordId;
  location_name: string;
  /** For a serial-wise product the serial number. */
  batch_no: string;
  batch_qty: number;
  expiry_date: string | null;
}

/** A lot that holds stock. */
export interface AvailableLot {
  unique_id: RecordId;
  item_id: RecordId;
  batch_no: string;
  location_id: RecordId;
  location_name: string;
  expiry_date: string | null;
  qty: number;
}

export interface AvailableLotsResult {
  total_lots: number;
  total_qty: number;
  lots: AvailableLot[];
}

const isGiven = (value: unknown): value is RecordId =>
  value !== undefined && value !== null && value !== '';

/** Whether an id points at a lot in stock. */
export const isLotOfStock = (id: unknown) => isGiven(id) && String(id) !== '0';

export const tracksLots = (effect: number) =>
  effect === stockEffect.batch || effect === stockEffect.serial;

/** Lots must add up to the quantity; what the service keeps may differ in the fifth place. */
export const quantitiesDiffer = (a: DecimalInput, b: DecimalInput) =>
  Math.abs(subtractDecimal(a, b)) > 0.0001;

export const lotQuantity = (lots: readonly { batch_qty: number }[]) =>
  sumDecimals(lots.map((lot) => lot.batch_qty));

export function locationName(
  id: RecordId,
  catalogue: readonly Location[],
  given?: unknown,
): string {
  if (textOf(given)) return String(given);
  const known = catalogue.find((location) => String(location.id) === String(id));
  if (known) return known.location_name;
  return String(id) === '0' ? 'N/A' : `Location #${id}`;
}

/**
 * The lots of a product that are in stock, in the service's order. They are saved back with the
 * document, so a stored copy of an earlier answer will not do: a failed read is the caller's to show.
 */
export async function fetchBatchSerialLots(itemId: RecordId): Promise<AvailableLotsResult> {
  if (!isGiven(itemId)) return { total_lots: 0, total_qty: 0, lots: [] };
  const { fields, rows } = await readLots({ item_id: itemId });
  const lots = rows.map((row) => availableLot(row, itemId)).filter((lot) => lot.qty > 0);
  return {
    total_lots: Number(fields.total_lots) || lots.length,
    total_qty: isGiven(fields.total_qty)
      ? toNumber(fields.total_qty)
      : sumDecimals(lots.map((lot) => lot.qty)),
    lots,
  };
}

/** Lots by their number, whatever product lies in them. */
export async function findLots(search: string): Promise<AvailableLot[]> {
  const { rows } = await readLots({ search });
  return rows.map((row) => availableLot(row, ''));
}

async function readLots(params: QueryParams) {
  const answer: unknown = await apiClient.get('reports/batch-serial-stock', params, {
    strict: true,
  });
  const source = isRecord(answer) && isRecord(answer.data) ? answer.data : answer;
  const fields = recordOf(source);
  const rows = [fields.lots, fields.rows, fields.data, source].find(Array.isArray) ?? [];
  return { fields, rows: rows.filter(isRecord) };
}

function availableLot(row: JsonRecord, itemId: RecordId): AvailableLot {
  const locationId = isGiven(row.location_id) ? row.location_id : '0';
  return {
    unique_id: [row.unique_id, row.id].find(isGiven) ?? '',
    item_id: isGiven(row.item_id) ? row.item_id : itemId,
    batch_no: textOf([row.batch_no, row.serial_no].find(isGiven)),
    location_id: locationId,
    location_name: locationName(locationId, [], row.location_name),
    expiry_date: textOf(row.expiry_date) || null,
    qty: toNumber(row.qty ?? row.available_qty ?? row.stock_qty),
  };
}

/** The lots of a line, from `stock_detail` or, where that is empty, from its `stock_trans` rows. */
export function parseStockDetail(
  primary: unknown,
  fallback?: unknown,
  catalogue: readonly Location[] = [],
): StockLotEntry[] {
  const source = isGiven(primary) ? primary : fallback;
  return firstFilledList(source)
    .filter(isRecord)
    .map((row) => {
      const locationId = isGiven(row.location_id) ? row.location_id : '0';
      return {
        ...(isGiven(row.unique_id) ? { unique_id: row.unique_id } : {}),
        location_id: locationId,
        location_name: locationName(locationId, catalogue, row.location_name),
        batch_no: textOf(row.batch_no),
        batch_qty: toNumber(row.batch_qty ?? row.qty),
        expiry_date: textOf(row.expiry_date).split(' ')[0] || null,
      };
    });
}

/** An id such as 4634036650e16 is none, and one of twenty digits would come out as that of another lot. */
const numberWherePossible = (value: number | string) =>
  /^(-?\d{1,15})?$/.test(String(value)) ? Number(value) : value;

/** The text under which a saved line carries its lots; none for goods that are not tracked. */
export function serializeStockDetail(
  entries: readonly StockLotEntry[] | null | undefined,
  effect: number,
  mode: LotMode,
): string | undefined {
  if (!tracksLots(effect)) return undefined;
  const serial = effect === stockEffect.serial;
  return JSON.stringify(
    (entries ?? []).map((entry) => ({
      location_id: numberWherePossible(entry.location_id ?? ''),
      batch_no: textOf(entry.batch_no),
      batch_qty: serial ? 1 : Number(entry.batch_qty) || 0,
      ...(mode === 'sales' && isGiven(entry.unique_id)
        ? { unique_id: numberWherePossible(entry.unique_id) }
        : {}),
      ...(!serial && entry.expiry_date ? { expiry_date: entry.expiry_date } : {}),
    })),
  );
}

/** What is wrong with a line's lots, said in one sentence; nothing when they may be saved. */
export function validateStockDetail(
  effect: number,
  quantity: number,
  entries: readonly StockLotEntry[],
  mode: LotMode,
  itemName = '',
): string | undefined {
  const item = itemName ? `"${itemName}"` : 'this item';
  if (effect === stockEffect.batch) return batchFault(quantity, entries, mode, item);
  if (effect === stockEffect.serial) return serialFault(quantity, entries, mode, item);
  return undefined;
}

function batchFault(
  quantity: number,
  lots: readonly StockLotEntry[],
  mode: LotMode,
  item: string,
): string | undefined {
  if (lots.length === 0) return `Please add at least one batch entry for ${item}.`;
  for (const lot of lots) {
    if (!isGiven(lot.location_id)) return `Location is required for all batches of ${item}.`;
    if (!textOf(lot.batch_no)) return `Batch Number is required for all batches of ${item}.`;
    if (!(Number(lot.batch_qty) > 0)) {
      return `Batch Quantity must be greater than 0 for ${item}.`;
    }
    if (mode === 'sales' && !isLotOfStock(lot.unique_id)) {
      return `Please select a valid available stock batch for ${item}.`;
    }
  }
  const sum = lotQuantity(lots);
  return quantitiesDiffer(sum, quantity)
    ? `Sum of batch quantities (${sum}) must match item quantity (${quantity}) for ${item}.`
    : undefined;
}

function serialFault(
  quantity: number,
  lots: readonly StockLotEntry[],
  mode: LotMode,
  item: string,
): string | undefined {
  if (!Number.isInteger(quantity)) {
    return `Item quantity must be a whole number for Serial-wise item ${item}.`;
  }
  if (lots.length === 0) {
    return `Please ${mode === 'purchase' ? 'enter' : 'select'}/scan Serial Numbers for ${item}.`;
  }
  const seen = new Set<string>();
  for (const lot of lots) {
    const serial = textOf(lot.batch_no);
    if (!serial) return `Serial Number cannot be empty for ${item}.`;
    if (seen.has(serial.toLowerCase())) {
      return `Duplicate Serial Number "${serial}" found for ${item}.`;
    }
    seen.add(serial.toLowerCase());
    if (!isGiven(lot.location_id)) {
      return `Location is required for serial "${serial}" on ${item}.`;
    }
    if (mode === 'sales' && !isLotOfStock(lot.unique_id)) {
      return `Serial "${serial}" must be selected from available stock lots for ${item}.`;
    }
  }
  return lots.length === quantity
    ? undefined
    : `Number of serial numbers (${lots.length}) must equal item quantity (${quantity}) for ${item}.`;
}

/** A line's lots in one line of text. */
export function batchSerialSummary(lots: readonly StockLotEntry[], effect: number): string {
  if (lots.length === 0) return '';
  if (effect !== stockEffect.serial) {
    return `Batches: ${lots.map((lot) => `${lot.batch_no} [${lot.batch_qty}]`).join(', ')}`;
  }
  const shown = lots.slice(0, 3).map((lot) => lot.batch_no);
  const others = lots.length > 3 ? ` +${lots.length - 3}` : '';
  return `Serials (${lots.length}): ${shown.join(', ')}${others}`;
}
