import { formatInr } from '@/core/rupees';

/** Paise say nothing at a glance. */
export const wholeRupees = (amount: number): string => formatInr(amount, 0);

export const days = (count: number): string => (count === 1 ? '1 day' : `${count} days`);

/** How a due date lies to the day of the figures. */
export function dueText(sinceDue: number): string {
  if (sinceDue > 0) return days(sinceDue);
  if (sinceDue === 0) return 'today';
  return sinceDue === -1 ? 'tomorrow' : `in ${days(-sinceDue)}`;
}
