import { textOf } from '@/core/answers';
import { newVoucherDate } from '@/core/financial-years';

/** The days of a month, as the service is asked for them. */
export interface MonthRange {
  from_date: string;
  to_date: string;
  /** YYYY-MM; the current month alone names itself. */
  period?: string;
}

/** The month that new vouchers are dated in, which the open books hold. */
export function getCurrentMonthRange(): Required<MonthRange> {
  const period = newVoucherDate().slice(0, 7);
  return { ...getMonthRangeFromYm(period), period };
}

/** The month of a YYYY-MM text, the current one where it tells none. */
export function getMonthRangeFromYm(text: string): MonthRange {
  const [year, month] = text.split('-').map(Number);
  if (!year || !month) return getCurrentMonthRange();
  const monthText = `${year}-${String(month).padStart(2, '0')}`;
  const lastDay = new Date(year, month, 0).getDate();
  return { from_date: `${monthText}-01`, to_date: `${monthText}-${lastDay}` };
}

/** YYYY-MM where these days are exactly that month, else empty. */
export function wholeMonthOf({ from_date, to_date }: MonthRange): string {
  const month = from_date.slice(0, 7);
  const days = getMonthRangeFromYm(month);
  return days.from_date === from_date && days.to_date === to_date ? month : '';
}

/** Firms file by month, or by quarter. */
export function isReturnPeriod({ from_date, to_date }: MonthRange): boolean {
  const [first, last] = [from_date, to_date].map((date) => getMonthRangeFromYm(date.slice(0, 7)));
  const months = monthsOf(to_date) - monthsOf(from_date) + 1;
  const isWhole = first?.from_date === from_date && last?.to_date === to_date;
  return isWhole && (months === 1 || (months === 3 && monthsOf(from_date) % 3 === 0));
}

/** Counted from the year 0, so that quarters begin at multiples of three. */
function monthsOf(date: string): number {
  return Number(date.slice(0, 4)) * 12 + Number(date.slice(5, 7)) - 1;
}

/**
 * YYYY-MM for a return period, which is a month. The client writes it so; the tax portal, and what comes
 * from there, writes MMYYYY.
 */
function monthOf(period: unknown): string | undefined {
  const text = textOf(period).replace(/^(\d\d)(\d{4})$/, '$2-$1');
  return /^\d{4}-\d\d$/.test(text) ? text : undefined;
}

/** MM/YYYY. Any other text is shown as it is. */
export function formatReturnPeriod(period: unknown): string {
  const [year, month] = monthOf(period)?.split('-') ?? [];
  return month ? `${month}/${year}` : textOf(period) || '-';
}

/** YYYY-MM; the fallback, then the current month, where the period tells none. */
export function normaliseReturnPeriod(period: unknown, fallback = ''): string {
  return monthOf(period) || fallback || getCurrentMonthRange().period;
}

/** The return period of a YYYY-MM-DD date as the tax portal writes it. */
export function portalPeriodOf(date: string): string {
  return date.replace(/^(\d{4})-(\d\d).*$/, '$2$1');
}
