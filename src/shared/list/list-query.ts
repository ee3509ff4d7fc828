import { listRows } from '@/core/answers';
import { apiClient } from '@/core/api-client';
import type { PaginationMeta, QueryParams, ReadOptions } from '@/core/api-types';
import type { RecordId } from '@/core/record-id';
import { readAtEither } from './either-path';
import type { ListDescription, ListFilterValues, ListTab } from './list-description';
import type { ListPage, ListQuery } from './list-state';
import type { TransactionListItem } from './row';

/** The request for page 1 of a tab with these filters. */
export function queryOf<R extends object>(
  list: Pick<ListDescription<R>, 'path' | 'params' | 'tabs'>,
  tab: string,
  filters: ListFilterValues,
): ListQuery {
  const { path, params }: Partial<ListTab> = list.tabs?.find(({ value }) => value === tab) ?? {};
  const filled = Object.entries(filters).map(([name, value]) => [name, value.trim()]);
  return {
    path: path ?? list.path,
    params: { ...list.params, ...params, ...Object.fromEntries(filled) },
  };
}

/** The tab that must be open for a saved record to be found. */
export function tabAfterSave(
  tabs: readonly ListTab[] | undefined,
  tab: string,
  isCreate: boolean,
): string {
  const showingNew = tabs?.filter((each) => each.showsNew) ?? [];
  if (!isCreate || showingNew.some(({ value }) => value === tab)) return tab;
  return showingNew[0]?.value ?? tab;
}

export interface ReadPage<R extends object> {
  rows: TransactionListItem<R>[];
  meta: PaginationMeta | undefined;
}

/** Reads one page of a list. Without a page to ask for, the list comes as the path sends it. */
export async function readPage<R extends object>(
  list: ListDescription<R>,
  { path, params }: ListQuery,
  asked: ListPage | undefined,
  options: ReadOptions,
): Promise<ReadPage<R>> {
  const { pageSizeParam, otherPath } = list;
  const paging: QueryParams = asked
    ? { page: asked.page, [pageSizeParam ?? 'per_page']: asked.size }
    : {};
  const answer = await readAtEither([path, otherPath], (each) =>
    apiClient.get(each, { ...params, ...paging }, options),
  );
  return {
    rows: rowsOf(answer, list, asked ? (asked.page - 1) * asked.size : 0),
    meta: (answer as { meta?: PaginationMeta } | null)?.meta,
  };
}

/** The rows of an answer, numbered on from those that stand before them. */
export function rowsOf<R extends object>(
  answer: unknown,
  { records: recordsOf = listRows<R>, row }: Pick<ListDescription<R>, 'records' | 'row'>,
  rowsBefore: number,
): TransactionListItem<R>[] {
  const records = recordsOf(answer);
  return records.map((record, index) => {
    const id = (record as { id?: RecordId | null }).id ?? '';
    // A title that falls back on the id must not read "#undefined".
    const told = id === '' ? { ...record, id } : record;
    return { ...row(told, rowsBefore + index + 1, records), id, raw: record };
  });
}
