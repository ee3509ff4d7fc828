/*
 * Checks the cards, period labels and totals of the two tax reports through their descriptions,
 * without rendering a screen. The states are written by hand, and the quarters come from the
 * filters unless an answer brings its own period.
 */
import { expect, test } from 'vitest';
import type { JsonRecord } from '@/core/json';
import { periodLabel, quarterOptions, type TaxReportFilters, taxReports } from './tds-tcs-report';

/**
 * Q2 alone has dates, so the other quarters show what happens without them.
 */
const quarters = { Q2: { start: '2026-07-01', end: '2026-09-30' } };
const filters: TaxReportFilters = { quarter: 'Q2', view: 'challan', report_name: '26Q', quarters };

test.each<[TaxReportFilters['view'], JsonRecord, object]>([
  [
    'challan',
    { challan_no: '00042', section: '194C', bank_vou_no: '', brs_code: null, tax_amount: 1250.5 },
    {
      title: 'CHL: 00042',
      subtitle: '194C • -',
      amount: '₹1,250.50',
      figures: [{ value: '1,250.50' }, { value: '0.00' }, { value: '0.00' }],
    },
  ],
  [
    'party',
    { party_name: 'Asha', pan_no: 'ABCPA9081L', trans_date: '2026-07-04', tax_per: 5 },
    { title: 'Asha', subtitle: 'ABCPA9081L • 04-07-2026', figures: [{}, {}, { value: '5.00%' }] },
  ],
  [
    'party',
    { chl_no: 7, vou_amount: 'none', tax_per: null },
    { title: '-', subtitle: 'CHL: 7 • -', figures: [{ value: '0.00' }, {}, { value: '-' }] },
  ],
])('a card of the %s view leaves no gap for what is missing', (view, row, card) => {
  // The first row sends its number and section under their other names, and the card must find
  // them there.
  const shown = { answer: {}, filters: { ...filters, view }, rows: [row], search: '' };
  expect(taxReports.tds.card(row, shown)).toMatchObject(card);
});

test('quarters are named by their dates once these are known', () => {
  const labels = quarterOptions(quarters).map(({ label }) => label);
  expect(labels.slice(0, 2)).toEqual(['Q1 (Apr - Jun)', 'Q2 (01-07-2026 - 30-09-2026)']);
  const period = { start: '2026-07-01', end: '2026-07-31' };
  expect(periodLabel({ answer: { period }, filters })).toBe('01-07-2026 to 31-07-2026');
  // An empty period gives way to the dates of the chosen quarter. Q4 has none, so its bare key is
  // left.
  expect(periodLabel({ answer: { period: {} }, filters })).toBe('01-07-2026 to 30-09-2026');
  expect(periodLabel({ answer: {}, filters: { ...filters, quarter: 'Q4' } })).toBe('Q4');
});

test('totals are those of the rows that a search has left', () => {
  // The text '1,000' and the number 0.5 add up to 1,000.50. The second row lacks the deposited
  // total and adds nothing to it.
  const rows = [{ tax_amount: '1,000', total_tax_amount: 1150 }, { tax_amount: 0.5 }];
  const answer = { total_rows: 9 };
  const shown = { answer, filters, rows, search: '194' };
  const { title, columns, badges } = taxReports.tds.table(shown);
  expect(title).toBe('TDS Report (Q2 • 26Q)');
  expect(columns?.[2]?.footer).toBe('1,000.50');
  expect(badges).toContain('Rows: 2');
  expect(badges).toContain('Total Deposited: ₹1,150.00');
  // This figure is the service's count of 9, while the badge above counts the 2 rows that are
  // left.
  expect(taxReports.tds.figures?.(shown)[0]?.value).toBe('9');
  expect(taxReports.tcs.table(shown).title).toBe('TCS Report (Q2)');
});
