/*
 * Pins down when a request that failed at the first path is sent to the second. A read goes on
 * after a refusal or a lost answer, a write only after a refusal, and a replaced session ends both
 * at once.
 */
import { expect, test, vi } from 'vitest';
import { ApiError } from '@/core/api-types';
import { readAtEither, sendToEither } from './either-path';

const refused = new ApiError('Not found.', { status: 404, response: { status: false } });
const lost = new TypeError('Failed to fetch');
const replaced = new ApiError('Signed in elsewhere.', { sessionReplaced: true });

test.each([
  ['read after a refusal', readAtEither, refused, 2],
  ['read without an answer', readAtEither, lost, 2],
  ['read for a user who is gone', readAtEither, replaced, 1],
  ['write after a refusal', sendToEither, refused, 2],
  ['write without an answer', sendToEither, lost, 1],
])('a %s', async (_, either, failure, requests) => {
  // It fails at each path alike, so the number of calls alone tells whether the second was tried.
  const request = vi.fn().mockRejectedValue(failure);
  await expect(either(['stock-journal/locations', 'locations'], request)).rejects.toBe(failure);
  expect(request).toHaveBeenCalledTimes(requests);
});
