import type { PaginationMeta, QueryParams } from '@/core/api-types';
import type { JsonRecord } from '@/core/json';
import type { TransactionListItem } from './row';
import { pickSelectedAfterReload, type ReselectHint } from './saved-record';

/**
 * The request of page 1. Further pages repeat it, whatever has been typed into a filter since, and so does a reading
 * that nobody has asked for. Any other one is another request.
 */
export interface ListQuery {
  path: string;
  params: QueryParams;
}

/** A page by its number and its length. */
export interface ListPage {
  page: number;
  size: number;
}

/** As long as a screen shows at once, and as long as the service sends. */
export const pageSize = 25;
export const longPage = 250;

export interface ListState<R extends object = JsonRecord> {
  /** Number of the newest load of page 1. Answers to earlier ones are dropped. */
  load: number;
  query: ListQuery | undefined;
  isLoading: boolean;
  /** Why the newest load of page 1 brought neither an answer nor a stored copy. */
  error: Error | null;
  rows: readonly TransactionListItem<R>[];
  /** What has brought them. */
  broughtBy: ListQuery | undefined;
  /** Of the newest page. */
  meta: PaginationMeta | undefined;
  /** The record beside the list. */
  selected: R | null;
  /** It stays there whatever the rows are: the user has not asked for them. */
  staysSelected: boolean;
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
      hint?: ReselectHint<R> | undefined;
      /** Nobody has asked for it: "Delete" must not come to mean another record. */
      isUnasked?: boolean | undefined;
    }
  | {
      type: 'answered';
      load: number;
      asked: ListPage;
      /** Of the page that a further one follows. Asked for twice, it is appended once. */
      after?: PaginationMeta;
      rows: readonly TransactionListItem<R>[];
      meta?: PaginationMeta;
    }
  | { type: 'failed'; load: number; error: Error }
  | { type: 'selected'; record: R };

export function emptyList<R extends object>(): ListState<R> {
  return {
    load: 0,
    query: undefined,
    isLoading: true,
    error: null,
    rows: [],
    broughtBy: undefined,
    meta: undefined,
    selected: null,
    staysSelected: false,
    refreshKey: 0,
    hint: null,
  };
}

export function hasFurtherPage({ meta }: Pick<ListState<never>, 'meta'>): boolean {
  return meta !== undefined && meta.page < meta.last_page;
}

/** The page to read next. A search reads on in long ones, of which the first may hold known rows. */
export function nextPage({ page, per_page: size }: PaginationMeta, isSearching = false): ListPage {
  if (!isSearching || size === longPage) return { page: page + 1, size };
  return { page: Math.floor((page * size) / longPage) + 1, size: longPage };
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
    const staysSelected = event.isUnasked || (state.error !== null && state.staysSelected);
    const reading = { load, query, hint, staysSelected, isLoading: true, error: null };
    return { ...state, ...kept, ...reading };
  }
  if (event.load !== state.load) return state;
  if (event.type === 'failed') {
    // What was saved is still to be found, and a view over the list read again, or it would show what was there.
    const { load, hint, staysSelected, query, broughtBy } = state;
    const selected = staysSelected ? state.selected : null;
    const kept = { load, hint, staysSelected, selected, refreshKey: state.refreshKey + 1 };
    const shown = query === broughtBy ? state : emptyList<R>();
    return { ...shown, ...kept, isLoading: false, error: event.error };
  }
  return event.after ? appended(state, event) : replaced(state, event);
}

type Answer<R extends object> = Extract<ListEvent<R>, { type: 'answered' }>;

function replaced<R extends object>(state: ListState<R>, answer: Answer<R>): ListState<R> {
  const { rows } = answer;
  const { selected, hint, staysSelected } = state;
  return {
    ...state,
    isLoading: false,
    rows,
    broughtBy: state.query,
    meta: metaOf(answer, rows.length),
    // A saved record that page 1 does not hold stays beside the list until the next load or tap.
    selected: pickSelectedAfterReload(rows, selected, hint) ?? (staysSelected ? selected : null),
    refreshKey: state.refreshKey + 1,
    hint: null,
  };
}

function appended<R extends object>(state: ListState<R>, answer: Answer<R>): ListState<R> {
  if (answer.after !== state.meta) return state;
  // A record added meanwhile pushes the last row of a page onto the next one.
  const shown = new Set(state.rows.map((row) => String(row.id)));
  const rows = [
    ...state.rows,
    ...answer.rows.filter(({ id }) => id === '' || !shown.has(String(id))),
  ];
  return { ...state, rows, meta: metaOf(answer, rows.length) };
}

/** An answer that does not count its pages, or brings no rows, ends the list. */
function metaOf<R extends object>({ asked, rows, meta }: Answer<R>, known: number): PaginationMeta {
  const { page, size } = asked;
  const counted = rows.length > 0 && meta ? meta : { total: known, last_page: page };
  return { ...counted, page, per_page: size, offset: (page - 1) * size };
}
