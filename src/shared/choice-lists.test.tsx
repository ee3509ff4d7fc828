// @vitest-environment happy-dom
import { QueryClientProvider } from '@tanstack/react-query';
import { flushSync } from 'react-dom';
import { createRoot } from 'react-dom/client';
import { afterEach, expect, test, vi } from 'vitest';
import { ApiError } from '@/core/api-types';
import {
  type Choices,
  type ChoicesRead,
  joinedRead,
  readRows,
  useChoiceLists,
} from './choice-lists';
import { invalidate, queryClient } from './remembered';

const readGroups = vi.fn(async () => [{ value: '3', label: 'Sundry Debtors' }]);
/**
 * Overwritten by every render of Filters, so a test sees what the hook returned last.
 */
let shown: { lists: Choices; read: ChoicesRead };

function Filters() {
  shown = useChoiceLists('Outstandings', { groups: readGroups });
  return null;
}

const root = createRoot(document.createElement('div'));
/**
 * Mounts the filters anew and returns how many reads that caused: 1 where the lists were asked
 * for, 0 where the remembered ones served.
 */
const open = async () => {
  const reads = readGroups.mock.calls.length;
  // Drawing null first unmounts the earlier screen. Without flushSync both renders could be
  // merged, and the old component would live on.
  for (const screen of [null, <Filters key="filters" />]) {
    flushSync(() =>
      root.render(<QueryClientProvider client={queryClient}>{screen}</QueryClientProvider>),
    );
  }
  // A repeat after a failed read counts as loading too, so this waits for its outcome and not for
  // the old error.
  await vi.waitFor(() => expect(shown.read.isLoading).toBe(false));
  return readGroups.mock.calls.length - reads;
};

afterEach(() => void vi.useRealTimers());

test('what a filter offers is remembered for a minute, unless it has changed here or was not read', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  // Only the date is faked, so the minute can be skipped by hand while timers still run.
  vi.useFakeTimers({ toFake: ['Date'] });
  readGroups.mockRejectedValueOnce(new Error('Down'));
  expect(await open()).toBe(1);
  expect(shown.read.error?.message).toBe('Down');
  expect(await open()).toBe(1);
  expect(shown.lists.groups).toHaveLength(1);
  expect(await open()).toBe(0);
  await invalidate('groups');
  expect(await open()).toBe(1);
  vi.setSystemTime(Date.now() + 60_000);
  expect(await open()).toBe(1);
});

test('of several lists, one that is worth another try is told before a refused one', () => {
  const readOf = (error: Error | null) => ({
    ...{ data: [], isLoading: false, isReading: false, error },
    again: vi.fn(),
  });
  // The refused read stands first in the list, which shows that the kind of error decides and not
  // its position.
  const [refused, failed] = [new ApiError('No', { status: 403 }), new Error('Down')];
  const reads = [readOf(null), readOf(refused), readOf(failed)];
  const joined = joinedRead(reads);
  expect(joined.error).toBe(failed);
  joined.again();
  expect(reads.map(({ again }) => again.mock.calls.length)).toEqual([0, 1, 1]);
  expect(joinedRead(reads.slice(0, 2)).error).toBe(refused);
});

// The first read leaves a copy behind. When the next fetch fails, that copy is shown without an
// error, yet the second opening must ask again; only its proper answer lets the third do without a
// read.
test('an old copy that stands in for choices is not remembered for them', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {});
  queryClient.clear();
  const ask = vi.fn(async () => Response.json({ status: true, data: [{ id: 1 }] }));
  vi.stubGlobal('fetch', ask);
  await readRows('groups');
  readGroups.mockImplementation(() => readRows('groups') as never);
  ask.mockRejectedValueOnce(new TypeError('Failed to fetch'));
  expect(await open()).toBe(1);
  expect(shown).toMatchObject({ lists: { groups: [{ id: 1 }] }, read: { error: null } });
  expect(await open()).toBe(1);
  expect(await open()).toBe(0);
});
