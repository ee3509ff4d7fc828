/*
 * Ties each dashboard figure to the request and the sum that produce it, and to the rights that
 * let a user see it. figuresInSight picks the names for a user and a day; the source under each
 * name then fetches an answer and reduces it to a few numbers. hasNoVoucher judges the states that
 * come of these readings.
 */
import { apiClient } from '@/core/api-client';
import type { AppContextValue } from '@/core/app-context-value';
import { fetchDuePayments } from '@/reports/due-bills';
import { fetchBookLedgers } from '@/reports/ledger-reports';
import { fetchStockForecast } from '@/reports/store/stock-forecast';
import { fetchPeriodSummary, type SummaryKind } from '@/reports/summary-months';
import type { BookDay } from './book-day';
import type { FigureSource, FigureSources, FigureStates } from './figure-run';
import { type Dues, duesOf, type Money, moneyOf, monthsIn, taxableByMonth } from './figure-sums';
import { isTodo, type Todo, type TodoName, todos } from './todos';

/** What the dashboard tells of a firm, where each figure comes from, and who may see it. */
export interface Figures extends Record<TodoName, number> {
  receivable: Dues;
  payable: Dues;
  bank: Money;
  cash: Money;
  /** By the months of the year. */
  sales: readonly number[];
  purchase: readonly number[];
}

export type FigureName = keyof Figures;

/** The screens that the figures lead to, and whose rights they need. */
export const reportPaths: Readonly<Record<Exclude<FigureName, TodoName>, string>> = {
  receivable: '/reports/accounting/due-payments',
  payable: '/reports/accounting/due-payments',
  bank: '/reports/accounting/bank-book',
  cash: '/reports/accounting/cash-book',
  sales: '/reports/accounting/sales-summary',
  purchase: '/reports/accounting/purchase-summary',
};

/** No copies of long answers, and no list waits behind them. */
const inPassing = { isInPassing: true } as const;

/**
 * The order of the keys matters: figuresInSight takes it over, and readings begin in that order.
 * The stock forecast stands last so that its long work does not hold up the others.
 */
export const figureSources: FigureSources<Figures> = {
  receivable: dues('Receivable'),
  payable: dues('Payable'),
  bank: book('bank'),
  cash: book('cash'),
  salesQuotations: pending(todos.salesQuotations),
  salesOrders: pending(todos.salesOrders),
  purchaseQuotations: pending(todos.purchaseQuotations),
  purchaseOrders: pending(todos.purchaseOrders),
  salesEnquiries: pending(todos.salesEnquiries),
  sales: summary('sales'),
  purchase: summary('purchase'),
  runningOut: {
    isDaily: true,
    async read() {
      const asked = { lookback_days: 30, coverage_days: 30, status: 'CRITICAL' };
      // A summary without a CRITICAL entry counts as 0.
      return (await fetchStockForecast(asked, inPassing)).summary.CRITICAL ?? 0;
    },
  },
};

function dues(report_type: 'Receivable' | 'Payable'): FigureSource<Dues> {
  return {
    async read({ day }) {
      // The same day limits the request and goes to duesOf, so that overdue and soon are measured
      // from the day the bills were asked for.
      const asked = { to_date: day, report_type, due_type: 'all', os_type: 'P' };
      return duesOf(await fetchDuePayments(asked, inPassing), day);
    },
  };
}

function book(kind: 'bank' | 'cash'): FigureSource<Money> {
  return {
    read: async (on) => moneyOf(await fetchBookLedgers(kind, periodOf(on), inPassing)),
  };
}

function summary(kind: SummaryKind): FigureSource<readonly number[]> {
  return {
    async read(on) {
      const asked = { ...periodOf(on), voucher: 'net' };
      // The request ends on the book day, but monthsIn runs to the end of the year. Months that
      // the answer leaves out, such as those still to come, stay 0, so the list keeps its full
      // length.
      return taxableByMonth(await fetchPeriodSummary(kind, asked, inPassing), monthsIn(on));
    },
  };
}

function pending({
  pending: { path, params },
}: Required<Pick<Todo, 'pending'>>): FigureSource<number> {
  return {
    async read() {
      // Only the total is wanted, so a single row is asked for; page and per_page stand last to
      // replace any in params.
      const one = { ...params, page: 1, per_page: 1 };
      const { meta } = await apiClient.getPaginated(path, one, { ...inPassing, strict: true });
      return meta.total;
    },
  };
}

/**
 * From the start of the year to the book day, not to the year's end: in the year from 2026-04-01,
 * on 2027-01-01, it ends on 2027-01-01.
 */
export function periodOf({ fyStart, day }: BookDay) {
  return { from_date: fyStart, to_date: day };
}

type Rights = Pick<AppContextValue, 'canOpen' | 'hasPermission'>;

/** What this user sees, in the order in which it is read. Nothing waits for anybody in a year that is over. */
export function figuresInSight(
  { canOpen, hasPermission }: Rights,
  { isToday }: Pick<BookDay, 'isToday'>,
): FigureName[] {
  // The path is checked even where needs names another one, since the link must open as well.
  // Without approves no further right is asked for.
  const isTodoInSight = ({ path, approves, needs = path }: Todo) =>
    canOpen(path) &&
    canOpen(needs) &&
    (approves === undefined || hasPermission(approves, 'approve'));
  // To-dos are judged by their own entry and only today; the rest need just the screen of their
  // report.
  return (Object.keys(figureSources) as FigureName[]).filter((name) =>
    isTodo(name) ? isToday && isTodoInSight(todos[name]) : canOpen(reportPaths[name]),
  );
}

/** Whether all that vouchers change was read and is nought. */
export function hasNoVoucher(names: readonly FigureName[], states: FigureStates<Figures>): boolean {
  const { receivable, payable, bank, cash, sales, purchase } = states;
  // A figure that is not there gives undefined, which is not 0 and so makes the answer false. The
  // lists need [undefined] for this, as spreading an empty one would add nothing to fail the test.
  const amounts = [
    receivable.figure?.value.total,
    payable.figure?.value.total,
    bank.figure?.value.balance,
    cash.figure?.value.balance,
    ...(sales.figure?.value ?? [undefined]),
    ...(purchase.figure?.value ?? [undefined]),
  ];
  // Without the right to one of the six reports, nobody can tell that it is empty, so the answer
  // is false.
  const isAllInSight = (Object.keys(reportPaths) as FigureName[]).every((name) =>
    names.includes(name),
  );
  // Status is not looked at: an older figure that stands after a failure counts by its value. One
  // month of -4000 among zeros is enough for false.
  return isAllInSight && amounts.every((amount) => amount === 0);
}
