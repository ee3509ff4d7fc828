/*
 * Checks how a day book line gets its side and amount, and which totals stand at the foot with and
 * without a search.
 */
import { expect, test } from 'vitest';
import { dayBook, dayBookLine } from './day-book';

// A 0 is passed over until a figure is found, so 250 comes from `cr_amount`. Without `p_or_m` a
// line is a debit.
test.each([
  [{ p_or_m: 1, amount: 0, dr_amount: 0, cr_amount: 250 }, true, 250],
  [{ p_or_m: 1, dr_amount: 0, cr_amount: 250 }, true, 250],
  [{ p_or_m: 1, debit: 0, credit: 500 }, true, 500],
  [{ p_or_m: -1, debit: '1,250.50', cr_amount: 3 }, false, 1250.5],
  [{ dr_amount: 80 }, false, 80],
  [{ amount: 'none' }, false, 0],
])('%j is a credit: %s, of %d', (line, isCredit, amount) => {
  expect(dayBookLine(line)).toMatchObject({ isCredit, amount });
});

test('lines that a search has found are added up by side, without the balance of the day', () => {
  const answer = { total_debit: 900, total_credit: 800, closing_balance: 70 };
  const rows = [{ debit: 10 }, { p_or_m: 1, credit: 20.5 }, { debit: 5 }].map(dayBookLine);
  const footers = (search: string) => {
    const shown = { answer, filters: { to_date: '2026-04-01' }, rows, search };
    return dayBook.table(shown).columns?.map(({ footer }) => footer);
  };
  // Voucher number, type and party come first; the footers from the fourth on are debit, credit
  // and balance.
  expect(footers('')?.slice(3)).toEqual(['₹900.00', '₹800.00', '₹70.00']);
  expect(footers('rent')?.slice(3)).toEqual(['₹15.00', '₹20.50', undefined]);
});
