import { addDecimal, sumDecimals, toNumber } from '@/core/decimal';
import { openingBalance } from '@/core/party';
import { openingDay, type Row } from '../books';
import { addDays, financialYearOf, firstDay } from '../calendar';
import { type Desk, text } from '../desk';
import type { ClosingStockRow } from '../sample/closing-stock';
import type { GroupRow } from '../sample/groups';
import { ledgerIds } from '../sample/ledgers';
import type { PartyRow } from '../sample/parties';
import { type VoucherType, voucherTypes } from './voucher-types';

/** What a voucher does to one ledger. Credit is positive, as in every balance with a sign. */
export interface Entry {
  ledger_id: number;
  amount: number;
  remark?: string;
}

/** As exact as the voucher, which balances in the decimals of its firm. */
export function credit(ledgerId: unknown, amount: unknown, remark?: string): Entry {
  return { ledger_id: Number(ledgerId), amount: toNumber(amount), remark };
}

export function debit(ledgerId: unknown, amount: unknown, remark?: string): Entry {
  return credit(ledgerId, -toNumber(amount), remark);
}

/** An entry in the books. */
export interface Posting extends Entry {
  /** Its own, since invoice 5 and receipt 5 both exist. It lasts as long as the voucher does. */
  id: number;
  /** The ledger on the other side; of several, the one with the largest amount. */
  other_id: number;
  trans_date: string;
  trans_number: string;
  vou_name_s: string;
  voucher: Readonly<Row>;
}

interface Period {
  from: string;
  to: string;
}

/** The id of a voucher's entry, by its place among the entries. */
export function postingId(table: string, voucherId: number, place = 0): number {
  const type = voucherTypes().findIndex((each) => each.table === table);
  return (type * 1_000_000 + voucherId) * 1000 + place;
}

export function postingsOf(type: VoucherType, voucher: Readonly<Row>): Posting[] {
  const entries = type.posts?.(voucher) ?? [];
  const first = postingId(type.table, voucher.id);
  const trans_date = text(voucher[type.dateField]).slice(0, 10);
  const trans_number = text(voucher[type.numberField]);
  const vou_name_s = text(voucher.vou_name_s);
  const [debited, credited] = [largest(entries, -1), largest(entries, 1)];
  return entries
    .map(({ ledger_id, amount, remark }, place) => ({
      // Field by field: two objects spread into one take ten times as long, and there are thousands.
      ledger_id,
      amount,
      remark,
      id: first + place,
      other_id: amount > 0 ? debited : credited,
      trans_date,
      trans_number,
      vou_name_s,
      voucher,
    }))
    .filter(({ amount }) => amount !== 0);
}

/** The ledger with the largest amount on a side. */
function largest(entries: readonly Entry[], sign: 1 | -1): number {
  let found = { ledger_id: 0, amount: 0 };
  for (const entry of entries) if (entry.amount * sign > found.amount * sign) found = entry;
  return found.ledger_id;
}

/** A table that nobody has changed is everybody's, and so is what it has posted. */
const shared = new WeakMap<readonly Row[], Posting[]>();

function postingsIn(type: VoucherType, desk: Desk): Posting[] {
  const rows = desk.read(type.table);
  const known = shared.get(rows);
  if (known) return known;
  const found = rows.flatMap((row) => postingsOf(type, row));
  if (!desk.hasOwn(type.table)) shared.set(rows, found);
  return found;
}

/** Everything that stands in the books of the open firm. */
export function postings(desk: Desk): Posting[] {
  return voucherTypes()
    .filter(({ posts }) => posts)
    .flatMap((type) => postingsIn(type, desk));
}

/** The postings behind a ledger's balance, in the order of their dates. */
export function ledgerPostings(desk: Desk, ledgerId: unknown, { from, to }: Period): Posting[] {
  return postings(desk)
    .filter(({ ledger_id, trans_date }) => ledger_id === Number(ledgerId) && trans_date >= from)
    .filter(({ trans_date }) => trans_date <= to)
    .sort((a, b) => a.trans_date.localeCompare(b.trans_date) || a.id - b.id);
}

/** Opening and closing are positive on the credit side, the other two have no sign. */
export interface LedgerBalance {
  opening: number;
  debit: number;
  credit: number;
  closing: number;
}

type Column = 'opening' | 'debit' | 'credit';

/** What the stock was worth by its latest count up to a day. */
export function countedStock(desk: Desk, day: string): number | undefined {
  const counts = desk
    .read<ClosingStockRow>('stock-in-hand')
    .filter(({ trans_date }) => trans_date <= day)
    .toSorted((a, b) => a.trans_date.localeCompare(b.trans_date));
  return counts.at(-1)?.closing_amount;
}

/**
 * What each ledger held, took in and gave out in a period. Income and expenses begin every year anew, and
 * the stock as it was counted: what they left in the years before lies on the profit and loss account.
 */
export function ledgerBalances(
  desk: Desk,
  { from, to }: Period,
): (ledgerId: unknown) => LedgerBalance {
  const yearBegan = firstDay(financialYearOf(from));
  const yearly = yearlyLedgers(desk);
  const amounts = new Map<number, Record<Column, number[]>>();
  const earlierStock: number[] = [];
  const enter = (column: Column, { ledger_id, amount }: Entry, date: string) => {
    const isClosed = date < yearBegan && yearly.has(ledger_id);
    if (date < yearBegan && ledger_id === ledgerIds.stock) earlierStock.push(amount);
    const id = isClosed ? ledgerIds.profitAndLoss : ledger_id;
    const ledger = amounts.get(id) ?? { opening: [], debit: [], credit: [] };
    amounts.set(id, ledger);
    ledger[column].push(amount);
  };
  const booksBegan = addDays(openingDay(desk.firm), 1);
  for (const entry of openingEntries(desk)) enter('opening', entry, booksBegan);
  for (const posting of postings(desk)) {
    const { trans_date, amount } = posting;
    if (trans_date > to) continue;
    enter(trans_date < from ? 'opening' : amount < 0 ? 'debit' : 'credit', posting, trans_date);
  }
  const counted = countedStock(desk, addDays(yearBegan, -1));
  if (counted !== undefined) {
    const gained = addDecimal(counted, sumDecimals(earlierStock));
    enter('opening', debit(ledgerIds.stock, gained), yearBegan);
    enter('opening', credit(ledgerIds.profitAndLoss, gained), yearBegan);
  }
  return (ledgerId) => {
    const ledger = amounts.get(Number(ledgerId));
    const opening = sumDecimals(ledger?.opening ?? []);
    const debited = sumDecimals(ledger?.debit ?? []);
    const credited = sumDecimals(ledger?.credit ?? []);
    const closing = sumDecimals([opening, debited, credited]);
    return { opening, debit: Math.abs(debited), credit: credited, closing };
  };
}

function yearlyLedgers(desk: Desk): Set<number> {
  const groups = desk
    .read<GroupRow>('groups')
    .filter(({ nature }) => nature === 'Income' || nature === 'Expenses')
    .map(({ id }) => id);
  const ledgers = desk
    .read<PartyRow>('parties')
    .filter(({ group_id }) => groups.includes(Number(group_id)));
  return new Set(ledgers.map(({ id }) => id));
}

/** What the accounts and the store held when the books began. Suspense takes what one side lacks. */
function openingEntries(desk: Desk): Entry[] {
  const stock = sumDecimals(desk.read('opening-stock').map(({ amount }) => amount));
  const entries = desk.read<PartyRow>('parties').map((party) => {
    const { amount, side } = openingBalance(party);
    return side === 'Dr' ? debit(party.id, amount) : credit(party.id, amount);
  });
  const counted = [...entries, debit(ledgerIds.stock, stock)];
  const difference = sumDecimals(counted.map(({ amount }) => amount));
  return [...counted, debit(ledgerIds.suspense, difference)];
}
