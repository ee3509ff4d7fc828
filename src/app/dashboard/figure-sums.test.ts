/*
 * Checks how long report answers are reduced to dues by party, a bank balance and amounts by
 * month. The answers are small samples with the irregular forms that the sums must bear: amounts
 * as text, missing dates or day counts, and months named in several ways.
 */
import { expect, test } from 'vitest';
import { ledgerSummary } from '@/reports/ledger-reports';
import { duesOf, moneyOf, monthsIn, taxableByMonth } from './figure-sums';

const day = '2027-01-01';

test('dues are summed up by party, those of the coming week apart from those overdue', () => {
  const parties = [
    {
      party_id: 1,
      party_name: 'Asha',
      rows: [
        { due_amount: 0.1, due_date: '2026-12-31', due_days: 1 },
        { due_amount: '0.2', due_date: '2026-12-22', due_days: 10 },
        { due_amount: 5, due_date: '2027-01-08', due_days: -7 },
        { due_amount: 50, due_date: '2027-01-09', due_days: -8 },
      ],
    },
    { party_id: 2, party_name: 'Bharat', bills: [{ due_amount: '1,000', due_days: 3 }] },
    // A service that counts no days before the due date.
    { party_id: 3, party_name: 'Chetan', rows: [{ due_amount: 7, due_date: day, due_days: 0 }] },
    { party_id: 4, party_name: 'Deepa', rows: [{ due_amount: 9, due_date: '15-03-2027' }] },
  ];
  // Asha appears twice in the result, once with what is overdue and once with what falls due soon,
  // so only id and name are shared.
  const asha = { id: '1', name: 'Asha' };
  const bharat = { id: '2', name: 'Bharat', amount: 1000, days: 3 };
  // The week ends on 2027-01-08, so Asha's 5 is in and her 50 is out: soon is 5 + 7 = 12. Overdue
  // is 1000 + 0.1 + 0.2 = 1000.3. The total also holds the 50 and Deepa's 9, which belong to
  // neither.
  expect(duesOf({ parties, totals: { due_amount: 1071.3 } }, day)).toEqual({
    total: 1071.3,
    overdue: 1000.3,
    oldest: 10,
    soon: 12,
    late: [bharat, { ...asha, amount: 0.3, days: 10 }],
    lateCount: 2,
    next: [
      { id: '3', name: 'Chetan', amount: 7, days: 0 },
      { ...asha, amount: 5, days: -7 },
      bharat,
      { ...asha, amount: 0.3, days: 10 },
    ],
  });
});

test('five parties are left of many, and nothing of none', () => {
  const parties = Array.from({ length: 8 }, (_, id) => ({
    party_id: id,
    rows: [{ due_amount: id, due_days: 1 }],
  }));
  // The list is cut to the five largest, while the count is taken before the cut.
  const { late, lateCount } = duesOf({ parties }, day);
  expect(late.map(({ amount }) => amount)).toEqual([7, 6, 5, 4, 3]);
  expect(lateCount).toBe(8);
  expect(duesOf({}, day)).toMatchObject({ total: 0, overdue: 0, oldest: 0, late: [], next: [] });
});

test('what the firm owes its bank lowers what it has', () => {
  const ledgers = [
    { cl_balance: 1000.1, cl_type: 'DR' },
    { cl_balance: 1500.3, cl_type: 'Cr.' },
    { cl_balance: 0, cl_type: '' },
  ];
  // The debit counts for the firm and the credit against it: 1000.1 - 1500.3 = -500.2. The ledger
  // at 0 still counts as an account.
  expect(moneyOf(ledgerSummary({ ledgers }))).toEqual({ balance: -500.2, accounts: 3 });
  expect(moneyOf(ledgerSummary({}))).toEqual({ balance: 0, accounts: 0 });
});

/**
 * Twelve months from April, so May stands at index 1 in the cases below.
 */
const months = monthsIn({ fyStart: '2026-04-01', fyEnd: '2027-03-31' });

test.each([
  ['named in full', [{ month_name: 'May 2026', taxable_amount: 5 }]],
  ['named in short', [{ month: 'may', taxable_amount: '5.00' }]],
  ['written as a date', [{ label: '2026-05', taxable_amount: 5 }]],
  ['numbered as in the calendar', [{ month: 5, taxable_amount: 5 }]],
  ['known by their place alone', [null, { taxable_amount: 5 }]],
])('months are found that are %s', (_, padded_months) => {
  // The last case has no name to go by, so its index 1 in the answer decides; the others stand
  // first and are placed by their month.
  expect(taxableByMonth({ padded_months }, months)).toEqual([0, 5, ...Array(10).fill(0)]);
});

test('the first year of a firm may be short, and a month may be below nought', () => {
  const short = monthsIn({ fyStart: '2027-01-15', fyEnd: '2027-03-31' });
  expect(short).toEqual(['2027-01', '2027-02', '2027-03']);
  // February comes first in the answer but belongs at index 1, so its name must win over its
  // place.
  const answer = { months: [{ month_name: 'February 2027', taxable_amount: -4000 }] };
  expect(taxableByMonth(answer, short)).toEqual([0, -4000, 0]);
});
