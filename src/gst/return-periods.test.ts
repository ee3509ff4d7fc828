/*
 * Checks how months, quarters and the two spellings of a return period are told apart and turned
 * into each other. The clock is fixed for each test, since several functions fall back to the
 * current month when their input names none.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import {
  formatReturnPeriod,
  getCurrentMonthRange,
  getMonthRangeFromYm,
  isReturnPeriod,
  normaliseReturnPeriod,
  portalPeriodOf,
  wholeMonthOf,
} from './return-periods';

// In India it is the first of March already.
beforeEach(() => void vi.useFakeTimers({ now: new Date('2028-02-29T20:00:00Z') }));
afterEach(() => void vi.useRealTimers());

const march = { from_date: '2028-03-01', to_date: '2028-03-31', period: '2028-03' };

// February 2024 ends on the 29th, being in a leap year. The last three texts lack a usable year or
// month number, so they give the current month, with its period member.
test.each([
  ['2024-02', { from_date: '2024-02-01', to_date: '2024-02-29' }],
  ['2025-12', { from_date: '2025-12-01', to_date: '2025-12-31' }],
  ['', march],
  ['2024', march],
  ['April', march],
])('the days of month "%s"', (month, range) => {
  expect(getMonthRangeFromYm(month)).toEqual(range);
  expect(getCurrentMonthRange()).toEqual(march);
});

// The 28th falls one day short in 2024. Empty dates are compared with the current month's days and
// match neither.
test.each([
  ['2024-02-01', '2024-02-29', '2024-02'],
  ['2024-02-01', '2024-02-28', ''],
  ['2028-03-01', '2028-04-30', ''],
  ['', '', ''],
])('from %j to %j is the month %j', (from_date, to_date, month) => {
  expect(wholeMonthOf({ from_date, to_date })).toBe(month);
});

// Three months count only from a quarter's start: January to March passes, May to July does not,
// though both are whole months.
test.each([
  ['2026-04-01', '2026-04-30', true],
  ['2026-01-01', '2026-03-31', true],
  ['2026-04-01', '2026-04-15', false],
  ['2026-05-01', '2026-07-31', false],
  ['2026-04-01', '2026-05-31', false],
  ['2026-04-01', '2027-03-31', false],
])('%s to %s is filed as it is: %s', (from_date, to_date, isWhole) => {
  expect(isReturnPeriod({ from_date, to_date })).toBe(isWhole);
});

// "03-2025" fits neither MMYYYY nor YYYY-MM, so it is shown unchanged and the fallback is sent.
test.each([
  ['032025', '03/2025', '2025-03'],
  ['2025-03', '03/2025', '2025-03'],
  ['03-2025', '03-2025', '2025-01'],
  [' Q1 ', 'Q1', '2025-01'],
  [null, '-', '2025-01'],
])('return period %j is shown %s and sent %s', (period, shown, sent) => {
  expect(formatReturnPeriod(period)).toBe(shown);
  expect(normaliseReturnPeriod(period, '2025-01')).toBe(sent);
});

test('without any period the current month is sent; the portal writes its month first', () => {
  expect(normaliseReturnPeriod('', '')).toBe('2028-03');
  expect(portalPeriodOf('2026-04-01')).toBe('042026');
});
