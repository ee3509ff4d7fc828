/*
 * Checks the rules by which lots are offered to a line, taken from stock and newly entered,
 * calling the functions directly with no component around them. Small builders make stock lots and
 * line entries that match when given the same id, and most results are reduced to pairs of id and
 * quantity. Since the order of entries is compared too, a change in where a step puts a lot will
 * show up here.
 */
import { expect, test } from 'vitest';
import {
  addBatch,
  addSerials,
  allocate,
  chooseScanned,
  fillFromLot,
  lotsForLine,
  restText,
  takeFromLot,
} from './lot-choice';
import type { AvailableLot, StockLotEntry } from './lot-records';

const places = 2;

/**
 * The number follows from the id unless given, so `lot(1, …)` and `entry(1, …)` agree in both
 * parts that name a lot.
 */
const lot = (unique_id: number, qty: number, batch_no = `B${unique_id}`): AvailableLot => ({
  unique_id,
  item_id: 8,
  batch_no,
  location_id: 1,
  location_name: 'Main store',
  expiry_date: '2026-12-31 00:00:00',
  qty,
});

/**
 * Takes the id as text too, since "1" in an entry must match 1 in stock.
 */
const entry = (unique_id: number | string, batch_qty: number): StockLotEntry => ({
  unique_id,
  location_id: 1,
  location_name: 'Main store',
  batch_no: `B${unique_id}`,
  batch_qty,
  expiry_date: '2026-12-31',
});

const quantities = (entries: readonly StockLotEntry[] = []) =>
  entries.map(({ unique_id, batch_qty }) => [unique_id, batch_qty]);

// The columns are the stock listed, the lots last saved, those in the line now, and the lots
// offered. In the third case the saved 6 puts lot 1 back behind lot 2; the 2 in the line is not
// added on top, as the lot is known by then.
test.each([
  ['a saved line has its own quantity free again', [lot(1, 4)], [entry('1', 6)], [], [[1, 10]]],
  ['a new line has taken nothing yet', [lot(1, 10)], [], [entry(1, 6)], [[1, 10]]],
  [
    'sold-out lots of a saved line come last, with what it took',
    [lot(2, 1)],
    [entry(1, 6)],
    [entry(1, 2)],
    [
      [2, 1],
      [1, 6],
    ],
  ],
  ['an unlisted lot of a new line stays in sight', [], [], [entry(1, 3)], [[1, 3]]],
  ['tenths add up exactly', [lot(1, 0.1)], [entry(1, 0.2)], [], [[1, 0.3]]],
  ['goods without a lot are no part of one', [lot(0, 4)], [entry('', 2)], [], [[0, 4]]],
])('lots to take from: %s', (_, listed, stored, current, expected) => {
  const lots = lotsForLine(8, listed, { stored, current });
  expect(lots.map(({ unique_id, qty }) => [unique_id, qty])).toEqual(expected);
});

test('what another line takes is gone; a lot that both have taken stays in sight', () => {
  const listed = [lot(1, 10), lot(2, 1), lot(3, 1)];
  const elsewhere = [entry('1', 4), entry(2, 1), entry(3, 1)];
  // Lot 1 keeps 10 - 4 = 6. Lots 2 and 3 both drop to 0, but lot 3 stays because the line itself
  // holds it.
  const lots = lotsForLine(8, listed, { current: [entry(3, 1)], elsewhere });
  expect(lots.map(({ unique_id, qty }) => [unique_id, qty])).toEqual([
    [1, 6],
    [3, 0],
  ]);
});

test('a lot gives what is typed, and never more than it holds', () => {
  // The old entry is taken out and the new one put at the end, so lot 1 now follows lot 2.
  const raised = takeFromLot([entry(1, 6), entry(2, 1)], lot(1, 10), 7, places);
  expect(quantities(raised.entries)).toEqual([
    [2, 1],
    [1, 7],
  ]);
  expect(raised.entries?.[1]).toMatchObject({ expiry_date: '2026-12-31', batch_no: 'B1' });
  expect(raised.warning).toBeUndefined();

  const cut = takeFromLot([entry(1, 6)], lot(1, 10), 11, places);
  expect(quantities(cut.entries)).toEqual([[1, 10]]);
  expect(cut.warning).toBe('Cannot allocate more than available qty (10) for batch B1.');

  expect(takeFromLot([entry('1', 6)], lot(1, 10), 0, places)).toEqual({ entries: [] });

  // The smaller of 2 and 1.5 is cut to 1; rounding would give 2, more than the lot holds.
  const inWholePieces = takeFromLot([], lot(1, 1.5), 2, 0);
  expect(quantities(inWholePieces.entries)).toEqual([[1, 1]]);
});

test.each([
  ['what the others leave open', 9, 4, 5],
  ['no more than the lot holds', 30, 4, 20],
  ['the whole lot where nothing is open', 4, 4, 20],
])('fills %s', (_, needed, others, filled) => {
  // The lot's own 1 does not count as taken: 9 - 4 leaves 5, 30 - 4 is held to 20, and 4 - 4
  // leaves nothing, which means the whole lot.
  const { entries } = fillFromLot([entry(1, 1), entry(2, others)], lot(1, 20), needed, places);
  expect(quantities(entries).at(-1)).toEqual([1, filled]);
});

test.each([
  ['in the order of the lots', 8, [5, 2, 4], [5, 2, 1], undefined],
  ['as far as stock goes', 8, [3, 2], [3, 2], 'Only 5 available in stock lots.'],
  ['in tenths', 0.3, [0.1, 0.2], [0.1, 0.2], undefined],
  ['without taking a trace too much', 2, [1.006, 5], [1, 1], undefined],
])('spreads a quantity %s', (_, needed, held, expected, warning) => {
  const lots = held.map((qty, at) => lot(at + 1, qty));
  // In the last case 1.006 is cut to 1, and the next lot gives the other 1. In the second, 3 of
  // the 8 stay open, hence the warning.
  const spread = allocate(lots, needed, places);
  expect(spread.entries.map(({ batch_qty }) => batch_qty)).toEqual(expected);
  expect(spread.warning).toBe(warning);
});

const place = { location_id: '3', location_name: 'Cold room' };

test('new serial numbers: those of the line and of the same text are skipped and named', () => {
  const line = addSerials([], 'A1', place).entries ?? [];
  // The text splits into A1, a1 and B2, and the blank pieces drop out. A1 is in the line already
  // and a1 differs only in case, so just B2 is new.
  const { entries, notice } = addSerials(line, 'A1, a1\nB2,\r\n ,', place);
  expect(entries?.map(({ batch_no }) => batch_no)).toEqual(['A1', 'B2']);
  expect(notice).toBe('Duplicate serial skipped: A1, a1');
});

test('two batches under one id are two lots', () => {
  const [first, second] = [lot(7, 5, 'B1'), lot(7, 3, 'B2')];
  const { entries } = allocate([first, second], 8, places);
  // Lowers B2 from 3 to 2 and must leave the 5 of B1 alone, though both have id 7.
  expect(quantities(takeFromLot(entries, second, 2, places).entries)).toEqual([
    [7, 5],
    [7, 2],
  ]);
  const left = lotsForLine(8, [first, second], { elsewhere: entries.slice(0, 1) });
  expect(left.map(({ batch_no, qty }) => [batch_no, qty])).toEqual([['B2', 3]]);
});

test('a stored lot is the one in stock, wherever it lay and however its number was written', () => {
  const elsewhere = { ...lot(7, 5, 'b1 '), location_id: '0' };
  const { entries } = allocate([elsewhere], 5, places);
  // The 3 in stock and the stored 5 make one lot of 8, despite the other place, letter case and
  // trailing blank. The same entries in the line are not counted again.
  const lots = lotsForLine(8, [lot(7, 3, 'B1')], { stored: entries, current: entries });
  expect(lots.map(({ qty }) => qty)).toEqual([8]);
});

test('a scanned serial number is found in other letters, and chosen once', () => {
  const lots = [lot(4, 1, 'ups21-1004 ')];
  const { entries = [] } = chooseScanned([], lots, 'UPS21-1004');
  expect(quantities(entries)).toEqual([[4, 1]]);
  // A notice without entries leaves the line's lots as they are.
  expect(chooseScanned(entries, lots, 'UPS21-1004')).toEqual({
    notice: 'Serial "ups21-1004 " is already selected.',
  });
  expect(chooseScanned(entries, lots, 'X')).toEqual({
    notice: 'Serial "X" is not in available stock for this item.',
  });
});

test.each([
  ['', '3', 'Please enter a Batch Number.'],
  ['B1', '', 'Batch Quantity must be greater than 0.'],
  ['B1', '0.00', 'Batch Quantity must be greater than 0.'],
])('refuses a new batch "%s" of "%s"', (batch_no, batch_qty, warning) => {
  expect(addBatch([], { batch_no, batch_qty, expiry_date: '' }, place)).toEqual({ warning });
});

test.each([
  [10, [4, 3], '3'],
  [10, [4, 6], ''],
  [0.3, [0.1], '0.2'],
  [2, [3], ''],
])('of %d with batches of %j, "%s" is left', (needed, held, expected) => {
  const entries = held.map((quantity, at) => entry(at, quantity));
  // For 0.3 less 0.1 plain floating-point subtraction gives 0.19999999999999998, where the field
  // needs "0.2". Lots above the quantity leave an empty text, not a negative number.
  expect(restText(needed, entries, places)).toBe(expected);
});
