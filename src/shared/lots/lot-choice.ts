import { textOf } from '@/core/answers';
import { toIsoDate } from '@/core/dates';
import {
  addDecimal,
  normalizeDecimal,
  roundToNumber,
  subtractDecimal,
  toNumber,
} from '@/core/decimal';
import type { RecordId } from '@/core/record-id';
import { comparable, finding, isSameText } from '@/core/typed-text';
import {
  type AvailableLot,
  isLotOfStock,
  lotQuantity,
  quantitiesDiffer,
  type StockLotEntry,
} from './lot-records';

/** Nobody knows then whether there are any lots. */
export const unreadStock = 'The stock could not be read.';

/** What a step makes of a line's lots. Left out, they stay as they are. */
export interface LotChange {
  entries?: StockLotEntry[];
  warning?: string;
  /** About a number that may have been scanned: an alert would take the next one. */
  notice?: string;
}

export type LotLocation = Pick<StockLotEntry, 'location_id' | 'location_name'>;

export type LotName = Pick<StockLotEntry, 'unique_id' | 'location_id' | 'batch_no'>;

/**
 * Names a lot by its id and its number, as the service may keep several numbers under one id. The place does not count
 * in a document: a stored line may lack it, or the goods may lie elsewhere by now.
 */
export function lotId({ unique_id, batch_no }: Pick<StockLotEntry, 'unique_id' | 'batch_no'>) {
  return JSON.stringify([textOf(unique_id), plain(batch_no)]);
}

const isSameLot = (a: LotName, b: LotName) => lotId(a) === lotId(b);

const idInStock = (lot: LotName) => (isLotOfStock(lot.unique_id) ? lotId(lot) : '');

/** The lots of a product that the lines of one document take. */
export interface TakenLots {
  /** When it was last saved, and so free for it again. */
  stored?: readonly StockLotEntry[] | undefined;
  /** In the line itself: these stay in sight where the service lists them no more. */
  current?: readonly StockLotEntry[] | undefined;
  /** In its other lines by now, and so no longer there for this one. */
  elsewhere?: readonly StockLotEntry[] | undefined;
}

/** The lots that a line may take from. `keyOf` tells them apart; one without a key is none in stock. */
export function lotsForLine(
  itemId: RecordId,
  listed: readonly AvailableLot[],
  { stored = [], current = [], elsewhere = [] }: TakenLots,
  keyOf: (lot: LotName) => string = idInStock,
): AvailableLot[] {
  const lots = listed.map((lot) => ({ ...lot }));
  const byKey = new Map(lots.map((lot) => [keyOf(lot), lot]));
  byKey.delete('');
  const add = (entry: StockLotEntry) => {
    const key = keyOf(entry);
    const known = byKey.get(key);
    if (known) {
      known.qty = addDecimal(known.qty, entry.batch_qty);
    } else if (key) {
      const lot = lotOf(entry, itemId);
      byKey.set(key, lot);
      lots.push(lot);
    }
  };
  stored.forEach(add);
  current.filter((entry) => !byKey.has(keyOf(entry))).forEach(add);
  for (const entry of elsewhere) {
    const known = byKey.get(keyOf(entry));
    if (known) known.qty = Math.max(subtractDecimal(known.qty, entry.batch_qty), 0);
  }
  const own = new Set(current.map(keyOf));
  return lots.filter((lot) => lot.qty > 0 || own.has(keyOf(lot)));
}

function lotOf(entry: StockLotEntry, itemId: RecordId): AvailableLot {
  const { unique_id = '', batch_no, location_id, location_name, expiry_date, batch_qty } = entry;
  return {
    unique_id,
    item_id: itemId,
    batch_no,
    location_id,
    location_name,
    expiry_date,
    qty: batch_qty,
  };
}

function taken(lot: AvailableLot, batch_qty: number): StockLotEntry {
  return {
    unique_id: lot.unique_id,
    location_id: lot.location_id,
    location_name: lot.location_name,
    batch_no: lot.batch_no,
    batch_qty,
    expiry_date: toIsoDate(lot.expiry_date) || null,
  };
}

/** Cut, not rounded: a lot never gives more than it holds. */
function cut(quantity: number, places: number): number {
  const [whole, fraction = ''] = normalizeDecimal(quantity).split('.');
  return Number(`${whole}.${fraction.slice(0, places)}`);
}

export const takenFrom = (entries: readonly StockLotEntry[], lot: AvailableLot) =>
  lotQuantity(entries.filter((entry) => isSameLot(entry, lot)));

/** Takes so much from a lot, whatever was taken before; 0 leaves the lot alone. */
export function takeFromLot(
  entries: readonly StockLotEntry[],
  lot: AvailableLot,
  quantity: number,
  places: number,
): LotChange {
  const others = entries.filter((entry) => !isSameLot(entry, lot));
  const possible = cut(Math.min(Math.max(quantity, 0), lot.qty), places);
  return {
    entries: possible > 0 ? [...others, taken(lot, possible)] : others,
    ...(quantity > lot.qty && {
      warning: `Cannot allocate more than available qty (${lot.qty}) for batch ${lot.batch_no}.`,
    }),
  };
}

/** Takes from a lot what the others leave open; where they leave nothing, the whole lot. */
export function fillFromLot(
  entries: readonly StockLotEntry[],
  lot: AvailableLot,
  needed: number,
  places: number,
): LotChange {
  const others = lotQuantity(entries.filter((entry) => !isSameLot(entry, lot)));
  const rest = subtractDecimal(needed, others);
  return takeFromLot(entries, lot, rest > 0 ? Math.min(rest, lot.qty) : lot.qty, places);
}

/** Spreads the quantity over the lots in the order in which they are offered. */
export function allocate(
  lots: readonly AvailableLot[],
  needed: number,
  places: number,
): Required<Pick<LotChange, 'entries'>> & LotChange {
  const entries: StockLotEntry[] = [];
  let rest = roundToNumber(needed, places);
  for (const lot of lots) {
    if (rest <= 0) break;
    const quantity = cut(Math.min(lot.qty, rest), places);
    if (quantity > 0) entries.push(taken(lot, quantity));
    rest = subtractDecimal(rest, quantity);
  }
  if (rest <= 0 || !quantitiesDiffer(rest, 0)) return { entries };
  return { entries, warning: `Only ${lotQuantity(entries)} available in stock lots.` };
}

/** Ticks or clears a serial number in stock. */
export function chooseSerial(
  entries: readonly StockLotEntry[],
  lot: AvailableLot,
  isChosen: boolean,
): LotChange {
  const others = entries.filter((entry) => !isSameLot(entry, lot));
  return { entries: isChosen ? [...others, taken(lot, 1)] : others };
}

/** Two numbers are one where only blanks and letter case differ. */
const plain = (text: string) => comparable(text.trim());

/** The lots whose number or location contains what is searched for. */
export function searchLots(lots: readonly AvailableLot[], search: string): readonly AvailableLot[] {
  const isFound = finding(search);
  return lots.filter((lot) => isFound([lot.batch_no, lot.location_name]));
}

/** Chooses the serial number that was scanned, in whatever letters it was printed. */
export function chooseScanned(
  entries: readonly StockLotEntry[],
  lots: readonly AvailableLot[],
  code: string,
): LotChange {
  const lot = lots.find(({ batch_no }) => isSameText(batch_no, code));
  if (!lot) return { notice: `Serial "${code}" is not in available stock for this item.` };
  if (entries.some((entry) => isSameLot(entry, lot))) {
    return { notice: `Serial "${lot.batch_no}" is already selected.` };
  }
  return chooseSerial(entries, lot, true);
}

/** New serial numbers, several of them parted by commas or line breaks. */
export function addSerials(
  entries: readonly StockLotEntry[],
  typed: string,
  location: LotLocation,
): LotChange {
  const serials = typed
    .split(/[,\r\n]/)
    .map((serial) => serial.trim())
    .filter(Boolean);
  const known = new Set(entries.map(({ batch_no }) => plain(batch_no)));
  const added: StockLotEntry[] = [];
  const skipped: string[] = [];
  for (const batch_no of serials) {
    if (known.has(plain(batch_no))) {
      skipped.push(batch_no);
      continue;
    }
    known.add(plain(batch_no));
    added.push({ ...location, batch_no, batch_qty: 1, expiry_date: null });
  }
  return {
    ...(added.length > 0 && { entries: [...entries, ...added] }),
    ...(skipped.length > 0 && { notice: `Duplicate serial skipped: ${skipped.join(', ')}` }),
  };
}

export interface NewBatch {
  batch_no: string;
  batch_qty: string;
  expiry_date: string;
}

export function addBatch(
  entries: readonly StockLotEntry[],
  batch: NewBatch,
  location: LotLocation,
): LotChange {
  const batch_no = batch.batch_no.trim();
  const batch_qty = toNumber(batch.batch_qty);
  if (!batch_no) return { warning: 'Please enter a Batch Number.' };
  if (!(batch_qty > 0)) return { warning: 'Batch Quantity must be greater than 0.' };
  const expiry_date = batch.expiry_date || null;
  return { entries: [...entries, { ...location, batch_no, batch_qty, expiry_date }] };
}

/** What is left of the quantity, as it stands in the field; nothing when all of it has its lots. */
export function restText(needed: number, entries: readonly StockLotEntry[], places: number) {
  const rest = roundToNumber(subtractDecimal(needed, lotQuantity(entries)), places);
  return rest > 0 ? normalizeDecimal(rest) : '';
}
