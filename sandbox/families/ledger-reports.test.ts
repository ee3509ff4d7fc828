/*
 * Posts vouchers to a sandbox and checks that the ledger reports move with them and agree with
 * each other. Both tests read a report before and after and compare the difference, so they need
 * not know what the sample books hold. The fixed account, day and receipt at the top are shared,
 * and each test signs in under a name of its own.
 */
import { expect, test } from 'vitest';
import { sumDecimals } from '@/core/decimal';
import { today } from '../calendar';
import { sandboxForTests } from '../test-client';

const sandbox = sandboxForTests();

/**
 * The ledger that the day book below calls Bank - Current Account.
 */
const currentAccount = 39;
const day = today();
const period = `from_date=${day}&to_date=${day}`;
const receipt = { vou_name_s: 'BCRct', trans_date: day, party_id: 2, vou_acc_id: currentAccount };

test('a receipt stands in the bank book, in the statement behind it and in the groups', async () => {
  const ask = await sandbox.signIn('ledgers');
  const bank = async () =>
    (await ask('GET', `reports/bank-book?${period}`)).data.ledgers.find(
      ({ id }: { id: number }) => id === currentAccount,
    );
  const group = async () => (await ask('GET', `reports/ledger-summary?group_id=23&${period}`)).data;
  // The bank's row and the debit of its group are kept together, since both must grow by the same
  // receipt.
  const before = { ...(await bank()), ofGroup: (await group()).totals.dr_balance };
  await ask('POST', 'payments', { ...receipt, net_amount: 500, remark: 'On account' });
  const { dr_balance, cl_balance, cl_type } = await bank();
  expect(dr_balance).toBe(before.dr_balance + 500);

  const { data } = await ask('GET', `ledger/statement?party_id=${currentAccount}&${period}`);
  // Three ways to one balance: the bank book, the end of the statement and its last running line.
  expect(data).toMatchObject({ closing_balance: cl_balance, closing_type: cl_type });
  expect(data.transactions.at(-1)).toMatchObject({
    running_balance: cl_balance,
    balance_type: cl_type,
  });
  // Seen from the bank, the row names the other side of the receipt. Money received is a debit
  // there, hence p_or_m -1 and 500 in dr_amount.
  const onAccount = { account_name: 'Asha Traders', vou_name_s: 'BCRct', remark: 'On account' };
  expect(data.transactions).toContainEqual(
    expect.objectContaining({ ...onAccount, p_or_m: -1, dr_amount: 500 }),
  );
  // Without group_id all ledgers are summed, and since a voucher debits as much as it credits, the
  // two totals must meet.
  const all = (await ask('GET', `reports/ledger-summary?${period}`)).data;
  expect(all.totals.dr_balance).toBe(all.totals.cr_balance);
  const totals = { dr_balance: before.ofGroup + 500 };
  expect(await group()).toMatchObject({ total_ledgers: 2, totals });
  expect((await ask('GET', `ledger/statement?party_id=999&${period}`)).http).toBe(404);
});

test('the day book has every voucher, and moves with the money that came and went', async () => {
  const ask = await sandbox.signIn('day-book');
  const dayBook = async () => (await ask('GET', `reports/day-book?to_date=${day}`)).data;
  const before = await dayBook();
  const invoice = { trans_prefix: 'T/', trans_number: 'T/1', trans_date: day, party_id: 2 };
  const itemData = [{ item_id: 1, qty: 1, price: 100, gst_per: 18 }];
  await ask('POST', 'sales-invoices', { ...invoice, tax_class_id: 9, itemData });
  await ask('POST', 'payments', { ...receipt, net_amount: 500 });
  // Pays 70 out of the bank to ledger 38, which is Cash, so both sides are money accounts.
  const transfer = { ...receipt, vou_name_s: 'BCPmt', party_id: 38, net_amount: 70 };
  await ask('POST', 'payments', transfer);

  const after = await dayBook();
  // The invoice brings no money yet, the receipt brings 500, and the transfer takes 70 from one
  // money account and adds it to another: 0 + 500 + 0.
  expect(after.closing_balance).toBe(before.closing_balance + 500);
  const { opening_balance, total_credit, total_debit, lines } = after;
  expect(sumDecimals([opening_balance, total_credit, -total_debit])).toBe(after.closing_balance);
  expect(lines.at(-1).running_balance).toBe(after.closing_balance);
  const known = before.lines.map(({ id }: { id: number }) => id);
  const added = lines.filter(({ id }: { id: number }) => !known.includes(id));
  // The invoice shows its four postings, the receipt shows the customer without the bank, and the
  // transfer shows both of its accounts, because leaving them out would hide the voucher.
  expect(added.map((line: Record<string, unknown>) => [line.party_name, line.p_or_m])).toEqual([
    ['Asha Traders', -1],
    ['Sales', 1],
    ['CGST Output', 1],
    ['SGST Output', 1],
    ['Asha Traders', 1],
    ['Cash', -1],
    ['Bank - Current Account', 1],
  ]);
});
