import { formatDate } from '@/core/dates';
import type { TransactionListItem } from './row';

/**
 * The rows that hold the text anywhere. A blank at its end counts: it asks for the end of a word. A
 * date is found as the service writes it and as it is shown.
 */
export function searchRows<R extends object>(
  rows: readonly TransactionListItem<R>[],
  search: string,
): readonly TransactionListItem<R>[] {
  if (!search.trim()) return rows;
  const text = search.toLowerCase();
  return rows.filter(({ title, subtitle, amount, date, badge }) =>
    [title, subtitle, amount, date, date && formatDate(date, ''), badge].some((part) =>
      part?.toLowerCase().includes(text),
    ),
  );
}
