/*
 * Calls the description of the outstandings report directly, without a screen or a service. The
 * cases vary two sets of filters, the summary and the view by age, and most build a `shown` from
 * an answer, filters, rows and a search to compare what table and card make of it. The last test
 * covers how typed days are taken over.
 */
import { expect, test } from 'vitest';
import type { JsonRecord } from '@/core/json';
import { type OutstandingsFilters, outstandings } from './outstandings';

const filters: OutstandingsFilters = {
  from_date: '2026-04-01',
  to_date: '2026-12-31',
  report_type: '1',
  report_view: 'summary',
  group_id: '',
  days_range: '30,60,90',
  daySlots: ['30', '60', '90', ''],
};
const byAge: OutstandingsFilters = { ...filters, report_view: 'age_wise' };

// The summary prefers `cl_balance`, even when it is 0. By age it is passed over for
// `pending_amount`, and `total_balance` comes in only where that is missing.
test.each<[JsonRecord, string, OutstandingsFilters]>([
  [{ pending_amount: 500, total_balance: 7 }, '₹500.00', filters],
  [{ cl_balance: 0, pending_amount: 500 }, '₹0.00', filters],
  [{ cl_balance: 9, pending_amount: 500 }, '₹500.00', byAge],
  [{ total_balance: '1,500' }, '₹1,500.00', byAge],
])('of %j the table and the card say %s', (row, amount, asked) => {
  const shown = { answer: {}, filters: asked, rows: [row], search: '' };
  expect(outstandings.card(row, shown).amount).toBe(amount);
  const { cl_balance, pending_amount } = Object(outstandings.cells?.(row, shown));
  expect(cl_balance ?? pending_amount).toBe(amount);
});

// 0.5 gives no usable day, so the answer's own ranges are the headings. 60,30,30 is sorted and
// freed of its duplicate, which makes three headings; the third has no sum in the answer and shows
// zero.
test.each([
  ['0.5', ['1 - 7', 'Later'], ['₹9.00', '₹4.00']],
  ['45', ['Below 45', 'Above 45'], ['₹9.00', '₹4.00']],
  ['60,30,30', ['Below 30', '31 - 60', 'Above 60'], ['₹9.00', '₹4.00', '₹0.00']],
])('with the days %s ages and totals meet their headings by position', (days, headings, sums) => {
  const answer = { ranges: ['1 - 7', 'Later'], days_total: [9, '4'] };
  const row = { ages: [9, 4] };
  const shown = { answer, filters: { ...byAge, days_range: days }, rows: [row], search: '' };
  // Five columns stand before those of the ages.
  const columns = outstandings.table(shown).columns?.slice(5);
  expect(columns?.map(({ title }) => title)).toEqual(headings);
  expect(columns?.map(({ footer }) => footer)).toEqual(sums);
  expect(outstandings.card(row, shown).figures?.map(({ value }) => value)).toEqual(sums);
});

test.each<[OutstandingsFilters, string[]]>([
  [filters, ['₹90.50']],
  [byAge, ['₹13.00', '₹10.00', '₹3.00', '₹0.00', '₹0.00']],
])('parties that a search has found are added up: %j', (asked, sums) => {
  // The 900 covers all parties and must not appear under a search. The rows give 80 + 10.5 = 90.5,
  // or by age 8 + 5 = 13, 7 + 3 = 10 and 1 + 2 = 3.
  const answer = { total_outstanding: 900, days_total: [900, 0, 0, 0] };
  const rows = [
    { cl_balance: 80, pending_amount: 8, ages: [7, 1] },
    { cl_balance: '10.5', pending_amount: 5, ages: [3, 2] },
  ];
  const shown = { answer, filters: asked, rows, search: 'asha' };
  const { columns, badges } = outstandings.table(shown);
  const footers = columns?.slice(4).flatMap(({ footer }) => footer ?? []);
  expect(footers).toEqual(sums);
  expect(badges).toEqual(['Records: 2', `Total: ${sums[0]}`]);
});

test('only "Load" takes over typed days, and brings back the usual ones where they say nothing', () => {
  const { onLoad } = outstandings.filters;
  const typed = { ...byAge, daySlots: ['60', '30', '30', ''] };
  // Blanks are dropped, but order and duplicates stay as typed.
  expect(onLoad?.(typed)).toMatchObject({ days_range: '60,30,30' });
  expect(onLoad?.({ ...typed, report_view: 'summary' })).toEqual({});
  const usual = { days_range: '30,60,90', daySlots: ['30', '60', '90', ''] };
  // None of '', '0' and 'x' is a day, so the slots are refilled as well.
  expect(onLoad?.({ ...typed, daySlots: ['', '0', 'x', ''] })).toEqual(usual);
});
