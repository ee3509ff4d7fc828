import {
  createOutline,
  downloadOutline,
  eyeOutline,
  printOutline,
  shareSocialOutline,
  trashOutline,
} from 'ionicons/icons';
import type { TransactionListAction, TransactionListItem } from './row';

type RowHandler<R extends object> = (row: TransactionListItem<R>) => void;
type RowTest<R extends object> = (row: TransactionListItem<R>) => boolean;

/** What can be done with a row. What is missing is not offered. */
export interface RowActions<R extends object> {
  onView?: RowHandler<R>;
  canView?: RowTest<R>;
  onEdit?: RowHandler<R>;
  /** In place of "Edit Details" and "View / Edit Details". */
  editText?: string;
  canEdit?: RowTest<R>;
  onDelete?: RowHandler<R>;
  canDelete?: RowTest<R>;
  onPrint?: RowHandler<R>;
  onDownload?: RowHandler<R>;
  onShare?: RowHandler<R>;
  customActions?: readonly TransactionListAction<R>[];
}

export interface RowButton {
  text: string;
  icon: string;
  role?: 'destructive';
  handler(): void;
}

/** The buttons of a row, in the order in which every list shows them. */
export function rowButtons<R extends object>(
  row: TransactionListItem<R>,
  actions: RowActions<R>,
): RowButton[] {
  const { customActions = [], canView, canEdit, canDelete } = actions;
  const button = (
    text: string,
    icon: string,
    handler: RowHandler<R> | undefined,
    isAllowed: RowTest<R> | undefined,
  ): RowButton[] =>
    handler && (isAllowed?.(row) ?? true) ? [{ text, icon, handler: () => handler(row) }] : [];

  const own = (onRow: boolean) =>
    customActions
      .filter((action) => (action.onRow ?? false) === onRow)
      .flatMap((action) => button(action.text(row), action.icon, action.handler, action.condition));

  const { editText = actions.onView ? 'Edit Details' : 'View / Edit Details' } = actions;
  return [
    ...button('View Details', eyeOutline, actions.onView, canView),
    ...own(true),
    ...button(editText, createOutline, actions.onEdit, canEdit),
    ...own(false),
    ...button('Print', printOutline, actions.onPrint, undefined),
    ...button('Download', downloadOutline, actions.onDownload, undefined),
    ...button('Share', shareSocialOutline, actions.onShare, undefined),
    ...button('Delete', trashOutline, actions.onDelete, canDelete).map((each) => ({
      ...each,
      role: 'destructive' as const,
    })),
  ];
}

/** What a tap on the row does; nothing when its menu is to open instead. */
export function tapOf<R extends object>(
  row: TransactionListItem<R>,
  { onView, canView, onEdit, canEdit }: RowActions<R>,
): (() => void) | undefined {
  if (onView && (canView?.(row) ?? true)) return () => onView(row);
  if (onEdit && (canEdit?.(row) ?? true)) return () => onEdit(row);
  return undefined;
}
