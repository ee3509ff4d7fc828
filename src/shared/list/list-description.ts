import type { ComponentType } from 'react';
import type { QueryParams } from '@/core/api-types';
import type { JsonRecord } from '@/core/json';
import type { PermissionAction } from '@/core/rights';
import type { TextQuestion } from '../feedback';
import type { ReportColumn } from '../report/table/grid-rows';
import type { ListFilters } from './filters/list-filters';
import type { TransactionListAction, TransactionListItem } from './row';

/**
 * All that one list knows and `ListScreen` does not. What is left out is not offered: without a
 * form nothing is added or edited, without `canDelete` nothing is deleted. Write it as a constant: a
 * list is read anew when its description changes.
 */
export interface ListDescription<R extends object = JsonRecord> {
  title: string;
  /** What the window is called by, where the title alone says too little. */
  windowTitle?: string;
  /** Names the stored view mode; lists that share it share their mode. */
  moduleCode: string;
  searchPlaceholder?: string;
  /** As in the middle of a sentence, "sales quotation": questions and results are made from it. */
  noun: string;
  texts?: Partial<ListTexts<R>>;
  /** Milliseconds for which a result is shown. */
  noticeDuration?: number;

  path: string;
  /** Asked where the first path refuses, for lists and deletions. */
  otherPath?: string;
  /** Where records are deleted, if elsewhere than they are listed. */
  removePath?: string;
  params?: QueryParams;
  /** What the path calls its page size; null for a list that comes whole. */
  pageSizeParam?: 'per_page' | 'limit' | null;
  /** Who searches. Left out, it is done here, in what the rows show and on all pages. */
  search?: 'service';
  /** The first one is open at the start. */
  tabs?: readonly ListTab[];
  /** Their values go along under their own names, empty ones left out. */
  filters?: ListFilters;
  /** Reads the records out of an answer that is no plain list. */
  records?(answer: unknown): readonly R[];
  /**
   * `number` counts the rows from 1 over all pages. `records` came in the same answer: a row may
   * name another one.
   */
  row(record: R, number: number, records: readonly R[]): ListRow;
  /**
   * Offered in place of the cards where no record stands beside them, for a list that the service
   * searches.
   */
  table?: ListTable<R>;

  /** The key whose rights decide: `write` adds, `modify` edits, `remove` deletes. */
  permission?: string;
  /** What "Add" says to a user without the right; left out, the button is not there. */
  refusedAdd?: Refusal;
  canEdit?(record: R, tab: string): Permit;
  canDelete?(record: R, tab: string): Permit;

  form?: ComponentType<ListFormProps<R>>;
  view?: ComponentType<ListViewProps<R>>;
  /**
   * No: the rows keep the whole width, and the view opens over them in a wide window too. There it
   * stays open beneath whatever its actions open.
   */
  viewBeside?: boolean;
  /** The view over the rows stays open beneath the list's own actions, too: only edit and delete close it. */
  viewStays?: boolean;
  voucher?: ListVoucher<R>;
  actions?: readonly ListAction<R>[];
  /** Buttons above the rows. */
  topActions?: readonly ListTopAction<R>[];
  /** What follows when the service refuses to delete a record. */
  removeRefusal?: RefusedRequest<R>;
}

/** A list row without what every row has: its record and that record's id. */
export type ListRow = Omit<TransactionListItem, 'id' | 'raw'>;

export interface ListTable<R extends object> {
  /** As for a report: it names the table and its file. */
  id: string;
  title: string;
  columns: readonly ReportColumn[];
  /** The cells by the keys of the columns; an empty one shows "-". */
  cells(record: R): Readonly<Record<string, unknown>>;
}

export interface ListTab {
  value: string;
  label: string;
  /** Laid over the list's own parameters. */
  params?: QueryParams;
  path?: string;
  /** A new record shows here. After one was added elsewhere, the first such tab opens. */
  showsNew?: boolean;
}

/** No leaves the action out; a refusal offers it and says why it cannot be done. */
export type Permit = boolean | Refusal;

export interface Refusal {
  title: string;
  message: string;
}

export interface ListTexts<R extends object> {
  /** In place of "No records found". */
  none?: string;
  /** What the add button is called. */
  add?: string;
  /** In place of "Edit Details" and "View / Edit Details". */
  edit?: string;
  deleteQuestion: (record: R) => string;
  deleted: string;
  deleteFailed: string;
  /** Given what the PDF is called. */
  downloaded: (title: string) => string;
  /** Given "print", "download" or "share". */
  pdfFailed: (action: string) => string;
  /** These begin the diagnostic lines of failures; `log` is given "delete", "print" and the like. */
  loadFailed: string;
  log: (action: string) => string;
}

export interface ListVoucher<R extends object> {
  code: string | ((record: R) => string);
  /** The fields of its number, the first filled one counts; `trans_number` when left out. */
  number?: readonly string[];
  /** Stands before the id of a document without a number: "Sales Quotation". */
  title: string;
  /** In "Preparing invoice for print..."; "document" when left out. */
  noun?: string;
}

export type ListFilterValues = Readonly<Record<string, string>>;

/** What an action may do with the list that it belongs to. */
export interface ListControls<R extends object> {
  /** Opens the form: empty, on a record, or on a prepared one without an id. */
  openForm(record?: R, properties?: object): void;
  /** Takes the place of the dialog that is open. */
  openDialog(dialog: ComponentType<ListDialogProps<R>>, record?: R, properties?: object): void;
  /** Leads to another screen. */
  goTo(path: string): void;
  /** To be called after every change: the list and the record beside it are read again. */
  reload(): void;
  /** The same after a save that is not the form's: the record is selected, where it shows. */
  showSaved(record?: R, isCreate?: boolean): void;
}

interface Offered {
  icon: string;
  right?: PermissionAction;
  /** The key whose right decides, where it is another than the list's. */
  permission?: string;
}

interface Effect<R extends object> {
  /** Asks, sends, and tells the result. */
  question?: RecordQuestion<R>;
  dialog?: ComponentType<ListDialogProps<R>>;
  run?(record: R, list: ListControls<R>): void;
}

export interface ListAction<R extends object> extends Offered, Effect<R> {
  text: string | ((record: R) => string);
  /** Left out, the action is offered on every tab. */
  tabs?: readonly string[];
  when?(record: R): boolean;
  /** Also stands as a button on the rows it is offered for, and before "Edit" in their menu. */
  onRow?: boolean;
}

export interface ListTopAction<R extends object> extends Partial<Offered> {
  text: string;
  /** Where it says more than the text. */
  title?: string;
  /** Stands beside Add instead, as a picture alone. */
  floats?: boolean;
  /** A Corvel task that must be switched on for the user. */
  corvelTask?: string;
  dialog?: ComponentType<ListDialogProps<R>>;
  run?(list: ListControls<R>): void;
}

export interface ListDialogProps<R extends object> {
  isOpen: boolean;
  onClose: () => void;
  record: R | undefined;
  list: ListControls<R>;
}

/** A refusal is told in a passing notice, unless something else is said here. */
export interface RefusedRequest<R extends object> {
  /**
   * Looked for before the question is asked: the row may be older. A text says why the request cannot be
   * made any more.
   */
  obstacle?(record: R): Promise<string | undefined>;
  /** Heads an alert that holds the service's reason. */
  refusedTitle?: string;
  /** Another question that the refusal leads to; none where it is to be told as usual. */
  refusedQuestion?(refusal: unknown, record: R): RecordQuestion<R> | undefined;
}

export interface RecordQuestion<R extends object> extends RefusedRequest<R> {
  title: string;
  message: (record: R) => string;
  action: string;
  /** "Cancel" when left out. */
  cancel?: string;
  danger?: boolean;
  /** The user types a text, which the request gets. */
  prompt?(record: R): Pick<TextQuestion, 'value' | 'placeholder' | 'type'>;
  /** Covers the window while the request is under way. */
  progress?: string;
  request: (record: R, text: string) => Promise<unknown>;
  /** A function where the service's own words come first. */
  done: string | ((answer: unknown, record: R) => string);
  /** Heads an alert with the result, for what must be read before going on. */
  doneTitle?: string;
  failed: string;
  /** Begins the diagnostic line of a failure. */
  log: string;
  /** The request changes nothing that the list shows: its rows stay as they are. */
  keepsList?: boolean;
}

export interface ListFormProps<R extends object> {
  isOpen: boolean;
  onClose: () => void;
  initialData: R | undefined;
  onSaved: (record?: R, isCreate?: boolean) => void;
}

/** What a view gets, over the list and beside it. */
export interface ListViewProps<R extends object> {
  isOpen: boolean;
  onClose: (() => void) | undefined;
  isTabletPane: boolean;
  refreshKey: number;
  initialData: R | undefined;
  onEdit: ((record: R) => void) | undefined;
  onDelete: ((record: R) => void) | undefined;
  canEdit: (record: R) => boolean;
  canDelete: (record: R) => boolean;
  customActions: TransactionListAction<R>[];
}
