/*
 * Checks the lot functions along the path of a document line: reading the lots in stock, parsing a
 * stored detail, writing it back, validating it and summing it up. Only the reading goes through
 * the API client, which is mocked; the other functions get their input directly. The cases build
 * on one valid lot and change what they are about, so an expected message or text can be traced to
 * that change.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { apiClient } from '@/core/api-client';
import {
  batchSerialSummary,
  fetchBatchSerialLots,
  parseStockDetail,
  type StockLotEntry,
  serializeStockDetail,
  validateStockDetail,
} from './lot-records';

vi.mock('@/core/api-client', () => ({ apiClient: { get: vi.fn() } }));
const get = vi.mocked(apiClient.get);
// The mock is shared by the whole file, so answers and recorded calls are dropped before each
// test.
beforeEach(() => {
  get.mockReset();
});

/**
 * As it stands this lot passes the outward batch check for quantity 1: it has a place, a number, a
 * positive quantity and a lot id other than 0.
 */
const lot = (given: Partial<StockLotEntry> = {}): StockLotEntry => ({
  unique_id: 17,
  location_id: 3,
  location_name: 'Main store',
  batch_no: 'B1',
  batch_qty: 1,
  expiry_date: null,
  ...given,
});

test('lots in stock keep the order of the service, without the empty ones', async () => {
  // A total_lots of 0 gives way to the count of lots left after the filter, here 2. The first row
  // also shows the other names a field may come under: id, serial_no and available_qty.
  get.mockResolvedValue({
    total_lots: 0,
    lots: [
      { id: 4, serial_no: ' S4 ', available_qty: '0.2' },
      { unique_id: 9, batch_no: 'B9', location_id: 5, qty: 0 },
      { unique_id: 2, batch_no: 'B2', location_id: 5, qty: 0.1, expiry_date: '2026-12-31' },
    ],
  });
  const result = await fetchBatchSerialLots(8);
  // With total_qty absent the total is a decimal sum, 0.2 + 0.1 = 0.3; plain floating-point
  // addition would give 0.30000000000000004 and fail here.
  expect(result).toMatchObject({ total_lots: 2, total_qty: 0.3 });
  expect(result.lots).toEqual([
    {
      unique_id: 4,
      item_id: 8,
      batch_no: 'S4',
      location_id: '0',
      location_name: 'N/A',
      expiry_date: null,
      qty: 0.2,
    },
    {
      unique_id: 2,
      item_id: 8,
      batch_no: 'B2',
      location_id: 5,
      location_name: 'Location #5',
      expiry_date: '2026-12-31',
      qty: 0.1,
    },
  ]);
});

test('a failed reading of the lots reaches the caller; no product asks nothing', async () => {
  get.mockRejectedValue(new Error('HTTP error 500'));
  await expect(fetchBatchSerialLots(8)).rejects.toThrow('HTTP error 500');
  expect(get.mock.calls[0]?.[2]).toEqual({ strict: true });
  // Clearing forgets the calls but keeps the rejection, so a request for the empty id would fail
  // as well as be counted.
  get.mockClear();
  expect(await fetchBatchSerialLots('')).toEqual({ total_lots: 0, total_qty: 0, lots: [] });
  expect(get).not.toHaveBeenCalled();
});

// The journal rows count only when the detail is empty. Unreadable text is not empty, so 'broken'
// yields no lots although a row with 4 is at hand; the null in the list is dropped because it is
// no record.
test.each([
  ['rows of the stock journal where the detail is empty', '', [{ qty: 4 }, { qty: 1 }], [4, 1]],
  ['no lots where the detail cannot be read', 'broken', [{ qty: 4 }], []],
  ['a detail that is a list already', [{ batch_qty: '2.5' }, null], [], [2.5]],
  ['a detail that is text', '[{"batch_qty":3}]', [], [3]],
])('reads %s', (_, detail, rows, quantities) => {
  expect(parseStockDetail(detail, rows).map((entry) => entry.batch_qty)).toEqual(quantities);
});

test('a stored lot gets its location by name and its expiry without a time', () => {
  // The id is text here and a number in the catalogue; both are compared as text, so '5' finds 5.
  const stored = { location_id: '5', batch_no: ' B1 ', qty: 4, expiry_date: '2026-12-31 00:00:00' };
  const named = {
    location_id: '5',
    location_name: 'Cold room',
    batch_no: 'B1',
    batch_qty: 4,
    expiry_date: '2026-12-31',
  };
  expect(parseStockDetail([stored], null, [{ id: 5, location_name: 'Cold room' }])).toEqual([
    named,
  ]);
  expect(parseStockDetail([stored])[0]?.location_name).toBe('Location #5');
});

// The id '17' becomes a number, while '4634036650e16' stays text because Number would read it as a
// power of ten. A serial number is written with quantity 1 whatever the entry says, and without
// its expiry.
test.each([
  [
    'outward batch',
    lot({ unique_id: '17', batch_qty: 2.5, expiry_date: '2026-12-31' }),
    2,
    'sales',
    '[{"location_id":3,"batch_no":"B1","batch_qty":2.5,"unique_id":17,"expiry_date":"2026-12-31"}]',
  ],
  [
    'inward batch',
    lot({ batch_qty: 2.5 }),
    2,
    'purchase',
    '[{"location_id":3,"batch_no":"B1","batch_qty":2.5}]',
  ],
  [
    'serial number',
    lot({ unique_id: 'LOT-A', batch_qty: 3, expiry_date: '2026-12-31' }),
    3,
    'sales',
    '[{"location_id":3,"batch_no":"B1","batch_qty":1,"unique_id":"LOT-A"}]',
  ],
  [
    'id that only looks like a number',
    lot({ unique_id: '4634036650e16' }),
    2,
    'sales',
    '[{"location_id":3,"batch_no":"B1","batch_qty":1,"unique_id":"4634036650e16"}]',
  ],
  ['untracked goods', lot(), 1, 'sales', undefined],
] as const)('writes an %s', (_, entry, stockEffect, mode, written) => {
  expect(serializeStockDetail([entry], stockEffect, mode)).toBe(written);
});

const batches = (...quantities: number[]) => quantities.map((batch_qty) => lot({ batch_qty }));
const serials = (...numbers: string[]) => numbers.map((batch_no) => lot({ batch_no }));

// The order of the checks decides some messages: 2.5 pieces are refused before the missing serials
// are noticed, and the count of serials is compared last. In 'sum off' the gap of 0.0002 exceeds
// the tolerance of 0.0001. Place 0 counts as given, whereas lot 0 counts as none.
test.each([
  ['sums exactly', 2, 0.3, batches(0.1, 0.2), undefined],
  [
    'sum off',
    2,
    2.0002,
    batches(1, 1),
    'Sum of batch quantities (2) must match item quantity (2.0002) for "Tea".',
  ],
  ['no batch', 2, 1, [], 'Please add at least one batch entry for "Tea".'],
  ['no place', 2, 1, [lot({ location_id: '' })], 'Location is required for all batches of "Tea".'],
  ['place 0', 2, 1, [lot({ location_id: 0 })], undefined],
  [
    'lot 0 is none',
    2,
    1,
    [lot({ unique_id: '0' })],
    'Please select a valid available stock batch for "Tea".',
  ],
  ['half a piece', 3, 2.5, [], 'Item quantity must be a whole number for Serial-wise item "Tea".'],
  ['doubled serial', 3, 2, serials('AB1', 'ab1'), 'Duplicate Serial Number "ab1" found for "Tea".'],
  [
    'one short',
    3,
    2,
    serials('AB1'),
    'Number of serial numbers (1) must equal item quantity (2) for "Tea".',
  ],
  ['untracked', 1, 5, [], undefined],
])('checks the lots of a line going out: %s', (_, stockEffect, quantity, lots, fault) => {
  expect(validateStockDetail(stockEffect, quantity, lots, 'sales', 'Tea')).toBe(fault);
});

test('lots coming in need no lot in stock', () => {
  expect(validateStockDetail(2, 1, [lot({ unique_id: undefined })], 'purchase')).toBeUndefined();
  // Without a product name the message falls back to 'this item', and inward mode says 'enter'
  // where outward says 'select'.
  expect(validateStockDetail(3, 1, [], 'purchase')).toBe(
    'Please enter/scan Serial Numbers for this item.',
  );
});

test('sums a line up in a few words', () => {
  // Three serials are spelled out and the rest counted: 5 - 3 = 2.
  expect(batchSerialSummary(serials('A', 'B', 'C', 'D', 'E'), 3)).toBe('Serials (5): A, B, C +2');
  expect(batchSerialSummary([lot({ batch_qty: 2 })], 2)).toBe('Batches: B1 [2]');
});
