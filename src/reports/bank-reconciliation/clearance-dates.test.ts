/*
 * Checks which changed clearance dates are kept, refused and sent, and how a balance is compared
 * with the statement and written.
 */
import { expect, test } from 'vitest';
import { differenceFigure, formatBalanceCrDr, readBankReconciliation } from './bank-entries';
import { type ClearanceDates, datesAsSent, datesRefusal, withDates } from './clearance-dates';

/**
 * Reading must drop the time of day and the zero date: the tests below count on '2026-12-08' and
 * '' as the loaded dates.
 */
const { rows } = readBankReconciliation({
  rows: [
    { id: 5, trans_date: '2026-12-04 10:15:00', trans_number: 'PV/5', recon_date: '0000-00-00' },
    { id: 9, trans_date: '2026-12-06', trans_number: 'PV/9', recon_date: '2026-12-08 00:00:00' },
  ],
});
const none: ClearanceDates = new Map();
/**
 * Gives the same day to all of `entries`, on top of the dates entered before.
 */
const date = (day: string, dates = none, entries = rows) => withDates(dates, entries, () => day);

test('only dates that differ from the loaded ones are sent, an emptied one too', () => {
  const both = date('2026-12-08');
  expect(datesAsSent(both)).toEqual([{ id: 5, recon_date: '2026-12-08' }]);
  expect(datesAsSent(date('', both))).toEqual([{ id: 9, recon_date: '' }]);
  expect(date('2026-12-08', date('', none, rows.slice(1)), rows.slice(1)).size).toBe(0);
});

test('no date before that of its voucher, hidden entries included', () => {
  expect(datesRefusal(date('2026-12-06'), rows)).toBeUndefined();
  expect(datesRefusal(date(''), rows)).toBeUndefined();
  const early = 'Clearance date cannot be earlier than voucher date (06-12-2026) for PV/9.';
  expect(datesRefusal(date('2026-12-05'), rows)).toBe(early);
  expect(datesRefusal(date('2026-12-05'), [])).toBe(early);
  // Both dates are too early and PV/9 was entered first, yet the entry that comes first in `rows`
  // is the one named.
  expect(datesRefusal(date('2026-12-03', none, [...rows].reverse()), rows)).toContain('PV/5');
});

// Against a balance of -115000, a typed 114999.50 leaves -0.50; text that is no number gives a
// dash.
test.each([
  ['115000', '0.00'],
  ['114999.50', '-₹0.50'],
  ['abc', '-'],
  [' ', '-'],
])('a statement that ends with "%s" differs by %s', (typed, value) => {
  expect(differenceFigure(typed, -115_000).value).toBe(value);
});

test('a balance stands on the side that its sign says', () => {
  expect([-115_000, 20.5, 0].map(formatBalanceCrDr)).toEqual([
    '₹1,15,000.00 DR.',
    '₹20.50 CR.',
    '0.00',
  ]);
});
