/*
 * Checks the two books through their descriptions, without drawing a screen: what a row hands to
 * the ledger statement, and which totals the foot bar shows.
 */
import { expect, test } from 'vitest';
import { books } from './bank-cash-book';
import type { LedgerSummaryRow } from './ledger-reports';

const april = { from_date: '2026-04-01', to_date: '2026-04-30' };
/**
 * The bank's balance is zero on purpose: zero is a known balance and has to be handed over, unlike
 * undefined.
 */
const account = { id: '39', ledger_name: 'HDFC', bank_cl_balance: 0, bank_cl_type: 'DR' };

/** What goes along to the statement of an account, whose row was loaded for April. */
function handedOver(kind: keyof typeof books, row: object) {
  // Only the filters are filled in, as leadsTo reads nothing else of the shown report.
  const shown = { filters: april } as never;
  const link = books[kind].leadsTo?.(row as LedgerSummaryRow, shown, {} as never);
  return link && 'state' in link ? link.state : undefined;
}

test('a statement opens for the period of its row, with the balance of the bank where that is known', () => {
  const statement = { party_id: '39', ledger_name: 'HDFC' };
  const ofBank = { bank_cl_balance: 0, bank_cl_type: 'DR' };
  expect(handedOver('bank', account)).toEqual({ ...statement, ...april, ...ofBank });
  expect(handedOver('cash', account)).toEqual({ ...statement, ...april });
  const unknown = { ...account, bank_cl_balance: undefined };
  expect(handedOver('bank', unknown)).toEqual({ ...statement, ...april });
  expect(handedOver('bank', { ...account, id: '' })).toBeUndefined();
});

test('accounts that a search has found have totals of their own', () => {
  const answer = { total_ledgers: 3, totals: { dr_balance: 900, cr_balance: 800 }, ledgers: [] };
  // The second account has no cr_balance, so the credit sum has to cope with a gap and come to 1.
  const rows = [{ dr_balance: 10, cr_balance: 1 }, { dr_balance: 20.5 }] as LedgerSummaryRow[];
  const footBar = (search: string) =>
    books.bank.footBar?.({ answer, filters: april, rows, search }).map(({ value }) => value);
  // Without a search the answer's 900 and 800 count, although the rows add up to far less.
  expect(footBar('')).toEqual(['₹900.00', '₹800.00']);
  expect(footBar('savings')).toEqual(['₹30.50', '₹1.00']);
});
