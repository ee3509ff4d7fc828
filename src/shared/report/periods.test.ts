import { afterEach, describe, expect, test, vi } from 'vitest';
import type { FirmEntry } from '@/core/session';
import {
  addDaysYmd,
  getFinancialYearRange,
  getQuickDateRange,
  presetForRange,
  shiftYears,
} from './periods';

const year = { fyStart: '2025-04-01', fyEnd: '2026-03-31' };
const on = (day: string) => new Date(`${day}T02:00:00`);

afterEach(() => void vi.useRealTimers());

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

test('days and years move over the ends of months', () => {
  vi.useFakeTimers({ now: on('2025-06-15') });
  expect(addDaysYmd('2024-02-28', 2)).toBe('2024-03-01');
  expect(addDaysYmd('28/02/2024', 2)).toBe('2025-06-15');
  expect(shiftYears('2024-02-29', -1)).toBe('2023-02-28');
  expect(shiftYears('2025-6-1', -1)).toBe('2025-6-1');
});

describe('the financial year', () => {
  const firm = (record: Partial<FirmEntry>) =>
    [
      { id: 7, financial_years: [], fy_start_date: '2021-07-15', ...record },
    ] as unknown as FirmEntry[];
  const entry = { financial_year: '2023-2024', start_date: '2023-04-01 00:00:00' };

  test.each([
    ['a later year of an older firm', firm({}), '2025-2026', '2025-04-01', '2026-03-31'],
    ['the year in which the firm began', firm({}), '2021-2022', '2021-07-15', '2022-03-31'],
    ['no firm, a short label', [], '2025-26', '2025-04-01', '2026-03-31'],
    ['no firm, no label', [], '', '2025-04-01', '2026-03-31'],
    [
      'an entry without its end',
      firm({ financial_years: [entry] }),
      '2023-2024',
      '2023-04-01',
      '2024-03-31',
    ],
  ])('%s', (_, firms, label, fyStart, fyEnd) => {
    vi.useFakeTimers({ now: on('2026-02-10') });
    expect(getFinancialYearRange(firms, '7', label)).toMatchObject({ fyStart, fyEnd });
  });

  test('ends today, or with the year', () => {
    vi.useFakeTimers({ now: on('2026-04-01') });
    expect(getFinancialYearRange([], 0, '2026-2027').defaultToDate).toBe('2026-04-01');
    expect(getFinancialYearRange([], 0, '2025-2026').defaultToDate).toBe('2026-03-31');
  });
});
