/*
 * Tests how a journal line is edited: which entries are refused, which lots a line may take from,
 * how lots are added or given up, and what survives the way from a stored line to an entry and
 * back. The cases share one context, one product and small builders for lots and entries. In the
 * data, stock effect 1 stands for goods without lots, 2 for batches and 3 for serial numbers.
 * Stored lines are read by storedJournal, so these cases also rest on how it reads a record.
 */
import { expect, test } from 'vitest';
import { getFirmSettings } from '@/core/settings';
import { firstFailure } from '@/shared/form/checks';
import type { AvailableLot, StockLotEntry } from '@/shared/lots/lot-records';
import {
  changeEntry,
  entryChecks,
  entryOf,
  type LineEntry,
  lineOf,
  newEntry,
  selectJournalProduct,
} from './journal-line-entry';
import { addInwardLot, lotsOnOffer, setOutwardAllocation } from './journal-lots';
import { type JournalContext, storedJournal } from './stock-journal';

/**
 * PCS stands first and is therefore the unit given to a product that names none. With no items
 * here, lines have no product list to draw on.
 */
const context: JournalContext = {
  items: [],
  units: [
    { id: 1, unit_name: 'PCS' },
    { id: 2, unit_name: 'BOX' },
  ],
  locations: [],
  settings: getFirmSettings(),
};
/**
 * Counted in the second unit, so that its unit can be told apart from the usual one.
 */
const oil = { id: 45, item_name: 'Oil', unit_id: 2, unit_name: 'BOX', price: 26, stock_eff: 2 };
const place = { location_id: 1, location_name: 'Main Godown' };
const lot = (unique_id: number, qty: number): AvailableLot => ({
  ...place,
  item_id: 45,
  unique_id,
  batch_no: `B${unique_id}`,
  expiry_date: null,
  qty,
});
/**
 * The amount taken is batch_qty; the qty of 0 is only left over from the lot. The id may be text
 * or a number, as both must lead to the same lot.
 */
const taken = (unique_id: number | string, batch_qty: number): StockLotEntry => ({
  ...lot(Number(unique_id), 0),
  unique_id,
  batch_qty,
});

/**
 * A new entry comes in, so the direction is turned to outward here. The given fields are spread
 * last and win over both, and the quantity is '1' unless given.
 */
const entry = (given: Partial<LineEntry>): LineEntry => ({
  ...selectJournalProduct(newEntry(context), oil, context),
  p_or_m: -1,
  ...given,
});
const refusal = (given: Partial<LineEntry>, lots: AvailableLot[] = []) =>
  firstFailure(entryChecks(lots), entry(given))?.message;

// Each case passes the checks before the one it names. Lots of 2 and 2.99995 miss 5 by 0.00005 and
// are let through, while 2 and 2.9998 miss it by 0.0002 and are refused. Taking 7 from lot 1 adds
// up to the quantity but exceeds the 6 in store; lot 9 is not in the store's list, so it is not
// judged.
test.each<[string, Partial<LineEntry>, string | undefined]>([
  ['no product', { item_id: '' }, 'Please select a product.'],
  ['no quantity', { qty: '' }, 'Qty must be greater than 0.'],
  ['no price', { price: '0' }, 'Price must be greater than 0.'],
  [
    'a product that could not be read',
    { stock_eff: undefined },
    'The stock type of "Oil" could not be read. Please try again.',
  ],
  ['no lots', {}, 'Stock Detail mismatch with Qty.'],
  ['lots a trace short', { qty: '5', lots: [taken(1, 2), taken(2, 2.99995)] }, undefined],
  [
    'lots that are short',
    { qty: '5', lots: [taken(1, 2), taken(2, 2.9998)] },
    'Stock Detail mismatch with Qty.',
  ],
  [
    'more than a lot holds',
    { qty: '7', lots: [taken('1', 7)] },
    'Invalid Qty: "B1" exceeds available stock (6).',
  ],
  ['a lot that the store lists no more', { qty: '7', lots: [taken(9, 7)] }, undefined],
  ['goods without lots', { stock_eff: 1 }, undefined],
])('"Done" with %s', (_, given, message) => {
  expect(refusal(given, [lot(1, 6), lot(2, 3)])).toBe(message);
});

// What the saved line took is added to what the store still has: 2 + 8 makes 10, and 0 + 10 makes
// 10. In the last case the 2 lie in another location, which makes them another lot, so only the 8
// remain.
test.each([
  ['some left', [lot(17, 2)], 8, 10],
  ['none left', [], 10, 10],
  ['the same number in another place', [{ ...lot(17, 2), location_id: 2 }], 8, 8],
])('a stored line may take what it took before, with %s', (_, inStore, before, most) => {
  // The id is text here and a number in the store's list, and the two must still be matched.
  const stock_detail = [{ ...taken(17, before), unique_id: '17' }];
  const line = { item_id: 45, qty: before, price: 5, p_or_m: -1, stock_detail };
  const journal = storedJournal({ itemList: [line] }, context);
  const [stored] = journal.lines;
  const lots = lotsOnOffer(inStore, journal, stored, '45');
  const own = lots.find(({ location_id }) => location_id === 1) as AvailableLot;
  expect(setOutwardAllocation([], own, most + 1).warning).toBe(
    `Invalid Qty: "B17" only has ${most} available.`,
  );
  // The new quantity replaces the old one: with 8 taken before, setting 6 leaves one entry of 6,
  // not 14.
  for (const quantity of [6, most]) {
    const { entries = [] } = setOutwardAllocation(stored?.lots ?? [], own, quantity);
    expect(entries).toMatchObject([{ batch_qty: quantity }]);
    expect(refusal({ qty: String(quantity), lots: entries }, lots)).toBeUndefined();
  }
});

test('a piece goes out of the store in one line alone, and is there again when that line is gone', () => {
  const out = { item_id: 45, qty: 1, price: 5, p_or_m: -1, stock_eff: 3 };
  const itemList = [1, 2].map((id) => ({ ...out, stock_detail: [taken(id, 1)] }));
  const journal = storedJournal({ itemList }, context);
  const [first, second] = journal.lines;
  // Replaces the current lines but keeps the saved ones, as when a line is removed in the form
  // before saving.
  const onOffer = (lines: typeof journal.lines, line?: typeof first, item = '45') =>
    lotsOnOffer([lot(3, 1)], { ...journal, lines }, line, item).map(({ batch_no }) => batch_no);
  // The pieces of both lines are held, so only the one in store is left. Opening the first line,
  // or removing it, brings its B1 back; B2 stays with the second line.
  expect(onOffer(journal.lines)).toEqual(['B3']);
  expect(onOffer(journal.lines, first)).toEqual(['B3', 'B1']);
  expect(onOffer(second ? [second] : [])).toEqual(['B3', 'B1']);
  expect(onOffer(journal.lines, undefined, '3')).toEqual(['B3']);
});

test('what a lot cannot give changes nothing, and none leaves it alone', () => {
  const before = [taken(1, 2), taken(2, 1)];
  expect(setOutwardAllocation(before, lot(1, 2), 2.5).entries).toBeUndefined();
  // NaN fails every comparison, so it is caught by the test for quantity >= 0 and not by the one
  // against the stock.
  expect(setOutwardAllocation(before, lot(1, 2), Number.NaN)).toEqual({ warning: 'Invalid Qty' });
  expect(setOutwardAllocation(before, lot(1, 2), 0).entries).toEqual([before[1]]);
});

const batch = { batch_no: ' B01 ', batch_qty: '4', expiry_date: '2028-12-31' };

test('a batch may come in twice, and a serial number once each', () => {
  const { entries: once = [] } = addInwardLot([], batch, place, 2);
  const { entries: twice = [] } = addInwardLot(once, batch, place, 2);
  // Two entries of 4 stay side by side and are not merged into one of 8.
  expect(twice).toEqual([once[0], once[0]]);
  expect(once).toEqual([{ ...place, batch_no: 'B01', batch_qty: 4, expiry_date: '2028-12-31' }]);
  // With effect 3 the same input comes in as a single piece without expiry date; its quantity of 4
  // is ignored.
  expect(addInwardLot([], batch, place, 3).entries).toMatchObject([
    { batch_qty: 1, expiry_date: null },
  ]);
});

// The last case leaves the quantity blank as well, yet only the number is asked for, because a
// serial piece counts as 1.
test.each([
  [{ batch_qty: '0' }, 2, 'Batch Qty must be greater than 0.'],
  [{ batch_no: ' ' }, 2, 'Batch No. is required.'],
  [{ batch_no: '', batch_qty: '' }, 3, 'Serial No. is required.'],
])('%o does not come in', (given, effect, warning) => {
  expect(addInwardLot([], { ...batch, ...given }, place, effect)).toEqual({ warning });
});

test('the other way, or another product, takes other lots', () => {
  const inward = entry({ p_or_m: 1, lots: [taken(1, 1)] });
  // toBe asks for the very same object: choosing the direction that already stands must not drop
  // the lots.
  expect(changeEntry(inward, 'p_or_m', 1, context)).toBe(inward);
  expect(changeEntry(inward, 'p_or_m', -1, context).lots).toEqual([]);
  const next = selectJournalProduct(inward, { id: 3, item_name: 'Socket' }, context);
  expect(next).toMatchObject({ unit_id: '1', unit_name: 'PCS', price: '', lots: [] });
  // Stays unknown instead of falling back to a default, so that entryChecks refuses the line until
  // the stock type is known.
  expect(next.stock_eff).toBeUndefined();
});

test('a line keeps its id and what it took through the editor', () => {
  const stock_detail = [taken(17, 3)];
  const line = { id: 4, item_id: 45, qty: 3, price: 1.5, p_or_m: -1, stock_eff: 2, stock_detail };
  const [stored] = storedJournal({ itemList: [line] }, context).lines;
  if (!stored) throw new Error('No line was read.');
  const opened = { ...entryOf(stored, context), qty: '2', item_remark: ' broken ' };
  // 2 × 1.5 gives the amount of 3. The lots still hold 3 pieces after the quantity fell to 2,
  // since lineOf does not compare them; that is left to entryChecks.
  const changed = { qty: 2, amount: 3, item_remark: 'broken', unit_id: '1', unit_name: 'PCS' };
  expect(lineOf(opened, stored, context)).toEqual({ ...stored, ...changed });
});

// BOX is found among the units and gets its id. KG is not, so its id stays blank and the name is
// not replaced by the usual unit.
test.each([
  ['BOX', { unit_id: '2', unit_name: 'BOX' }],
  ['KG', { unit_id: '', unit_name: 'KG' }],
])('a line that names its unit %s without its id keeps it', (unit_name, kept) => {
  const [stored] = storedJournal({ itemList: [{ item_id: 3, unit_name }] }, context).lines;
  expect(stored && entryOf(stored, context)).toMatchObject(kept);
});

// A single place takes the new quantity whole, 4 becoming 5. Two places are kept while 3 + 1
// equals the quantity; at 5 nobody can tell where the extra one belongs, so both are dropped.
test.each([
  ['one place', [4], '5', [5]],
  ['two places', [3, 1], '4', [3, 1]],
  ['two places that no longer add up', [3, 1], '5', []],
])('goods without batches stay where they were moved: %s', (_, quantities, qty, kept) => {
  const stock_detail = quantities.map((each, at) => taken(at + 1, each));
  const line = { item_id: 3, qty: 4, price: 5, p_or_m: -1, stock_eff: 1, stock_detail };
  const [stored] = storedJournal({ itemList: [line] }, context).lines;
  if (!stored) throw new Error('No line was read.');
  const changed = { ...entryOf(stored, context), qty };
  const { lots } = lineOf(changed, stored, context);
  expect(lots.map(({ batch_qty }) => batch_qty)).toEqual(kept);
  // Turning the line round empties its lots, and lineOf must not bring the stored places back.
  expect(lineOf(changeEntry(changed, 'p_or_m', 1, context), stored, context).lots).toEqual([]);
});
