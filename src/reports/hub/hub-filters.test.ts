// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { noteYearChosen } from '@/core/financial-years';
import { sessionKey } from '@/core/session';
import {
  datesInOrder,
  defaultFilters,
  followQuarter,
  type HubFilterState,
  hubFiltersChanged,
  reportRequestParams,
  startingWith,
} from './hub-filters';
import type { HubReportEntry } from './report-catalogue';

const year = { fyStart: '2026-04-01', fyEnd: '2027-03-31' };
/**
 * Q3 is marked as current, so a tax report starts in it although the clock of these tests stands
 * in May. Only Q1 and Q3 have dates.
 */
const quarters = {
  Q1: { start: '2026-04-01', end: '2026-06-30' },
  Q3: { start: '2026-10-01', end: '2026-12-31', current: true },
};

type Report = Pick<HubReportEntry, 'kind' | 'category'>;
const enquiries: Report = { kind: 'enquiry', category: 'Sales' };
const orders: Report = { kind: 'order', category: 'Purchase' };
const sales: Report = { kind: 'analysis', category: 'Sales' };
const tds: Report = { kind: 'tds', category: 'TDS/TCS Reports' };
const tcs: Report = { kind: 'tcs', category: 'TDS/TCS Reports' };

beforeEach(() => {
  // Months count from zero, so this is two in the morning of 1 May, local time. In a zone more
  // than two hours ahead of UTC, a date taken from UTC would come out as 30 April.
  vi.useFakeTimers();
  // In UTC it is still April.
  vi.setSystemTime(new Date(2026, 4, 1, 2));
});
afterEach(() => {
  vi.useRealTimers();
});

/**
 * On the first of a month the default period is that one day.
 */
const month = { from_date: '2026-05-01', to_date: '2026-05-01' };
/**
 * Each date is expected under two names.
 */
const sentPeriod = ({ from_date, to_date }: typeof month) => ({
  from_date,
  start_date: from_date,
  to_date,
  end_date: to_date,
});

// Each row gives the report, what is changed from its defaults and the parameters that must be
// sent.
test.each<[string, Report, Partial<HubFilterState>, object]>([
  [
    'documents by their status',
    orders,
    { party_id: '7', trans_status: '0' },
    { ...sentPeriod(month), item_id: '', party_id: '7', trans_status: '0' },
  ],
  ['any date', enquiries, { from_date: '' }, { from_date: '', start_date: '' }],
  [
    'an analysis',
    sales,
    {},
    {
      ...sentPeriod({ from_date: year.fyStart, to_date: year.fyEnd }),
      column_name: 'qty',
      report_category: 'CATEGORYWISE',
      report_type: 'CATEGORYWISE',
      vou_name_s: "'Sale'",
      voucher: 'invoice',
    },
  ],
  ['orders', sales, { vou_name_s: "'SOrd'" }, { vou_name_s: "'SOrd'", voucher: 'order' }],
  [
    'orders beside invoices',
    sales,
    { vou_name_s: "'SOrd','Sale'" },
    { vou_name_s: "'SOrd','Sale'", voucher: 'order_vs_invoice' },
  ],
  [
    'deducted tax by party',
    tds,
    { report_type: '_tcsPartyDetails', report_name: '92B' },
    {
      ...sentPeriod({ from_date: '2026-10-01', to_date: '2026-12-31' }),
      quarter: 'Q3',
      report_type: '_tcsPartyDetails',
      view: 'party',
      report_name: '92B',
    },
  ],
])('asks for %s', (_, report, chosen, sent) => {
  const filters = { ...defaultFilters(report, year, quarters), ...chosen };
  // Further parameters do not fail this match; the next test looks for those that must be missing.
  expect(reportRequestParams(report, filters)).toMatchObject(sent);
});

test('a report is not asked for what its filters do not show', () => {
  const sentFor = (report: Report) =>
    Object.keys(reportRequestParams(report, defaultFilters(report, year, quarters)));
  expect(sentFor(tcs)).not.toContain('report_name');
  expect(sentFor(tds)).not.toContain('party_id');
  expect(sentFor(enquiries)).not.toContain('report_type');
});

test('the dates go along to the next report, but for an analysis and the first quarter', () => {
  // Later spreads win, so what is held from the report before stands over the defaults, as when a
  // user moves from one report to the next.
  const opened = (report: Report, before?: Report, filters?: HubFilterState) => ({
    ...defaultFilters(report, year, quarters),
    ...startingWith(report, before && filters && { report: before, filters }),
  });
  const isChanged = (report: Report, filters: HubFilterState) =>
    hubFiltersChanged(filters, defaultFilters(report, year, filters.quarters));

  // Without a quarter table the held quarter counts for nothing, as when no tax report has been
  // opened yet.
  const analysis = { ...opened(sales), quarters: {} };
  expect(isChanged(sales, analysis)).toBe(false);
  const next = opened(enquiries, sales, analysis);
  expect(next).toMatchObject({ from_date: year.fyStart, to_date: year.fyEnd });
  // The whole year has come along to the enquiry, whose own default is the current month, so it
  // counts as changed.
  expect(isChanged(enquiries, next)).toBe(true);

  // The held table is empty, so nothing is taken over and the tax report keeps its default Q3 and
  // the dates of Q3.
  const firstTax = opened(tds, sales, analysis);
  expect(firstTax).toMatchObject({ quarter: 'Q3', from_date: '2026-10-01' });
  const chosen = { ...firstTax, quarter: 'Q1' };
  // The state passed to followQuarter already has the new quarter; the second argument only tells
  // what was changed.
  const first = { ...chosen, ...followQuarter(chosen, { quarter: 'Q1' }) };
  expect(first).toMatchObject({ from_date: '2026-04-01', to_date: '2026-06-30' });
  // The quarter itself is not compared. The change shows because the dates are those of Q1 and the
  // default ones those of Q3.
  expect(isChanged(tds, first)).toBe(true);
  expect(opened(tcs, tds, first)).toMatchObject({ quarter: 'Q1', from_date: '2026-04-01' });
  // The analysis goes back to the whole year but carries Q1 along unseen. The tax report after it
  // takes its dates from Q1 again and not from the year.
  const again = opened(sales, tds, first);
  expect(again).toMatchObject({ quarter: 'Q1', to_date: year.fyEnd });
  expect(opened(tds, sales, again)).toMatchObject({ quarter: 'Q1', to_date: '2026-06-30' });
});

// One and the same day is a valid period, and an empty date leaves that end open.
test.each([
  ['2026-05-02', '2026-05-01', true],
  ['2026-05-01', '2026-05-01', false],
  ['', '2026-05-01', false],
  ['2026-05-01', '', false],
])('from %s to %s is refused: %s', (from_date, to_date, isRefused) => {
  const filters = { ...defaultFilters(orders, year, {}), from_date, to_date };
  expect(datesInOrder.fails(filters)).toBe(isRefused);
});

test("in last year's books a register begins with the last month of that year", () => {
  localStorage.setItem(sessionKey, '{"active_firm":{"financial_year":"2025-2026"}}');
  noteYearChosen(0, '2025-2026');
  const march = { from_date: '2026-03-01', to_date: '2026-03-31' };
  // The year passed in begins in April 2026, yet the dates are those of March: a register takes
  // them from the voucher date, which follows the year noted above.
  expect(defaultFilters(orders, year, {})).toMatchObject(march);
  localStorage.clear();
});
