import { firstFilled, textOf } from '@/core/answers';
import {
  bookedAmount,
  formatAmount,
  normalizeDecimal,
  subtractDecimal,
  sumDecimals,
  toNumber,
} from '@/core/decimal';
import type { JsonRecord } from '@/core/json';
import { blankIfZeroId } from '@/core/lookups/form-values';
import { type Party, partyCategory, partyText } from '@/core/party';
import { findById } from '@/core/record-id';
import { type Check, missing } from '@/shared/form/checks';
import { storedLines } from '../stored-lines';

export type Side = 'DR' | 'CR';

export const sideNames: Readonly<Record<Side, string>> = {
  DR: 'Debit (DR)',
  CR: 'Credit (CR)',
};

/** A line as the form of its entry holds it. */
export interface LedgerLine {
  /** Empty for a new line. */
  id: string;
  acc_id: string;
  /** Empty where the entry does not tell it. */
  ledger_name: string;
  party_category: number;
  system_code: string;
  c_or_d: Side;
  amount: number;
  remark: string;
  /** It stands for the balance of its ledger, and of no other. */
  lockedAcc: boolean;
}

/** The lines of an entry, under whichever name it has them; none where they cannot be read. */
export function linesIn(entry: object): readonly JsonRecord[] | undefined {
  return storedLines(entry, ['itemList', 'ledgerList', 'itemData', 'ledgerData', 'items']);
}

/** 1 is credit, where a line does not name its side. */
export function sideOf({ c_or_d, p_or_m }: JsonRecord): Side {
  const told = textOf(c_or_d).toUpperCase() || (toNumber(p_or_m) === 1 ? 'CR' : 'DR');
  return told === 'CR' ? 'CR' : 'DR';
}

export function signOf(side: Side): 1 | -1 {
  return side === 'CR' ? 1 : -1;
}

export function storedLine(line: JsonRecord): LedgerLine {
  return {
    id: textOf(line.id),
    acc_id: [line.acc_id, line.vou_acc_id, line.party_id].map(blankIfZeroId).find(Boolean) ?? '',
    ledger_name: firstFilled(line, ['ledger_name', 'acc_name', 'party_name']),
    party_category: toNumber(line.party_category) || partyCategory.ledger,
    system_code: textOf(line.system_code),
    c_or_d: sideOf(line),
    amount: toNumber(firstFilled(line, ['amount', 'net_amount'])),
    remark: textOf(line.remark),
    lockedAcc: false,
  };
}

/** Some entries name their accounts by id alone. */
export function withNames(
  lines: readonly LedgerLine[],
  ledgers: readonly Party[] = [],
): readonly LedgerLine[] {
  if (lines.every(({ ledger_name }) => ledger_name)) return lines;
  return lines.map((line) => ({
    ...line,
    ledger_name: line.ledger_name || partyText(findById(ledgers, line.acc_id), 'name'),
  }));
}

/** Sides that differ by no more count as equal: books are kept in far larger amounts. */
export const evenTolerance = 0.001;

export interface LineTotals {
  debit: number;
  credit: number;
  /** Above zero while credits are missing. */
  difference: number;
}

export function totalsOf(lines: readonly Pick<LedgerLine, 'c_or_d' | 'amount'>[]): LineTotals {
  const total = (side: Side) =>
    sumDecimals(lines.filter(({ c_or_d }) => c_or_d === side).map(({ amount }) => amount));
  const [debit, credit] = [total('DR'), total('CR')];
  return { debit, credit, difference: subtractDecimal(debit, credit) };
}

/** The sign stands although nothing but zeros may follow it. */
export function signedAmount(amount: number, places: number, currency = ''): string {
  return `${amount < 0 ? '-' : ''}${currency}${formatAmount(Math.abs(amount), places)}`;
}

/** A line while it is in the editor. */
export interface LineEntry
  extends Pick<
    LedgerLine,
    'acc_id' | 'ledger_name' | 'party_category' | 'system_code' | 'c_or_d' | 'remark'
  > {
  amount: string;
}

/** What is known of an entry before it has lines. */
export interface LineRules {
  /** Its sides must be equal: a new line proposes what is missing. */
  isEven: boolean;
  /** Of new lines. */
  remark: string;
  places: number;
}

/** A new line beside others. Where nothing is missing, it follows the side of the one before. */
export function newEntry(
  lines: readonly LedgerLine[],
  { isEven, remark, places }: LineRules,
  last?: LineEntry,
): LineEntry {
  const difference = isEven ? totalsOf(lines).difference : 0;
  const usualSide = (!isEven && last?.c_or_d) || 'DR';
  return {
    acc_id: '',
    ledger_name: '',
    party_category: partyCategory.ledger,
    system_code: '',
    c_or_d: difference > 0 ? 'CR' : usualSide,
    amount: difference === 0 ? '' : formatAmount(Math.abs(difference), places),
    remark,
  };
}

export function entryOf({ id, lockedAcc, ...line }: LedgerLine): LineEntry {
  return { ...line, amount: normalizeDecimal(line.amount) };
}

export function chooseLedger(ledger: Party): Partial<LineEntry> {
  return {
    acc_id: textOf(ledger.id),
    ledger_name: partyText(ledger, 'name'),
    party_category: toNumber(ledger.party_category) || partyCategory.ledger,
    system_code: textOf(ledger.system_code),
  };
}

export const entryChecks: readonly Check<LineEntry>[] = [
  missing('acc_id', 'Please select a Ledger Name.'),
  {
    key: 'amount',
    message: 'Amount must be greater than zero.',
    fails: ({ amount }) => bookedAmount(amount) <= 0,
  },
];

/** The line that the entries make, in place of the one that was opened. */
export function lineOf(entry: LineEntry, opened: LedgerLine | undefined): LedgerLine {
  const { id = '', lockedAcc = false } = opened ?? {};
  return { ...entry, id, amount: bookedAmount(entry.amount), lockedAcc };
}
