import { today, toIsoDate } from '@/core/dates';
import type { YearBounds } from '@/core/financial-years';

/**
 * The periods that reports are asked for. All dates are days of the local calendar, written
 * YYYY-MM-DD: read by the platform, such a text would be midnight in UTC.
 */

export { today as todayYmd } from '@/core/dates';

export interface DateRange {
  fromDate: string;
  toDate: string;
}

/** In the order of the chips, which is also the order in which a period is recognised. */
export const datePresets = [
  { key: 'today', label: 'Today' },
  { key: 'yesterday', label: 'Yesterday' },
  { key: 'this_week', label: 'This Week' },
  { key: 'last_week', label: 'Last Week' },
  { key: 'this_month', label: 'This Month' },
  { key: 'last_month', label: 'Last Month' },
  { key: 'current_fy', label: 'Current Financial Year' },
  { key: 'previous_fy', label: 'Previous Financial Year' },
  { key: 'last_3_months', label: 'Last 3 Months' },
  { key: 'last_6_months', label: 'Last 6 Months' },
  { key: 'last_12_months', label: 'Last 12 Months' },
  { key: 'custom', label: 'Custom Date Range' },
] as const;

export type DatePresetKey = (typeof datePresets)[number]['key'];

export function formatYmd(date: Date): string {
  return toIsoDate(date);
}

export function addDays(date: Date, days: number): Date {
  return new Date(date.getFullYear(), date.getMonth(), date.getDate() + days);
}

/** The same day of an earlier month, or that month's last one: 31 May gives the end of February. */
export function monthsBack(date: Date, months: number): Date {
  const [year, month] = [date.getFullYear(), date.getMonth() - months];
  const lastDay = new Date(year, month + 1, 0).getDate();
  return new Date(year, month, Math.min(date.getDate(), lastDay));
}

function dateOf(ymd: string): Date | undefined {
  const [, year, month, day] = /^(\d{4})-(\d{2})-(\d{2})$/.exec(ymd) ?? [];
  return year ? new Date(Number(year), Number(month) - 1, Number(day)) : undefined;
}

export function shiftYears(ymd: string, years: number): string {
  const date = dateOf(ymd);
  return date ? formatYmd(monthsBack(date, -12 * years)) : ymd;
}

/** Today where the text is no date. */
export function addDaysYmd(ymd: string, days: number): string {
  const parts = ymd.split('-').map((part) => (part.trim() ? Number(part) : Number.NaN));
  const [year = 0, month = 0, day = 0] = parts;
  if (parts.length !== 3 || parts.some(Number.isNaN)) return today();
  return formatYmd(new Date(year, month - 1, day + days));
}

/** Dates of a preset; none for the dates that the user types. */
export function getQuickDateRange(
  key: string,
  { fyStart, fyEnd }: YearBounds,
  now = new Date(),
): DateRange | undefined {
  const range = (from: Date, to: Date) => ({ fromDate: formatYmd(from), toDate: formatYmd(to) });
  const monday = addDays(now, -((now.getDay() + 6) % 7));
  const firstOfMonth = (months: number) => new Date(now.getFullYear(), now.getMonth() + months, 1);
  switch (key as DatePresetKey) {
    case 'today':
      return range(now, now);
    case 'yesterday':
      return range(addDays(now, -1), addDays(now, -1));
    case 'this_week':
      return range(monday, addDays(monday, 6));
    case 'last_week':
      return range(addDays(monday, -7), addDays(monday, -1));
    case 'this_month':
      return range(firstOfMonth(0), addDays(firstOfMonth(1), -1));
    case 'last_month':
      return range(firstOfMonth(-1), addDays(firstOfMonth(0), -1));
    case 'current_fy':
      return { fromDate: fyStart, toDate: fyEnd };
    case 'previous_fy':
      return { fromDate: shiftYears(fyStart, -1), toDate: shiftYears(fyEnd, -1) };
    case 'last_3_months':
      return range(monthsBack(now, 3), now);
    case 'last_6_months':
      return range(monthsBack(now, 6), now);
    case 'last_12_months':
      return range(monthsBack(now, 12), now);
    default:
      return undefined;
  }
}

/** The first preset that means exactly this period. */
export function presetForRange(
  fromDate: string,
  toDate: string,
  year: YearBounds,
  now = new Date(),
): DatePresetKey {
  const preset = datePresets.find(({ key }) => {
    const range = getQuickDateRange(key, year, now);
    return range && range.fromDate === fromDate && range.toDate === toDate;
  });
  return fromDate && toDate && preset ? preset.key : 'custom';
}
