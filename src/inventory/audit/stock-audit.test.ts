/*
 * Follows audit entries from the draft to the request bodies and reads back an answer of the
 * service. The add functions return only the changed parts, so the tests spread each result over
 * the former values, as the sheet's change does with its partial values. Covered are the checks of
 * both drafts, the place and batch a line ends up with, the merging of counts, and the defaults
 * for what is left empty.
 */
import { expect, test } from 'vitest';
import type { LocationStockRow } from '@/core/lookups/locations';
import { firstFailure } from '@/shared/form/checks';
import {
  type AuditValues,
  addAdjustmentLine,
  addCountLine,
  adjustmentBody,
  adjustmentChecks,
  chooseGoods,
  countChecks,
  newAudit,
  noPlaces,
  readVerification,
  verificationBody,
} from './stock-audit';

/**
 * The only location becomes the sheet's default, while the kept place "2" goes to the adjustment
 * draft. The tests below rely on this difference to tell the two sources apart.
 */
const start: AuditValues = {
  ...newAudit([{ id: 1, location_name: 'Main Godown' }], { ...noPlaces, adjustment: '2' }),
  trans_date: '2026-06-01',
};
const oil = { item_id: '45', item_name: 'Oil' };
/**
 * Gives values whose count draft is ready to be added: oil with the quantity asked for, the rest
 * from start unless overridden.
 */
const counting = (qty: string, given: Partial<AuditValues> = {}): AuditValues => ({
  ...start,
  ...given,
  count: { ...start.count, ...oil, qty },
});

// Zero is a valid count, but an empty text is not taken for zero, and a lone minus sign fails like
// a negative number.
test.each([
  ['', 'Physical Qty must be 0 or greater.'],
  ['0', undefined],
  ['-3', 'Physical Qty must be 0 or greater.'],
  ['-', 'Physical Qty must be 0 or greater.'],
])('a count of "%s"', (qty, message) => {
  expect(firstFailure(countChecks, counting(qty).count)?.message).toBe(message);
});

// Goods of stock effect 1 get the batch "GB" by themselves. For effects 2 and 3 the number stays
// empty and must be entered, under the name of batch or serial.
test.each([
  [1, 'GB', undefined],
  [2, '', 'Batch No. is required.'],
  [3, '', 'Serial No. is required.'],
])('goods of stock effect %i lie under "%s"', (stock_eff, usual, message) => {
  const goods = { ...chooseGoods({ id: 45, stock_eff }), qty: '160' };
  expect(goods.batch_no).toBe(usual);
  const count = { ...start.count, ...goods };
  expect(firstFailure(countChecks, count)?.message).toBe(message);
  expect(firstFailure(countChecks, { ...count, batch_no: 'GB' })).toBeUndefined();
  // The same goods go through the checks of an adjustment, which must ask for the number in the
  // same words.
  const adjustment = { ...start.adjustment, ...goods };
  expect(firstFailure(adjustmentChecks(start, []), adjustment)?.message).toBe(message);
});

/**
 * The cast allows a row with just a number and a quantity, enough for these checks.
 */
const lots = [{ batch_no: 'B1', qty: 40 }] as unknown as LocationStockRow[];
// "b1" finds the lot "B1", so 41 is held against its 40 and refused, while 40 itself passes. The
// entry without a number lies under "GB", which is not among the lots, so no limit applies. An
// excess adds goods and is not limited either.
test.each<[string, object, string | undefined]>([
  ['nothing', { qty: '0' }, 'Adjustment quantity must be greater than 0.'],
  [
    'more than a batch holds',
    { qty: '41', batch_no: 'b1' },
    'Shortage qty (41) exceeds available stock (40).',
  ],
  ['all that it holds', { qty: '40', batch_no: 'B1' }, undefined],
  ['a batch that is not listed', { qty: '41' }, undefined],
  ['more than was there', { qty: '41', batch_no: 'B1', type: 'EXCESS' }, undefined],
])('an adjustment of %s', (_, given, message) => {
  const entry = { ...start.adjustment, ...oil, ...given };
  expect(firstFailure(adjustmentChecks(start, lots), entry)?.message).toBe(message);
  const unchecked = adjustmentChecks({ skip_stock_check: true }, lots);
  // The entry of 0 is left out, as its failure has nothing to do with the stock.
  if (Number(entry.qty) > 0) expect(firstFailure(unchecked, entry)).toBeUndefined();
});

test('a line keeps the place that it was given, and what was counted stays as it is', () => {
  // Adding a count clears the draft back to its start, ready for the next product.
  const one = { ...start, ...addCountLine(counting('0')) };
  expect(one.count).toEqual(start.count);
  // Clearing the sheet's location afterwards must not move the first line: it still goes with
  // location 1, while the second, added without any place, goes without one. The first also shows
  // that a count of 0 is sent.
  const moved = { ...one, location_id: '' };
  const two = { ...moved, ...addCountLine(counting('7.5', moved)) };
  expect(verificationBody(two, false)).toEqual({
    verification_date: '2026-06-01',
    auto_adjust: false,
    items: [
      { item_id: 45, location_id: 1, batch_no: 'GB', physical_qty: 0 },
      { item_id: 45, batch_no: 'GB', physical_qty: 7.5 },
    ],
  });
  // A remark of blanks counts as empty and gives way to the standard text.
  expect(verificationBody({ ...one, remark: ' ' }, true)).toMatchObject({
    location_id: 1,
    auto_adjust: true,
    remark: 'Physical audit adjustment',
  });
});

test('what was found of a batch in two corners is one count', () => {
  const one = { ...start, ...addCountLine(counting('30.1')) };
  // Both lines remain in the list, and only the request joins them: 30.1 and 20.2 of the same
  // product, place and batch become one item of exactly 50.3.
  const two = { ...one, ...addCountLine(counting('20.2', one)) };
  expect(two.counted).toHaveLength(2);
  expect(verificationBody(two, false).items).toEqual([
    { item_id: 45, location_id: 1, batch_no: 'GB', physical_qty: 50.3 },
  ]);
});

test('adjustments go as they were entered, those of a preview as they came', () => {
  // The first line has a place of its own, "2", and an empty price, which is left out of the
  // request; the blanks around its remark are cut off.
  const adjustment = { ...start.adjustment, ...oil, qty: '2', price: '', remark: ' torn ' };
  const one = { ...start, ...addAdjustmentLine({ ...start, adjustment }) };
  expect(one.adjustment).toEqual(start.adjustment);
  // The second has no place, so it is sent with location 1 of the sheet. Its price "0" was entered
  // and goes as 0, and as an excess it has the sign 1 in p_or_m instead of -1.
  const nowhere = { ...adjustment, location_id: '', type: 'EXCESS', price: '0' } as const;
  const two = { ...one, ...addAdjustmentLine({ ...one, location_id: '', adjustment: nowhere }) };
  const batch = { item_id: 45, qty: 2, batch_no: 'GB', remark: 'torn' };
  const header = {
    trans_date: '2026-06-01',
    location_id: 1,
    remark: 'Physical audit adjustment',
    skip_stock_check: true,
  };
  const sent = { ...two, skip_stock_check: true };
  expect(adjustmentBody(sent)).toEqual({
    ...header,
    adjustments: [
      { ...batch, type: 'SHORTAGE', p_or_m: -1, location_id: 2 },
      { ...batch, type: 'EXCESS', p_or_m: 1, location_id: 1, price: 0 },
    ],
  });
  // Proposed lines replace the entered ones and pass through untouched, even with an unknown
  // field, while the header still comes from the form.
  const proposed = [{ theirs: 'alone' }];
  expect(adjustmentBody(sent, proposed)).toEqual({ ...header, adjustments: proposed });
});

test('a preview shows what the service says, and 0 for what it leaves out', () => {
  // The answer is read from inside "data", with counts given as text turned into numbers. A
  // variance of "2.50" stays as written, and a line without a name is shown by its id and the
  // batch "GB".
  const lines = [{ item_id: 45, status: 'EXCESS', variance: '2.50' }];
  expect(readVerification({ status: true, data: { excess_count: '1', lines } })).toMatchObject({
    matched: 0,
    excess: 1,
    totals: [{ value: '0' }, { value: '0' }, { value: '0' }],
    lines: [{ name: 'Item #45 (GB)', system: '0', variance: '2.50' }],
    proposed: [],
  });
});
