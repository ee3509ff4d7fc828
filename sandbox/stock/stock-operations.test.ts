/*
 * Checks transfers, counts, kits, the stock summary and locations through the routes of the
 * sandbox. `storekeeper` signs a user in and returns the readers with which the tests compare
 * stock before and after a posting. Each test has a user of its own, and their changes must not
 * mix: the summary still expects the 40 pieces of oil in the first lot that the transfer test has
 * carried away.
 */
import { expect, test } from 'vitest';
import { sumDecimals } from '@/core/decimal';
import { addDays, today } from '../calendar';
import { sandboxForTests } from '../test-client';

const sandbox = sandboxForTests();

const [switches, sockets, assamTea, oil, teaBox] = [1, 3, 43, 45, 64];
const trans_date = today();

async function storekeeper(user: string) {
  const ask = await sandbox.signIn(user);
  // An empty location asks for the lots of all places. `quantities` may pass undefined on, since
  // that brings in the default.
  const lots = async (item: number, location: number | '' = '') =>
    (await ask('GET', `stock-journal/location-stock?item_id=${item}&location_id=${location}`)).data;
  const quantities = async (item: number, location?: number) =>
    (await lots(item, location)).map(({ qty }: { qty: number }) => qty);
  return { ask, lots, quantities };
}

test('a transfer carries a batch to another place, and takes no more than lies in the first', async () => {
  const { ask, lots, quantities } = await storekeeper('transfer');
  const [batch] = await lots(oil, 1);
  // `more` goes into the line and into the body, because `unique_id` is read from the line but
  // `skip_stock_check` from the body.
  const carry = (qty: number, more: object = {}) =>
    ask('POST', 'stock-journal/transfer', {
      trans_date,
      from_location_id: 1,
      to_location_id: 2,
      transfers: [{ item_id: oil, qty, batch_no: batch.batch_no, ...more }],
      ...more,
    });
  // The lot holds 40. Half a piece more is asked of that same lot, as no other bears its batch
  // number there, and the stock check refuses it.
  expect((await carry(40.5)).http).toBe(422);
  // With the places swapped, the batch is sought in location 2, which has none of it to give yet.
  expect((await carry(1, { from_location_id: 2, to_location_id: 1 })).http).toBe(422);
  // This empties the lot, so of the two in location 1 only the one with 120 is listed afterwards.
  // The batch keeps its expiry date in the new place.
  expect((await carry(40, { unique_id: batch.unique_id })).http).toBe(200);
  expect(await quantities(oil, 1)).toEqual([120]);
  expect(
    (await lots(oil, 2)).map(({ qty, expiry_date }: typeof batch) => [qty, expiry_date]),
  ).toContainEqual([40, batch.expiry_date]);
  // Nothing of the batch is left in location 1, so this passes only because the check is skipped.
  expect((await carry(3, { skip_stock_check: true })).http).toBe(200);
  const { data: journals } = await ask('GET', 'stock-journal?include_items=1');
  expect(journals[0].itemList).toMatchObject([{ in_out_type: 'OUT' }, { in_out_type: 'IN' }]);
  // The next change of that journal is checked again.
  expect(journals[0]).not.toHaveProperty('skip_stock_check');
});

test('a count proposes what makes the books right, and books it when asked', async () => {
  const { ask, quantities } = await storekeeper('count');
  const before = await quantities(switches);
  const inSockets = await quantities(sockets);
  // The three lines give one result of each kind: switches are counted 2 short, oil one over its
  // 25, and sockets as booked. The small letters in `b045-3` show that a batch is found however
  // its number is written.
  const count = (auto_adjust: boolean, verification_date = trans_date) =>
    ask('POST', 'stock-journal/verify-physical', {
      verification_date,
      auto_adjust,
      items: [
        { item_id: switches, batch_no: 'GB', physical_qty: before[0] - 2 },
        { item_id: oil, location_id: 2, batch_no: 'b045-3', physical_qty: 26 },
        { item_id: sockets, batch_no: 'GB', physical_qty: inSockets[0] },
      ],
    });
  const switchesTheDayBefore = async () =>
    (await count(false, addDays(trans_date, -1))).data.lines[0].system_qty;
  // Kept to compare at the end: an adjustment booked today must not change what a count of
  // yesterday finds.
  const earlier = await switchesTheDayBefore();
  const { data } = await count(false);
  expect(data).toMatchObject({ matched_count: 1, shortage_count: 1, excess_count: 1 });
  // Without `auto_adjust` the count only proposes, so the stock has not moved yet.
  expect(await quantities(switches)).toEqual(before);
  const adjustments = data.proposed_adjustments;
  expect((await ask('POST', 'stock-journal/adjust', { trans_date, adjustments })).http).toBe(200);
  expect(await quantities(switches)).toEqual([before[0] - 2]);
  expect(await quantities(oil, 2)).toEqual([26]);
  // After the adjustment the same count agrees with the books, which leaves nothing to propose
  // even with `auto_adjust` on.
  expect((await count(true)).data).toMatchObject({ matched_count: 3, proposed_adjustments: [] });
  // The day before, the missing switches were still there.
  expect(await switchesTheDayBefore()).toBe(earlier);
});

test('a kit takes the components that expire first, and gives them back', async () => {
  const { ask, lots } = await storekeeper('kits');
  const inStock = async (item: number) =>
    sumDecimals((await lots(item)).map(({ qty }: { qty: number }) => qty));
  const [kits, tea] = [await inStock(teaBox), await inStock(assamTea)];
  // Location 0 names no place: components may come from anywhere, and what comes in goes to the
  // first location.
  const kit = { kit_item_id: teaBox, trans_date, location_id: 0, batch_no: 'KIT-1' };
  const build = { ...kit, qty: 45, action: 'assemble' };
  expect((await ask('POST', 'stock-journal/kit-assembly', build)).http).toBe(200);
  // Looks at a single lot, because the sum of all lots would not tell which one was drawn from.
  expect((await lots(assamTea))[0]).toMatchObject({ qty: 115 });
  expect(await inStock(teaBox)).toBe(kits + 45);
  await ask('POST', 'stock-journal/kit-assembly', { ...build, action: 'disassemble' });
  // Only sums are compared. The tea comes back without a batch number and so lands in the lot
  // `GB`, not in those it was taken from.
  expect([await inStock(teaBox), await inStock(assamTea)]).toEqual([kits, tea]);
});

test('the summary counts by product or by batch, those at zero and below it too', async () => {
  const { ask } = await storekeeper('summary');
  const summary = async (query: string) =>
    (await ask('GET', `stock-journal/summary?${query}`)).data;
  // The three lots add up to the total: 40 + 120 + 25 = 185.
  expect(await summary('group_by=item&stock_type=1&search=sunflower')).toMatchObject({
    items: [{ total_qty: 185, batches: [{ qty: 40 }, { qty: 120 }, { qty: 25 }] }],
  });
  expect(await summary('group_by=batch&search=sunflower')).toMatchObject({
    rows: [{ qty: 40 }, { qty: 120 }, { qty: 25, location_name: 'Showroom' }],
    total_stock_qty: 185,
  });
  const names = async (type: number) =>
    (await summary(`group_by=item&stock_type=${type}`)).items.map(
      ({ item_name }: { item_name: string }) => item_name,
    );
  expect([await names(2), await names(3)]).toEqual([
    ['Street Light 50 W'],
    ['Junction Box 100 mm'],
  ]);
});

test('a location that holds stock stays, and none lies within itself', async () => {
  const { ask } = await storekeeper('locations');
  // The rack lies within location 2, so making it the parent of location 2 would close a circle.
  const rack = { location_name: 'Rack S', parent_id: 2 };
  const { data } = await ask('POST', 'stock-journal/locations', rack);
  expect((await ask('PUT', 'locations/2', { parent_id: data.id })).errors).toHaveProperty(
    'parent_id',
  );
  expect((await ask('DELETE', 'stock-journal/locations/2')).http).toBe(422);
  expect((await ask('DELETE', `stock-journal/locations/${data.id}`)).http).toBe(200);
});
