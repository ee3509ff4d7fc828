import { formatDate } from '@/core/dates';
import { comparable } from '@/core/typed-text';
import type { TransactionListItem } from './row';

/**
 * The rows that hold the text anywhere. A blank at its end counts: it asks for the end of a word. A date is found as
 * the service writes it and as it is shown, an amount with its commas and without.
 */
export function searchRows<R extends object>(
  rows: readonly TransactionListItem<R>[],
  search: string,
): readonly TransactionListItem<R>[] {
  if (!search.trim()) return rows;
  const text = comparable(search);
  return rows.filter(({ title, subtitle, amount, date, badge, tag, details = [], hidden }) => {
    const values = [tag?.text, ...details.map(({ value }) => value)];
    return [title, subtitle, amount, date, date && formatDate(date, ''), badge, ...values, hidden]
      .map((part = '') => comparable(part))
      .some((part) => part.includes(text) || part.replaceAll(',', '').includes(text));
  });
}
