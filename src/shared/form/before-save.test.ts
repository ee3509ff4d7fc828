/*
 * Puts a record as it was opened against what a stubbed service answers, and sends the resulting
 * question through `mayBeSaved`. As the mocked `confirm` declines whatever it is asked, a save is
 * held back exactly when a question comes up. Failed and unanswered reads raise none, so there the
 * save goes ahead.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { apiClient } from '@/core/api-client';
import { confirm } from '../feedback';
import { changedMeanwhile, mayBeSaved } from './before-save';

vi.mock('../feedback', () => ({ confirm: vi.fn(async () => false) }));

afterEach(() => {
  vi.restoreAllMocks();
  vi.useRealTimers();
});

const opened = { id: 7, updated_at: '2026-12-30 10:07:00' };

test.each([
  ['stands as it was opened', async () => opened, true],
  ['was saved again', async () => ({ ...opened, updated_at: '2026-12-31 09:00:00' }), false],
  ['cannot be read', async () => Promise.reject(new Error('No connection')), true],
  ['is not answered in time', () => new Promise(() => {}), true],
])('an order that %s', async (_, answer, isSaved) => {
  vi.useFakeTimers();
  vi.spyOn(apiClient, 'get').mockImplementation(answer as typeof apiClient.get);
  const changed = changedMeanwhile('sales-orders/7', opened, (read) => read as object);
  const mayBe = mayBeSaved([changed]);
  // The promise that never settles is given up only by the time limit in `mayBeSaved`, which runs
  // on the faked clock.
  await vi.advanceTimersByTimeAsync(5000);
  expect(await mayBe).toBe(isSaved);
  const question = expect.objectContaining({ title: 'Changed Meanwhile', action: 'Save Mine' });
  if (!isSaved) expect(confirm).toHaveBeenCalledWith(question);
});

test('a record that does not tell when it was saved is not read for it', async () => {
  const get = vi.spyOn(apiClient, 'get');
  // Without a time there is nothing to compare, so it returns before the read.
  expect(await changedMeanwhile('units/7', { id: 7 }, () => undefined)).toBeUndefined();
  expect(get).not.toHaveBeenCalled();
});
