// @vitest-environment happy-dom
import { beforeEach, expect, test, vi } from 'vitest';
import { apiClient } from '@/core/api-client';
import { confirm, inform } from '@/shared/feedback';
import { mayPostAgain } from './earlier-postings';

vi.mock('@/shared/feedback');
// The mocked functions are shared by the tests, so calls left over from one would upset the checks
// for no call, or one call, in the next.
beforeEach(() => void vi.clearAllMocks());

const year = { start_date: '2026-04-01', end_date: '2027-03-31' };
const entry = (order_type: string, no: number) => ({
  id: no,
  order_type,
  trans_number: `${order_type}/26-27/000${no}`,
  trans_date: '2026-12-31',
  net_amount: '92306.22',
});

// The key DEPHVL differs from the order type DEPRHVL, so the match has to go through havalaType
// and not compare the texts.
test.each([
  ['PNLHVL', 'PNLHVL/26-27/0001 on 31-12-2026, ₹92,306.22'],
  ['DEPHVL', 'DEPRHVL/26-27/0002 on 31-12-2026, ₹92,306.22'],
])('a second posting of %s is asked about', async (key, posted) => {
  // The entry without an order type is an ordinary journal here and must not appear in the
  // question.
  const entries = [entry('PNLHVL', 1), entry('DEPRHVL', 2), entry('', 3)];
  const get = vi.spyOn(apiClient, 'get').mockResolvedValue({ data: entries });
  vi.mocked(confirm).mockResolvedValue(false);
  expect(await mayPostAgain('Havala', key, year)).toBe(false);
  expect(get.mock.lastCall?.[1]).toEqual(year);
  expect(vi.mocked(confirm).mock.lastCall?.[0].message).toBe(
    `Posted already: ${posted}. Post once more?`,
  );
});

test('the first one is posted unasked, and none while earlier ones cannot be read', async () => {
  vi.spyOn(console, 'warn').mockReturnValue();
  // The replies are used up in order: the first call finds no posting of this kind, the second
  // fails to read and must refuse.
  vi.spyOn(apiClient, 'get')
    .mockResolvedValueOnce({ data: [entry('', 3)] })
    .mockRejectedValueOnce(new Error('No connection'));
  expect(await mayPostAgain('Havala', 'PNLHVL', year)).toBe(true);
  expect(await mayPostAgain('Havala', 'PNLHVL', year)).toBe(false);
  expect(confirm).not.toHaveBeenCalled();
  expect(inform).toHaveBeenCalledOnce();
});
