// @vitest-environment happy-dom
import { QueryClientProvider } from '@tanstack/react-query';
import { act } from 'react';
import { createRoot, type Root } from 'react-dom/client';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { RecordId } from '@/core/record-id';
import type { RecordRead } from '@/shared/reads';
import { queryClient } from '@/shared/remembered';
import {
  checkPortalSession,
  fetchGstrSection,
  requestPortalOtp,
  useMonthlyItc,
  useReconLines,
  useReconRuns,
} from './gst-api';
import type { ReconLineFilter } from './reconciliation/records';

const service = vi.fn<typeof fetch>();
/**
 * Every call gets a Response of its own, because a body can be read only once and some tests fetch
 * several times.
 */
const answers = (body: unknown, status = 200) =>
  service.mockImplementation(async () => Response.json(body, { status }));

let root: Root;
beforeEach(() => {
  // React warns about act unless this flag is set.
  vi.stubGlobal('IS_REACT_ACT_ENVIRONMENT', true);
  vi.stubGlobal('fetch', service);
  vi.spyOn(console, 'warn').mockReturnValue();
  vi.spyOn(console, 'error').mockReturnValue();
  localStorage.clear();
  // The query client is shared by all tests of the module, so an answer kept from one could
  // otherwise serve the next.
  queryClient.clear();
  root = createRoot(document.createElement('div'));
});
afterEach(async () => {
  // Unmounting comes before the stubs are taken away, so the hooks are torn down while fetch is
  // still the fake.
  await act(() => root.unmount());
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
  // The test of the run's lines looks at the first recorded call, which must not be one from an
  // earlier test.
  service.mockReset();
});

interface ReaderProps<T> {
  useIt: () => T;
  onRead: (held: T) => void;
}

function Reader<T>({ useIt, onRead }: ReaderProps<T>) {
  // Each render hands out what the hook holds, so the caller ends up with the latest value.
  onRead(useIt());
  return null;
}

/** What a hook holds once its answer is there. */
async function read<T>(useIt: () => RecordRead<T>): Promise<RecordRead<T>> {
  let held!: RecordRead<T>;
  await act(() =>
    root.render(
      <QueryClientProvider client={queryClient}>
        <Reader useIt={useIt} onRead={(read) => (held = read)} />
      </QueryClientProvider>,
    ),
  );
  // Waiting goes through act so that the updates an answer brings are rendered before isReading is
  // looked at again.
  await vi.waitFor(() => act(async () => expect(held.isReading).toBe(false)));
  return held;
}

// An empty run id yields no path, so no request goes out and data stays undefined. The empty
// search of the second case must not show up in the query.
test.each<[RecordId | undefined, ReconLineFilter | undefined, string | undefined]>([
  [7, undefined, 'runs/7/lines'],
  ['7', { status: 'MATCHED', search: '' }, 'runs/7/lines?status=MATCHED'],
  ['', {}, undefined],
])('the lines of run %j with %j are read from %s', async (run, filter, address) => {
  answers({ status: true, data: { lines: [{ id: '12' }] } });
  const { data } = await read(() => useReconLines(run, filter));
  const [request] = service.mock.calls;
  expect(request && String(request[0]).split('/reconciliation/')[1]).toBe(address);
  // Without an address this expects undefined; otherwise the id sent as the text '12' must arrive
  // as the number 12.
  expect(data?.lines).toEqual(address && [expect.objectContaining({ id: 12 })]);
});

test('a month of which nothing is known yet has a statement without rows', async () => {
  answers({ status: true, data: null });
  expect((await read(() => useMonthlyItc('2026-04'))).data).toEqual({ rows: [], ignored_count: 0 });
});

test('figures that cannot be read are a failure, and no older copy stands in for them', async () => {
  answers({ status: true, data: { runs: [{ id: 1 }] } });
  expect((await read(useReconRuns)).data).toHaveLength(1);
  expect(await fetchGstrSection('gstr-1', 'b2b', {})).toHaveProperty('runs');
  // Takes the reader down, so that the next read mounts the hook afresh, now with a service that
  // answers 500 after it had answered well.
  await act(() => root.render(null));

  answers({ message: 'Busy.' }, 500);
  expect(await read(useReconRuns)).toMatchObject({ data: undefined, error: { message: 'Busy.' } });
  await expect(fetchGstrSection('gstr-1', 'b2b', {})).rejects.toThrow('Busy.');
  // Unlike the section read above, the session check does not reject: a failure counts as no
  // session.
  expect(await checkPortalSession()).toBe(false);
});

test.each([
  [{ session: null }, false],
  [{ session: { expires_at: '2026-04-30 18:00:00' } }, true],
])('the portal answers %j', async (data, isActive) => {
  answers({ status: true, data });
  expect(await checkPortalSession()).toBe(isActive);
});

// A missing data member and a null one differ: without data the whole envelope comes back, while
// data: null comes back as null.
test('a write answers with what the service sends, or with its whole answer', async () => {
  const envelope = { status: true, message: 'OTP sent.' };
  answers(envelope);
  expect(await requestPortalOtp()).toEqual(envelope);
  answers({ ...envelope, data: null });
  expect(await requestPortalOtp()).toBeNull();
});
