/*
 * Saves a challan whose lines go to two ledgers taken from the form's lookups, once with a wrong
 * amount and once with the right one, then reads the balance of one ledger.
 */
import { expect, test } from 'vitest';
import { today } from '../calendar';
import { sandboxForTests } from '../test-client';

const sandbox = sandboxForTests();

test('a GST challan stands on the ledgers of its lines, which must make up its amount', async () => {
  const ask = await sandbox.signIn('gst-challans');
  const { lookups, next_number } = (await ask('GET', 'form-data/gst-payment')).data;
  const [tax, interest] = ['CLGSTCESSACC', 'CLGSTCESSINTACC'].map((code) =>
    lookups.cess_ledgers.find(({ system_code }: { system_code: string }) => system_code === code),
  );

  const challan = (net_amount: number) => ({
    trans_date: today(),
    vou_acc_id: 39,
    net_amount,
    itemData: [
      { acc_id: tax.id, amount: 400 },
      { acc_id: interest.id, amount: 12.5 },
    ],
  });
  // The lines make 400 + 12.5 = 412.5, so an amount of 412 has to be refused.
  expect((await ask('POST', 'tax-payments/gst', challan(412))).http).toBe(422);
  const { data } = await ask('POST', 'tax-payments/gst', challan(412.5));
  // The opposite ledger of the whole voucher is that of its first line.
  expect(data).toMatchObject({
    trans_number: next_number.trans_number,
    vou_acc_name: 'Bank - Current Account',
    opp_acc_name: 'GST Cess Tax',
    ledgerData: [
      { vou_acc_id: tax.id, acc_name: 'GST Cess Tax', amount: 400 },
      { vou_acc_id: interest.id, acc_name: 'GST Cess Interest', amount: 12.5 },
    ],
  });
  // The balance holds 12.5 once, which also shows that the refused challan has posted nothing.
  expect((await ask('GET', `parties/${interest.id}`)).data.cl_balance_text).toBe('12.50 Dr');
});
