/*
 * Checks the due payments report in its two forms, a list of bills and a list of parties with
 * their bills below them. Most of it concerns where a total comes from: the service, the rows
 * themselves, or only those rows that a search has found. The rest covers badges, search and the
 * filters that a link sets.
 */
import { expect, test } from 'vitest';
import { today } from '@/core/dates';
import type { JsonRecord } from '@/core/json';
import type { ReportStart } from '@/shared/report/report-filters';
import { cumulativeBalances, type DueFilters, duePayments } from './due-payments';

const byBill: DueFilters = {
  to_date: '2026-12-31',
  report_type: 'Receivable',
  due_type: 'all',
  os_type: 'T',
  party_id: '',
  party_name: '',
  group_id: '',
};
/**
 * Differs in `os_type` alone, which is what turns the list of bills into one of parties.
 */
const byParty: DueFilters = { ...byBill, os_type: 'P' };

// A balance sent with a bill is shown for that bill, even when it is 0, but does not enter the
// running sum: the third stays 100 + 50 + 25 = 175.
test.each([
  [{}, [100, 150, 175]],
  [{ balance: 500 }, [100, 500, 175]],
  [{ balance: 0 }, [100, 0, 175]],
])('a second bill with %j leaves the balances %j', (second, balances) => {
  const bills = [{ due_amount: 100 }, { due_amount: '50', ...second }, { due_amount: 25 }];
  expect(cumulativeBalances(bills)).toEqual(balances);
});

test.each([
  ['its own sum', [{ due_amount: 100 }, { due_amount: 50 }], '', 'Due: ₹150.00'],
  ['the total of the service, where parties tell none', [{}], '', 'Due: ₹900.00'],
  ['nothing, where who was found owes nothing', [{}], 'asha', 'Due: ₹0.00'],
])('a table of parties shows %s', (_, rows, search, badge) => {
  // `totals` has no `due_amount`, so the 900 can only come from `total_due_amount`.
  const answer = { totals: { net_amount: 1000 }, total_due_amount: 900 };
  const { badges } = duePayments.table({ answer, filters: byParty, rows, search });
  expect(badges?.at(-1)).toBe(badge);
});

test('bills that a search has found have a total of their own, also at the foot', () => {
  const answer = { totals: { net_amount: 1000, rop_amount: 100, due_amount: 900 } };
  // Net amounts give 100.50 + 50 = 150.50 and dues 100 + 50.25 = 150.25. Neither row has a
  // `rop_amount`, which makes 0.00 and not the 100 of the service.
  const rows = [
    { net_amount: '1,00.50', due_amount: 100 },
    { net_amount: 50, due_amount: 50.25 },
  ];
  const totals = (search: string) => {
    const shown = { answer, filters: byBill, rows, search };
    const { columns } = duePayments.table(shown);
    const footBar = duePayments.footBar?.(shown).map(({ value }) => value);
    // The footers from the fifth column on must equal the foot bar, whichever totals are in use.
    expect(columns?.slice(4).map(({ footer }) => footer)).toEqual(footBar);
    return footBar;
  };
  expect(totals('')).toEqual(['₹1,000.00', '₹100.00', '₹900.00']);
  expect(totals('asha')).toEqual(['₹150.50', '₹0.00', '₹150.25']);
});

test.each([
  [0, { text: '0d', tone: 'success' }],
  [1, { text: '1d', tone: 'danger' }],
  [undefined, { text: '0d', tone: 'success' }],
])('a bill %s days late has the badge %j', (due_days, badge) => {
  const row = { due_days };
  const shown = { answer: {}, filters: byBill, rows: [row], search: '' };
  expect(duePayments.card(row, shown).badge).toEqual(badge);
});

test('a party stands over its bills, which are counted and added up anew for each', () => {
  // The first bill has a mobile number of its own; the second has neither number nor name and
  // takes both from the party. The balance after it is 80 + 5 = 85.
  const bill = { trans_number: 'INV/1', paid_amount: 20, due_amount: 80, party_mobile: '98' };
  const party: JsonRecord = { party_name: 'Asha', mobile: '97', bills: [bill, { due_amount: 5 }] };
  const loaded = { answer: {}, filters: byParty };
  expect(duePayments.linesOf?.(loaded)?.(party)).toMatchObject([
    { voucher_no: 'Asha', due_amount: '₹0.00' },
    { sr_no: 1, voucher_no: 'INV/1', contact_no: '98', rop_amount: '₹20.00' },
    { sr_no: 2, party_name: 'Asha', contact_no: '97', cum_balance: '₹85.00' },
  ]);
  // A search for a bill's number has to find the party it belongs to.
  expect(duePayments.search?.fields?.(party, loaded)).toContain('INV/1');
});

// Values that the filters do not know, such as '1' and 'late', fall back to the same start as an
// empty link.
test.each<[Record<string, string>, Partial<DueFilters>]>([
  [{}, { to_date: today(), report_type: 'Receivable', due_type: 'all', party_id: '' }],
  [
    { report_type: 'Payable', due_type: 'over_due', to_date: '2026-03-31', party_id: '28' },
    { report_type: 'Payable', due_type: 'over_due', to_date: '2026-03-31', party_id: '28' },
  ],
  [
    { report_type: '1', due_type: 'late' },
    { report_type: 'Receivable', due_type: 'all' },
  ],
])('a link with %j opens on %j', (address, filters) => {
  expect(duePayments.filters.start({ address } as unknown as ReportStart)).toMatchObject(filters);
});
