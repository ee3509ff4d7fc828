/*
 * Checks presets turned into dates, dates recognised as presets, and the shifting of days and
 * years. The tables hand in their own day as `now`; the last test freezes the clock, because
 * `addDaysYmd` asks for today itself.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { addDaysYmd, getQuickDateRange, presetForRange, shiftYears } from './periods';

const year = { fyStart: '2025-04-01', fyEnd: '2026-03-31' };
/**
 * With a time but no zone the text is read as local time; a bare date would be midnight in UTC,
 * which is the day before in zones west of it.
 */
const on = (day: string) => new Date(`${day}T02:00:00`);

afterEach(() => void vi.useRealTimers());

// Weeks begin on Monday: 15 June 2025 is a Sunday and still belongs to the week of the 9th, while
// the 16th opens the next.
test.each([
  ['2025-06-15', 'this_week', '2025-06-09', '2025-06-15'],
  ['2025-06-15', 'last_week', '2025-06-02', '2025-06-08'],
  ['2025-06-16', 'this_week', '2025-06-16', '2025-06-22'],
  ['2025-01-15', 'last_month', '2024-12-01', '2024-12-31'],
  ['2024-02-10', 'this_month', '2024-02-01', '2024-02-29'],
  ['2025-03-01', 'yesterday', '2025-02-28', '2025-02-28'],
  ['2025-05-31', 'last_3_months', '2025-02-28', '2025-05-31'],
  ['2025-03-31', 'last_3_months', '2024-12-31', '2025-03-31'],
  ['2024-02-29', 'last_12_months', '2023-02-28', '2024-02-29'],
  ['2025-06-15', 'previous_fy', '2024-04-01', '2025-03-31'],
])('on %s, %s is %s to %s', (day, key, fromDate, toDate) => {
  expect(getQuickDateRange(key, year, on(day))).toEqual({ fromDate, toDate });
});

test.each([
  ['2025-06-15', '2025-06-15', 'today'],
  ['2025-06-01', '2025-06-30', 'this_month'],
  ['2025-04-01', '2026-03-31', 'current_fy'],
  ['2025-04-02', '2026-03-31', 'custom'],
  ['', '2025-06-15', 'custom'],
])('%s to %s is recognised as %s', (from, to, key) => {
  expect(presetForRange(from, to, year, on('2025-06-15'))).toBe(key);
});

// "28/02/2024" does not split into three parts and gives today, whereas `shiftYears` hands back
// unchanged a text that is not YYYY-MM-DD.
test('days and years move over the ends of months', () => {
  vi.useFakeTimers({ now: on('2025-06-15') });
  expect(addDaysYmd('2024-02-28', 2)).toBe('2024-03-01');
  expect(addDaysYmd('28/02/2024', 2)).toBe('2025-06-15');
  expect(shiftYears('2024-02-29', -1)).toBe('2023-02-28');
  expect(shiftYears('2025-6-1', -1)).toBe('2025-6-1');
});
