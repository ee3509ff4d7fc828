/*
 * Holds the decimal functions to exact results, given as text or number, for clean, broken and
 * extreme input. Values pass through a plain decimal text before they are calculated with, so the
 * tables mix numbers, typed texts and exponents. Only the last group depends on the firm's
 * settings; the others give their places or use fixed defaults.
 */
import { afterEach, describe, expect, test, vi } from 'vitest';
import {
  addDecimal,
  clampDecimals,
  divideDecimal,
  formatAmount,
  formatQty,
  multiplyDecimal,
  normalizeDecimal,
  roundDecimal,
  sanitizeDecimalInput,
  subtractDecimal,
  sumDecimals,
  toNumber,
} from './decimal';

// Rounding follows the written digits: 2.675 gives 2.68, although the binary number lies slightly
// below it. Places are held between 0 and 8, so 12 becomes 8 and -1 becomes 0. What is no finite
// number counts as zero.
test.each([
  [2.675, 2, '2.68'],
  ['2.675', 2, '2.68'],
  [-0.005, 2, '-0.01'],
  [-0.004, 2, '0.00'],
  [9.995, 2, '10.00'],
  ['1,234.565', 2, '1234.57'],
  [1234.5, 0, '1235'],
  [7, 3, '7.000'],
  ['007.50', 1, '7.5'],
  ['+5.', 1, '5.0'],
  ['.5', 0, '1'],
  ['-.5', 2, '-0.50'],
  ['123456789012345678.125', 2, '123456789012345678.13'],
  [1, 12, '1.00000000'],
  [1.5, -1, '2'],
  ['1e400', 2, '0.00'],
  ['1e-999999999', 2, '0.00'],
  ['0e999999999', 2, '0.00'],
  [Number.POSITIVE_INFINITY, 2, '0.00'],
  [Object.create(null), 2, '0.00'],
  ['', 3, '0.000'],
  [null, 2, '0.00'],
  ['abc', 2, '0.00'],
])('%s at %s places is %s', (value, places, text) => {
  expect(roundDecimal(value, places)).toBe(text);
});

// Guards the patterns against trying many ways to split the digits before they fail at the last
// character.
test('a long broken text is judged at once', () => {
  expect(roundDecimal(`${'1'.repeat(200_000)}x`)).toBe('0.00');
});

// The point moves by the exponent: 12.345e1 has five digits, three of them decimals, so it lands
// after 5 - 3 + 1 = 3 digits. Text that is already plain keeps its outer zeros.
test.each([
  [1.5e-7, '0.00000015'],
  [1.2e21, '1200000000000000000000'],
  ['.5e3', '500'],
  ['12.345e1', '123.45'],
  ['0.0050e2', '0.50'],
  ['-2.5E-1', '-0.25'],
  ['-', '0'],
  [-0, '0'],
  ['007.50', '007.50'],
])('%s written out is %s', (value, text) => {
  expect(normalizeDecimal(value)).toBe(text);
});

test.each([
  ['0.1 + 0.2', addDecimal(0.1, 0.2), 0.3],
  ['1 - 0.9', subtractDecimal(1, 0.9), 0.1],
  ['1.005 × 1000', multiplyDecimal('1.005', 1000), 1005],
  ['1.005 × 1 at 2', multiplyDecimal(1.005, 1, 2), 1.01],
  ['1 / 3', divideDecimal(1, 3), 0.333333],
  ['2 / 3 at 2', divideDecimal(2, 3, 2), 0.67],
  ['-1 / 8 at 2', divideDecimal(-1, 8, 2), -0.13],
  ['1 / -8 at 2', divideDecimal(1, -8, 2), -0.13],
  ['0.124996 / 1 at 2, rounded twice', divideDecimal('0.124996', 1, 2), 0.13],
  ['5 / 0', divideDecimal(5, 0), 0],
  ['a sum without drift', sumDecimals(Array(1000).fill('0.10')), 100],
  ['a sum with broken values', sumDecimals(['1,000.50', null, 'x', Number.NaN, -0.5]), 1000],
])('%s', (_, result, expected) => {
  expect(result).toBe(expected);
});

// `sumDecimals` counts usual amounts as whole hundred-thousandths and adds the rest digit by
// digit. Both ways must agree, also when one sum mixes them.
test('amounts of every size have the same sum, counted by number or by digit', () => {
  const amounts = Array.from({ length: 5000 }, (_, at) => {
    const digits = ((at * 7919) % 1_000_003) * 10 ** (at % 11);
    return (at % 3 === 0 ? -digits : digits) / 10 ** (at % 7);
  });
  // The leading blank keeps each text out of the fast count, so this sum is made by digit alone.
  const byDigit = sumDecimals(amounts.map((amount) => ` ${amount}`));
  expect(sumDecimals(amounts)).toBe(byDigit);
  expect(sumDecimals(amounts.map(String))).toBe(byDigit);
  // Too long for the fast count. Read as a number it would become 0.125 and round to 0.13.
  expect(sumDecimals(['0.12499999999999999999'], 2)).toBe(0.12);
});

// Only the first point counts: "1a2.3.45" splits into 12 and 345, and the decimals are cut to 34.
// With no places allowed, 12.7 leaves 12 and not 127.
test.each([
  ['1a2.3.45', 2, false, '12.34'],
  ['12.', 2, false, '12.'],
  ['.5', 2, false, '.5'],
  ['-5', 2, false, '5'],
  ['-5', 2, true, '-5'],
  ['12.7', 0, false, '12'],
  ['૧૫,૦૦૦.५०', 2, false, '15000.50'],
  ['', 2, false, ''],
])('typed "%s" at %s places, negative %s, leaves "%s"', (typed, places, negative, left) => {
  expect(sanitizeDecimalInput(typed, places, negative)).toBe(left);
});

// Commas go first, then the number at the start is read and the rest ignored. "Rs 5" does not
// begin with one, so it is 0.
test.each([
  ['1,250', 1250],
  ['1,25,000.75 Dr', 125000.75],
  ['-3.5', -3.5],
  ['Rs 5', 0],
  [undefined, 0],
  [Number.NaN, 0],
])('the number of %s is %s', (value, number) => {
  expect(toNumber(value)).toBe(number);
});

test.each([
  ['3.9', 3],
  [9, 5],
  [-2, 0],
  ['x', 2],
  ['', 2],
  [null, 2],
])('%s decimal places are held at %s', (value, places) => {
  expect(clampDecimals(value)).toBe(places);
});

describe("the firm's places", () => {
  afterEach(() => vi.unstubAllGlobals());

  // With three places stored, 1.0005 becomes 1.001; a given 1 outranks the setting. Quantities
  // have a setting of their own, here 0, so 2.5 is rounded up to 3.
  test('are taken when none are given', () => {
    const stored = JSON.stringify({ GENERAL: { amount_decimal: 3, qty_decimal: 0 } });
    vi.stubGlobal('localStorage', { getItem: () => stored });
    expect([formatAmount(1.0005), formatAmount(1.0005, 1), formatQty('2.5')]).toEqual([
      '1.001',
      '1.0',
      '3',
    ]);
  });
});
