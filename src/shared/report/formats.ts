import { toNumber } from '@/core/decimal';
import { formatInr as formatRupees, indianFormat } from '@/core/rupees';

/** The figures of reports. A balance is shown as its magnitude and the side that it stands on. */

/** Reads what the service, a file or a person writes as an amount; 0 for everything that is none. */
export { toNumber as parseAmount } from '@/core/decimal';

export const monthNames: readonly string[] = [
  'January',
  'February',
  'March',
  'April',
  'May',
  'June',
  'July',
  'August',
  'September',
  'October',
  'November',
  'December',
];

/** Balances below this are what rounding has left behind. */
const leastAmount = 0.0001;

/** ₹1,25,000.00, with two decimals whatever the firm has chosen. */
export function formatInr(value: unknown): string {
  return formatRupees(toNumber(value), 2);
}

/** Groups the digits as in India, with exactly this many decimals. */
export function formatNumberIn(value: unknown, decimals = 2): string {
  return indianFormat(decimals).format(toNumber(value));
}

export function formatIndianNumber(value: unknown): string {
  return formatNumberIn(value, 2);
}

/** "CR." or "DR.", however the service has written the side; empty for anything else. */
export function drCrSuffix(side: unknown, withPoint = true): string {
  const letters = String(side ?? '')
    .replaceAll('.', '')
    .trim()
    .toUpperCase();
  if (letters !== 'CR' && letters !== 'DR') return '';
  return withPoint ? `${letters}.` : letters;
}

export function formatAmountWithSide(amount: unknown, side: unknown, withPoint = true): string {
  const magnitude = Math.abs(toNumber(amount));
  if (magnitude < leastAmount) return '0.00';
  return `${formatIndianNumber(magnitude)} ${drCrSuffix(side, withPoint)}`.trim();
}

/** A balance to calculate with: credit counts up, debit down. */
export function signedBySide(amount: unknown, side: unknown): number {
  const value = toNumber(amount);
  const letters = drCrSuffix(side, false);
  if (letters === 'CR') return Math.abs(value);
  return letters === 'DR' ? -Math.abs(value) : value;
}

export function sideOfAmount(amount: number, withPoint = true): string {
  if (Math.abs(amount) < leastAmount) return '';
  return drCrSuffix(amount > 0 ? 'CR' : 'DR', withPoint);
}

/** 2024-04 as "April - 2024". */
export function yearMonthLabel(text: string): string {
  const [, year, month = ''] = /^(\d{4})-(\d{2})$/.exec(text) ?? [];
  return year ? `${monthNames[Number(month) - 1] ?? month} - ${year}` : text;
}
