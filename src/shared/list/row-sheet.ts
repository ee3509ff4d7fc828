import { openActionSheet } from '../action-sheet';
import type { TransactionListItem } from './row';
import { type RowActions, rowButtons } from './row-menu';

/** Offers everything that can be done with the row, if there is anything. */
export function openRowSheet<R extends object>(
  row: TransactionListItem<R>,
  actions: RowActions<R>,
): void {
  const buttons = rowButtons(row, actions);
  if (buttons.length > 0) void openActionSheet(row.title, buttons, row.subtitle);
}
