// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { ApiError } from './api-types';
import { noteNetworkError, probeConnectivity } from './connectivity';

/**
 * Shared by all tests and emptied in place before each, since `note` keeps writing to this same
 * array.
 */
const raised: string[] = [];
const names = ['app-network-offline', 'app-network-online'];
const note = (event: Event) => raised.push(event.type);
const service = vi.fn();

beforeEach(() => {
  raised.length = 0;
  service.mockReset();
  vi.stubGlobal('fetch', service);
  for (const name of names) addEventListener(name, note);
});

afterEach(() => {
  for (const name of names) removeEventListener(name, note);
  vi.restoreAllMocks();
  vi.unstubAllGlobals();
});

// A status decides before any word does: the 422 speaks of a network and still announces nothing.
// Without a status, a `TypeError` is enough, and other errors or plain texts are searched for
// words such as "abort" and "load failed".
test.each([
  ['no answer', new TypeError('Failed to fetch'), true],
  ['an abandoned request', new DOMException('The operation was aborted.', 'AbortError'), true],
  ['a text', 'Load failed', true],
  ['HTTP 500', new ApiError('HTTP error 500', { status: 500 }), false],
  ['an answer that speaks of a network', new ApiError('No such network', { status: 422 }), false],
  ['a refused sign-in', new ApiError('Invalid Username or Password.', { status: 401 }), false],
])('%s', (_, error, lost) => {
  noteNetworkError(error);
  expect(raised).toEqual(lost ? ['app-network-offline'] : []);
});

test('the probe believes any answer, and asks nobody while the device is offline', async () => {
  // Even a 404 proves that the service was reached, because `fetch` rejects only when no answer
  // comes.
  service.mockResolvedValueOnce(new Response(null, { status: 404 }));
  expect(await probeConnectivity()).toBe(true);
  service.mockRejectedValueOnce(new TypeError('Failed to fetch'));
  expect(await probeConnectivity()).toBe(false);
  vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false);
  expect(await probeConnectivity()).toBe(false);
  // Two calls for three probes: the last one returns before `fetch`, yet announces the loss like
  // the one before it.
  expect(service).toHaveBeenCalledTimes(2);
  expect(raised).toEqual(['app-network-online', 'app-network-offline', 'app-network-offline']);
});

test("the platform's online event counts only when the service answers", async () => {
  service.mockRejectedValueOnce(new TypeError('Failed to fetch'));
  dispatchEvent(new Event('online'));
  // The listener does not hand out its probe's promise, so the test has to wait for the event. The
  // exact list also rules out that "online" was announced first.
  await vi.waitFor(() => expect(raised).toEqual(['app-network-offline']));
});
