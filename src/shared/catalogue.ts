import { apiClient } from '@/core/api-client';
import type { QueryParams, ReadOptions } from '@/core/api-types';

const pageSize = 250;

/**
 * Reads a whole list, for pickers that search on the spot: parties, products, ledgers. The first
 * request goes out as given; only when its answer names further pages is the list read anew in
 * large ones. A large page that fails raises, since a list with a gap looks like a whole one.
 */
export async function readCatalogue<Row>(
  path: string,
  params: QueryParams = {},
  options: ReadOptions = {},
): Promise<Row[]> {
  const answer = await apiClient.getPaginated<Row>(path, params, options);
  if (answer.meta.last_page <= answer.meta.page) return answer.data;

  const readPage = (page: number) =>
    apiClient.getPaginated<Row>(path, { ...params, page, per_page: pageSize }, { strict: true });
  const first = await readPage(1);
  const further = Array.from({ length: first.meta.last_page - 1 }, (_, index) =>
    readPage(index + 2),
  );
  return [first, ...(await Promise.all(further))].flatMap((page) => page.data);
}
