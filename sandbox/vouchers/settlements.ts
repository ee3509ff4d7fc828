import { addDecimal, subtractDecimal, sumDecimals } from '@/core/decimal';
import { nextId, type Row } from '../books';
import { now } from '../calendar';
import { type Desk, text } from '../desk';
import { type Posting, postingId, postings } from './postings';
import { voucherTypeOf } from './voucher-types';

/** How much of two entries of one party, a debit and a credit, has been set against each other. */
export interface SettlementRow extends Row {
  debit_id: number;
  credit_id: number;
  amount: number;
  created_at: string;
  created_by_name: string;
}

type Booked = Pick<Posting, 'id' | 'ledger_id' | 'amount'>;

/** What is left of an entry after all that it has been settled with. */
export function openAmount(desk: Desk, { id, amount }: Pick<Booked, 'id' | 'amount'>): number {
  const settled = desk
    .read<SettlementRow>('settlements')
    .filter(({ debit_id, credit_id }) => debit_id === id || credit_id === id);
  return subtractDecimal(Math.abs(amount), sumDecimals(settled.map((row) => row.amount)));
}

export interface OpenEntry extends Posting {
  /** What is left of its amount. */
  open: number;
}

/** What is still to be settled with a party, on both sides, oldest first. */
export function openEntries(desk: Desk, partyId: unknown): OpenEntry[] {
  return postings(desk)
    .filter(({ ledger_id }) => ledger_id === Number(partyId))
    .map((posting) => ({ ...posting, open: openAmount(desk, posting) }))
    .filter(({ open }) => open > 0)
    .sort((a, b) => a.trans_date.localeCompare(b.trans_date) || a.id - b.id);
}

/** Sets a debit and a credit of one party against each other, as far as both are open. */
export function settle(desk: Desk, one: Booked, other: Booked, most = Infinity): void {
  if (!isPair(one, other)) return;
  const amount = Math.min(openAmount(desk, one), openAmount(desk, other), most);
  if (amount <= 0) return;
  const [debited, credited] = one.amount < 0 ? [one, other] : [other, one];
  const rows = desk.rows<SettlementRow>('settlements');
  rows.push({
    id: nextId(rows),
    debit_id: debited.id,
    credit_id: credited.id,
    amount,
    created_at: now(),
    created_by_name: desk.account.name,
  });
}

export function isPair(one: Booked, other: Booked): boolean {
  return one.ledger_id === other.ledger_id && one.amount * other.amount < 0;
}

/**
 * Follows a change in a table that posts, from the record as it was and as it is: what has been settled
 * lasts as far as both entries do, and a voucher that names another one is settled with it.
 */
export function followSettlements(
  desk: Desk,
  table: string,
  [old, kept]: readonly (Row | undefined)[],
): void {
  const booked = new Map(postings(desk).map((posting) => [posting.id, posting]));
  const own = postingId(table, (kept ?? old)?.id ?? 0);
  const [formerlyNamed, named] = [namedPosting(old), namedPosting(kept)];

  const rows = desk.rows<SettlementRow>('settlements');
  const lasting = rows.filter((row) => {
    const [one, other] = [booked.get(row.debit_id), booked.get(row.credit_id)];
    if (!one || !other || !isPair(one, other)) return false;
    const isNamedNoMore = formerlyNamed !== named && [one.id, other.id].includes(own);
    if (isNamedNoMore && [one.id, other.id].includes(formerlyNamed ?? 0)) return false;
    const open = Math.min(openAmount(desk, one), openAmount(desk, other));
    if (open < 0) row.amount = addDecimal(row.amount, open);
    return row.amount > 0;
  });
  rows.splice(0, rows.length, ...lasting);

  const [one, other] = [booked.get(own), booked.get(named ?? 0)];
  if (one && other) settle(desk, one, other);
}

/** What has been settled with any entry of a voucher. */
export function settlementsWith(desk: Desk, table: string, voucherId: number): SettlementRow[] {
  const [first, next] = [postingId(table, voucherId), postingId(table, voucherId + 1)];
  const isOwn = (id: number) => id >= first && id < next;
  return desk
    .read<SettlementRow>('settlements')
    .filter(({ debit_id, credit_id }) => isOwn(debit_id) || isOwn(credit_id));
}

/**
 * Both entries of each are open again. A payment no longer names what it was made for: with its next save
 * it would be settled with that once more.
 */
export function unsettle(desk: Desk, settled: readonly SettlementRow[]): void {
  const gone = new Set(settled.map(({ id }) => id));
  const rows = desk.rows<SettlementRow>('settlements');
  rows.splice(0, rows.length, ...rows.filter(({ id }) => !gone.has(id)));

  const isGone = (...pair: number[]) =>
    settled.some((row) => pair.every((id) => id === row.debit_id || id === row.credit_id));
  for (const payment of desk.rows('payments')) {
    const named = namedPosting(payment);
    if (!named || !isGone(named, postingId('payments', payment.id))) continue;
    payment.ref_id = null;
    payment.from_vou_name_s = null;
  }
}

/** Settles what is open with a party, oldest first on both sides, and counts the settlements. */
export function settleOldestFirst(desk: Desk, partyId: unknown): number {
  const open = openEntries(desk, partyId);
  const debits = open.filter(({ amount }) => amount < 0);
  const credits = open.filter(({ amount }) => amount > 0);
  let made = 0;
  while (debits[0] && credits[0]) {
    settle(desk, debits[0], credits[0]);
    made += 1;
    for (const side of [debits, credits]) {
      if (side[0] && openAmount(desk, side[0]) === 0) side.shift();
    }
  }
  return made;
}

/** The party's entry in the voucher that another one refers to. */
function namedPosting({ from_vou_name_s, ref_id }: Partial<Row> = {}): number | undefined {
  const type = voucherTypeOf(text(from_vou_name_s));
  return type && Number(ref_id) ? postingId(type.table, Number(ref_id)) : undefined;
}
