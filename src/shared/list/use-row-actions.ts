/*
 * Turns the description of a list into the actions that its rows offer. Rights and the open tab
 * decide whether an action exists at all; the record then decides whether a row shows it and
 * whether choosing it acts or explains a refusal. The handlers take the record out of the row and
 * either call an opener supplied by the screen or put a question whose request does the work.
 * Deleting is such a question, put together here.
 */
import { useMemo } from 'react';
import { apiClient } from '@/core/api-client';
import { useApp } from '@/core/app-context';
import { recordPath } from '@/core/record-id';
import type { PermissionAction } from '@/core/rights';
import { inform } from '../feedback';
import { sendToEither } from './either-path';
import type {
  ListAction,
  ListControls,
  ListDescription,
  Permit,
  RecordQuestion,
} from './list-description';
import { textsOf } from './list-texts';
import { askAbout } from './record-question';
import { rowRecord, type TransactionListAction } from './row';
import type { RowActions } from './row-menu';
import { pdfActions } from './row-pdf';

/** What opens when an action is chosen; the screen draws it. */
export interface ListOpeners<R extends object> extends ListControls<R> {
  openView(record: R): void;
  /** The record is gone, and with it the view that shows it. */
  closeView(record: R): void;
}

/** The actions of a described list's rows, as far as tab, record and rights allow them. */
export function useRowActions<R extends object>(
  list: ListDescription<R>,
  tab: string,
  openers: ListOpeners<R>,
): RowActions<R> {
  const has = useListRights(list);
  // Kept until the list, the tab, the openers or the rights change. Openers built anew on each
  // render would have the actions rebuilt each time, too.
  return useMemo(() => {
    // Without canEdit every record may be edited, but without canDelete no row offers deletion.
    const { canEdit = () => true, canDelete } = list;
    // Only false hides a button. A permit that is an object leaves it in the menu, and
    // unlessRefused then shows its message in place of acting.
    const permitted = (permit: Permit) => permit !== false;
    const unlessRefused = (permit: Permit, act: () => void) => {
      if (typeof permit === 'object') void inform(permit.message, { title: permit.title });
      else if (permit) act();
    };
    return {
      ...(list.view && { onView: (row) => openers.openView(rowRecord(row)) }),
      ...(list.form &&
        has('modify') && {
          editText: textsOf(list).edit,
          // The same question is asked again in onEdit when the button is chosen, since only there
          // can a refusal be told.
          canEdit: (row) => permitted(canEdit(rowRecord(row), tab)),
          onEdit: (row) =>
            unlessRefused(canEdit(rowRecord(row), tab), () => openers.openForm(rowRecord(row))),
        }),
      ...(canDelete &&
        has('remove') && {
          canDelete: (row) => permitted(canDelete(rowRecord(row), tab)),
          onDelete: (row) =>
            unlessRefused(canDelete(rowRecord(row), tab), () =>
              remove(list, rowRecord(row), openers),
            ),
        }),
      ...pdfActions(list),
      customActions: (list.actions ?? [])
        .filter(
          ({ tabs, right, permission }) =>
            (!tabs || tabs.includes(tab)) && (!right || has(right, permission)),
        )
        .map((action) => rowAction(list, action, openers)),
    } satisfies RowActions<R>;
  }, [list, tab, openers, has]);
}

/**
 * Asks for a right on the list's key or on another one; a list without a key leaves everything to
 * the service.
 */
export function useListRights<R extends object>({
  permission,
}: Pick<ListDescription<R>, 'permission'>): (action: PermissionAction, key?: string) => boolean {
  const { hasPermission } = useApp();
  // The function stays the same while permission and hasPermission do, which lets the memo in
  // useRowActions hold. Without a key of its own a call uses the list's; if that is missing as
  // well, the answer is true and hasPermission is not asked.
  return useMemo(
    () =>
      (action, key = permission) =>
        key === undefined || hasPermission(key, action),
    [permission, hasPermission],
  );
}

function rowAction<R extends object>(
  list: ListDescription<R>,
  { text, icon, when, onRow, ...action }: ListAction<R>,
  openers: ListOpeners<R>,
): TransactionListAction<R> {
  return {
    icon,
    onRow,
    text: (row) => (typeof text === 'string' ? text : text(rowRecord(row))),
    // An action without "when" holds for every record, and so does one whose "when" gives
    // undefined.
    condition: (row) => when?.(rowRecord(row)) ?? true,
    handler(row) {
      const record = rowRecord(row);
      // A question comes before a dialog and a dialog before run, so run is not called from here
      // for an action that has either of them.
      if (action.question) void askAbout(record, action.question, list, openers.reload);
      else if (action.dialog) openers.openDialog(action.dialog, record);
      else action.run?.(record, openers);
    },
  };
}

function remove<R extends object>(
  list: ListDescription<R>,
  record: R,
  openers: ListOpeners<R>,
): void {
  const { path, removePath = path, otherPath, removeRefusal } = list;
  const id = String((record as { id?: unknown }).id);
  const texts = textsOf(list);
  // removeRefusal is spread in last, so whatever it sets replaces the field of the same name above
  // it.
  const question: RecordQuestion<R> = {
    title: 'Confirm Delete',
    message: texts.deleteQuestion,
    action: 'Delete',
    danger: true,
    async request() {
      // The second entry is no path when the list has no otherPath.
      const paths = [recordPath(removePath, id), otherPath && recordPath(otherPath, id)] as const;
      // The view closes only after this has resolved; if it throws, the record's view stays open.
      await sendToEither(paths, (each) => apiClient.delete(each));
      openers.closeView(record);
    },
    done: texts.deleted,
    failed: texts.deleteFailed,
    log: texts.log('delete'),
    ...removeRefusal,
  };
  void askAbout(record, question, list, openers.reload);
}
