/*
 * Checks that the three statements agree with each other, through the same routes that a client
 * calls. The helper statements fetches all three for one period, and the tests compare totals and
 * single rows across them. One test posts a journal entry and measures what it changes, so it
 * reads the statements before and after.
 */
import { expect, test } from 'vitest';
import type { JsonRecord } from '@/core/json';
import { addDays, financialYearOf, firstDay, today, yearBefore } from '../calendar';
import { ledgerIds } from '../sample/ledgers';
import { type Ask, sandboxForTests } from '../test-client';

const sandbox = sandboxForTests();

const day = today();
const year = financialYearOf(day);
const rent = 40;

/**
 * The three reports share one query, so they cover the same period, which ends today unless told
 * otherwise. With is_consolidated=0 the ledger rows are included, and the tests below look for
 * some of them.
 */
async function statements(ask: Ask, from: string, to = day) {
  const query = `from_date=${from}&to_date=${to}&is_consolidated=0`;
  const [balance, result, sheet] = await Promise.all(
    ['trial-balance', 'profit-loss', 'balance-sheet'].map(
      async (name) => (await ask('GET', `reports/${name}?${query}`)).data,
    ),
  );
  return { balance, result, sheet };
}

// The last case ends on the day before this year begins, so it covers a whole earlier year.
test.each([
  ['this year', firstDay(year), day],
  ['a few weeks', addDays(day, -40), day],
  ['the last year', firstDay(yearBefore(year)), addDays(firstDay(year), -1)],
])('the statements of %s agree with each other', async (_, from, to) => {
  const { balance, result, sheet } = await statements(await sandbox.signIn('even'), from, to);
  // Empty books would pass the comparisons below with 0 against 0, so there has to be something in
  // them.
  expect(balance.total_debit).toBeGreaterThan(0);
  expect(balance.total_debit).toBe(balance.total_credit);
  expect(sheet.total_assets).toBe(sheet.total_liabilities);
  // The result stands among the liabilities in a row whose name begins with 'Net '. It must equal
  // the profit and loss figure, sign included.
  const profit = sheet.rows.find((row: Record<string, string>) =>
    row.liabilitiesParticular?.startsWith('Net '),
  );
  expect(profit.liabilitiesGroupAmount).toBe(result.net_pnl_amount);
});

test('the trial balance and the result of a year open with the same stock', async () => {
  // No end date is given, so both reports run from the first day of the year to today.
  const { balance, result } = await statements(await sandbox.signIn('stocked'), firstDay(year));
  const stock = balance.rows.find((row: JsonRecord) => row.ledger_id === ledgerIds.stock);
  const opening = result.rows.find((row: JsonRecord) => row.expenseParticular === 'Opening Stock');
  expect(stock.cl_balance).toBe(opening.expenseGroupAmount);
});

test('rent that goes to suspense changes all three, and Corvel names the account', async () => {
  const ask = await sandbox.signIn('suspense');
  const before = await statements(ask, firstDay(year));
  // The debit goes to suspense and the credit to rent. Crediting an expense lowers it, so the
  // profit has to rise by 5000.
  const moved = await ask('POST', 'journal-entries', {
    vou_name_s: 'Jrnl',
    trans_date: day,
    itemData: [
      { acc_id: ledgerIds.suspense, c_or_d: 'DR', amount: 5000 },
      { acc_id: rent, c_or_d: 'CR', amount: 5000 },
    ],
  });
  expect(moved.http).toBe(200);
  const { balance, result, sheet } = await statements(ask, firstDay(year));
  // The sum is made with plain floating-point addition, so it is compared to two decimals rather
  // than exactly.
  expect(result.net_pnl_amount).toBeCloseTo(before.result.net_pnl_amount + 5000, 2);
  // Profit rises by 5000 while total assets stay put, so the suspense debit has to offset it among
  // the liabilities.
  expect(sheet.total_assets).toBe(before.sheet.total_assets);
  expect(sheet.total_assets).toBe(sheet.total_liabilities);
  const suspense = balance.rows.find(
    ({ ledger_id }: { ledger_id: number }) => ledger_id === ledgerIds.suspense,
  );
  // The journal adds 5000, so the sample books must already hold a debit of 5000 on suspense.
  expect(suspense).toMatchObject({ cl_balance: 10_000, cl_type: 'DR' });

  const period = { from_date: firstDay(year), to_date: day };
  const { data } = await ask('POST', 'ai/accounting/bs-diagnostic', period);
  // The sheet balances, yet an account is named: the suspect comes from the suspense check, not
  // from a difference between the sides.
  expect(data).toMatchObject({ primarySuspect: 'Suspense A/c', totalDiffAmount: 0 });
  expect(data.findings).toContainEqual(
    expect.objectContaining({ checkCode: 'SUSPENSE', status: 'FOUND', discrepancyAmount: 10_000 }),
  );
});

test('a summary leaves the ledgers out and keeps the totals', async () => {
  const ask = await sandbox.signIn('summary');
  const read = async (isConsolidated: number) =>
    (await ask('GET', `reports/trial-balance?to_date=${day}&is_consolidated=${isConsolidated}`))
      .data;
  const [detail, summary] = [await read(0), await read(1)];
  expect(summary.total_debit).toBe(detail.total_debit);
  // Groups and the footer must come through unchanged and in the same order, with only the ledger
  // rows gone.
  expect(summary.rows).toEqual(
    detail.rows.filter((row: Record<string, number>) => row.is_group || row.is_footer),
  );
});
