/*
 * Builds a whole list screen from its description. useListPages supplies the rows and the selected
 * record, useRowActions turns the openers into row actions, and TransactionList draws both. Form,
 * view and dialog each have a state of their own, which the openers fill and which closing only
 * marks as not open. The view can also stand as a pane beside the list, and then follows the
 * selected record instead of that state.
 */
import { type ComponentType, useEffect, useMemo, useRef, useState } from 'react';
import { useNavigate } from 'react-router';
import type { JsonRecord } from '@/core/json';
import { type RecordId, sameId } from '@/core/record-id';
import { useFirmSettings } from '@/core/settings';
import { inform } from '../feedback';
import { dropSecondPress } from '../keys/second-press';
import { SheetOnDemand } from '../SheetOnDemand';
import { FloatingActions, ListTop } from './ListTop';
import type { ListDescription, ListDialogProps } from './list-description';
import { hasFurtherPage } from './list-state';
import { rowRecord } from './row';
import type { RowActions } from './row-menu';
import { TableRows } from './TableRows';
import { TransactionList } from './TransactionList';
import { useListPages } from './use-list-pages';
import { useOtherWrites } from './use-other-writes';
import { type ListOpeners, useListRights, useRowActions } from './use-row-actions';

/** What was opened over the list. It keeps its record while it closes, so that nothing flickers. */
interface Opened<R extends object> {
  isOpen: boolean;
  /**
   * Left out when the form opens for a new record.
   */
  record?: R;
  /** Beyond those that every list hands to its form and its dialogs. */
  properties?: object;
  /**
   * Set for dialogs only; the form and the view take their component from the list description.
   */
  dialog?: ComponentType<ListDialogProps<R>>;
}

/**
 * The openers build their state through this, so dropSecondPress runs before the sheet is asked to
 * appear.
 */
function opened<What extends object>(what: What) {
  dropSecondPress();
  return { isOpen: true, ...what };
}

/**
 * Passes undefined through, so it can be handed to a setter as it is, even if nothing was opened
 * yet.
 */
function closed<What extends object>(shown: What | undefined) {
  return shown && { ...shown, isOpen: false };
}

/** The screen that stands at a path: `const SalesQuotationList = listScreen(salesQuotationList)`. */
export function listScreen<R extends object>(list: ListDescription<R>) {
  // Each call makes a new component type. Call it once, outside of rendering, or React would mount
  // the screen anew and lose its state.
  return () => <ListScreen list={list} />;
}

/** A whole list screen, drawn from its description. */
export function ListScreen<R extends object = JsonRecord>({ list }: { list: ListDescription<R> }) {
  // Unless the description says otherwise, a view that can stand beside the list closes before one
  // of its actions runs, and one that cannot stays open.
  const { form: Form, view: View, viewBeside = true, viewStays = !viewBeside } = list;
  const { texts, table, refusedAdd } = list;
  const pages = useListPages(list);
  const { state, tab, reload, renew, showSaved } = pages;
  const [form, setForm] = useState<Opened<R>>();
  const [view, setView] = useState<Opened<R>>();
  const [dialog, setDialog] = useState<Opened<R>>();
  const navigate = useNavigate();

  // The rows have their amounts in words, with the decimals of the moment when they were read.
  const { amount_decimal } = useFirmSettings();
  // Holds the decimals last seen. The first run finds them equal and reads nothing; a later run
  // caused only by a new renew does not read again either.
  const written = useRef(amount_decimal);
  useEffect(() => {
    if (written.current !== amount_decimal) void renew();
    written.current = amount_decimal;
  }, [amount_decimal, renew]);

  const openers = useMemo<ListOpeners<R>>(
    () => ({
      openForm: (record, properties) => setForm(opened({ record, properties })),
      openView: (record) => setView(opened({ record })),
      // Closes the view only while it shows this very record. Otherwise the same state is
      // returned, and nothing changes.
      closeView: (record) =>
        setView((shown) =>
          shown?.record && sameId(idOf(shown.record), idOf(record)) ? closed(shown) : shown,
        ),
      openDialog: (component, record, properties) =>
        setDialog(opened({ dialog: component, record, properties })),
      goTo: (path) => void navigate(path),
      reload: () => void reload(),
      showSaved,
    }),
    [reload, showSaved, navigate],
  );
  const actions = useRowActions(list, tab, openers);
  // A closed form or dialog keeps its state object, so isOpen is asked and not whether there is
  // one.
  useOtherWrites(list.path, pages, Boolean(form?.isOpen || dialog?.isOpen));

  const mayAdd = useListRights(list)('write');
  // Without the right to write, the button is still there if the list has a refusal to show, and a
  // press gives that message in place of the form.
  const add = () => {
    if (mayAdd) openers.openForm();
    else if (refusedAdd) void inform(refusedAdd.message, { title: refusedAdd.title });
  };
  const closeView = () => setView(closed);

  // Always open and without onClose, so its actions have nothing to close first, unlike those of
  // the sheet below.
  const pane = View && viewBeside && (
    <View
      initialData={state.selected ?? undefined}
      isOpen
      isTabletPane
      onClose={undefined}
      refreshKey={state.refreshKey}
      {...viewActions(actions)}
    />
  );

  // Each sheet is mounted at its first opening and stays from then on, because its state never
  // returns to undefined. That leaves the component in place while isOpen turns false.
  return (
    <>
      <TransactionList<R>
        {...actions}
        title={list.title}
        windowTitle={list.windowTitle}
        moduleCode={list.moduleCode}
        searchPlaceholder={list.searchPlaceholder}
        onSearch={list.search === 'service' ? pages.search : undefined}
        items={state.rows}
        isLoading={state.isLoading}
        error={state.error}
        emptyText={texts?.none}
        totalCount={state.meta?.total}
        hasMore={hasFurtherPage(state)}
        onRefresh={reload}
        onRenew={renew}
        onLoadMore={pages.loadMore}
        onAdd={add}
        canAdd={Form !== undefined && (mayAdd || refusedAdd !== undefined)}
        addText={texts?.add}
        topActions={<ListTop list={list} pages={pages} openers={openers} />}
        floating={<FloatingActions list={list} openers={openers} />}
        table={
          table && ((search) => <TableRows {...search} {...{ list, table, state, actions }} />)
        }
        tabletDetail={pane || undefined}
        selectedItemId={state.selected && idOf(state.selected)}
        onSelectItem={(row) => pages.select(rowRecord(row))}
      />
      {View && view && (
        <SheetOnDemand>
          <View
            initialData={view.record}
            isOpen={view.isOpen}
            isTabletPane={false}
            onClose={closeView}
            refreshKey={state.refreshKey}
            {...viewActions(actions, viewStays ? undefined : closeView)}
          />
        </SheetOnDemand>
      )}
      {Form && form && (
        <SheetOnDemand>
          <Form
            initialData={form.record}
            isOpen={form.isOpen}
            onClose={() => setForm(closed)}
            onSaved={showSaved}
            {...form.properties}
          />
        </SheetOnDemand>
      )}
      {dialog?.dialog && (
        <SheetOnDemand>
          <dialog.dialog
            isOpen={dialog.isOpen}
            // By then it may have opened the next one.
            onClose={() => setDialog((shown) => (shown === dialog ? closed(shown) : shown))}
            record={dialog.record}
            list={openers}
            {...dialog.properties}
          />
        </SheetOnDemand>
      )}
    </>
  );
}

/** A row's actions as a view of the same record offers them. */
function viewActions<R extends object>(actions: RowActions<R>, before: () => void = () => {}) {
  const { onEdit, onDelete, canEdit, canDelete, customActions = [] } = actions;
  // A view knows only its record, so the row made from it has a blank title; an action that needs
  // more must take it from raw.
  const rowOf = (record: R) => ({ id: idOf(record) ?? '', title: '', raw: record });
  // An action that the list lacks stays undefined and does not become a handler that does nothing.
  const passOn = (act: RowActions<R>['onEdit']) =>
    act &&
    ((record: R) => {
      // Runs first, so that the view is already told to close when the action opens something
      // else.
      before();
      act(rowOf(record));
    });
  return {
    onEdit: passOn(onEdit),
    onDelete: passOn(onDelete),
    // Without a check of its own, the list allows the action for every record.
    canEdit: (record: R) => canEdit?.(rowOf(record)) ?? true,
    canDelete: (record: R) => canDelete?.(rowOf(record)) ?? true,
    customActions: customActions.map((action) => ({
      ...action,
      // Takes a finished row, not a record as the handlers above do, and hands it on unchanged.
      handler(row: Parameters<typeof action.handler>[0]) {
        before();
        action.handler(row);
      },
    })),
  };
}

function idOf(record: object): RecordId | undefined {
  // A null id comes out as undefined, so callers have one kind of absence to deal with.
  return (record as { id?: RecordId | null }).id ?? undefined;
}
