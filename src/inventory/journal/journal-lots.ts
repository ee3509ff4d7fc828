import { toIsoDate } from '@/core/dates';
import { normalizeDecimal, toNumber } from '@/core/decimal';
import { stockEffect } from '@/core/stock-effect';
import {
  type LotChange,
  type LotLocation,
  type LotName,
  lotsForLine,
  type NewBatch,
} from '@/shared/lots/lot-choice';
import { type AvailableLot, lotQuantity, type StockLotEntry } from '@/shared/lots/lot-records';
import { lotKey, numberMissing } from '../lots';
import type { JournalLine, JournalValues } from './stock-journal';

function isSameLot(a: LotName, b: LotName): boolean {
  return lotKey(a) === lotKey(b);
}

/** The lots that a line may take from. */
export function lotsOnOffer(
  inStore: readonly AvailableLot[],
  { lines, savedLines }: Pick<JournalValues, 'lines' | 'savedLines'>,
  line: JournalLine | undefined,
  itemId: string,
): AvailableLot[] {
  const takenIn = (all: readonly JournalLine[]) =>
    all
      .filter(({ item_id, p_or_m }) => item_id === itemId && p_or_m < 0)
      .flatMap(({ lots }) => lots);
  const taken = {
    stored: takenIn(savedLines),
    current: takenIn(line ? [line] : []),
    elsewhere: takenIn(lines.filter((each) => each !== line)),
  };
  return lotsForLine(itemId, inStore, taken, lotKey);
}

export function takenFrom(entries: readonly StockLotEntry[], lot: AvailableLot): number {
  return lotQuantity(entries.filter((entry) => isSameLot(entry, lot)));
}

/** Takes so much from a lot, whatever was taken before; 0 leaves the lot alone. */
export function setOutwardAllocation(
  entries: readonly StockLotEntry[],
  { qty, expiry_date, ...lot }: AvailableLot,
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
  lots: readonly AvailableLot[],
): AvailableLot | undefined {
  return lots.find((lot) => takenFrom(entries, lot) > lot.qty);
}

/** Puts goods into the store. Whether a number may come twice is for the service to say. */
export function addInwardLot(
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
