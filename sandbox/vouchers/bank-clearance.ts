import { subtractDecimal, sumDecimals } from '@/core/decimal';
import { type Row, seedTable } from '../books';
import { addDays } from '../calendar';
import type { Desk } from '../desk';
import { currentAccount, savingsAccount } from '../sample/ledgers';
import { ledgerBalances, ledgerPostings, type Posting, postingsOf } from './postings';
import { voucherTypes } from './voucher-types';

/** The day on which a bank has booked an entry, under the id of its posting. */
export interface ClearanceRow extends Row {
  recon_date: string;
}

export const clearances = 'bank-clearances';

/** What is younger has still to be ticked off. */
const openDays = 30;
const daysOfBank = 2;

seedTable(clearances, (_, day, others): ClearanceRow[] =>
  voucherTypes()
    .flatMap((type) => others.read(type.table).flatMap((row) => postingsOf(type, row)))
    .filter(({ ledger_id }) => ledger_id === currentAccount || ledger_id === savingsAccount)
    .filter(({ trans_date }) => trans_date < addDays(day, -openDays))
    .map(({ id, trans_date }) => ({ id, recon_date: addDays(trans_date, daysOfBank) })),
);

/** Answers when the bank has booked an entry; empty where nobody has said so. */
export function clearanceDates(desk: Desk): (posting: Posting) => string {
  const dates = new Map(
    desk.read<ClearanceRow>(clearances).map(({ id, recon_date }) => [id, recon_date]),
  );
  return ({ id }) => dates.get(id) ?? '';
}

/** Whether the bank knew of an entry at the end of a day. What it books later is still under way then. */
export function isCleared(recon_date: string, day: string): boolean {
  return recon_date !== '' && recon_date <= day;
}

/** The balance of a bank account by the books, and what leads from there to the bank's own. */
export function bankBalances(desk: Desk, bankId: number, day: string) {
  const clearedOn = clearanceDates(desk);
  const { closing } = ledgerBalances(desk, { from: day, to: day })(bankId);
  const underWay = ledgerPostings(desk, bankId, { from: '', to: day })
    .filter((posting) => !isCleared(clearedOn(posting), day))
    .map(({ amount }) => amount);
  return {
    book_cl_balance: closing,
    unreconciled_cr: sumDecimals(underWay.filter((amount) => amount > 0)),
    unreconciled_dr: -sumDecimals(underWay.filter((amount) => amount < 0)),
    bank_cl_balance: subtractDecimal(closing, sumDecimals(underWay)),
  };
}
