/*
 * Checks how a quarter table is found in answers of different shapes, which quarter counts as the
 * current one, and which dates a quarter gets. The finding tests and the first check of the
 * current quarter share one small table, in which Q2 bears the mark. Where the result hangs on
 * today's date, the clock is set to a fixed day first.
 */
import { expect, test, vi } from 'vitest';
import { emptySession } from '@/core/session';
import {
  currentQuarter,
  quarterLabel,
  quarterPaidOn,
  quartersIn,
  quartersOfOpenYear,
} from './tds-quarters';

/**
 * Q1 has dates but no mark, Q2 a mark but no dates: a table need not be complete, since one record
 * under a known key is enough for it to be found.
 */
const table = { Q1: { start: '2026-04-01', end: '2026-06-30' }, Q2: { current: true } };

// In the last row Q3 is null and the financial year is a text. Neither is a record, so both are
// dropped and what remains equals the shared table.
test.each<[string, unknown]>([
  ['form data', { data: { lookups: { quarters: table, bank_ledgers: [] } } }],
  ['unwrapped form data', { lookups: { quarters: table } }],
  ['a report', { rows: [], quarters: table }],
  ['the quarters themselves', { status: true, data: table }],
  ['their bare table', table],
  ['a table that tells more', { ...table, Q3: null, financial_year: '2026-2027' }],
])('the table stands in %s', (_, answer) => {
  expect(quartersIn(answer)).toEqual(table);
});

// None of these has a record under Q1 to Q4, neither in the answer itself nor in the places looked
// at inside it.
test.each([
  [[]],
  [null],
  [{ data: { lookups: { quarters: {} } } }],
  [{ lookups: { quarters: [], bank_ledgers: [] } }],
])('there is none in %j', (answer) => {
  expect(quartersIn(answer)).toBeUndefined();
});

test('the current quarter is marked by 1 or true, and otherwise the first', () => {
  expect(currentQuarter(table)).toBe('Q2');
  // A mark of 0 is no mark, so Q1 is passed over although it comes first.
  expect(currentQuarter({ Q1: { current: 0 }, Q3: { current: 1 } })).toBe('Q3');
  // Without a mark or a start no quarter counts as begun, which leaves Q1 even though the table
  // does not hold it.
  expect(currentQuarter({ Q2: { current: false } })).toBe('Q1');
  expect(currentQuarter()).toBe('Q1');
});

// On 2026-12-31 the Q4 of 2026-2027, from 2027-01-01, has not begun, so Q3 is the last that has.
// In 2027-2028 none has begun by 2027-03-20, and the first is taken.
test.each([
  ['2025-2026', '2026-12-31', 'Q4'],
  ['2026-2027', '2026-12-31', 'Q3'],
  ['2026-2027', '2027-04-07', 'Q4'],
  ['2027-2028', '2027-03-20', 'Q1'],
])('of unmarked quarters of %s, the last one that has begun by %s', (financialYear, now, key) => {
  // A time without an offset is read as local time, so the day is the one named in whatever zone
  // the test runs.
  vi.useFakeTimers({ now: new Date(`${now}T02:00:00`) });
  expect(currentQuarter(quartersOfOpenYear({ ...emptySession, financialYear }))).toBe(key);
  vi.useRealTimers();
});

test('what is paid in April is the tax of the year before', () => {
  const { Q1 = {}, Q4 = {} } = quartersOfOpenYear({ ...emptySession, financialYear: '2026-2027' });
  const label = (date: string) => quarterLabel('Q4', quarterPaidOn(date, Q4));
  // Q4 of the open year begins on 2027-01-01, after this payment, so both of its dates move back a
  // year. The payment of 2027-01-07 and the empty date leave them as they are.
  expect(label('2026-04-07')).toBe('Q4 (01-01-2026 to 31-03-2026)');
  expect(label('2027-01-07')).toBe('Q4 (01-01-2027 to 31-03-2027)');
  expect(label('')).toBe('Q4 (01-01-2027 to 31-03-2027)');
  expect(quarterPaidOn('2026-07-07', Q1)).toEqual(Q1);
});

test('without a table there are the quarters of the open year', () => {
  const quarters = quartersOfOpenYear({ ...emptySession, financialYear: '2026-2027' });
  expect(quarterLabel('Q1', quarters.Q1)).toBe('Q1 (01-04-2026 to 30-06-2026)');
  expect(quarters.Q4).toEqual({ start: '2027-01-01', end: '2027-03-31' });
});
