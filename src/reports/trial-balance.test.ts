/*
 * Checks the trial balance without a screen: the texts of a row, the rows that are kept, and the
 * link a row leads to with its period.
 */
import { expect, test } from 'vitest';
import { trialBalance, trialBalanceRow } from './trial-balance';

// A side of zero reads as a dash, yet a closing balance of null reads as zero. An empty cl_type
// leaves no space at the end.
test.each([
  [{ is_group: 1, debit_amount: 0, credit_amount: '1,250.5' }, ['-', '₹1,250.50', '-']],
  [{ cl_balance: null, cl_type: 'DR' }, ['-', '-', '₹0.00 DR']],
  [{ cl_balance: 500, cl_type: '' }, ['-', '-', '₹500.00']],
])('%j reads %j', (row, texts) => {
  const { debit, credit, closing } = trialBalanceRow(row);
  expect([debit, credit, closing]).toEqual(texts);
});

test('the total of the service is no row, and no list no rows', () => {
  const filters = { from_date: '', to_date: '', is_consolidated: '0' };
  const rows = [{ particular: 'Rent' }, { particular: 'Total', is_footer: 1 }];
  expect(trialBalance.rows({ rows }, filters)).toMatchObject([{ particular: 'Rent' }]);
  expect(trialBalance.rows({ rows: 'none' }, filters)).toEqual([]);
});

const ledgers = '/reports/account-ledgers';
const period = 'from_date=2026-04-01&to_date=2026-06-30';
/**
 * With 31 January 2026 as the day, the books start in April 2025, although the filter says April
 * 2026.
 */
const lastYear = 'from_date=2025-04-01&to_date=2026-01-31';

// A group_id of null gives way to the row's id 7, while 0 does not, and the link then carries the
// name alone.
test.each([
  [{ ledger_id: 40, particular: 'Rent' }, `${ledgers}/40?ledger_name=Rent&${period}`],
  [{ ledger_id: 40 }, `${ledgers}/40?${lastYear}`, '2026-01-31'],
  [{ ledger_id: 0, particular: 'Rent' }, undefined],
  [{ is_group: 1, group_id: null, id: 7 }, `${ledgers}?group_id=7&${period}`],
  [
    { is_group: 1, group_id: 0, id: 7, group_name: 'Loans' },
    `${ledgers}?group_name=Loans&${period}`,
  ],
])('%j leads to %s, in the year that holds the day', (row, path, to_date = '2026-06-30') => {
  // The empty answer names no from_date, so the start comes from the filters.
  const shown = { answer: {}, filters: { from_date: '2026-04-01', to_date } } as never;
  const link = trialBalance.leadsTo?.(trialBalanceRow(row), shown, {} as never);
  expect(addressOf(link)).toEqual(addressOf(path && { path }));
});

/** Whatever the order of its query. */
function addressOf(link: unknown) {
  if (!link) return undefined;
  const [path, query] = (link as { path: string }).path.split('?');
  return { path, ...Object.fromEntries(new URLSearchParams(query)) };
}
