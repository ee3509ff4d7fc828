import { useCallback, useEffect, useMemo, useReducer, useRef, useState } from 'react';
import { apiClient } from '@/core/api-client';
import type { ListDescription, ListFilterValues } from './list-description';
import { metaOf, pageSize, queryOf, rowsOf, tabAfterSave } from './list-query';
import { emptyList, hasFurtherPage, type ListState, listAfter } from './list-state';
import { textsOf } from './list-texts';
import { type ReselectHint, savedVoucherId } from './saved-record';

export interface ListPages<R extends object> {
  state: ListState<R>;
  tab: string;
  filters: ListFilterValues;
  keepFilters(values: ListFilterValues): void;
  openTab(tab: string): void;
  /** Reads page 1 again, with the filters kept or with these. */
  reload(filters?: ListFilterValues): Promise<void>;
  loadMore(): Promise<void>;
  select(record: R): void;
  /** Reads the list again and selects the saved record, on the tab where it shows. */
  showSaved(record?: R, isCreate?: boolean): void;
}

/** The rows of a described list, and the record selected among them. */
export function useListPages<R extends object>(list: ListDescription<R>): ListPages<R> {
  const [state, dispatch] = useReducer(listAfter<R>, undefined, emptyList<R>);
  const [tab, setTab] = useState(list.tabs?.[0]?.value ?? '');
  const [filters, setFilters] = useState<ListFilterValues>({});
  const loads = useRef(0);
  const latest = useRef({ state, tab, filters });
  latest.current = { state, tab, filters };

  const readPage = useCallback(
    async (load: number, page: number, { path, params }: ReturnType<typeof queryOf>) => {
      const { pageSizeParam = 'per_page' } = list;
      const paging = pageSizeParam && { page, [pageSizeParam]: pageSize };
      // An old copy may stand in for the newest rows. Further ones are asked for again instead, since
      // a copy does not tell how many follow.
      const options = page === 1 ? { needsAnswer: true } : { strict: true };
      const answer = await apiClient.get(path, { ...params, ...paging }, options);
      const rowsBefore = page === 1 ? 0 : latest.current.state.rows.length;
      const rows = rowsOf(answer, list.row, rowsBefore);
      dispatch({ type: 'answered', load, page, rows, meta: metaOf(answer) });
    },
    [list],
  );

  const loadFirst = useCallback(
    async (to: { tab: string; filters: ListFilterValues; hint?: ReselectHint<R> }) => {
      loads.current += 1;
      const load = loads.current;
      const query = queryOf(list, to.tab, to.filters);
      const isOtherList = to.tab !== latest.current.tab;
      dispatch({ type: 'started', load, query, isOtherList, hint: to.hint });
      setTab(to.tab);
      setFilters(to.filters);
      try {
        await readPage(load, 1, query);
      } catch (error) {
        console.warn(textsOf(list).loadFailed, error);
        dispatch({ type: 'failed', load });
      }
    },
    [list, readPage],
  );

  useEffect(() => {
    void loadFirst(latest.current);
  }, [loadFirst]);

  return useMemo(
    () => ({
      state,
      tab,
      filters,
      keepFilters: setFilters,
      openTab: (next) => void loadFirst({ tab: next, filters: latest.current.filters }),
      reload: (next = latest.current.filters) =>
        loadFirst({ tab: latest.current.tab, filters: next }),
      async loadMore() {
        const { load, query, meta, isLoading } = latest.current.state;
        if (!query || !meta || isLoading || !hasFurtherPage({ meta })) return;
        await readPage(load, meta.page + 1, query);
      },
      select: (record) => dispatch({ type: 'selected', record }),
      showSaved(record, isCreate = false) {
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
    [state, tab, filters, list, loadFirst, readPage],
  );
}
