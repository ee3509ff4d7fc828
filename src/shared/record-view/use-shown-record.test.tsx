// @vitest-environment happy-dom
import { QueryClientProvider } from '@tanstack/react-query';
import { act } from 'react';
import { createRoot, type Root } from 'react-dom/client';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { apiClient } from '@/core/api-client';
import { queryClient } from '../remembered';
import { settle } from '../test-settle';
import { type ShownRecord, useShownRecord } from './use-shown-record';

type Wanted = Partial<Parameters<typeof useShownRecord>[0]>;

let root: Root;
/**
 * Replaced on every render of `Shown`, so a test must read it afresh after each step instead of
 * holding on to an earlier value.
 */
let shown: ShownRecord;
/** What the service answers to each read, in the order of asking. */
let answers: ((answer: unknown) => void)[];

/**
 * What a test leaves out falls back to the usual values, not to those of the call before: `show({
 * refreshKey: 1 })` has the row with id 1 in hand again.
 */
function Shown(wanted: Wanted) {
  const usual = { isOpen: true, inHand: { id: 1 }, refreshKey: 0 };
  shown = useShownRecord({ ...usual, endpoint: 'grn', name: 'GRN', ...wanted });
  return null;
}

/**
 * Renders into the same root each time, so a second call changes the props of the mounted hook and
 * its state lives on.
 */
const show = async (wanted: Wanted) => {
  await act(() =>
    root.render(
      <QueryClientProvider client={queryClient}>
        <Shown {...wanted} />
      </QueryClientProvider>,
    ),
  );
  await settle();
};
/**
 * Reads are counted from 1, so `answer(2, ...)` settles `answers[1]`. A number that was never
 * asked for is passed over silently, and the expectation after it has to notice.
 */
const answer = async (number: number, record: unknown) => {
  answers[number - 1]?.(record);
  await settle();
};

beforeEach(() => {
  vi.stubGlobal('IS_REACT_ACT_ENVIRONMENT', true);
  // The client is shared by the whole module, and a record remembered from one test would
  // otherwise show up in the next.
  queryClient.clear();
  answers = [];
  // Each read stays pending until its test resolves it, which lets answers arrive in any order.
  vi.spyOn(apiClient, 'get').mockImplementation(
    () => new Promise((resolve) => answers.push(resolve as (answer: unknown) => void)),
  );
  root = createRoot(document.createElement('div'));
});

afterEach(async () => {
  // Unmounting comes first, while the `act` flag and the stubbed service still stand.
  await act(() => root.unmount());
  vi.restoreAllMocks();
  vi.unstubAllGlobals();
});

// The second read is answered before the first. The late answer for id 1 must not replace record
// 2, which is on show by then.
test('the row stands in for its record, and a late answer for no other one', async () => {
  await show({ inHand: { id: 1 } });
  expect(shown).toMatchObject({ record: { id: 1 }, isWhole: false, isLoading: true });
  await show({ inHand: { id: 2 } });
  await answer(2, { id: 2, itemList: [] });
  await answer(1, { id: 1, itemList: [] });
  expect(shown).toMatchObject({ record: { id: 2, itemList: [] }, isWhole: true, isLoading: false });
});

// The empty third answer yields no record, so `isMissing` turns true while the last one read
// stays. Three reads in all: one at first and one for each change of the key.
test('a change in the list reads the record again, and keeps it when that brings nothing', async () => {
  await show({});
  await answer(1, { id: 1, trans_status: 0 });
  await show({ refreshKey: 1 });
  await answer(2, { id: 1, trans_status: 2 });
  expect(shown.record).toEqual({ id: 1, trans_status: 2 });
  await show({ refreshKey: 2 });
  await answer(3, []);
  expect(shown).toMatchObject({ record: { trans_status: 2 }, isWhole: true, isMissing: true });
  expect(answers).toHaveLength(3);
});

// Until a read succeeds the row stays on show, so `isWhole` is false although there is a record.
// The second answer wraps its record in `data`, which the usual `pick` takes out.
test('a record that cannot be read is asked for again', async () => {
  await show({ inHand: { id: 1 } });
  await answer(1, []);
  expect(shown).toMatchObject({ record: { id: 1 }, isWhole: false, isMissing: true });
  shown.again();
  await settle();
  expect(shown).toMatchObject({ isLoading: true, isMissing: false });
  await answer(2, { data: { id: 1, itemList: [] } });
  expect(shown).toMatchObject({ isWhole: true, isMissing: false });
});

// Both fields come back empty, but only `party_name` is listed in `fromRow`. It is filled from the
// row, while `remark` keeps the emptied value.
test('a name that only the row knows stays; what the record has emptied does not come back', async () => {
  const row = { id: 1, party_name: 'Asha Traders', remark: 'Old' };
  await show({ inHand: row, fromRow: ['party_name'] });
  await answer(1, { id: 1, party_name: '', remark: '', itemList: [] });
  expect(shown.record).toEqual({ id: 1, party_name: 'Asha Traders', remark: '', itemList: [] });
});

// While closed, the hook forms no path, and without one nothing is asked of the service.
test('a closed view reads nothing', async () => {
  await show({ isOpen: false });
  expect(answers).toEqual([]);
});
