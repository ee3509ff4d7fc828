/*
 * Drives the settlement and payment endpoints through a signed-in sandbox client and compares what
 * is open before and after each request. The first test splits one receipt over two invoices, the
 * second books payments from a short form, and the third removes a settlement and then lets
 * everything settle by itself. Amounts are mostly read from the server first, so later
 * expectations are differences from that reading.
 */
import { expect, test } from 'vitest';
import { today } from '../calendar';
import { sandboxForTests } from '../test-client';

const sandbox = sandboxForTests();

interface Entry {
  id: number;
  trans_number: string;
  unsettled_amount: number;
  c_or_d: 'DR' | 'CR';
}

const paysOnAccount = 12;

test('a receipt on account settles two invoices, never more than either side has open', async () => {
  const ask = await sandbox.signIn('settles');
  const open = async (): Promise<Entry[]> =>
    (await ask('GET', `bill-settlements?party_id=${paysOnAccount}&status=pending`)).data.items;
  const receipt = (await open()).find(({ c_or_d }) => c_or_d === 'CR') as Entry;
  const path = `bill-settlements/entries/${receipt.id}`;
  const { entry, options } = (await ask('GET', path)).data;
  // The sums below count from 10,000, so the receipt has to start with nothing settled.
  expect(entry).toMatchObject({ net_amount: 10_000, unsettled_amount: 10_000 });
  expect(options).toEqual((await open()).filter(({ c_or_d }) => c_or_d === 'DR').map(withoutCan));

  const ofAmount = (amount: number) =>
    options.find(({ unsettled_amount }: Entry) => unsettled_amount === amount) as Entry;
  // Together they ask for 16,554, more than the receipt holds, so the second can only be paid in
  // part.
  const [first, second] = [ofAmount(3565), ofAmount(12_989)];
  const lines = (one: number, other: number) => ({
    lines: [
      { id: first.id, amount: one },
      { id: second.id, amount: other },
    ],
  });
  const { unsettled_amount: whole } = first;
  // Each case breaks one limit by 0.01: first 3565.01 against an invoice of 3565, then 3565 +
  // 6435.01 = 10,000.01 against the receipt, though each line fits its invoice.
  for (const tooMuch of [lines(whole + 0.01, 1), lines(whole, 10_000 - whole + 0.01)]) {
    expect((await ask('POST', path, tooMuch)).http).toBe(422);
  }
  // Uses 4565.5 of the receipt, leaving 5434.5 on it and 11,988.5 on the second invoice. Anything
  // kept from the refused requests would upset these figures.
  await ask('POST', path, lines(whole, 1000.5));
  const left = new Map((await open()).map((each) => [each.id, each.unsettled_amount]));
  // An entry with nothing left drops out of the pending list instead of standing there with zero.
  expect(left.has(first.id)).toBe(false);
  expect(left.get(second.id)).toBe(second.unsettled_amount - 1000.5);
  expect(left.get(receipt.id)).toBe(10_000 - whole - 1000.5);

  const pending = await ask('GET', `parties/${paysOnAccount}/pending-invoices?type=sales`);
  const numbers = pending.data.map(({ trans_number }: Entry) => trans_number);
  expect(numbers).not.toContain(first.trans_number);
});

/**
 * Only the pending list carries `can_settle`, so it is dropped before comparing. The constant may
 * stand below the test that uses it, as test callbacks run after the module has loaded.
 */
const withoutCan = ({ can_settle, ...entry }: Entry & { can_settle?: boolean }) => entry;

test('money entered in passing becomes a whole voucher', async () => {
  const ask = await sandbox.signIn('quick');
  const quick = {
    vou_name_s: 'BCPmt',
    trans_date: today(),
    amount: 500,
    ref_no: 'U1',
    remarks: 'Tea',
  };
  const paid = await ask('POST', 'payments', {
    ...quick,
    party_id: 28,
    payment_mode: 'Bank',
    bank_account: 'Bank - Savings Account',
  });
  expect(paid.data).toMatchObject({
    trans_number: expect.stringMatching(/^PV/),
    opp_acc_name: 'Aravalli Cables',
    vou_acc_name: 'Bank - Savings Account',
    net_amount: 500,
    doc_no: 'U1',
    remark: 'Tea',
  });
  // Without a party id the typed name is kept, and cash needs no bank account.
  const tax = { ...quick, party_id: '', party_name: 'Tax Authority', payment_mode: 'Cash' };
  expect((await ask('POST', 'payments', tax)).data).toMatchObject({
    party_name: 'Tax Authority',
    vou_acc_name: 'Cash',
  });
});

test('what was settled is open again once removed, also after its receipt is saved anew', async () => {
  const ask = await sandbox.signIn('unsettles');
  const { data: receipts } = await ask('GET', 'payments?vou_name_s=BCRct');
  // Only a receipt with a `ref_id` names another voucher, and such a reference is what a save
  // settles again.
  const receipt = receipts.find(({ ref_id }: { ref_id?: number }) => ref_id);
  const customer = receipt.party_id;
  const read = async (status: string, more = '') =>
    (await ask('GET', `bill-settlements?party_id=${customer}&status=${status}${more}`)).data;
  const { settlements } = await read('settled');
  const { trans_number } = receipt;
  const removed = settlements.find((row: Entry) => row.trans_number === trans_number);
  expect(removed).toMatchObject({ bill_trans_number: receipt.doc_no, amount: receipt.net_amount });
  expect((await ask('DELETE', `bill-settlements/${removed.id}`)).http).toBe(200);

  const path = `payments/${receipt.id}`;
  // Sends the record back as it was read. Had removal left the reference in place, this save would
  // settle the pair once more.
  await ask('PUT', path, { ...(await ask('GET', path)).data, remark: 'Looked at' });
  const openReceipt = async () => (await read('pending', `&search=${trans_number}`)).items;
  expect(await openReceipt()).toMatchObject([
    { unsettled_amount: removed.amount, can_settle: true },
  ]);
  expect((await read('settled')).settlements).toHaveLength(settlements.length - 1);

  const all = await ask('POST', 'bill-settlements/auto-all', {});
  expect(all.message).toMatch(/^Settlements made: \d+\.$/);
  const left: { can_settle: boolean }[] = (await read('pending')).items;
  expect(left.filter(({ can_settle }) => can_settle)).toEqual([]);
  // A second run finds no debit and credit left to pair for this customer.
  const again = await ask('POST', 'bill-settlements', { party_id: customer, auto: true });
  expect(again.message).toBe('Nothing to settle.');
});
