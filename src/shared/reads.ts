import { type UseQueryResult, useInfiniteQuery, useQueries, useQuery } from '@tanstack/react-query';
import { useEffect, useId, useMemo } from 'react';
import { apiClient } from '@/core/api-client';
import type { QueryParams, ReadOptions } from '@/core/api-types';
import { readCatalogue } from '@/core/catalogue';
import { recordOf } from '@/core/json';
import { isMaster, mastersReadNow } from './masters-hold';
import { plainPath, type ReadKey, remembered } from './remembered';

function readKey(path: string | undefined, params: QueryParams): ReadKey {
  return {
    user: apiClient.users,
    firm: apiClient.getFirmId(),
    year: apiClient.openYear,
    path: path && plainPath(path),
    params,
  };
}

function useReadKey(
  path: string | undefined,
  params: QueryParams,
  { strict, headers }: ReadOptions = {},
): ReadKey {
  const reader = useId();
  return { ...readKey(path, params), ...(strict && { reader }), ...(headers && { headers }) };
}

const afresh = { gcTime: 0, staleTime: Number.POSITIVE_INFINITY };

export interface RecordRead<T> {
  data: T | undefined;
  /** No answer yet; a later reading behind the shown data does not count. */
  isLoading: boolean;
  /** Also during a later reading. */
  isReading: boolean;
  /** A record read for showing does not fail: the last stored copy or an empty list stands in. */
  error: Error | null;
  again: () => void;
}

/**
 * A record or a list by its path; without a path nothing is read. A strict read starts afresh each
 * time and is not repeated behind the user's back, so that it cannot overwrite a form being filled.
 */
export function useRecord<T = unknown>(
  path: string | undefined,
  params: QueryParams = {},
  options: Pick<ReadOptions, 'strict' | 'headers'> = {},
): RecordRead<T> {
  const { data, isLoading, isFetching, error, refetch } = useQuery({
    queryKey: ['record', useReadKey(path, params, options)],
    // An answer without a body is an answer; the query would take undefined for a failure.
    queryFn: async () => (await apiClient.get<T>(path ?? '', params, options)) ?? null,
    enabled: path !== undefined,
    ...(options.strict && afresh),
  });
  return {
    data: data ?? undefined,
    isLoading,
    isReading: isFetching,
    error,
    again: () => void refetch(),
  };
}

/** Writes a diagnostic line for each failure of a read. */
export function useFailureLog(text: string, error: Error | null): void {
  useEffect(() => {
    if (error) console.warn(text, error);
  }, [text, error]);
}

const noRows: never[] = [];

/** In which a list does not age for a form that has just waited for it. */
const moment = 5000;

/**
 * A whole list, all its pages, for the choices of a field. No stored copy stands in for it: that holds
 * the first page alone, and whoever misses a record there creates it a second time. A failure leaves
 * the rows that were read before, else none. While a form is opening (`isOpening`), a list that is
 * remembered is not read anew: what the form waits for would queue behind all its pages.
 */
export function useCatalogue<Row = unknown>(
  path: string | undefined,
  params: QueryParams = {},
  { isOpening }: { isOpening?: boolean } = {},
): RecordRead<Row[]> {
  const query = useQuery({
    ...catalogueQuery<Row>(path, params),
    enabled: ({ state }) => path !== undefined && !(isOpening && state.data),
    staleTime: isOpening === undefined ? 0 : moment,
  });
  return catalogueRead(query);
}

export interface Catalogue<Row> {
  path: string;
  /** For a path whose answer is no plain list; raises when it cannot be read. */
  read?: ((path: string) => Promise<Row[]>) | undefined;
}

/** Several such lists. The answer stays the same object until one of them changes. */
export function useCatalogues<Row = unknown>(
  lists: readonly Catalogue<Row>[],
): RecordRead<Row[]>[] {
  return useQueries({
    queries: lists.map(({ path, read }) => catalogueQuery<Row>(path, {}, read)),
    combine: catalogueReads,
  });
}

/** As it was read, and whether it still holds. */
interface WholeList<Row> {
  rows: Row[];
  holds: () => boolean;
}

function catalogueQuery<Row>(
  path: string | undefined,
  params: QueryParams,
  read?: Catalogue<Row>['read'],
) {
  return {
    queryKey: ['catalogue', readKey(path, params), read !== undefined],
    queryFn: async ({ queryKey }: { queryKey: readonly unknown[] }): Promise<WholeList<Row>> => {
      const holds = mastersReadNow();
      if (read) return { rows: await read(path ?? ''), holds };
      // A large firm has a hundred pages of products: those of a moment ago serve the next form as well.
      const before = remembered.find<WholeList<Row>>({ queryKey })?.state.data;
      const known = isMaster(path ?? '') && before?.holds() ? before : undefined;
      const options = { strict: true, known: known?.rows };
      const rows = await readCatalogue<Row>(path ?? '', params, options);
      return known?.rows === rows ? known : { rows, holds };
    },
    select: rowsOf<Row>,
    enabled: path !== undefined,
  };
}

// Known by name, so that it runs for another answer alone.
function rowsOf<Row>({ rows }: WholeList<Row>): Row[] {
  return rows;
}

function catalogueRead<Row>({
  data,
  isLoading,
  isFetching,
  error,
  refetch,
}: UseQueryResult<Row[]>): RecordRead<Row[]> {
  return {
    data: data ?? (error ? noRows : undefined),
    isLoading,
    isReading: isFetching,
    error,
    again: () => void refetch(),
  };
}

// Known by name, so that it runs for another answer alone.
function catalogueReads<Row>(results: UseQueryResult<Row[]>[]): RecordRead<Row[]>[] {
  return results.map(catalogueRead);
}

/**
 * What a lookup of `core` answers, filed under the user and the firm that asked. The name begins
 * with the path that the lookup reads, as `invalidate` knows it.
 */
export function useLookup<T>(name: string, load: () => Promise<T>, enabled = true): T | undefined {
  return useLookupRead(name, load, enabled).data;
}

/** The same, for whoever asks how the reading went. What still holds is not read anew when it is shown again. */
export function useLookupRead<T>(
  name: string,
  load: () => Promise<T>,
  enabled = true,
  holds: (found: T) => boolean = () => false,
) {
  const queryKey = ['lookup', useReadKey(name, {})];
  return useQuery({
    queryKey,
    // Called without arguments: a lookup would take those of the query for its search text.
    queryFn: () => load(),
    enabled,
    staleTime: ({ state }) =>
      state.data !== undefined && holds(state.data) ? Number.POSITIVE_INFINITY : 0,
  });
}

/** For a form that waits for a lookup. Those never fail: what cannot be read has a stand-in. */
export function lookupRead(found: unknown) {
  return { isLoading: found === undefined, error: null, again() {} };
}

export interface RowsRead<Row> {
  rows: Row[];
  /** Of all pages, as the service counts them. */
  total: number;
  isLoading: boolean;
  error: Error | null;
  hasMore: boolean;
  isLoadingMore: boolean;
  /** Appends the next page, or raises; asking again meanwhile does nothing. */
  loadMore: () => Promise<void>;
  /** Reads all pages on screen anew. */
  again: () => Promise<void>;
}

/** A list by pages of 25, each appended to the ones before. */
export function useRows<Row = unknown>(
  path: string | undefined,
  params: QueryParams = {},
  { strict = false }: Pick<ReadOptions, 'strict'> = {},
): RowsRead<Row> {
  const asked = { ...params, page: 1, per_page: 25 };
  const query = useInfiniteQuery({
    queryKey: ['rows', useReadKey(path, asked, { strict })],
    queryFn: ({ pageParam }) =>
      apiClient.getPaginated<Row>(path ?? '', { ...asked, page: pageParam }, { strict }),
    initialPageParam: 1,
    getNextPageParam: ({ meta }) => (meta.page < meta.last_page ? meta.page + 1 : undefined),
    enabled: path !== undefined,
    ...(strict && afresh),
  });
  const pages = query.data?.pages;
  const rows = useMemo(() => withoutRepeats(pages?.flatMap((page) => page.data) ?? []), [pages]);
  return {
    rows,
    total: pages?.[0]?.meta.total ?? 0,
    isLoading: query.isLoading,
    error: query.error,
    hasMore: query.hasNextPage,
    isLoadingMore: query.isFetchingNextPage,
    loadMore: async () => {
      if (!query.hasNextPage) return;
      await query.fetchNextPage({ cancelRefetch: false, throwOnError: true });
    },
    again: async () => {
      await query.refetch();
    },
  };
}

/**
 * A record added meanwhile pushes the last row of a page onto the next one. Vouchers of each type count
 * their own ids.
 */
function withoutRepeats<Row>(rows: Row[]): Row[] {
  const seen = new Set<string>();
  return rows.filter((row) => {
    const { id, vou_name_s = '' } = recordOf(row);
    if (id === undefined || id === null) return true;
    const key = `${vou_name_s} ${id}`;
    if (seen.has(key)) return false;
    seen.add(key);
    return true;
  });
}
