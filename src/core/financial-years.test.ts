// @vitest-environment happy-dom
import { afterEach, expect, test, vi } from 'vitest';
import {
  financialYearChoices,
  getFinancialYearRange,
  newVoucherDate,
  noteYearChosen,
} from './financial-years';
import { emptySession, type FirmEntry, sessionKey } from './session';
import { replaceFirmSettings } from './settings';

/**
 * A time without a zone is local time. More than two hours ahead of UTC, the UTC date is still the
 * day before, so a test run there tells the two apart.
 */
const on = (day: string) => new Date(`${day}T02:00:00`);

afterEach(() => void vi.useRealTimers());

/**
 * The id is a number here while the range is asked for with '7', so the lookup has to compare them
 * as numbers.
 */
const firm = (record: Partial<FirmEntry>) =>
  [
    { id: 7, financial_years: [], fy_start_date: '2021-07-15', ...record },
  ] as unknown as FirmEntry[];
/**
 * The time after the date has to be cut off, and the missing end comes from the label: 2023-2024
 * ends on 2024-03-31.
 */
const entry = { financial_year: '2023-2024', start_date: '2023-04-01 00:00:00' };

test.each([
  ['a later year of an older firm', firm({}), '2025-2026', '2025-04-01', '2026-03-31'],
  ['the year in which the firm began', firm({}), '2021-2022', '2021-07-15', '2022-03-31'],
  [
    'a firm that tells its year for its first day',
    firm({ fy_start_date: '2025-2026' }),
    '2025-2026',
    '2025-04-01',
    '2026-03-31',
  ],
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
  // Only the row without firm and label needs this day: February 2026 still belongs to the year
  // that began in April 2025.
  vi.useFakeTimers({ now: on('2026-02-10') });
  expect(getFinancialYearRange(firms, '7', label)).toMatchObject({ fyStart, fyEnd });
});

test('ends today, or with the year', () => {
  vi.useFakeTimers({ now: on('2026-04-01') });
  expect(getFinancialYearRange([], 0, '2026-2027').defaultToDate).toBe('2026-04-01');
  expect(getFinancialYearRange([], 0, '2025-2026').defaultToDate).toBe('2026-03-31');
});

// The year runs from 2026-04-01 to 2027-03-31. Chosen on 2027-04-01, after its end, it holds the
// voucher at its last day; chosen on 2026-03-31, it gives way to today. In the last row the note
// names another year, so it does not count as a choice of this one.
test.each([
  ['the running year', '2026-04-01', '2026-06-15', '2026-06-15'],
  ['an ended one, opened on purpose', '2027-04-01', '2027-06-15', '2027-03-31'],
  ['one that has ended since, unnoticed', '2026-03-31', '2027-04-01', '2027-04-01'],
  ['one to come', '2026-03-20', '2026-03-20', '2026-04-01'],
  ['an ended one that opened by itself', '2027-04-01', '2027-04-02', '2027-04-02', '2027-2028'],
])('a new voucher in %s', (_, chosenOn, now, date, chosen = '2026-2027') => {
  localStorage.setItem(sessionKey, '{"active_firm":{"financial_year":"2026-2027"}}');
  vi.useFakeTimers({ now: on(chosenOn) });
  // The note is stamped with the current day, so the clock must stand at the day of choice first
  // and move on only afterwards.
  noteYearChosen(0, chosen);
  vi.setSystemTime(on(now));
  expect(newVoucherDate()).toBe(date);
});

test('what is no year in the settings is not offered', () => {
  replaceFirmSettings({ financial_years: [null, { financial_year: '2025-2026' }, 1] });
  // The entry has no mark as selected or active, so the current year falls back to the first one
  // offered.
  expect(financialYearChoices(emptySession)).toEqual({
    years: [{ financial_year: '2025-2026' }],
    current: '2025-2026',
  });
});
