/*
 * Runs bank reconciliation and narration matching through the sandbox's own routes, signed in
 * under a separate name for each test. The first test opens a bank account with one payment and
 * one receipt, ticks them off and follows the balances. The second saves a keyword and expects the
 * next matching to use it.
 */
import { expect, test } from 'vitest';
import { addDays, today } from '../calendar';
import { sandboxForTests } from '../test-client';

const sandbox = sandboxForTests();

const path = 'reports/bank-reconciliation';
const day = today();

test('a bank has what the books say but for the entries under way, until they are ticked off', async () => {
  const ask = await sandbox.signIn('clearance');
  const account = { party_name: 'Bank - New Account', party_category: 4, group_id: 23 };
  const balance = { op_balance: 115_000, balance_type: -1 };
  const { id: bank_acc_id } = (await ask('POST', 'parties', { ...account, ...balance })).data;
  const payment = { trans_date: day, party_id: 28, vou_acc_id: bank_acc_id };
  await ask('POST', 'payments', { ...payment, vou_name_s: 'BCPmt', net_amount: 20_000 });
  await ask('POST', 'payments', { ...payment, vou_name_s: 'BCRct', net_amount: 5000 });

  const period = `from_date=${day}&to_date=${day}`;
  const read = async (query: string) =>
    (await ask('GET', `${path}?bank_acc_id=${bank_acc_id}&${period}&${query}`)).data;
  const { rows, summary } = await read('status=unreconciled');
  // Debit balances are negative. The books hold -115,000 + 20,000 - 5,000 = -100,000. Taking back
  // the two entries that the bank has not booked gives -100,000 - 20,000 + 5,000 = -115,000, the
  // opening balance.
  expect(summary).toEqual({
    book_cl_balance: -100_000,
    unreconciled_cr: 20_000,
    unreconciled_dr: 5000,
    bank_cl_balance: -115_000,
  });
  expect(rows).toMatchObject([{ cr_amount: 20_000, recon_date: null }, { dr_amount: 5000 }]);
  expect((await read('status=all&vou_name_s=BCRct&search=ARAVALLI')).rows).toHaveLength(1);
  // The period starts after both entries, yet they are listed, because neither was cleared before
  // it began.
  const tomorrow = `bank_acc_id=${bank_acc_id}&from_date=${addDays(day, 1)}&to_date=9999`;
  const later = await ask('GET', `${path}?${tomorrow}&status=unreconciled`);
  expect(later.data.rows).toHaveLength(2);

  const [paid, received] = rows;
  const items = [
    { id: paid.id, recon_date: day },
    { id: received.id, recon_date: addDays(day, 1) },
  ];
  // The ids exist but belong to the new bank, so nothing is updated for bank 39.
  const ofAnotherBank = await ask('POST', path, { bank_acc_id: 39, items });
  expect(ofAnotherBank.data).toEqual({ updated: 0 });
  expect((await ask('POST', path, { bank_acc_id, items })).data).toEqual({ updated: 2 });
  // What the bank books tomorrow is still under way today.
  const after = await read('status=unreconciled');
  expect(after.rows).toMatchObject([{ id: received.id }]);
  // Only the receipt is still open: -100,000 + 5,000 = -95,000. The bank book states the same
  // balance as 95,000 DR.
  expect(after.summary.bank_cl_balance).toBe(-95_000);
  const { ledgers } = (await ask('GET', `reports/bank-book?${period}`)).data;
  expect(ledgers.at(-1)).toMatchObject({ bank_cl_balance: 95_000, bank_cl_type: 'DR' });
});

test('a saved keyword is known to the next matching', async () => {
  const ask = await sandbox.signIn('narrations');
  await ask('POST', 'ai/bank/save-rule', { keyword: 'xyz', acc_id: 2 });
  // The keyword was saved in small letters and sits inside a longer word here, and still has to
  // match. The idx of 7 must come back as rowIndex.
  const rows = [{ idx: 7, narration: 'UPI/XYZ99/PAYMENT' }];
  const { suggestions } = (await ask('POST', 'ai/bank/match-narrations', { rows })).data;
  expect(suggestions).toMatchObject([{ rowIndex: 7, suggestedAccId: 2 }]);
});
