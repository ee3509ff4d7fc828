/*
 * Checks how the monthly summary reads its records: which name of a figure wins, what absent
 * months and totals come to, and which voucher type a link opens. The functions are called
 * directly with small literal records, without rendering a screen.
 */
import { expect, test } from 'vitest';
import type { ReportStart } from '@/shared/report/report-filters';
import { monthCells, periodSummaries, summaryColumns, totalsOf } from './period-summary';
import { monthsOf } from './summary-months';

// An empty text gives way to the other name of a figure, but 0 counts as filled and does not.
test.each([
  ['igst_amount', { tax_1_amount: 18 }, '₹18.00'],
  ['igst_amount', { igst_amount: '', tax_1_amount: 18 }, '₹18.00'],
  ['igst_amount', { igst_amount: 0, tax_1_amount: 18 }, '₹0.00'],
  ['net_amount', { total_amount: '1,25,000.5' }, '₹1,25,000.50'],
  ['tds_taxable_amount', { tds_taxable: 'none' }, '₹0.00'],
  ['month', {}, '-'],
])('%s of %j reads %s', (key, month, text) => expect(monthCells(month)[key]).toBe(text));

test('padded months come before months, and one without a record keeps its place', () => {
  const months = monthsOf({ padded_months: [{ month: 'April' }, null], months: [{}, {}, {}] });
  // Arrays must also agree in length here, so the three entries of months would fail the test if
  // they were added.
  expect(months.map(monthCells)).toMatchObject([
    { month: 'April' },
    { month: 'Month 2', net_amount: '₹0.00' },
  ]);
  expect(monthsOf({ padded_months: 'none', months: [{}] })).toHaveLength(1);
});

test('the totals are those of the service, whatever the months say', () => {
  const months = [{ net_amount: 500 }];
  // A net total of 0 gives way to total_net_amount, and the 500 of the month is not used.
  expect(totalsOf({ months, totals: { net_amount: 0 }, total_net_amount: '590' }).net_amount).toBe(
    590,
  );
  const footers = summaryColumns({ months }).map(({ footer }) => footer);
  expect(footers.slice(0, 2)).toEqual(['Total (1)', '₹0.00']);
  expect(footers.at(-1)).toBe('₹0.00');
});

test('the tax on a card is the one that the month names, not the sum of its kinds', () => {
  const month = { month_name: 'April 2026', gst_amount: 90, cgst_amount: 40, sgst_amount: 40 };
  // The card reads the month alone, so an empty second argument will do.
  const card = periodSummaries.sales.card(month, {} as never);
  expect(card.figures).toContainEqual({ label: 'Tax', value: '₹90.00' });
});

test.each([
  [{}, 'purchase'],
  [{ voucher: 'net' }, 'net'],
  [{ voucher: 'sale' }, 'purchase'],
])('a link with %j opens on the vouchers %s', (address, voucher) => {
  const start = { period: {}, address } as unknown as ReportStart;
  expect(periodSummaries.purchase.filters.start(start)).toMatchObject({ voucher });
});
