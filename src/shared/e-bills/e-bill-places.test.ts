/*
 * Checks how an id, GST code or name becomes a state's id, and how the list of states is loaded by
 * page, by a second path or from the built-in list. The API client is mocked, so the loader
 * receives the answers that each test queues.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { apiClient } from '@/core/api-client';
import { ebillStates } from '@/core/lookups/states';
import { loadEbillStates, resolveStateId } from './e-bill-places';

vi.mock('@/core/api-client', () => ({ apiClient: { get: vi.fn(), post: vi.fn() } }));
const get = vi.mocked(apiClient.get);

// Also clears the call counts, on which the number of reads checked below depends.
beforeEach(() => void vi.resetAllMocks());

const row = (id: string, name: string, gst_statecode = '') => {
  return { id, name, gst_statecode, country_name: 'India' };
};

// Codes are compared without leading zeros, so '7' and '007' both reach 4021. An empty value takes
// the first state offered.
test.each([
  ['24', '4030'],
  ['gujarat', '4030'],
  [4030, '4030'],
  ['7', '4021'],
  ['007', '4021'],
  [' Atlantis ', 'Atlantis'],
  ['', '4023'],
])('the state %j has the id %j', (value, id) => {
  expect(resolveStateId(value, ebillStates)).toBe(id);
});

// Ids are tried over the whole list first: '34' is Sikkim's code but Goa's id, so Goa wins.
test('a name is looked up in the list on offer, and an id comes before a GST code', () => {
  const ofService = [row('4011', 'Puducherry', '34'), row('4034', 'Sikkim', '11')];
  expect(resolveStateId('Puducherry', ofService)).toBe('4011');
  expect(resolveStateId('34', [row('9', 'Sikkim', '34'), row('34', 'Goa')])).toBe('34');
  expect(resolveStateId('', [])).toBe('4030');
});

const named = (from: number, count: number) =>
  Array.from({ length: count }, (_, at) => ({ id: from + at, state_name: `State ${from + at}` }));

// Country 101 is read again after 25 rows: 25 + 12 makes 37, while repeated ids merge to 25.
test.each([
  ['a page of 25 is followed by the next', '101', [named(1, 25), named(26, 12)], 37, 2],
  ['a second page may repeat the first', '101', [named(1, 25), named(1, 25)], 25, 2],
  ['elsewhere one page is enough', '154', [named(1, 7)], 7, 1],
  ['a country without states gets those of India', '233', [[]], ebillStates.length, 1],
])('%s', async (_, country, pages, count, reads) => {
  for (const page of pages) get.mockResolvedValueOnce(page);
  expect(await loadEbillStates(country)).toHaveLength(count);
  expect(get).toHaveBeenCalledTimes(reads);
});

test('a refused list is asked for at the other path', async () => {
  get.mockRejectedValue(new Error('Unauthorized'));
  vi.mocked(apiClient.post).mockResolvedValueOnce({
    status: true,
    data: [{ id: 5, state_name: 'Bagmati', code: '3' }],
  });
  expect(await loadEbillStates('154')).toEqual([row('5', 'Bagmati', '3')]);
  vi.mocked(apiClient.post).mockRejectedValueOnce(new Error('Unauthorized'));
  expect(await loadEbillStates('154')).toBe(ebillStates);
});
