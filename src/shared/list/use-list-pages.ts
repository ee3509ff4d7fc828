import { useCallback, useEffect, useMemo, useReducer, useRef, useState } from 'react';
import { savedVoucherId } from '@/core/saved-voucher';
import type { ListDescription, ListFilterValues } from './list-description';
import { queryOf, readPage, tabAfterSave } from './list-query';
import {
  emptyList,
  hasFurtherPage,
  type ListState,
  listAfter,
  longPage,
  nextPage,
  pageSize,
} from './list-state';
import { textsOf } from './list-texts';
import type { ReselectHint } from './saved-record';

/** Milliseconds that typing must rest before the service is asked to search. */
const typingPause = 300;

export interface ListPages<R extends object> {
  state: ListState<R>;
  tab: string;
  filters: ListFilterValues;
  keepFilters(values: ListFilterValues): void;
  openTab(tab: string): void;
  /** Has the service search, once the typing rests. */
  search(text: string): void;
  /** Reads page 1 again, with the filters kept or with these. */
  reload(filters?: ListFilterValues): Promise<void>;
  /** Reads all rows again that are there, unasked: the selected record stays. */
  renew(): Promise<void>;
  /** Appends the next page, a long one for a search that looks through all of them. */
  loadMore(isSearching?: boolean): Promise<void>;
  select(record: R): void;
  /** Reads the list again and selects the saved record, on the tab where it shows. */
  showSaved(record?: R, isCreate?: boolean): void;
}

interface LoadRequest<R extends object> {
  tab: string;
  filters: ListFilterValues;
  hint?: ReselectHint<R>;
  isUnasked?: boolean;
}

/** The rows of a described list, and the record selected among them. */
export function useListPages<R extends object>(list: ListDescription<R>): ListPages<R> {
  const [state, dispatch] = useReducer(listAfter<R>, undefined, emptyList<R>);
  const [tab, setTab] = useState(list.tabs?.[0]?.value ?? '');
  const [filters, setFilters] = useState<ListFilterValues>({});
  const loads = useRef(0);
  const latest = useRef({ state, tab, filters });
  latest.current = { state, tab, filters };
  const typed = useRef<{ text: string; rest?: ReturnType<typeof setTimeout> }>({ text: '' });

  const loadFirst = useCallback(
    async (to: LoadRequest<R>) => {
      const { hint, isUnasked } = to;
      // What is being typed is still to be searched for.
      if (!isUnasked) clearTimeout(typed.current.rest);
      loads.current += 1;
      const load = loads.current;
      const { text: search } = typed.current;
      const last = isUnasked ? latest.current.state : undefined;
      const query =
        last?.query ?? queryOf(list, to.tab, search ? { ...to.filters, search } : to.filters);
      const isOtherList = to.tab !== latest.current.tab;
      dispatch({ type: 'started', load, query, isOtherList, hint, isUnasked });
      setTab(to.tab);
      setFilters(to.filters);
      const { page = 1, per_page = pageSize } = last?.meta ?? {};
      const asked = { page: 1, size: Math.min(page * per_page, longPage) };
      const sent = list.pageSizeParam === null ? undefined : asked;
      try {
        // An old copy may stand in for the newest rows, but says nothing new of those that are there.
        const options = { needsAnswer: true, strict: isUnasked };
        const page = await readPage(list, query, sent, options);
        dispatch({ type: 'answered', load, asked, ...page });
      } catch (error) {
        console.warn(textsOf(list).loadFailed, error);
        dispatch({ type: 'failed', load, error: error as Error });
      }
    },
    [list],
  );

  useEffect(() => {
    void loadFirst(latest.current);
    return () => clearTimeout(typed.current.rest);
  }, [loadFirst]);

  const actions = useMemo(
    () => ({
      keepFilters: setFilters,
      openTab: (next: string) => void loadFirst({ tab: next, filters: latest.current.filters }),
      search(text: string) {
        clearTimeout(typed.current.rest);
        const rest = setTimeout(() => void loadFirst(latest.current), typingPause);
        typed.current = { text, rest };
      },
      reload: (next = latest.current.filters) =>
        loadFirst({ tab: latest.current.tab, filters: next }),
      async renew() {
        // What has been asked for and is not drawn yet brings the same news; "latest" would undo it.
        if (latest.current.state.load !== loads.current) return;
        await loadFirst({ ...latest.current, isUnasked: true });
      },
      async loadMore(isSearching?: boolean) {
        const { load, query, meta, isLoading } = latest.current.state;
        if (!query || !meta || isLoading || !hasFurtherPage({ meta })) return;
        const asked = nextPage(meta, isSearching);
        // A copy does not tell how many rows follow: better to be asked for again.
        const page = await readPage(list, query, asked, { strict: true });
        dispatch({ type: 'answered', load, asked, after: meta, ...page });
      },
      select: (record: R) => dispatch({ type: 'selected', record }),
      showSaved(record?: R, isCreate = false) {
        const { tab: current, state: shown, filters: kept } = latest.current;
        const hint: ReselectHint<R> = {
          id: savedVoucherId(record),
          isCreate,
          previousIds: new Set(shown.rows.map((row) => String(row.id))),
          fallbackRecord: record,
        };
        void loadFirst({ tab: tabAfterSave(list.tabs, current, isCreate), filters: kept, hint });
      },
    }),
    [list, loadFirst],
  );
  return { state, tab, filters, ...actions };
}
