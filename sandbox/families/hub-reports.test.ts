/*
 * Checks the hub reports through the sandbox's own routes. The first test places an order,
 * receives part of it and reads the order report. The second compares the monthly analysis with
 * the plain sales analysis over the same dates.
 */
import { expect, test } from 'vitest';
import { sumDecimals } from '@/core/decimal';
import { addDays, today } from '../calendar';
import { sandboxForTests } from '../test-client';

const sandbox = sandboxForTests();

const aravalli = 28;

test('an order tells what came of it, how much is missing and for how long', async () => {
  const ask = await sandbox.signIn('hub-orders');
  const day = today();
  const voucher = (trans_number: string, line: object, more: object = {}) => ({
    trans_prefix: 'T/',
    trans_no: 1,
    trans_number,
    trans_date: day,
    party_id: aravalli,
    tax_class_id: 1,
    itemData: [{ item_id: 1, price: 10, ...line }],
    ...more,
  });
  // The order was due four days ago and is still partly open, so it counts as four days late
  // today.
  const promised = { delivery_date: addDays(day, -4) };
  const sent = await ask('POST', 'purchase-orders', voucher('T/1', { qty: 5 }, promised));
  const { itemList } = (await ask('GET', `purchase-orders/${sent.data.id}`)).data;
  // The receipt points at the id of the order's line, not of the order. Taking 2 of 5 leaves the 3
  // expected below.
  const taken = { qty: 2, from_vou_name_s: 'POrd', ref_id: itemList[0].id };
  await ask('POST', 'grn', voucher('T/G1', taken));

  const query = `from_date=${day}&to_date=${day}&party_id=${aravalli}&item_id=1`;
  const { rows } = (await ask('GET', `reports/purchase-orders?${query}`)).data;
  // Entries are sorted by date and then by id, so the order just made comes last.
  expect(rows.at(-1)).toMatchObject({
    trans_number: 'T/1',
    rec_no: 'T/G1',
    rec_date: day,
    grn_qty: 2,
    deviation_qty: 3,
    deviation_days: 4,
  });
});

test('the months of an analysis add up to what was invoiced', async () => {
  const ask = await sandbox.signIn('hub-analysis');
  const period = 'from_date=2000-04-01&to_date=2099-03-31';
  const { totals } = (await ask('GET', `reports/sales-analysis?${period}`)).data;
  for (const grouping of ['CATEGORYWISE', 'ITEMWISE', 'PARTYWISE']) {
    const { rows } = (
      await ask(
        'GET',
        `reports/sales-analysis-monthly?${period}&report_category=${grouping}&vou_name_s='Sale'`,
      )
    ).data;
    // Each grouping splits the same quantities differently, so the sum must not depend on which
    // one was asked for.
    const values = (rows as { column_value: number }[]).map((row) => row.column_value);
    expect(sumDecimals(values), grouping).toBe(totals.qty);
  }
});
