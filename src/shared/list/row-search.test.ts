/*
 * Runs one search text at a time over three fixed rows and compares the ids found, so a case shows
 * which field can match and in which spelling.
 */
import { expect, test } from 'vitest';
import { searchRows } from './row-search';

const rows = [
  { id: 1, title: 'SQ-1', subtitle: 'Asha Traders', date: '2025-06-15', badge: 'Pending' },
  { id: 2, title: 'SQ-2', subtitle: 'Bharat Mills', date: '2025-07-01', amount: '₹1,500.00' },
  { id: 3, title: 'SQ-3', details: [{ label: 'Vou. No.', value: 'AT/118' }], hidden: 'Hammer' },
];

// "asha " matches up to the blank inside "Asha Traders", while no blank follows "15-06" in the
// date. "1500.0" is found once the comma is taken out of "₹1,500.00".
test.each([
  ['the date as shown', '15-06', [1]],
  ['the date as the service writes it', '2025-06', [1]],
  ['no date that a blank follows', '15-06 ', []],
  ['the end of a word', 'asha ', [1]],
  ['an amount', '1,500', [2]],
  ['an amount as it is typed', '1500.0', [2]],
  ['the details', 'at/118', [3]],
  ['what is not shown', 'hammer', [3]],
  ['a badge in any letter case', 'PEND', [1]],
  ['everything for blanks', '  ', [1, 2, 3]],
])('searching finds %s', (_, text, ids) =>
  expect(searchRows(rows, text).map((row) => row.id)).toEqual(ids),
);
