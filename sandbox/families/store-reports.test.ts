/*
 * Tests the store reports through their routes, and the valuation of stock by calling stockValue
 * directly. The first test compares three reports before and after a stock journal, then checks
 * lots and expiry. The others work with fixed figures: four valuation methods on the same
 * movements, and draft orders grouped by supplier.
 */
import { expect, test } from 'vitest';
import { sumDecimals } from '@/core/decimal';
import { addDays, today } from '../calendar';
import type { Movement } from '../stock/stock';
import { stockValue } from '../stock/stock-reports';
import { sandboxForTests } from '../test-client';

const sandbox = sandboxForTests();

/**
 * Ids of goods in the sample data.
 */
const [switches, streetLight, ledBulb, oil] = [1, 16, 13, 45];
const day = today();
const sinceLastWeek = `from_date=${addDays(day, -7)}&to_date=${day}`;

test('pieces taken out of the store leave the register, the history and the valuation', async () => {
  const ask = await sandbox.signIn('store-reports');
  // The period is added with '&', so a path passed in must already have its '?' and a first
  // parameter.
  const read = async (path: string) => (await ask('GET', `reports/${path}&${sinceLastWeek}`)).data;
  // Reads the register, the history and the valuation of the same product, so that one call gives
  // a comparable picture.
  const state = async () => {
    const register = await read('stock-summary?category_id=1');
    const history = await read(`item-history?item_id=${switches}`);
    const value = await read(`stock-in-hand?item_id=${switches}`);
    return {
      row: register.items.find(({ id }: { id: number }) => id === switches),
      history,
      closing: value.items[0].closing_stock,
    };
  };
  const before = await state();
  // A p_or_m of -1 takes goods out, so three pieces leave: the balance falls by 3 and the outward
  // quantity rises by 3.
  const itemData = [{ item_id: switches, qty: 3, p_or_m: -1 }];
  await ask('POST', 'stock-journal', { trans_date: day, itemData });
  const { row, history, closing } = await state();
  expect(row.balance_qty).toBe(before.row.balance_qty - 3);
  expect(row.out_qty).toBe(before.row.out_qty + 3);
  expect(history.summary).toMatchObject({ balance_qty: closing, opening_qty: row.opening_qty });
  expect(history.transactions.at(-1)).toMatchObject({ vou_name_s: 'StJrnl', qty: 3, p_or_m: -1 });

  const lots = await read(`batch-serial-stock?item_id=${oil}`);
  expect(lots.totals.cl).toBe(sumDecimals(lots.lots.map(({ qty }: { qty: number }) => qty)));
  // Opening plus inward less outward must give the closing quantity, which the line above has
  // matched to the sum of the lots.
  expect(lots.totals.op + lots.totals.in - lots.totals.out).toBe(lots.totals.cl);
  // With days=0 and a date 19 days ahead, a lot with -1 days left is one that ran out the day
  // before that date.
  const expired = await ask('GET', `reports/expiry-stock?as_on_date=${addDays(day, 19)}&days=0`);
  expect(expired.data.lots[0]).toMatchObject({ days_left: -1 });
});

// Eight of twenty go out. FIFO leaves 2 at 10 and 10 at 15, which is 170; LIFO leaves 10 at 10 and
// 2 at 15, which is 130. The last price gives 12 times 15, or 180, and the average of 12.5 gives
// 150.
test.each([
  ['FIFO', 170],
  ['LIFO', 130],
  ['LASTPRICE', 180],
  ['AVGPRICE', 150],
])('twelve are left of ten at 10 and ten at 15: %s', (method, value) => {
  const moved = [
    { vou_name_s: 'OpStk', qty: 10, p_or_m: 1, rate: 10 },
    { vou_name_s: 'PurInv', qty: 10, p_or_m: 1, rate: 15 },
    { vou_name_s: 'Sale', qty: 8, p_or_m: -1, rate: 40 },
  ] as Movement[];
  // Neither the selling rate of 40 nor the purchase price of 12 may enter the value; the latter
  // would give 144.
  expect(stockValue(moved, method, { purchase_price: 12 })).toBe(value);
});

test('draft orders are purchase orders, one for each supplier', async () => {
  const ask = await sandbox.signIn('forecast');
  const line = (item_id: number, party_id: number) => ({ item_id, party_id, qty: 12, price: 100 });
  // Two lines share supplier 29, so three lines make two orders. The first order holds two lines
  // of 12 at 100, hence the taxable 2400.
  const items = [line(streetLight, 29), line(ledBulb, 29), line(oil, 33)];
  const { data } = await ask('POST', 'reports/stock-forecast/draft-po', { items });
  expect(data.created_count).toBe(2);
  const order = (await ask('GET', `purchase-orders/${data.orders[0].id}`)).data;
  expect(order).toMatchObject({ party_name: 'Bright Star Lighting', taxable_amount: 2400 });
  expect(order.itemList).toHaveLength(2);
});
