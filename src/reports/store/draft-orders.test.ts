// @vitest-environment happy-dom
import { beforeEach, expect, test, vi } from 'vitest';
import {
  changedEntries,
  createdOrders,
  draftLines,
  justOrdered,
  type OrderEntries,
  type OrderEntry,
  orderedItems,
  orderRefusal,
  renewedEntries,
  startingEntries,
} from './draft-orders';
import { fetchStockForecast, type StockForecastItem, statusStyle } from './stock-forecast';

/**
 * Mixes both spellings, numbers as text and a thousands comma on purpose. The second product has a
 * null under one spelling of its days and 12 under the other, and the third has no name and a
 * status that is not known.
 */
const told = [
  { item_id: 16, item_name: 'Light', status: 'CRITICAL', recommended_reorder_qty: 0 },
  {
    itemId: '13',
    itemName: 'Bulb',
    status: 'LOW_STOCK',
    recommendedReorderQty: '1,200',
    preferredPartyId: 29,
    lastPurchasePrice: 71,
    daysUntilStockout: null,
    days_until_stockout: 12,
  },
  { id: 1, status: 'NEW', preferred_party_id: 0 },
];

let items: readonly StockForecastItem[];
// Read anew before each test through the real parser, so the tests work on items as the screen
// would get them.
beforeEach(async () => {
  // A new Response for each call, since a body can be read just once and the first test fetches a
  // second time.
  vi.stubGlobal('fetch', async () => new Response(JSON.stringify({ data: { items: told } })));
  ({ items } = await fetchStockForecast({ lookback_days: '60' }));
});

test('a forecast is read in either spelling, counted where the service has not, and keeps its words', async () => {
  const { summary } = await fetchStockForecast({});
  expect(summary).toMatchObject({ CRITICAL: 1, LOW_STOCK: 1, OPTIMAL: 0, '': 3 });
  // The null days of Bulb give way to the 12 in the other spelling, and the id 0 of a supplier is
  // read as none.
  const [light, bulb, unknown] = items;
  expect(light).toMatchObject({ itemId: 16, daysUntilStockout: null, lookbackDays: 60 });
  expect(bulb).toMatchObject({ recommendedReorderQty: 1200, daysUntilStockout: 12 });
  expect(unknown).toMatchObject({ itemId: 1, status: 'NEW', preferredPartyId: null });
  expect(statusStyle('NEW').label).toBe('Optimal');
});

test('products at risk are ordered, once each has a supplier and a quantity', () => {
  // Starts from no entries, applies one change to the given products and returns what would be
  // ordered. By default the change goes to all three.
  const ordered = (change: OrderEntry = {}, changed = items) =>
    orderedItems(items, changedEntries({}, changed, change));
  const namesOf = (list: ReturnType<typeof ordered>) => list.map(({ item }) => item.itemName);
  expect(namesOf(ordered())).toEqual(['Light', 'Bulb']);
  expect(orderRefusal(ordered())).toBe('Assign a supplier for "Light" before creating Draft PO.');
  // The supplier is entered for the third product too, but its status puts it outside the risk and
  // nobody ticked it, so two lines remain. Light now fails on its quantity of 0, which shows that
  // suppliers are checked first.
  const fromOne = ordered({ party_id: '30' });
  expect(orderRefusal(fromOne)).toBe('All selected items must have Reorder Qty > 0.');
  expect(draftLines(fromOne)).toEqual([
    { item_id: 16, party_id: 30, qty: 0, price: 0 },
    { item_id: 13, party_id: 30, qty: 1200, price: 71 },
  ]);
  // Without Light, the forecast alone is enough for Bulb: supplier 29 and a quantity of 1200.
  const bulbAlone = ordered({ isTicked: false }, items.slice(0, 1));
  expect(orderRefusal(bulbAlone)).toBeUndefined();
  expect(draftLines(bulbAlone)).toMatchObject([{ party_id: 29 }]);
});

test('an order goes to the supplier that the product has by now, unless another one was chosen', () => {
  // Stands for a supplier assigned after the forecast was read. With no entries both lines must
  // follow it, so 31 appears twice.
  const assigned = items.map((item) => ({ ...item, preferredPartyId: 31 }));
  const suppliers = (entries: OrderEntries) =>
    draftLines(orderedItems(assigned, entries)).map(({ party_id }) => party_id);
  expect(suppliers({})).toEqual([31, 31]);
  // A supplier entered for Light outranks the newly assigned one, while Bulb, with no entry, still
  // gets 31.
  const chosen = changedEntries({}, items.slice(0, 1), { party_id: '30' });
  expect(suppliers(chosen)).toEqual([30, 31]);
});

test('what was just ordered is not ticked again by the next forecasts', () => {
  const ordered = changedEntries({}, items.slice(0, 1), justOrdered);
  // Carried over twice, because the mark has to survive its own renewal: one pass would not show
  // whether isOrdered is kept.
  const next = startingEntries(startingEntries(ordered));
  expect(orderedItems(items, next).map(({ item }) => item.itemName)).toEqual(['Bulb']);
});

// Each case gives what was entered for Bulb, how its newer figures differ, and the lines expected.
// An empty list demands that there are no lines, as toMatchObject compares the length of arrays.
test.each<[string, OrderEntry, Partial<StockForecastItem>, object[]]>([
  [
    'less is missing',
    {},
    { recommendedReorderQty: 8, lastPurchasePrice: 75 },
    [{ qty: 8, price: 75 }],
  ],
  ['less is missing than was typed', { qty: '50' }, { recommendedReorderQty: 8 }, [{ qty: 50 }]],
  ['nothing is missing', {}, { recommendedReorderQty: 0 }, [{ qty: 0 }]],
  ['the goods have arrived', {}, { status: 'OPTIMAL' }, []],
  [
    'they have, but were ticked by hand',
    { isTicked: true },
    { status: 'OPTIMAL' },
    [{ qty: 1200 }],
  ],
  ['the tick was taken away', { isTicked: false }, {}, []],
])('newer figures, %s', (_, entered, change, lines) => {
  // The newer forecast holds Bulb with its change, a known product that has become critical, and a
  // product with the new id 99. Both of the latter are at risk but were not ticked before.
  const [light, bulb, unknown] = items as [StockForecastItem, StockForecastItem, StockForecastItem];
  const newer = [
    { ...bulb, ...change },
    { ...unknown, status: 'CRITICAL' },
    { ...light, itemId: 99 },
  ];
  // The renewal unticks those two, so any line left belongs to Bulb. A typed quantity of 50
  // outlasts a newer suggestion of 8, while an untouched one turns into 8.
  const entries = renewedEntries(changedEntries({}, [bulb], entered), items, newer);
  expect(draftLines(orderedItems(newer, entries))).toMatchObject(lines);
  // Ticking the two by hand adds exactly two lines, so the renewal has not shut them out for good.
  const added = changedEntries(entries, newer.slice(1), { isTicked: true });
  expect(orderedItems(newer, added)).toHaveLength(lines.length + 2);
});

// A count of 0 must not be taken for a missing one. Without a count the orders are counted, 3
// here, and the one that has just an id is named "#9". An answer with neither stands for one order
// without a number.
test.each([
  [{ created_count: 0, orders: [] }, 0, ''],
  [{ created_count: 2, po_numbers: ['PO/1', 'PO/2'] }, 2, 'PO/1, PO/2'],
  [{ orders: [{ trans_number: 'PO/1' }, { po_no: '7' }, { id: 9 }] }, 3, 'PO/1, 7, #9'],
  [{}, 1, ''],
  [null, 1, ''],
])('an answer of %j tells of %d orders: %s', (answer, count, numbers) =>
  expect(createdOrders(answer)).toEqual({ count, numbers }),
);
