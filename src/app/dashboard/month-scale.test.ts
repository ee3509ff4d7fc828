/*
 * Checks the scale of a chart with amounts on both sides of nought, and the short wording of its
 * mark.
 */
import { expect, test } from 'vitest';
import { scaleOf, shortInr } from './month-scale';

test('a month below nought hangs from the line on which the others stand', () => {
  // The span is 40,000, so nought stands at 10,000 / 40,000 = 25%, and the mark of 20,000 at 25 +
  // 50 = 75%.
  const { zero, mark, barOf } = scaleOf([30_000, 0, -10_000]);
  expect(zero).toBe(25);
  expect(mark).toEqual({ amount: 20_000, at: 75 });
  expect(barOf(30_000)).toMatchObject({ bottom: '25%', height: '75%' });
  expect(barOf(-10_000)).toMatchObject({ bottom: '0%', height: '25%' });
  expect(barOf(0)).toMatchObject({ height: '0%', minHeight: 0 });
});

test.each([
  [[], undefined],
  [[0, 0], undefined],
  [[137_000], '₹1 L'],
  [[54_000, -20_000], '₹50,000'],
  [[2_40_00_000], '₹2 Cr'],
  [[1000, -7_00_000], '-₹5 L'],
])('the largest of %j is compared with %s', (amounts, text) => {
  const { mark } = scaleOf(amounts);
  expect(mark && shortInr(mark.amount)).toBe(text);
});
