import { listRows } from '@/core/answers';
import type { PaginationMeta } from '@/core/api-types';
import type { RecordId } from '@/core/record-id';
import type { ListDescription, ListFilterValues, ListTab } from './list-description';
import type { ListQuery } from './list-state';
import type { TransactionListItem } from './row';

export const pageSize = 25;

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

/** The rows of an answer, numbered on from those that stand before them. */
export function rowsOf<R extends object>(
  answer: unknown,
  toRow: ListDescription<R>['row'],
  rowsBefore: number,
): TransactionListItem<R>[] {
  return listRows<R>(answer).map((record, index) => ({
    ...toRow(record, rowsBefore + index + 1),
    id: (record as { id: RecordId }).id,
    raw: record,
  }));
}

export function metaOf(answer: unknown): PaginationMeta | undefined {
  return (answer as { meta?: PaginationMeta } | null)?.meta;
}
