import { type ComponentType, useMemo } from 'react';
import { apiClient } from '@/core/api-client';
import { useApp } from '@/core/app-context';
import { apiErrorText } from '@/core/failure-text';
import { recordPath } from '@/core/record-id';
import type { PermissionAction } from '@/core/rights';
import { confirm, inform, notify } from '../feedback';
import type {
  ListAction,
  ListControls,
  ListDescription,
  ListDialogProps,
  Permit,
  RecordQuestion,
} from './list-description';
import { textsOf } from './list-texts';
import { rowRecord, type TransactionListAction } from './row';
import type { RowActions } from './row-menu';
import { pdfActions } from './row-pdf';

/** What opens when an action is chosen; the screen draws it. */
export interface ListOpeners<R extends object> extends ListControls<R> {
  openView(record: R): void;
  openDialog(dialog: ComponentType<ListDialogProps<R>>, record?: R): void;
}

/** The actions of a described list's rows, as far as tab, record and rights allow them. */
export function useRowActions<R extends object>(
  list: ListDescription<R>,
  tab: string,
  openers: ListOpeners<R>,
): RowActions<R> {
  const has = useListRights(list);
  return useMemo(() => {
    const { canEdit = () => true, canDelete } = list;
    const permitted = (permit: Permit) => permit !== false;
    const unlessRefused = (permit: Permit, act: () => void) => {
      if (typeof permit === 'object') void inform(permit.message, { title: permit.title });
      else if (permit) act();
    };
    return {
      ...(list.view && { onView: (row) => openers.openView(rowRecord(row)) }),
      ...(list.form &&
        has('modify') && {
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
        .filter(({ tabs, right }) => (!tabs || tabs.includes(tab)) && (!right || has(right)))
        .map((action) => rowAction(list, action, openers)),
    } satisfies RowActions<R>;
  }, [list, tab, openers, has]);
}

/** Asks for a right on the list's key; a list without a key leaves everything to the service. */
export function useListRights<R extends object>({
  permission,
}: Pick<ListDescription<R>, 'permission'>): (action: PermissionAction) => boolean {
  const { hasPermission } = useApp();
  return useMemo(
    () => (action) => permission === undefined || hasPermission(permission, action),
    [permission, hasPermission],
  );
}

function rowAction<R extends object>(
  list: ListDescription<R>,
  action: ListAction<R>,
  openers: ListOpeners<R>,
): TransactionListAction<R> {
  const { text, icon, when } = action;
  return {
    icon,
    text: (row) => (typeof text === 'string' ? text : text(rowRecord(row))),
    condition: (row) => when?.(rowRecord(row)) ?? true,
    handler(row) {
      const record = rowRecord(row);
      if (action.question) void ask(list, action.question, record, openers);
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
  if (list.remove) {
    list.remove(record, openers);
    return;
  }
  const texts = textsOf(list);
  const question: RecordQuestion<R> = {
    title: 'Confirm Delete',
    message: texts.deleteQuestion,
    action: 'Delete',
    danger: true,
    request: () => apiClient.delete(pathOf(list.path, record)),
    done: texts.deleted,
    failed: texts.deleteFailed,
    log: texts.log('delete'),
  };
  void ask(list, question, record, openers);
}

function pathOf(collection: string, record: object): string {
  return recordPath(collection, String((record as { id?: unknown }).id));
}

const underWay = new Set<string>();

/** One request at a time for a record: a second one would fail, and hide that the first did not. */
async function ask<R extends object>(
  list: ListDescription<R>,
  question: RecordQuestion<R>,
  record: R,
  controls: ListControls<R>,
): Promise<void> {
  const key = pathOf(list.path, record);
  if (underWay.has(key)) {
    notify('The last request for this record is still under way.');
    return;
  }
  underWay.add(key);
  await askAndSend(list, question, record, controls).finally(() => underWay.delete(key));
}

async function askAndSend<R extends object>(
  { noticeDuration: duration }: ListDescription<R>,
  question: RecordQuestion<R>,
  record: R,
  { reload }: ListControls<R>,
): Promise<void> {
  const { id } = record as { id?: unknown };
  const { title, action, danger } = question;
  if (!(await confirm({ title, message: question.message(record), action, danger }))) return;
  if (id === undefined || id === null) return;
  try {
    const answer = await question.request(record);
    const done = typeof question.done === 'string' ? question.done : question.done(answer);
    notify(done, { tone: 'success', duration });
    reload();
  } catch (error) {
    console.warn(question.log, error);
    const text = apiErrorText(error, question.failed);
    notify(text, { tone: 'danger', duration });
  }
}
