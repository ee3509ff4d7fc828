/*
 * Follows one stock journal from creation through a change to its deletion, and reads the same lot
 * after each step to see that its quantity follows. The steps build on each other and must run in
 * this order.
 */
import { expect, test } from 'vitest';
import { today } from '../calendar';
import { sandboxForTests } from '../test-client';

const sandbox = sandboxForTests();

test('a journal moves its lots, gives them back with a change, and for good when it is deleted', async () => {
  const ask = await sandbox.signIn('journal');
  const firstLot = async () =>
    (await ask('GET', 'stock-journal/location-stock?item_id=45')).data[0];
  const lot = await firstLot();
  const taking = (qty: number, trans_number = 'J/1') => ({
    trans_number,
    trans_date: today(),
    itemData: [
      { item_id: 45, qty, price: 10, p_or_m: -1, stock_detail: [{ ...lot, batch_qty: qty }] },
    ],
  });
  const { data: journal } = await ask('POST', 'stock-journal', taking(15));
  expect(journal).toMatchObject({
    itemList: [{ item_name: 'Sunflower Oil 15 L', in_out_type: 'OUT', taxable_amount: 150 }],
  });
  expect((await firstLot()).qty).toBe(lot.qty - 15);

  const path = `stock-journal/${journal.id}`;
  // Even with the 15 of the old version given back, the lot is one short of this.
  expect((await ask('PUT', path, taking(lot.qty + 1))).http).toBe(422);
  // `taking` uses the number J/1 again, which the first journal still holds.
  expect((await ask('POST', 'stock-journal', taking(1))).errors).toHaveProperty('trans_number');
  await ask('PUT', path, taking(5));
  // The change replaces the 15 by 5; it does not add up to 20.
  expect((await firstLot()).qty).toBe(lot.qty - 5);
  await ask('DELETE', path);
  expect((await firstLot()).qty).toBe(lot.qty);
});
