/*
 * Walks one invoice through its life against a signed-in sandbox: it notes what party 9 owes,
 * sells for 500, checks both reports, pays in full and checks them again. The helper `owed`
 * returns a snapshot that can be compared before and after, so the test rests on differences and
 * not on what the books held at the start.
 */
import { expect, test } from 'vitest';
import { sumDecimals } from '@/core/decimal';
import { addDays, today } from '../calendar';
import { sandboxForTests } from '../test-client';

const sandbox = sandboxForTests();

interface Bill {
  trans_number: string;
  due_amount: number;
  due_days: number;
}

test('an invoice is due until it is paid, and its customer owes as much less', async () => {
  const ask = await sandbox.signIn('dues');
  const day = today();
  const [from, sold] = [addDays(day, -200), addDays(day, -45)];
  const dues = async (due_type: string): Promise<Bill[]> =>
    (await ask('GET', `reports/due-payments?party_id=9&due_type=${due_type}`)).data.bills;
  const owed = async (to = day) => {
    const query = `from_date=${from}&to_date=${to}&report_type=1&days_range=60,30,30`;
    const { rows, total_outstanding, days_total } = (
      await ask('GET', `reports/outstandings?${query}`)
    ).data;
    // Checked on each call: the totals of the age buckets must add up to the whole outstanding
    // sum.
    expect(sumDecimals(days_total)).toBe(total_outstanding);
    const row = rows.find(({ party_id }: { party_id: number }) => party_id === 9);
    // The report drops a party that owes nothing, so a missing row is read as zeros.
    return { total_outstanding, pending: row?.pending_amount ?? 0, ages: row?.ages ?? [0, 0, 0] };
  };

  const before = await owed();
  const { data: saved } = await ask('POST', 'sales-invoices', {
    trans_prefix: 'T/',
    trans_no: 1,
    trans_number: 'T/1',
    trans_date: sold,
    due_date: addDays(day, -1),
    party_id: 9,
    tax_class_id: 11,
    itemData: [{ item_id: 1, qty: 1, price: 500 }],
  });
  const after = await owed();
  expect(after.pending).toBe(before.pending + 500);
  // Sold 45 days ago, the bill belongs in the second bucket, past 30 and up to 60 days.
  expect(after.ages[1]).toBe(before.ages[1] + 500);
  expect(await dues('over_due')).toContainEqual(
    expect.objectContaining({ trans_number: 'T/1', due_amount: 500, due_days: 1 }),
  );
  // Due yesterday means `due_days` is 1, and `under_due` keeps only bills at 0 or less.
  expect((await dues('under_due')).map(({ trans_number }) => trans_number)).not.toContain('T/1');

  const { id } = saved.record;
  const paid = { vou_name_s: 'BCRct', opp_acc_id: 9, party_id: 9, vou_acc_id: 39, net_amount: 500 };
  const receipt = { ...paid, trans_date: day, ref_id: id, from_vou_name_s: 'Sale' };
  expect((await ask('POST', 'payments', receipt)).http).toBe(200);
  expect(await owed()).toEqual(before);
  expect((await dues('all')).map(({ trans_number }) => trans_number)).not.toContain('T/1');
  // Yesterday it was still open.
  const yesterday = await owed(addDays(day, -1));
  // The receipt is dated today, so with yesterday as the cutoff its settlement does not count and
  // the 500 is open again, then 44 days old.
  expect(yesterday.pending).toBe(sumDecimals(yesterday.ages));
  expect(yesterday.ages[1]).toBeGreaterThanOrEqual(500);
});
