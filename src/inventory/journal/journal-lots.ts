import { toIsoDate } from '@/core/dates';
import { addDecimal, normalizeDecimal, subtractDecimal, toNumber } from '@/core/decimal';
import type { LocationStockRow } from '@/core/lookups/locations';
import { stockEffect } from '@/core/stock-effect';
import type { LotChange, LotLocation, NewBatch } from '@/shared/lots/lot-choice';
import { lotQuantity, type StockLotEntry } from '@/shared/lots/lot-records';
import { type LotName, lotKey, numberMissing } from '../lots';
import type { JournalLine, JournalValues } from './stock-journal';

/** Goods of a product that lie in the store under one number at one place. */
export type StoredLot = Pick<
  LocationStockRow,
  'unique_id' | 'location_id' | 'location_name' | 'batch_no' | 'expiry_date' | 'qty'
>;

function isSameLot(a: LotName, b: LotName): boolean {
  return lotKey(a) === lotKey(b);
}

interface LotsBeside {
  stored: readonly StockLotEntry[];
  elsewhere: readonly StockLotEntry[];
}

/** The lots of a product that a journal took out when it was last saved, and takes now in other lines. */
export function lotsBeside(
  { lines, savedLines }: Pick<JournalValues, 'lines' | 'savedLines'>,
  line: JournalLine | undefined,
  itemId: string,
): LotsBeside {
  const lotsOf = (all: readonly JournalLine[]) =>
    all
      .filter(({ item_id, p_or_m }) => item_id === itemId && p_or_m < 0)
      .flatMap(({ lots }) => lots);
  return { stored: lotsOf(savedLines), elsewhere: lotsOf(lines.filter((each) => each !== line)) };
}

/**
 * The lots that a line may take from. What the journal took when it was last saved is there again, also
 * where it took the last; what its other lines take by now is not. A lot of the line itself stays in sight.
 */
export function lotsForLine(
  inStore: readonly StoredLot[],
  { stored, elsewhere }: LotsBeside,
  current: readonly StockLotEntry[],
): StoredLot[] {
  const lots = inStore.map((lot) => ({ ...lot }));
  const find = (entry: StockLotEntry) => lots.find((lot) => isSameLot(lot, entry));
  for (const entry of stored) {
    const { batch_qty, unique_id = '', ...place } = entry;
    const known = find(entry);
    if (known) known.qty = addDecimal(known.qty, batch_qty);
    else lots.push({ ...place, unique_id, qty: batch_qty });
  }
  for (const entry of elsewhere) {
    const known = find(entry);
    if (known) known.qty = Math.max(subtractDecimal(known.qty, entry.batch_qty), 0);
  }
  return lots.filter((lot) => lot.qty > 0 || takenFrom(current, lot) > 0);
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
  if (!number) return { warning: numberMissing(effect) };
  const added = {
    ...location,
    batch_no: number,
    batch_qty: quantity,
    expiry_date: (!isSerial && expiry_date) || null,
  };
  return { entries: [...entries, added] };
}
