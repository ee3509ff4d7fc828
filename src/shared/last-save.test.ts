// @vitest-environment happy-dom
import { expect, test } from 'vitest';
import { isSavedSince, noteSave } from './last-save';

test('what is worked out while somebody types is no save', () => {
  const before = Date.now() - 1;
  noteSave('transactions');
  expect(isSavedSince(before)).toBe(false);
  noteSave('sales-invoices');
  expect(isSavedSince(before)).toBe(true);
  expect(isSavedSince(Date.now())).toBe(false);
});
