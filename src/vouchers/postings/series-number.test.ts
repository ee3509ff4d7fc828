// @vitest-environment happy-dom
import { expect, test, vi } from 'vitest';
import { apiClient } from '@/core/api-client';
import { firstHavalaNumber } from './series-number';

/**
 * The lower-case prefix of id 7 still counts as the series of PNLHVL, because prefixes are put in
 * upper case before the key is looked for in them.
 */
const series = [
  { id: 1, vou_prefix: 'JV/26-27/' },
  { id: 7, vou_prefix: 'pnlhvl/26-27/' },
];
const usual = { trans_prefix: 'JV/26-27/', trans_no: 41, trans_number: 'JV/26-27/0041' };

test.each([
  ['the next one of its series', { series, ...usual }, { trans_no: 3 }, 'pnlhvl/26-27/0003'],
  ['the first one of a series that says nothing', { series, ...usual }, null, 'pnlhvl/26-27/0001'],
  ['that of the everyday series', { next_number: { series: [] }, ...usual }, null, 'JV/26-27/0041'],
  ['one of its own where nobody answers', null, null, 'PNLHVL/0001'],
])('a posting gets %s', async (_, first, second, expected) => {
  vi.spyOn(console, 'warn').mockReturnValue();
  const get = vi.spyOn(apiClient, 'get').mockImplementation(async (_, params = {}) => {
    // The first request goes out with an empty prefix and so gets the first answer; a request that
    // names a prefix gets the second.
    const answer = params.trans_prefix ? second : first;
    if (!answer) throw new Error('No answer');
    return answer as never;
  });
  const { number } = await firstHavalaNumber('PNLHVL');
  expect(number.trans_number).toBe(expected);
  // Without a series of its own the last request is also the first one, which carries no
  // series_id.
  const { series_id } = get.mock.lastCall?.[1] ?? {};
  expect(series_id).toBe(expected.startsWith('pnlhvl') ? 7 : undefined);
});
