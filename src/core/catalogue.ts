import { listRowsOrItems } from './answers';
import { apiClient } from './api-client';
import type { QueryParams, ReadOptions } from './api-types';
import { paginated } from './read-payload';

const pageSize = 250;

export interface CatalogueOptions<Row> extends ReadOptions {
  /** Finds the rows of an answer, where they are no plain list. */
  rowsOf?: (answer: unknown) => Row[];
  /** Read a moment ago. They stand if neither their number nor the first page has changed. */
  known?: Row[] | undefined;
}

/**
 * Reads a whole list, for whatever is offered to choose from or decides something. The first request
 * goes out as given; only when its answer names further pages is the list read anew in large ones. A
 * large page that fails raises, since a list with a gap looks like a whole one.
 */
export async function readCatalogue<Row>(
  path: string,
  params: QueryParams = {},
  { rowsOf = listRowsOrItems<Row>, known, ...options }: CatalogueOptions<Row> = {},
): Promise<Row[]> {
  const answer = await apiClient.get(path, params, options);
  const { meta } = paginated(answer, params);
  if (meta.last_page <= meta.page) return rowsOf(answer);
  if (known && known.length === meta.total && beginsWith(known, rowsOf(answer))) return known;

  const readPage = (page: number) => {
    const large = { ...params, page, per_page: pageSize };
    return apiClient.get(path, large, { ...options, strict: true, isInPassing: true });
  };
  const first = await readPage(1);
  const further = Array.from({ length: paginated(first, params).meta.last_page - 1 }, (_, index) =>
    readPage(index + 2),
  );
  return [first, ...(await Promise.all(further))].flatMap(rowsOf);
}

function beginsWith<Row>(rows: readonly Row[], first: readonly Row[]): boolean {
  return JSON.stringify(rows.slice(0, first.length)) === JSON.stringify(first);
}
