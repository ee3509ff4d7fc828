import { type ComponentType, Suspense, useMemo, useState } from 'react';
import { apiClient } from '@/core/api-client';
import type { JsonRecord } from '@/core/json';
import type { RecordId } from '@/core/record-id';
import { dropSecondPress } from '../second-press';
import { hasListTop, ListTop } from './ListTop';
import type {
  ListDescription,
  ListDialogProps,
  ListFormProps,
  ListViewProps,
  RecordSheet,
} from './list-description';
import { hasFurtherPage } from './list-state';
import { rowRecord } from './row';
import type { RowActions } from './row-menu';
import { TransactionList } from './TransactionList';
import { useListPages } from './use-list-pages';
import { type ListOpeners, useListRights, useRowActions } from './use-row-actions';

/** What was opened over the list. It keeps its record while it closes, so that nothing flickers. */
interface Opened<R extends object> {
  isOpen: boolean;
  record?: R;
  /** Of the form: as many writes had gone without an answer when it was opened. */
  unansweredWrites?: number;
  /** Of the form, beyond those that every list hands to it. */
  properties?: object;
  dialog?: ComponentType<ListDialogProps<R>>;
}

function opened<What extends object>(what: What) {
  dropSecondPress();
  return { isOpen: true, ...what };
}

/** The screen that stands at a path: `export default listScreen(salesQuotationList)`. */
export function listScreen<R extends object>(list: ListDescription<R>) {
  return () => <ListScreen list={list} />;
}

/** A whole list screen, drawn from its description. */
export function ListScreen<R extends object = JsonRecord>({ list }: { list: ListDescription<R> }) {
  const pages = useListPages(list);
  const { state, tab, reload } = pages;
  const [form, setForm] = useState<Opened<R>>();
  const [view, setView] = useState<Opened<R>>();
  const [dialog, setDialog] = useState<Opened<R>>();

  const openers = useMemo<ListOpeners<R>>(
    () => ({
      openForm: (record, properties) => {
        const { unansweredWrites } = apiClient;
        setForm(opened({ record, properties, unansweredWrites }));
      },
      openView: (record) => setView(opened({ record })),
      openDialog: (component, record) => setDialog(opened({ dialog: component, record })),
      reload: () => void reload(),
    }),
    [reload],
  );
  const actions = useRowActions(list, tab, openers);
  const mayAdd = useListRights(list)('write') && list.form !== undefined;
  const closeForm = () => {
    setForm((shown) => shown && { ...shown, isOpen: false });
    // The record may have been saved: missing here, it would be entered again.
    if (apiClient.unansweredWrites !== form?.unansweredWrites) void reload();
  };
  const closeView = () => setView((shown) => shown && { ...shown, isOpen: false });

  const selectedId = state.selected && idOf(state.selected);
  const pane = list.view && (
    <RecordSheetOf<ListViewProps<R>>
      sheet={list.view}
      record={state.selected ?? undefined}
      isOpen
      isTabletPane
      onClose={undefined}
      refreshKey={state.refreshKey}
      {...viewActions(actions)}
    />
  );

  return (
    <>
      <TransactionList<R>
        {...actions}
        title={list.title}
        moduleCode={list.moduleCode}
        searchPlaceholder={list.searchPlaceholder}
        items={state.rows}
        isLoading={state.isLoading}
        hasFailed={state.hasFailed}
        totalCount={state.meta?.total}
        hasMore={hasFurtherPage(state)}
        onRefresh={reload}
        onLoadMore={pages.loadMore}
        onAdd={() => openers.openForm()}
        canAdd={mayAdd}
        topActions={hasListTop(list) && <ListTop list={list} pages={pages} openers={openers} />}
        tabletDetail={pane}
        selectedItemId={selectedId}
        onSelectItem={(row) => pages.select(rowRecord(row))}
      />
      {list.form && form && (
        <RecordSheetOf<ListFormProps<R>>
          sheet={list.form}
          record={form.record}
          isOpen={form.isOpen}
          onClose={closeForm}
          onSaved={pages.showSaved}
          {...form.properties}
        />
      )}
      {list.view && view && (
        <RecordSheetOf<ListViewProps<R>>
          sheet={list.view}
          record={view.record}
          isOpen={view.isOpen}
          isTabletPane={false}
          onClose={closeView}
          refreshKey={state.refreshKey}
          {...viewActions(actions, closeView)}
        />
      )}
      {dialog?.dialog && (
        <Suspense>
          <dialog.dialog
            isOpen={dialog.isOpen}
            onClose={() => setDialog({ ...dialog, isOpen: false })}
            record={dialog.record}
            list={openers}
          />
        </Suspense>
      )}
    </>
  );
}

type SheetProps<R extends object, Props> = Omit<Props, 'initialData'> & {
  sheet: RecordSheet;
  record: R | undefined;
};

/** The described component with the record in hand, and its id under the property it is read from. */
function RecordSheetOf<Props extends { initialData: object | undefined }>({
  sheet: { component: Component, idProperty },
  record,
  ...props
}: SheetProps<object, Props>) {
  const id = idProperty && { [idProperty]: record && idOf(record) };
  return (
    <Suspense>
      <Component {...props} {...id} initialData={record} />
    </Suspense>
  );
}

/** A row's actions as a view of the same record offers them. */
function viewActions<R extends object>(actions: RowActions<R>, before: () => void = () => {}) {
  const { onEdit, onDelete, canEdit, canDelete, customActions = [] } = actions;
  const rowOf = (record: R) => ({ id: idOf(record) ?? '', title: '', raw: record });
  const passOn = (act: RowActions<R>['onEdit']) =>
    act &&
    ((record: R) => {
      before();
      act(rowOf(record));
    });
  return {
    onEdit: passOn(onEdit),
    onDelete: passOn(onDelete),
    canEdit: (record: R) => canEdit?.(rowOf(record)) ?? true,
    canDelete: (record: R) => canDelete?.(rowOf(record)) ?? true,
    customActions: customActions.map((action) => ({
      ...action,
      handler(row: Parameters<typeof action.handler>[0]) {
        before();
        action.handler(row);
      },
    })),
  };
}

function idOf(record: object): RecordId | undefined {
  return (record as { id?: RecordId | null }).id ?? undefined;
}
