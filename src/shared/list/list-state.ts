import type { PaginationMeta, QueryParams } from '@/core/api-types';
import type { JsonRecord } from '@/core/json';
import type { TransactionListItem } from './row';
import { pickSelectedAfterReload, type ReselectHint } from './saved-record';

/** The request of page 1. Further pages repeat it, whatever has been typed into a filter since. */
export interface ListQuery {
  path: string;
  params: QueryParams;
}

export interface ListState<R extends object = JsonRecord> {
  /** Number of the newest load of page 1. Answers to earlier ones are dropped. */
  load: number;
  query: ListQuery | undefined;
  isLoading: boolean;
  /** The newest load of page 1 brought neither an answer nor a stored copy. */
  hasFailed: boolean;
  rows: readonly TransactionListItem<R>[];
  meta: PaginationMeta | undefined;
  /** The record beside the list. */
  selected: R | null;
  /** Rises when the record beside the list may have changed and must be read again. */
  refreshKey: number;
  hint: ReselectHint<R> | null;
}

export type ListEvent<R extends object = JsonRecord> =
  | {
      type: 'started';
      load: number;
      query: ListQuery;
      /** The rows on screen do not belong to what is being loaded. */
      isOtherList?: boolean;
      hint?: ReselectHint<R>;
    }
  | {
      type: 'answered';
      load: number;
      page: number;
      rows: readonly TransactionListItem<R>[];
      meta?: PaginationMeta;
    }
  | { type: 'failed'; load: number }
  | { type: 'selected'; record: R };

export function emptyList<R extends object>(): ListState<R> {
  return {
    load: 0,
    query: undefined,
    isLoading: true,
    hasFailed: false,
    rows: [],
    meta: undefined,
    selected: null,
    refreshKey: 0,
    hint: null,
  };
}

export function hasFurtherPage({ meta }: Pick<ListState<never>, 'meta'>): boolean {
  return meta !== undefined && meta.page < meta.last_page;
}

export function listAfter<R extends object>(
  state: ListState<R>,
  event: ListEvent<R>,
): ListState<R> {
  // Whoever has gone on to another record is not taken back to the saved one.
  if (event.type === 'selected') return { ...state, selected: event.record, hint: null };
  if (event.type === 'started') {
    const { load, query, isOtherList = false } = event;
    const { hint = isOtherList ? null : state.hint } = event;
    const kept = isOtherList ? { rows: [], meta: undefined, selected: null } : {};
    return { ...state, ...kept, load, query, hint, isLoading: true, hasFailed: false };
  }
  if (event.load !== state.load) return state;
  if (event.type === 'failed') {
    const { load, refreshKey } = state;
    return { ...emptyList(), load, refreshKey, isLoading: false, hasFailed: true };
  }
  return event.page === 1 ? replaced(state, event) : appended(state, event);
}

type Answer<R extends object> = Extract<ListEvent<R>, { type: 'answered' }>;

function replaced<R extends object>(state: ListState<R>, { rows, meta }: Answer<R>): ListState<R> {
  return {
    ...state,
    isLoading: false,
    rows,
    meta: meta ?? onlyPage(1, rows.length),
    // The one place where the list itself moves the selection. A saved record that page 1 does not
    // hold stays beside the list until the next load or tap.
    selected: pickSelectedAfterReload(rows, state.selected, state.hint),
    refreshKey: state.refreshKey + 1,
    hint: null,
  };
}

function appended<R extends object>(state: ListState<R>, answer: Answer<R>): ListState<R> {
  if (answer.page !== (state.meta?.page ?? 0) + 1) return state;
  // A record added meanwhile pushes the last row of a page onto the next one.
  const shown = new Set(state.rows.map((row) => String(row.id)));
  const rows = [...state.rows, ...answer.rows.filter((row) => !shown.has(String(row.id)))];
  return { ...state, rows, meta: answer.meta ?? onlyPage(answer.page, rows.length) };
}

/** An answer that does not count its pages holds all there is. */
function onlyPage(page: number, total: number): PaginationMeta {
  const perPage = 25;
  return { total, page, per_page: perPage, last_page: page, offset: (page - 1) * perPage };
}
