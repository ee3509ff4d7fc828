/*
 * Drives the journal routes through the sandbox client, from the request to the answer. One test
 * books an entry by hand, one lets the service add the counter-lines of a GST set-off, and one
 * changes and deletes an entry that has settlements. Each signs in under a code of its own and
 * reads its results back through other requests.
 */
import { expect, test } from 'vitest';
import { today } from '../calendar';
import { sandboxForTests } from '../test-client';
import type { JournalLine, JournalRow } from './journals';

const sandbox = sandboxForTests();

const asha = 2;
const line = (acc_id: number, c_or_d: string, amount: number) => ({ acc_id, c_or_d, amount });

test('a journal stands on its accounts, opens a bill of its customer, and must be even', async () => {
  const ask = await sandbox.signIn('journal');
  const body = (...itemData: object[]) => ({ trans_date: today(), itemData });
  // One hundredth of difference between the sides is enough for a 422.
  const uneven = body(line(40, 'DR', 100), line(asha, 'CR', 100.01));
  expect((await ask('POST', 'journal-entries', uneven)).http).toBe(422);

  const even = body(line(40, 'DR', 100), line(asha, 'CR', 100));
  const { data } = await ask('POST', 'journal-entries', even);
  // `net_amount` sums the debit lines only, so 100 against 100 gives 100, not 200. The name is
  // that of the first line's account, so the order of the lines matters here.
  expect(data).toMatchObject({ net_amount: 100, party_name: 'Office Rent', order_type: '' });
  const bills = (await ask('GET', `bill-settlements?party_id=${asha}`)).data.items;
  expect(bills).toContainEqual(
    expect.objectContaining({ trans_number: data.trans_number, unsettled_amount: 100 }),
  );
});

test('GST balances are set off once, with opposite lines by the tax', async () => {
  const ask = await sandbox.signIn('gst-set-off');
  const cashCodes = ['CLIGSTACC', 'CLCGSTACC', 'CLSGSTACC'];
  const owed = async () =>
    (
      await ask('POST', 'journal-entries/gst-closing', {
        to_date: today(),
        system_code: cashCodes.map((code) => `'${code}'`).join(),
        balance_condition: '>',
      })
    ).data;
  const balances = await owed();
  expect(balances).toMatchObject([
    { ledger_name: 'CGST Tax', cl_balance: 3000, c_or_d: 'DR' },
    { ledger_name: 'SGST Tax', cl_balance: 3000, c_or_d: 'DR' },
  ]);
  const body = { trans_date: today(), trans_prefix: 'GSTHVL/', order_type: 'GSTHVL' };
  // `slice(1)` leaves the CGST balance out. The one SGST line sent comes back with a credit of
  // 3000 on SGST Output beside it, and CGST alone is still owed afterwards.
  const { data } = await ask('POST', 'journal-entries/gst-havala', {
    ...body,
    itemData: balances.slice(1),
  });
  const lines = data.itemList.map(({ ledger_name, c_or_d, amount }: JournalLine) =>
    [ledger_name, c_or_d, amount].join(' '),
  );
  expect(lines).toEqual(['SGST Tax DR 3000', 'SGST Output CR 3000']);
  expect(await owed()).toHaveLength(1);
});

test('a settled entry is changed or deleted only with its settlements', async () => {
  const ask = await sandbox.signIn('settled');
  const entries: JournalRow[] = (await ask('GET', 'journal-entries')).data;
  const { id, itemList } = entries.find(
    ({ remark }) => remark === 'Freight received',
  ) as JournalRow;
  const path = `journal-entries/${id}`;
  // The lines go back unchanged; even a new remark is refused until the flag is sent.
  const refused = await ask('PUT', path, { itemData: itemList, remark: 'By cheque' });
  expect(refused).toMatchObject({ http: 409, errors: { confirm_remove_settlements: true } });

  const change = { itemData: itemList, remark: 'By cheque', remove_settlements: true };
  expect((await ask('PUT', path, change)).data).toMatchObject({ remark: 'By cheque' });
  expect((await ask('DELETE', path)).http).toBe(200);
});
