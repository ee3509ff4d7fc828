/*
 * Checks that a paged list is read whole and in order. The stubbed client answers with rows that
 * are their own positions, so a gap, a repeat or a swapped page shows in the comparison.
 */
import { expect, test, vi } from 'vitest';
import { apiClient } from '@/core/api-client';
import type { QueryParams } from '@/core/api-types';
import { readCatalogue } from './catalogue';

function serve(total: number) {
  return vi
    .spyOn(apiClient, 'getPaginated')
    .mockImplementation(async (_path: string, { page = 1, per_page = 25 }: QueryParams = {}) => {
      const size = Number(per_page);
      const offset = (Number(page) - 1) * size;
      const data = Array.from({ length: Math.min(size, total - offset) }, (_, i) => offset + i);
      const last_page = Math.ceil(total / size);
      return { data, meta: { total, page: Number(page), per_page: size, last_page, offset } };
    });
}

test.each([
  ['a list that fits one page is asked for once', 20, 1],
  ['a longer one is read to its end', 620, 4],
])('%s', async (_, total, requests) => {
  const get = serve(total);
  expect(await readCatalogue('parties', { party_category: 1 })).toEqual([...Array(total).keys()]);
  // At the stub's 25 rows a page, 620 rows would take 25 requests; four are enough only because
  // later ones ask for larger pages.
  expect(get).toHaveBeenCalledTimes(requests);
  expect(get.mock.calls[0]?.[1]).toEqual({ party_category: 1 });
  get.mockRestore();
});
