// @vitest-environment happy-dom
import { beforeEach, describe, expect, test } from 'vitest';
import { clearUserStorage } from '@/core/user-storage';
import { fyShortLabel, newKitNumber, padSeriesNumber } from './numbering';
import { parseOptionList, pickDefaultId } from './options';
import { filterBySide } from './tax-classes';
import { isBillSettled } from './tax-payments';
import { passwordRule, roleLabel } from './users';

describe('the short financial year', () => {
  // The selected year goes before any label, so the one stored by the first case would otherwise
  // decide the later cases too.
  beforeEach(clearUserStorage);

  // Each year is cut to its last two digits; a text without a pair of years comes back whole.
  test.each([
    ['2025-2026', 'FY 2024-25', '25-26'],
    ['', 'FY 2024 - 25', '24-25'],
    ['', '2026-27', '26-27'],
    ['', 'Current', 'Current'],
  ])('%j stored, label %j', (stored, label, short) => {
    if (stored) localStorage.setItem('nv_selected_fy', stored);
    expect(fyShortLabel(label)).toBe(short);
  });
});

// Digits are filled up to four places but never cut, and a number with a letter in it is only
// trimmed.
test.each([
  ['7', '0007'],
  [12, '0012'],
  [undefined, '0001'],
  ['12345', '12345'],
  [' A7 ', 'A7'],
])('series number %j', (number, padded) => {
  expect(padSeriesNumber(number)).toBe(padded);
});

test('a kit is numbered by the local time', () => {
  // Months count from 0, so 3 is April. Five past midnight tells local time from UTC, which is
  // still on 31 March in zones ahead of it, such as India.
  expect(newKitNumber(new Date(2026, 3, 1, 0, 5))).toBe('KIT-20260401-0005');
});

const rows = [{ id: 5 }, { id: 9, is_default: '1' }];

// Ids are compared as text, so '5' finds the number 5. An unknown 7 falls to the default row, and
// without a default the first row is taken.
test.each([
  [rows, 7, '9'],
  [rows, '5', '5'],
  [rows, undefined, '9'],
  [[{ id: 3 }, { id: 4 }], '', '3'],
  [[], 5, ''],
  [undefined, 5, ''],
])('%j, wanted %j: starts on %j', (choices, wanted, id) => {
  expect(pickDefaultId(choices, wanted)).toBe(id);
});

test('tax classes are those of a side, or all where none names its side', () => {
  const classes = [
    { id: 1, sp_type: '1' },
    { id: 2, sp_type: 2 },
    { id: 3, sp_type: null },
  ];
  // Once one class names its side, a class with null for it is left out.
  expect(filterBySide(classes, 1)).toEqual([classes[0]]);
  expect(filterBySide([{ id: 1 }, { id: 2, sp_type: '' }], 1)).toHaveLength(2);
  expect(filterBySide(undefined, 1)).toEqual([]);
});

// Digits of other scripts do not count, so the second password fails in spite of its length and
// letters.
test.each([
  ['abc123', true],
  ['१२३abcd', false],
  ['abcdef', false],
  ['123456', false],
  ['ab12', false],
])('password %j', (password, passes) => {
  expect(passwordRule.test(password)).toBe(passes);
});

test('a role without a name goes by its number', () => {
  expect([roleLabel(-1), roleLabel('5'), roleLabel(7)]).toEqual([
    'Super Admin',
    'Employee',
    'Role 7',
  ]);
});

test.each([
  [' a, ,b ', ['a', 'b']],
  [
    ['a', null, ' b '],
    ['a', 'b'],
  ],
  [{ a: 1 }, []],
])('option list %j', (value, options) => {
  expect(parseOptionList(value)).toEqual(options);
});

// Where a list row carries its record in raw, the amount in there decides: 12 inside outweighs the
// 0 outside.
test.each([
  [{ settled_amount: '0.50' }, true],
  [{ settled_amount: 0, raw: { settled_amount: 12 } }, true],
  [{ settled_amount: '0.00' }, false],
  [{}, false],
])('%j is settled: %s', (challan, settled) => {
  expect(isBillSettled(challan)).toBe(settled);
});
