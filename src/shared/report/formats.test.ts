/*
 * Runs the figure and month helpers over one table of a name, a result and the value expected. The
 * helpers are called while the table is built, so one that throws stops the whole file instead of
 * failing its own row.
 */
import { expect, test } from 'vitest';
import {
  formatAmountWithSide,
  formatInr,
  formatNumberIn,
  parseAmount,
  sideOfAmount,
  signedBySide,
  yearMonthLabel,
} from './formats';

// 0.00004 and 0.00005 lie below the least amount of 0.0001 and so lose their side. -0.001 lies
// above it, but rounds to zero and must not keep its minus.
test.each([
  ['a grouped text', formatInr('1,25,000.00'), '₹1,25,000.00'],
  ['a negative amount', formatInr(-1500), '-₹1,500.00'],
  ['less than half a paisa', formatInr(-0.001), '₹0.00'],
  ['no amount', formatInr(undefined), '₹0.00'],
  ['three decimals', formatNumberIn('1,25,000.5', 3), '1,25,000.500'],
  ['an amount as text', parseAmount('2,50,000.75'), 250000.75],
  ['a text without a number', parseAmount('abc'), 0],
  ['a balance with its side', formatAmountWithSide(-1500, 'dr.'), '1,500.00 DR.'],
  ['a balance that rounding left', formatAmountWithSide(0.00004, 'Cr'), '0.00'],
  ['a balance without a side', formatAmountWithSide(250, undefined), '250.00'],
  ['a debit to calculate with', signedBySide('1,200', 'DR'), -1200],
  ['a credit to calculate with', signedBySide('1,200', 'Cr.'), 1200],
  ['the side of nearly nothing', sideOfAmount(0.00005), ''],
  ['the side of a debit', sideOfAmount(-3, false), 'DR'],
  ['a month', yearMonthLabel('2024-04'), 'April - 2024'],
  ['a month that there is not', yearMonthLabel('2025-13'), '13 - 2025'],
  ['a text that is no month', yearMonthLabel('April 2025'), 'April 2025'],
])('%s', (_, shown, expected) => expect(shown).toBe(expected));
