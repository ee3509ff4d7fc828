/*
 * Checks that one reading of a date feeds both the form that is sent and the forms that are shown,
 * whatever way the date was written. The later tests cover the comparison of dates and the change
 * of the financial year, which depend on the local calendar.
 */
import { afterEach, describe, expect, test, vi } from 'vitest';
import {
  financialYearOf,
  formatDate,
  formatDateTime,
  isDateOnOrAfter,
  today,
  toIsoDate,
} from './dates';

// A written time is taken as it stands and not moved to the local zone, so 23:30Z on 31 March
// stays on that day. A `Date` brings no time to show, even with an hour set.
test.each([
  ['2024-04-01', '2024-04-01', '01-04-2024'],
  ['2024-04-01T10:30:00.000Z', '2024-04-01', '01-04-2024 10:30'],
  ['2024-03-31T23:30:00.000Z', '2024-03-31', '31-03-2024 23:30'],
  ['2024-04-01 09:05:00', '2024-04-01', '01-04-2024 09:05'],
  ['1/4/2024', '2024-04-01', '01-04-2024'],
  ['01-04-24', '2024-04-01', '01-04-2024'],
  ['1.4.2024', '2024-04-01', '01-04-2024'],
  ['05 Apr 2024', '2024-04-05', '05-04-2024'],
  ['05-OCT-2024 18:45', '2024-10-05', '05-10-2024 18:45'],
  ['April 5, 2024', '2024-04-05', '05-04-2024'],
  [new Date(2024, 3, 1, 1), '2024-04-01', '01-04-2024'],
  [new Date('soon'), '', '-'],
  ['soon', '', 'soon'],
  ['Lot 5', '', 'Lot 5'],
  ['-', '', '-'],
  ['null', '', '-'],
  ['0000-00-00 00:00:00', '', '-'],
  [undefined, '', '-'],
])('%s is sent as "%s" and shown as "%s"', (value, iso, shown) => {
  expect(toIsoDate(value)).toBe(iso);
  expect(formatDateTime(value)).toBe(shown);
  expect(formatDate(value)).toBe(shown.replace(/ \d\d:\d\d$/, ''));
});

// The comparison is made on YYYY-MM-DD texts, whose order is that of the calendar; a time of day
// is cut off first.
test.each([
  ['2024-04-01', '2024-03-31', false],
  ['2024-04-01', '2024-04-01', true],
  ['2024-04-01T00:00:00Z', '2024-04-01', true],
  ['', '2024-03-31', true],
  ['2024-04-01', undefined, true],
])('not before %s: %s is %s', (earliest, date, allowed) => {
  expect(isDateOnOrAfter(earliest, date)).toBe(allowed);
});

describe("at two in the morning of the new year's first day", () => {
  afterEach(() => vi.useRealTimers());

  test('an Indian firm is in its new year', () => {
    // This is 02:00 on 1 April in India. The test needs a local zone well ahead of UTC; under UTC
    // `today()` would still give 31 March.
    vi.useFakeTimers({ now: new Date('2026-03-31T20:30:00Z') });
    expect(today()).toBe('2026-04-01');
    expect(toIsoDate('', true)).toBe('2026-04-01');
    expect(financialYearOf(today())).toBe('2026-2027');
    expect(financialYearOf('31-03-2026')).toBe('2025-2026');
  });
});
