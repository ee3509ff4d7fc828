/*
 * Checks how a typed code is matched to an HSN row, and when the list is fetched again for its
 * rates. The match runs on plain rows. The fetch goes through a spy on the shared `apiClient`,
 * which supplies the answers and counts the requests.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { apiClient } from './api-client';
import { ensureHsnRates, findHsn } from './hsn';

// The spies sit on a shared object, so one left in place would carry its answers into the next
// test.
beforeEach(() => vi.restoreAllMocks());

test('an HSN row is found however its code is typed', () => {
  const rows = [{ hsn: '9983' }, { hsn_code: '8471A' }];
  expect(findHsn(rows, ' 8471a ')).toBe(rows[1]);
  expect(findHsn(rows, 9983)).toBe(rows[0]);
  expect(findHsn([{ hsn: '' }], ' ')).toBeUndefined();
  expect(findHsn(undefined, '9983')).toBeUndefined();
});

test('the HSN list is read once more only when it carries no rates', async () => {
  const rows = [{ hsn: '8471', gst_per: 18 }];
  const get = vi.spyOn(apiClient, 'get').mockResolvedValue({ data: { rows } });
  // A rate of null still counts as a rate: only undefined means that the list has none.
  const rated = [{ hsn: '9983', tax_1_per: null }];
  expect(await ensureHsnRates(rated)).toBe(rated);
  expect(get).not.toHaveBeenCalled();

  expect(await ensureHsnRates([{ hsn: '8471' }])).toEqual(rows);
  expect(get).toHaveBeenCalledExactlyOnceWith('hsn', { page: 1, per_page: 500 }, {});
});

test('without an answer the form keeps the HSN list that it has', async () => {
  const bare = [{ hsn: '8471' }];
  // The first read brings no rows and the second one fails; both must hand back the very array
  // given.
  vi.spyOn(apiClient, 'get').mockResolvedValueOnce([]).mockRejectedValueOnce(new Error('offline'));
  expect(await ensureHsnRates(bare)).toBe(bare);
  expect(await ensureHsnRates(bare)).toBe(bare);
});
