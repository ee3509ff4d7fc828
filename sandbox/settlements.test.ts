/*
 * Checks the settlement of open bills and the quick entry of payments through the routes of a
 * sandbox server, which is started once for both tests and closed after them. Each test signs in
 * under a name of its own. The first reads the pending entries, tries bodies that must be refused,
 * then posts a good one and reads the lists again; the second posts payments and looks at the
 * vouchers that come back.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import { today } from './calendar';
import { type Sandbox, startSandbox } from './server';
import { signIn } from './test-client';

let sandbox: Sandbox;
beforeAll(async () => {
  // Port 0 lets the system pick a free port, so the address is known only from `sandbox.url` once
  // this has resolved.
  sandbox = await startSandbox({ port: 0 });
});
afterAll(() => sandbox.close());

interface Entry {
  id: number;
  trans_number: string;
  unsettled_amount: number;
  c_or_d: 'DR' | 'CR';
}

const paysOnAccount = 12;

test('a receipt on account settles two invoices, never more than either side has open', async () => {
  const ask = await signIn(sandbox.url, 'settles');
  const open = async (): Promise<Entry[]> =>
    (await ask('GET', `bill-settlements?party_id=${paysOnAccount}&status=pending`)).data.items;
  const receipt = (await open()).find(({ c_or_d }) => c_or_d === 'CR') as Entry;
  const path = `bill-settlements/entries/${receipt.id}`;
  const { entry, options } = (await ask('GET', path)).data;
  expect(entry).toMatchObject({ net_amount: 10_000, unsettled_amount: 10_000 });
  // The choices for a receipt are the pending debit entries in the same order, apart from the
  // extra `can_settle` flag.
  expect(options).toEqual((await open()).filter(({ c_or_d }) => c_or_d === 'DR').map(withoutCan));

  const ofAmount = (amount: number) =>
    options.find(({ unsettled_amount }: Entry) => unsettled_amount === amount) as Entry;
  const [first, second] = [ofAmount(3565), ofAmount(12_989)];
  const lines = (one: number, other: number) => ({
    lines: [
      { id: first.id, amount: one },
      { id: second.id, amount: other },
    ],
  });
  const { unsettled_amount: whole } = first;
  // The first body asks 3565.01 of an invoice with 3565 open, though the receipt could pay it. The
  // second keeps to both invoices, but 3565 + 6435.01 is 0.01 more than the receipt's 10,000.
  for (const tooMuch of [lines(whole + 0.01, 1), lines(whole, 10_000 - whole + 0.01)]) {
    expect((await ask('POST', path, tooMuch)).http).toBe(422);
  }
  await ask('POST', path, lines(whole, 1000.5));
  // What is settled in full leaves the pending list. The second invoice keeps 12,989 - 1000.5 =
  // 11,988.5 and the receipt 10,000 - 3565 - 1000.5 = 5434.5.
  const left = new Map((await open()).map((each) => [each.id, each.unsettled_amount]));
  expect(left.has(first.id)).toBe(false);
  expect(left.get(second.id)).toBe(second.unsettled_amount - 1000.5);
  expect(left.get(receipt.id)).toBe(10_000 - whole - 1000.5);

  const pending = await ask('GET', `parties/${paysOnAccount}/pending-invoices?type=sales`);
  const numbers = pending.data.map(({ trans_number }: Entry) => trans_number);
  expect(numbers).not.toContain(first.trans_number);
});

const withoutCan = ({ can_settle, ...entry }: Entry & { can_settle?: boolean }) => entry;

test('money entered in passing becomes a whole voucher', async () => {
  const ask = await signIn(sandbox.url, 'quick');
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
  // An empty `party_id` with a name stands for a payee who is not picked from the parties; the
  // name must come back as it was entered.
  const tax = { ...quick, party_id: '', party_name: 'Tax Authority', payment_mode: 'Cash' };
  expect((await ask('POST', 'payments', tax)).data).toMatchObject({
    party_name: 'Tax Authority',
    vou_acc_name: 'Cash',
  });
});
