import type { ComponentType } from 'react';
import type { QueryParams } from '@/core/api-types';
import type { JsonRecord } from '@/core/json';
import type { RecordId } from '@/core/record-id';
import type { PermissionAction } from '@/core/rights';
import type { TransactionListAction, TransactionListItem } from './row';

/**
 * All that one list knows and `ListScreen` does not. What is left out is not offered: without a
 * form nothing is added or edited, without `canDelete` nothing is deleted. Write it as a constant: a
 * list is read anew when its description changes.
 */
export interface ListDescription<R extends object = JsonRecord> {
  title: string;
  /** Names the stored view mode; lists that share it share their mode. */
  moduleCode: string;
  searchPlaceholder?: string;
  /** As in the middle of a sentence, "sales quotation": questions and results are made from it. */
  noun: string;
  texts?: Partial<ListTexts<R>>;
  /** Milliseconds for which a result is shown. */
  noticeDuration?: number;

  path: string;
  params?: QueryParams;
  /** What the path calls its page size; null for a list that comes whole. */
  pageSizeParam?: 'per_page' | 'limit' | null;
  /** The first one is open at the start. */
  tabs?: readonly ListTab[];
  /** Drawn above the rows. Its values go along under their own names, empty ones left out. */
  filters?: ComponentType<ListFilterProps>;
  /** `number` counts the rows from 1 over all pages. */
  row(record: R, number: number): ListRow;

  /** The key whose rights decide: `write` adds, `modify` edits, `remove` deletes. */
  permission?: string;
  canEdit?(record: R, tab: string): Permit;
  canDelete?(record: R, tab: string): Permit;

  form?: RecordSheet;
  view?: RecordSheet;
  voucher?: ListVoucher<R>;
  actions?: readonly ListAction<R>[];
  /** Buttons above the rows. */
  topActions?: readonly ListTopAction<R>[];
  /** Takes the place of question, request and result where deleting needs more than that. */
  remove?(record: R, list: ListControls<R>): void;
}

/** A list row without what every row has: its record and that record's id. */
export type ListRow = Omit<TransactionListItem, 'id' | 'raw'>;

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
  deleteQuestion: (record: R) => string;
  deleted: string;
  deleteFailed: string;
  downloaded: string;
  /** Given "print", "download" or "share". */
  pdfFailed: (action: string) => string;
  /** These begin the diagnostic lines of failures; `log` is given "delete", "print" and the like. */
  loadFailed: string;
  log: (action: string) => string;
}

export interface ListVoucher<R extends object> {
  code: string | ((record: R) => string);
  /** Stands before the id of a document without a number: "Sales Quotation". */
  title: string;
  /** In "Preparing invoice for print..."; "document" when left out. */
  noun?: string;
}

export type ListFilterValues = Readonly<Record<string, string>>;

export interface ListFilterProps {
  values: ListFilterValues;
  /** Keeps what is being typed; it counts from the next load on. */
  change(values: ListFilterValues): void;
  /** Loads the list with these values, or with those kept. */
  apply(values?: ListFilterValues): void;
}

/** What an action may do with the list that it belongs to. */
export interface ListControls<R extends object> {
  /** Opens the form: empty, on a record, or on a prepared one without an id. */
  openForm(record?: R, properties?: object): void;
  /** To be called after every change: the list and the record beside it are read again. */
  reload(): void;
}

interface Offered {
  icon: string;
  right?: PermissionAction;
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
}

export interface ListTopAction<R extends object> extends Partial<Offered> {
  text: string;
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

export interface RecordQuestion<R extends object> {
  title: string;
  message: (record: R) => string;
  action: string;
  danger?: boolean;
  request: (record: R) => Promise<unknown>;
  /** A function where the service's own words come first. */
  done: string | ((answer: unknown) => string);
  failed: string;
  /** Begins the diagnostic line of a failure. */
  log: string;
}

/** A form or a view, and the property in which it takes the id of its record, if it has one. */
export interface RecordSheet {
  component: ComponentType<object>;
  idProperty?: string | undefined;
}

type WithId<Id extends string> = { [key in Id]: RecordId | undefined };

export interface ListFormProps<R extends object> {
  isOpen: boolean;
  onClose: () => void;
  initialData: R | undefined;
  onSaved: (record?: R, isCreate?: boolean) => void;
}

/** The form of a list: `formOf(SalesQuotationForm, 'quotationId')`. */
export function formOf<R extends object, Id extends string = never>(
  component: ComponentType<ListFormProps<R> & WithId<Id>>,
  idProperty?: Id,
): RecordSheet {
  return { component: component as ComponentType<object>, idProperty };
}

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

/** The view of a list's records, over the list and beside it. */
export function viewOf<R extends object, Id extends string>(
  component: ComponentType<ListViewProps<R> & WithId<Id>>,
  idProperty: Id,
): RecordSheet {
  return { component: component as ComponentType<object>, idProperty };
}
