/*
 * Pins the rupee texts: grouped amounts as people read them, ungrouped ones as forms show them,
 * and prices that keep decimals beyond the places asked for.
 */
import { expect, test } from 'vitest';
import { formatInr, plainInr, plainPrice } from './rupees';

// Without places, 1234.5678 stops at three decimals. -0.001 rounds to zero, and signDisplay
// 'negative' then leaves out the minus.
test.each([
  [undefined, undefined, '₹0.00'],
  ['', undefined, '₹0.00'],
  [1234.5, undefined, '₹1,234.50'],
  ['1234.5678', undefined, '₹1,234.568'],
  ['1,234.5', undefined, '₹1,234.50'],
  [2345678.5, 2, '₹23,45,678.50'],
  [9876.5, 0, '₹9,877'],
  [9876.5, 3, '₹9,876.500'],
  [1.005, 2, '₹1.01'],
  ['9007199254740993.01', 2, '₹9,00,71,99,25,47,40,993.01'],
  [-0.001, 2, '₹0.00'],
  [-1234.5, 2, '-₹1,234.50'],
])('formatInr(%o, %o) is %s', (value, places, text) => expect(formatInr(value, places)).toBe(text));

test('what is taken away reads alike in forms', () => expect(plainInr(-0.2, 2)).toBe('-₹0.20'));

test('a price is never rounded to the places of amounts', () => {
  expect(plainPrice(15.5, 0)).toBe('₹15.5');
  expect(plainPrice(15.5, 2)).toBe('₹15.50');
});
