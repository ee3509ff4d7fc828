/*
 * Checks the sums behind settling one entry with those of the other side: the proposal, the limits
 * on a single field, the totals and the lines to be sent. Field amounts are texts, while totals
 * and lines hold numbers.
 */
import { describe, expect, test } from 'vitest';
import {
  autoAllocateSettlement,
  type BillSettlementEntry,
  fillRemainingSettlement,
  setSettlementAmount,
  settlementLines,
  settlementTotals,
} from './bill-settlement';

const bill = (id: number, unsettled_amount: number | string): BillSettlementEntry => ({
  id,
  unsettled_amount,
});

describe('the oldest bills are proposed', () => {
  // In the second case 300 of 500 are chosen, hence 60 percent and 200 left. An entry with nothing
  // open stays 'part', because 'full' also needs a total above 0.
  test.each([
    [1000, [600, 700], ['600.00', '400.00'], { left: 0, progress: 100, state: 'full' }],
    [500, ['200.00', 100], ['200.00', '100.00'], { left: 200, progress: 60, state: 'part' }],
    [300, [500, 100, 50], ['300.00'], { left: 0, selected: 1 }],
    [1500.6, [2000], ['1500.60'], { left: 0, progress: 100, state: 'full' }],
    [0, [500], [], { left: 0, progress: 0, state: 'part' }],
  ])('for %d: %j', (open, bills, proposed, totals) => {
    const entry = bill(1, open);
    const options = bills.map((each, at) => bill(at + 2, each));
    const amounts = autoAllocateSettlement({ entry, options }, 2);
    expect(Object.values(amounts)).toEqual(proposed);
    expect(settlementTotals(entry, amounts)).toMatchObject(totals);
  });
});

// Typing cuts further decimals off instead of rounding and drops the minus sign, so '-69.999'
// becomes '69.99'. Only the single bill has a limit: 700 + 400 exceeds the entry's 1000 by 100.
test('a bill takes what is typed up to what it has open; the entry may be exceeded, and says so', () => {
  const options = [bill(2, 700), bill(3, '600.00')] as const;
  expect(setSettlementAmount(options[0], '800', 2)).toBe('700.00');
  expect(setSettlementAmount(options[0], '-69.999', 2)).toBe('69.99');
  const totals = settlementTotals(bill(1, 1000), { 2: '700.00', 3: '400' });
  expect(totals).toMatchObject({ left: -100, selected: 2, state: 'over' });
});

// The 50 that the bill already has does not count against it: 1000 - 600.50 = 399.50. With 100
// chosen elsewhere there is room for 900, but the bill takes no more than its own 700.
test('a further bill takes what the others leave, or nothing', () => {
  const entry = bill(1, 1000);
  const fill = (amounts: Record<string, string>) =>
    fillRemainingSettlement(bill(2, 700), entry, amounts, 2);
  expect(fill({ 2: '50', 3: '600.5' })).toBe('399.50');
  expect(fill({ 3: '100' })).toBe('700.00');
  expect(fill({ 3: '1000.00' })).toBe('');
});

// An object would list the ids as 4, 5, 30, so the order must come from the options. The '0' of
// bill 5 and the missing amount of bill 6 are both left out.
test('only amounts are sent, in paise', () => {
  const options = [bill(30, 100.6), bill(4, 700), bill(5, 50), bill(6, 50)];
  const amounts = { 4: '33.335', 5: '0', 30: '100.60' };
  expect(settlementLines(options, amounts)).toEqual([
    { id: 30, amount: 100.6 },
    { id: 4, amount: 33.34 },
  ]);
});
