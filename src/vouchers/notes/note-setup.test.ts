// @vitest-environment happy-dom
import { expect, test } from 'vitest';
import { noteSetup, noteSide } from './note-setup';

// Side 2 is sales and side 1 purchases; each note type is tried on its own side and on the other.
test('notes use the tax classes of the side whose amounts they change', () => {
  expect(noteSide('debit', 'Increase Sales')).toBe(2);
  expect(noteSide('debit', 'Purchase Return')).toBe(1);
  expect(noteSide('credit', 'Increase Purchase')).toBe(1);
  expect(noteSide('credit', 'Sales Return')).toBe(2);
});

// The long year label is shortened before it enters the prefix.
test('the first prefix of a firm names the year', () => {
  expect(noteSetup.credit.defaultPrefix('FY 2024 - 25')).toBe('CN/24-25/');
});
