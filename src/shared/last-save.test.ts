// @vitest-environment happy-dom
import { expect, test, vi } from 'vitest';
import { isSavedSince, noteSave } from './last-save';

test('what is worked out while somebody types is no save', () => {
  // One millisecond back, because a save counts only if it is later than the moment: one within
  // the same millisecond would not.
  const before = Date.now() - 1;
  noteSave('transactions');
  expect(isSavedSince(before)).toBe(false);
  noteSave('sales-invoices');
  expect(isSavedSince(before)).toBe(true);
  expect(isSavedSince(Date.now())).toBe(false);
});

test('a save that is yet to come, by a clock that was set back, does not count', () => {
  const now = Date.now();
  // Only noteSave reads this clock, one day ahead. The check that follows has the real time again.
  vi.spyOn(Date, 'now').mockReturnValueOnce(now + 86_400_000);
  noteSave('sales-invoices');
  expect(isSavedSince(now)).toBe(false);
});
