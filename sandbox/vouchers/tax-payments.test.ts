/*
 * Takes one tax payment through its life: saved, settled in part with an invoice, locked while
 * that settlement stands, and deleted once it is gone. The steps build on each other, so their
 * order matters.
 */
import { expect, test } from 'vitest';
import { tdsLedger } from '../sample/ledgers';
import { sandboxForTests } from '../test-client';

const sandbox = sandboxForTests();

const path = 'tax-payments/tds';

test('a challan pays the tax of invoices, and no more than both have open', async () => {
  const ask = await sandbox.signIn('tax-payments');
  const challan = {
    vou_name_s: 'TDSPmt',
    memo_type: 'Q1',
    trans_no: '00042',
    trans_number: 'BP-1',
    trans_date: (await ask('GET', `${path}/quarters`)).data.Q1.start,
    opp_acc_id: tdsLedger,
    vou_acc_id: 39,
    net_amount: 50,
  };
  const { data: saved } = await ask('POST', path, challan);
  // The challan number is text; as a number it would lose its leading zeros.
  expect(saved).toMatchObject({ trans_no: '00042', settled_amount: 0, ref_detail: [] });

  const open = async () =>
    (await ask('GET', `${path}/unsettled?acc_id=${tdsLedger}&vou_name_s=TDSPmt`)).data;
  const [first, second] = await open();
  expect(first.pending_amount).toBeLessThanOrEqual(first.tax_amount);
  const settle = (itemData: object) => ask('POST', `${path}/${saved.id}/settle`, { itemData });
  // The first asks 0.01 more than the invoice has pending, the second 30 + 21 = 51 from a payment
  // of 50.
  const refused = [
    { [first.id]: first.pending_amount + 0.01 },
    { [first.id]: 30, [second.id]: 21 },
  ];
  for (const itemData of refused) expect((await settle(itemData)).http).toBe(422);
  expect((await settle({ [second.id]: 10 })).http).toBe(200);
  // Still second in the list, as it is only partly paid.
  expect((await open())[1].pending_amount).toBeCloseTo(second.pending_amount - 10);

  // Even an unchanged record is refused while a settlement hangs on it.
  expect((await ask('PUT', `${path}/${saved.id}`, challan)).http).toBe(422);
  expect((await ask('DELETE', `${path}/${saved.id}`)).http).toBe(422);
  const { data: settled } = await ask('GET', `${path}/${saved.id}/settled`);
  expect(settled).toMatchObject([{ trans_main_id: second.id, settled_amount: 10 }]);
  await ask('DELETE', `${path}/settle/${settled[0].id}`);
  expect((await ask('DELETE', `${path}/${saved.id}`)).http).toBe(200);
});
