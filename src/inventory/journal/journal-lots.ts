import { toIsoDate } from '@/core/dates';
import { addDecimal, normalizeDecimal, toNumber } from '@/core/decimal';
import type { LocationStockRow } from '@/core/lookups/locations';
import { stockEffect } from '@/core/stock-effect';
import type { LotChange, LotLocation, NewBatch } from '@/shared/lots/lot-choice';
import { lotQuantity, type StockLotEntry } from '@/shared/lots/lot-records';
import { type LotName, lotKey } from '../lots';

/** Goods of a product that lie in the store under one number at one place. */
export type StoredLot = Pick<
  LocationStockRow,
  'unique_id' | 'location_id' | 'location_name' | 'batch_no' | 'expiry_date' | 'qty'
>;

function isSameLot(a: LotName, b: LotName): boolean {
  return lotKey(a) === lotKey(b);
}

/**
 * The lots that a line may take from. What it took itself when it was last saved is there for it again,
 * also where it took the last.
 */
export function lotsForLine(
  inStore: readonly StoredLot[],
  taken: readonly StockLotEntry[] = [],
): StoredLot[] {
  const lots = inStore.map((lot) => ({ ...lot }));
  for (const { batch_qty, unique_id = '', ...entry } of taken) {
    const known = lots.find((lot) => isSameLot(lot, { ...entry, unique_id }));
    if (known) known.qty = addDecimal(known.qty, batch_qty);
    else lots.push({ ...entry, unique_id, qty: batch_qty });
  }
  return lots;
}

export function takenFrom(entries: readonly StockLotEntry[], lot: StoredLot): number {
  return lotQuantity(entries.filter((entry) => isSameLot(entry, lot)));
}

/** Takes so much from a lot, whatever was taken before; 0 leaves the lot alone. */
export function takeFromLot(
  entries: readonly StockLotEntry[],
  { qty, expiry_date, ...lot }: StoredLot,
  quantity: number,
): LotChange {
  if (!(quantity >= 0)) return { warning: 'Invalid Qty' };
  if (quantity > qty) {
    const held = normalizeDecimal(qty);
    return { warning: `Invalid Qty: "${lot.batch_no}" only has ${held} available.` };
  }
  const others = entries.filter((entry) => !isSameLot(entry, lot));
  const taken = { ...lot, batch_qty: quantity, expiry_date: toIsoDate(expiry_date) || null };
  return { entries: quantity > 0 ? [...others, taken] : others };
}

/** The first lot that gives more than it holds. One that the store no longer lists is not judged. */
export function overdrawnLot(
  entries: readonly StockLotEntry[],
  lots: readonly StoredLot[],
): StoredLot | undefined {
  return lots.find((lot) => takenFrom(entries, lot) > lot.qty);
}

/** Puts goods into the store. Whether a number may come twice is for the service to say. */
export function addLot(
  entries: readonly StockLotEntry[],
  { batch_no, batch_qty, expiry_date }: NewBatch,
  location: LotLocation,
  effect: number,
): LotChange {
  const isSerial = effect === stockEffect.serial;
  const quantity = isSerial ? 1 : toNumber(batch_qty);
  const number = batch_no.trim();
  if (!(quantity > 0)) return { warning: 'Batch Qty must be greater than 0.' };
  if (!number) return { warning: `${isSerial ? 'Serial' : 'Batch'} No. is required.` };
  const added = {
    ...location,
    batch_no: number,
    batch_qty: quantity,
    expiry_date: (!isSerial && expiry_date) || null,
  };
  return { entries: [...entries, added] };
}
