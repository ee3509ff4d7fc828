/*
 * Checks the figures that the store reports show: running balances in two units, profit and its
 * rates, columns for each view, totals of lots, and expiry. The cases call small exported
 * functions directly, or hand a report's table, export or filters a made-up state of answer,
 * filters, rows and search. Casts such as "as never" let such a state carry just the fields that
 * its case needs, so a report that starts to read another field can fail here without a type
 * error.
 */
import { expect, test } from 'vitest';
import { refusalOf } from '@/shared/report/filter-checks';
import { batchSerialStock } from './batch-serial-stock';
import { expiryOf, expiryStock } from './expiry-stock';
import { productHistory } from './product-history';
import { stockInHand, withProfit } from './stock-in-hand';
import { keepsLots, movementRows, type ProductMovements, summaryIn } from './stock-movements';
import type { StockValuationRow } from './store-data';

/**
 * The summary agrees with the movements: 10 + 5 - 3 = 12. The sign in p_or_m decides whether a
 * quantity counts as inward or outward.
 */
const movements = {
  item: { unit_name: 'PCS' },
  summary: { opening_qty: 10, in_qty: 5, out_qty: 3, balance_qty: 12 },
  transactions: [
    { qty: 5, p_or_m: 1 },
    { qty: 3, p_or_m: -1, vou_name_s: 'Sale', ref_no: 'INV/1' },
  ],
  conversions: [{ id: '1', unit_name: 'DOZ', std_qty: 12 }],
} as unknown as ProductMovements;

test('a history runs its balance over all movements, in pieces and in dozens', () => {
  const figures = (unit: string) => [
    summaryIn(movements, unit).opening_qty,
    ...movementRows(movements, unit).map((row) => [row.inQty, row.outQty, row.runningBalance]),
  ];
  expect(figures('')).toEqual([10, [5, 0, 15], [0, 3, 12]]);
  // A dozen has 12 pieces, so 10 becomes 0.83333333 and the balance of 15 becomes 1.25.
  expect(figures('1')).toEqual([0.83333333, [0.41666667, 0, 1.25], [0, 0.25, 1]]);

  const [, second] = movementRows(movements, '');
  // The search has left the second movement alone, yet the file keeps its number 2 and a balance
  // that counts the first.
  const shown = { answer: movements, filters: { item_id: '7' }, rows: [second], search: 'x' };
  const file = productHistory.export?.file(shown as never);
  expect(file).toMatchObject({
    title: 'Product_History_7',
    rows: [[2, '-', 'Sale', 'INV/1', '0', '3.00', '12.00']],
  });
});

test.each([
  ['3', true],
  [2, true],
  [0, false],
  ['none', false],
  [undefined, false],
])('stock effect %j keeps lots: %s', (effect, keeps) => expect(keepsLots(effect)).toBe(keeps));

test.each([
  ['profit', [100, 50, 30, 150], [120, 30, '25.00', '20.00']],
  ['nothing', [0, 0, 0, 0], [0, 0, '0.00', '0.00']],
  ['goods without a cost', [0, 0, 0, 80], [0, 80, '0.00', '100.00']],
  ['loss', [100, 0, 0, 90], [100, -10, '-10.00', '-11.11']],
  ['a cost below nothing', [10, 0, 30, 50], [-20, 70, '0.00', '140.00']],
])(
  '%s of opening, inward, closing and outward value',
  (_, values, [cogs, pnl, ofCost, ofSales]) => {
    // The cost is opening + inward - closing, here 100 + 50 - 30 = 120. Sales of 150 then leave
    // 30, which is 25% of the cost and 20% of the sales. A cost of 0 or less gives a rate of 0.00,
    // as no share of it makes sense.
    const [opening_stock_value, inward_stock_value, closing_stock_value, outward_stock_value] =
      values;
    const row = withProfit({
      opening_stock_value,
      inward_stock_value,
      closing_stock_value,
      outward_stock_value,
    } as StockValuationRow);
    expect(row).toMatchObject({ cogs, pnl_amount: pnl });
    expect([row.pnl_per, row.profit_margin].map((per) => per.toFixed(2))).toEqual([
      ofCost,
      ofSales,
    ]);
  },
);

test.each([
  ['OP-CL', 8],
  ['OP-CL-PNL', 12],
  ['OP-IN-OUT-CL', 12],
  ['OP-IN-OUT-CL-PNL', 16],
])(
  'the view %s has %d columns, on screen and in the file of the method that was asked',
  (view, count) => {
    const shown = { answer: { stock_method: 'LIFO' }, filters: { report_view: view }, rows: [] };
    expect(stockInHand.table(shown as never).columns).toHaveLength(count);
    const file = stockInHand.export?.file(shown as never);
    expect(file).toMatchObject({ title: 'Stock_In_Hand_LIFO', headers: { length: count } });
  },
);

test("totals of lots are the service's until a search leaves out some; dates come with a column", () => {
  const lots = [{ qty: 7 }, { qty: 4, expiry_date: '2027-01-31' }];
  const footers = (search: string, rows: object[]) => {
    // The lots add up to 11 and the service says 12, so the footer shows which of the two was
    // used.
    const answer = { totals: { cl: 12 }, lots };
    const { columns = [] } = batchSerialStock.table({ answer, search, rows } as never);
    const closing = columns.find(({ key }) => key === 'qty')?.footer;
    return [closing, columns.some(({ key }) => key === 'expiry_date')];
  };
  expect(footers('', lots)).toEqual(['12.00', true]);
  expect(footers('a', lots.slice(0, 1))).toEqual(['7.00', false]);
});

test.each([
  [{ days: '' }, undefined],
  [{ days: '7.5' }, undefined],
  [{ days: '-1' }, 'Days must be 0 or greater.'],
  [{ days: '-1', as_on_date: '' }, 'As On Date is required.'],
])('expiry is asked for with %j: %s', (change, message) => {
  // Where both fields are wrong, the date is complained of first.
  const filters = { ...expiryStock.filters.start({} as never), ...change };
  expect(refusalOf(expiryStock.filters, filters)?.message).toBe(message);
});

test('a lot has expired on the day after its last', () => {
  // With 0 days left a lot can still be used that day.
  expect([-1, 0].map((days_left) => expiryOf({ days_left }).text)).toEqual([
    'Expired',
    'Near Expiry',
  ]);
});
