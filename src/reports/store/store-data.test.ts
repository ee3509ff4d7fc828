// @vitest-environment happy-dom
import { expect, test, vi } from 'vitest';
import {
  fetchBatchSerialStock,
  fetchItemHistory,
  fetchStockSummary,
  parseStoreNumber,
  unitConversion,
} from './store-data';

/**
 * Builds a new Response for each request, because a body can be read only once. The stub stays in
 * place until the next call replaces it.
 */
const answers = (body: unknown) =>
  vi.stubGlobal('fetch', async () => new Response(JSON.stringify(body)));

test.each([
  ['12 PCS', 12],
  ['1,250', 1250],
  ['-2.5', -2.5],
  ['.5', 0.5],
  ['', 7],
  [null, 7],
  ['none', 7],
])('%j is %d', (value, number) => expect(parseStoreNumber(value, 7)).toBe(number));

test('the products of a register are found wherever the service puts them', async () => {
  // The id is a numeric 0 on purpose: it has to come out as '0' and not be taken for missing.
  const items = [{ item_id: 0, name: 'Switch', balance_qty: '1,250.5' }];
  const row = { id: '0', item_name: 'Switch', category_name: '-', balance_qty: 1250.5, in_qty: 0 };
  for (const data of [{ items }, { data: { items } }, items]) {
    answers({ status: true, data });
    expect(await fetchStockSummary({})).toMatchObject([row]);
  }
  // The last stub, a bare list, still answers here. Lots are not looked for in a bare list, so
  // none are found.
  expect(await fetchBatchSerialStock({})).toMatchObject({ lots: [] });
});

test('a movement goes out only when the service says so', async () => {
  // One movement has its sign as text, one has 0 and one has none; only the first goes out.
  const transactions = [{ p_or_m: '-1' }, { p_or_m: 0 }, {}].map((row) => ({ ...row, qty: 2 }));
  answers({ status: true, data: { transactions } });
  const history = await fetchItemHistory({ item_id: '7' });
  expect(history.item).toMatchObject({ id: '7', item_name: 'Product' });
  expect(history.transactions.map(({ id, p_or_m }) => [id, p_or_m])).toEqual([
    ['0', -1],
    ['1', 1],
    ['2', 1],
  ]);
});

test.each([
  [{ std_qty: 0 }, 0.000001],
  [{ std_qty: '' }, 1],
  [{ factor: 12 }, 12],
  [{}, 1],
])('a unit with %j holds %d', (row, std_qty) =>
  expect(unitConversion(row)).toMatchObject({ std_qty, unit_name: 'Unit' }),
);
