// @vitest-environment happy-dom
import { act } from 'react';
import { createRoot, type Root } from 'react-dom/client';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { apiClient } from '@/core/api-client';
import { invalidate } from '../remembered';
import { emptyList } from './list-state';
import { useOtherWrites } from './use-other-writes';

/**
 * Counts the readings that the hook asks for, without making any. All tests share it, hence the
 * mockClear before each.
 */
const renew = vi.fn(async () => {});

/**
 * The hook compares nothing of the state but load, so an empty list serves for the rest.
 */
function List({ load, isCovered }: { load: number; isCovered: boolean }) {
  useOtherWrites('sales-invoices', { state: { ...emptyList(), load }, renew }, isCovered);
  return null;
}

let root: Root;
/**
 * Renders into the same root each time, so a second call changes the props of the mounted list and
 * what the hook remembers survives.
 */
const show = (load: number, isCovered: boolean) =>
  act(async () => root.render(<List {...{ load, isCovered }} />));
const write = (path: string) => act(() => invalidate(path));

beforeEach(async () => {
  vi.stubGlobal('IS_REACT_ACT_ENVIRONMENT', true);
  renew.mockClear();
  root = createRoot(document.createElement('div'));
  await show(1, false);
});

afterEach(() => act(() => root.unmount()));

test('what is written elsewhere is read again, other records are not', async () => {
  await write('payments');
  // A write to the path of a single record does not count as one to the list's path.
  await write('sales-invoices/7');
  expect(renew).not.toHaveBeenCalled();
  await write('sales-invoices');
  expect(renew).toHaveBeenCalledOnce();
});

// The write is remembered with load 1. If the sheet closes at load 1, nothing was read since and
// renew runs once; at load 2 the list has been read in between.
test.each([
  ['a write beneath a sheet waits until that closes', 1, 1],
  ['a save that the sheet has told of is read already', 2, 0],
])('%s', async (_, loadWhenClosed, reloads) => {
  await show(1, true);
  await write('sales-invoices');
  expect(renew).not.toHaveBeenCalled();
  await show(loadWhenClosed, false);
  expect(renew).toHaveBeenCalledTimes(reloads);
});

test.each([
  ['a sheet that closes after a failed save may have saved all the same', 1, 1],
  ['one that has saved after all is read already', 2, 0],
])('%s', async (_, loadWhenClosed, reloads) => {
  await show(1, true);
  // Raised after the covered render has noted the count, and no path is invalidated, so the
  // changed count alone has to bring about the reading.
  apiClient.failedWrites += 1;
  await show(loadWhenClosed, false);
  expect(renew).toHaveBeenCalledTimes(reloads);
});
