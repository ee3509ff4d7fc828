import { unwrapData } from '@/core/answers';
import {
  bookedAmount,
  bookedPlaces,
  type DecimalInput,
  divideDecimal,
  formatAmount,
  multiplyDecimal,
  sanitizeDecimalInput,
  subtractDecimal,
  toNumber,
} from '@/core/decimal';
import { isRecord, recordOf } from '@/core/json';
import type { RecordId } from '@/core/record-id';
import { allocatedTotal, allocateInOrder, roomFor } from './allocation';

/** What a voucher has debited or credited to a party, and how much of it is still to be settled. */
export interface BillSettlementEntry {
  id: RecordId;
  trans_number?: string | null;
  vou_name_s?: string | null;
  party_name?: string | null;
  trans_date?: string | null;
  net_amount?: DecimalInput;
  unsettled_amount?: DecimalInput;
  /** "DR" or "CR". */
  c_or_d?: string | null;
  /** The party has an open entry on the other side. */
  can_settle?: boolean | null;
}

/** An entry, and those on the other side that it can be settled with, oldest first. */
export interface EntryToSettle {
  entry: BillSettlementEntry | undefined;
  options: readonly BillSettlementEntry[];
}

/** The amounts as they stand in their fields, by the ids of the options. */
export type SettlementAmounts = Readonly<Record<string, string>>;

export function readEntryToSettle(answer: unknown): EntryToSettle {
  const { entry, options } = recordOf(unwrapData(answer));
  return {
    entry: isRecord(entry) ? (entry as unknown as BillSettlementEntry) : undefined,
    options: Array.isArray(options) ? options : [],
  };
}

export function isDebit({ c_or_d }: BillSettlementEntry): boolean {
  return c_or_d?.toUpperCase() === 'DR';
}

export function entryNumber({ id, trans_number }: BillSettlementEntry): string {
  return trans_number || `#${id}`;
}

/** The entry's number, and in brackets the code of its voucher. */
export function entryTitle(entry: BillSettlementEntry): string {
  const { vou_name_s } = entry;
  return entryNumber(entry) + (vou_name_s ? ` (${vou_name_s})` : '');
}

function openIn(entry: BillSettlementEntry | undefined): number {
  return bookedAmount(entry?.unsettled_amount);
}

/** The oldest bills are filled first. */
export function autoAllocateSettlement(
  { entry, options }: EntryToSettle,
  places: number,
): SettlementAmounts {
  const candidates = options.map((option) => ({ id: String(option.id), open: openIn(option) }));
  const chosen = allocateInOrder(openIn(entry), candidates, places);
  return Object.fromEntries(
    Object.entries(chosen).map(([id, amount]) => [id, formatAmount(amount, places)]),
  );
}

/** The amount for an option that takes as much as it can, beside what the others have. */
export function fillRemainingSettlement(
  option: BillSettlementEntry,
  entry: BillSettlementEntry | undefined,
  amounts: SettlementAmounts,
  places: number,
): string {
  const room = roomFor(String(option.id), openIn(entry), amounts, places);
  const amount = Math.min(toNumber(option.unsettled_amount), room);
  return amount > 0 ? formatAmount(amount, places) : '';
}

/** What stands in an option's field after something was typed: never more than it has open. */
export function setSettlementAmount(
  { unsettled_amount }: BillSettlementEntry,
  typed: string,
  places: number,
): string {
  const amount = sanitizeDecimalInput(typed, places);
  return toNumber(amount) > toNumber(unsettled_amount)
    ? formatAmount(unsettled_amount, places)
    : amount;
}

export interface SettlementTotals {
  /** What is open of the entry. */
  unsettled: number;
  total: number;
  /** Below 0 when more was chosen than the entry has open. */
  left: number;
  selected: number;
  /** In whole percent. */
  progress: number;
  state: 'over' | 'full' | 'part';
}

export function settlementTotals(
  entry: BillSettlementEntry | undefined,
  amounts: SettlementAmounts,
): SettlementTotals {
  const unsettled = openIn(entry);
  const total = allocatedTotal(amounts, bookedPlaces());
  const left = subtractDecimal(unsettled, total);
  const share = divideDecimal(multiplyDecimal(total, 100), unsettled, 0);
  return {
    unsettled,
    total,
    left,
    selected: Object.values(amounts).filter((amount) => toNumber(amount) > 0).length,
    progress: Math.min(share, 100),
    state: left < 0 ? 'over' : total > 0 && left === 0 ? 'full' : 'part',
  };
}

/** What is sent, in the order of the options. */
export function settlementLines(
  options: readonly BillSettlementEntry[],
  amounts: SettlementAmounts,
): { id: number; amount: number }[] {
  return options
    .map((option) => ({
      id: Number(option.id),
      amount: bookedAmount(amounts[option.id]),
    }))
    .filter(({ amount }) => amount > 0);
}
