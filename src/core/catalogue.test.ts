import { afterEach, expect, test, vi } from 'vitest';
import { apiClient } from './api-client';
import { readCatalogue } from './catalogue';
import { payloadOf } from './read-payload';

afterEach(() => void vi.restoreAllMocks());

/** Rows numbered from 0, wrapped as the service wraps the list. */
function serve(total: number, wrap: (rows: number[]) => unknown = (rows) => rows) {
  return vi.spyOn(apiClient, 'get').mockImplementation(async (_, params = {}) => {
    // Without a page size it serves 25 rows, so 620 rows first report 25 pages. They are then read
    // anew as 250, 250 and 120, which with the first request makes four.
    const [page, size] = [Number(params.page ?? 1), Number(params.per_page ?? 25)];
    const offset = (page - 1) * size;
    const rows = Array.from({ length: Math.min(size, total - offset) }, (_, i) => offset + i);
    const last_page = Math.ceil(total / size);
    const meta = { total, page, per_page: size, last_page, offset };
    return payloadOf({ status: true, data: wrap(rows), meta }) as never;
  });
}

test.each([
  ['a list that fits one page is asked for once', 20, 1],
  ['a longer one is read to its end', 620, 4],
])('%s', async (_, total, requests) => {
  const get = serve(total);
  expect(await readCatalogue('parties', { party_category: 1 })).toEqual([...Array(total).keys()]);
  expect(get).toHaveBeenCalledTimes(requests);
  // The first request must carry the caller's parameters alone, with no page or size added.
  expect(get.mock.calls[0]?.[1]).toEqual({ party_category: 1 });
});

test('rows under a name of their own are read to their end too', async () => {
  serve(29, (groups) => ({ groups }));
  const rowsOf = (answer: unknown) => (answer as { groups: number[] }).groups;
  expect(await readCatalogue('groups', {}, { rowsOf })).toHaveLength(29);
});
