/*
 * Pins down how readSummary copes with answers of different shapes: by product or by batch,
 * wrapped in data or bare, with totals or without.
 */
import { expect, test } from 'vitest';
import { readSummary } from './stock-summary';

/**
 * The quantities add up to 185, which both groupings must arrive at.
 */
const lots = [40, 120, 25].map((qty, at) => ({ item_id: 45, batch_no: `B${at}`, qty }));

test('by product, the lots stand in one row; by batch, each is a row of its own', () => {
  const byItem = { items: [{ item_id: 45, item_name: 'Oil', total_qty: '185', batches: lots }] };
  expect(readSummary(byItem, 'item')).toMatchObject({
    count: 1,
    qty: 185,
    rows: [{ name: 'Oil', qty: 185, lots: [{ place: 'N/A', batch: 'B0', qty: 40 }, {}, {}] }],
  });
  // A total_items of 0 gives way to the number of rows, and the missing quantity is added up from
  // them.
  expect(readSummary({ rows: lots, total_items: 0 }, 'batch')).toMatchObject({
    count: 3,
    qty: 185,
    rows: [{ name: 'Item #45', qty: 40, lots: [] }, {}, { lot: { batch: 'B2' } }],
  });
});

test.each([
  [{ id: 45 }, 'Item #45'],
  [{ item_code: 'P045' }, 'P045'],
])('goods without a name: %j', (row, name) => {
  expect(readSummary([row], 'item').rows).toMatchObject([{ name }]);
});

test.each([
  ['the service has summed up', { data: { rows: [{ qty: 0.1 }], total_stock_qty: '-3' } }, -3],
  ['is added exactly', [{ qty: 0.1 }, { qty: 0.2 }], 0.3],
  ['does not lie there', [], 0],
])('a total that %s', (_, answer, qty) => {
  // Compared exactly: plain addition of 0.1 and 0.2 gives 0.30000000000000004 and would fail here.
  expect(readSummary(answer, 'item').qty).toBe(qty);
});
