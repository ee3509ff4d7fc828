import { clockTime, toIsoDate } from '@/core/dates';
import { type FinancialYearLabel, readSelectedYear } from '@/core/session';
import type { CodeOption } from './options';

/** How a voucher number may write its financial year. */
export const fyFormatOptions: readonly CodeOption[] = [
  { value: 'yy-yy', label: 'yy-yy [Ex. : 26-27]' },
  { value: 'Y-yy', label: 'Y-yy [Ex. : 2026-27]' },
  { value: 'yy-Y', label: 'yy-Y [Ex. : 26-2027]' },
  { value: 'Y-Y', label: 'Y-Y [Ex. : 2026-2027]' },
  { value: 'yy', label: 'yy [Ex. : 26]' },
  { value: 'Y', label: 'Y [Ex. : 2026]' },
];

/**
 * The financial year as "26-27", the form of the `X-Financial-Year` header and of voucher numbers.
 * The year that the user selected goes before the label of the session.
 */
export function fyShortLabel(label = ''): string {
  const year = readSelectedYear() || label;
  const years = /(?<!\d)(\d{2,4})\s*-\s*(\d{2,4})(?!\d)/.exec(year);
  return years ? `${years[1]?.slice(-2)}-${years[2]?.slice(-2)}` : year;
}

/** Names the financial year to a path that books into it, and is not told by anything else. */
export function yearHeaders(label: FinancialYearLabel): Record<string, string> {
  const year = fyShortLabel(label);
  return year ? { 'X-Financial-Year': year } : {};
}

/** The number part of a voucher number. A number that holds letters is the user's own and stays. */
export function padSeriesNumber(number: string | number | null = '1', width = 4): string {
  const text = String(number ?? '1').trim();
  return /^\d+$/.test(text) ? text.padStart(width, '0') : text;
}

/** A batch number for a kit that is being assembled, from the local time. */
export function newKitNumber(now = new Date()): string {
  const [date, time] = [toIsoDate(now), clockTime(now)].map((text) => text.replace(/\D/g, ''));
  return `KIT-${date}-${time}`;
}
