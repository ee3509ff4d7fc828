import { formatDate } from '@/core/dates';
import { formatInr } from '@/core/rupees';
import { addDaysYmd } from '@/shared/report/periods';
import type { BookDay } from './book-day';

/** Paise say nothing at a glance. */
export const wholeRupees = (amount: number): string => formatInr(amount, 0);

export const days = (count: number): string => (count === 1 ? '1 day' : `${count} days`);

/** How a due date lies to the day of the figures. */
export function dueText(sinceDue: number, { day, isToday }: BookDay): string {
  if (sinceDue > 0) return `${days(sinceDue)} late`;
  if (!isToday) return formatDate(addDaysYmd(day, -sinceDue));
  if (sinceDue === 0) return 'today';
  return sinceDue === -1 ? 'tomorrow' : `in ${days(-sinceDue)}`;
}
