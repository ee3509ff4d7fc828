import { openActionSheet } from '../action-sheet';
import type { TransactionListItem } from './row';
import { type RowActions, rowButtons } from './row-menu';

/** Offers everything that can be done with the row. */
export function openRowSheet<R extends object>(
  row: TransactionListItem<R>,
  actions: RowActions<R>,
): Promise<void> {
  return openActionSheet(row.title, rowButtons(row, actions), row.subtitle);
}
