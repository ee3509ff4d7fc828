/*
 * Feeds sequences of list events to the reducer `listAfter` and checks the state that results.
 * Small builders make the events, `after` folds them over an empty list from left to right, and
 * `shown` reduces the rows to their ids. The load numbers carry the meaning: an answer or a
 * failure counts only if its number is that of the latest `started`, so the order of events in a
 * test is its scenario. Two comparisons go by object identity, that of the query and that of the
 * page a further one follows, which is why the builders hand on the same objects.
 */
import { expect, test } from 'vitest';
import type { PaginationMeta } from '@/core/api-types';
import {
  emptyList,
  hasFurtherPage,
  type ListEvent,
  type ListState,
  listAfter,
  nextPage,
} from './list-state';

interface Row {
  id: number | string;
}

const rows = (...ids: (number | string)[]) => ids.map((id) => ({ id, title: '', raw: { id } }));
/**
 * Shared by the `started` events, since a failed load keeps the rows only if its query is the very
 * object that brought them. A test that needs another request passes a copy.
 */
const query = { path: 'sales-quotations', params: {} };
const error = new Error('Down');
const meta = (page: number, last_page: number): PaginationMeta => ({
  total: last_page * 25,
  page,
  last_page,
  per_page: 25,
  offset: 0,
});
const started = (load: number, fields: object = {}): ListEvent<Row> => ({
  type: 'started',
  load,
  query,
  ...fields,
});
/**
 * Without `last` there is no meta, and the reducer must count for itself. There is no `after`
 * either, so the rows replace those in the state.
 */
const answered = (load: number, ids: (number | string)[], last?: number): ListEvent<Row> => ({
  type: 'answered',
  load,
  asked: { page: 1, size: 25 },
  rows: rows(...ids),
  meta: last ? meta(1, last) : undefined,
});
/** The page after those that the state holds. */
const further = (state: ListState<Row>, ids: (number | string)[], isSearching = false) => {
  // `after` must be the state's own meta object, or `appended` ignores the page. The 3 pages
  // claimed below matter only if there are rows.
  const asked = nextPage(state.meta as PaginationMeta, isSearching);
  return {
    type: 'answered' as const,
    load: state.load,
    asked,
    after: state.meta,
    rows: rows(...ids),
    meta: meta(asked.page, 3),
  };
};

const after = (...events: ListEvent<Row>[]): ListState<Row> =>
  events.reduce(listAfter<Row>, emptyList<Row>());
const shown = (state: ListState<Row>) => state.rows.map((row) => row.id);

test('says nothing about rows before page 1 has answered', () => {
  expect(after(started(1))).toMatchObject({ isLoading: true, rows: [] });
  // An empty answer differs from no answer only in `isLoading`: both have no rows.
  expect(after(started(1), answered(1, []))).toMatchObject({ isLoading: false, rows: [] });
});

test('another tab clears the rows, and an answer for the tab before comes too late', () => {
  const closed = started(2, { isOtherList: true });
  expect(shown(after(started(1), answered(1, [1]), closed))).toEqual([]);
  // The late answer carries load 1 while the state is at load 2, so it changes nothing.
  expect(shown(after(started(1), closed, answered(2, [7]), answered(1, [1])))).toEqual([7]);
});

test('a further page is appended once, without the rows that are there, and dropped after a reload', () => {
  // Of two rows without an id nobody knows that they are the same.
  const first = after(started(1), answered(1, [3, 2, ''], 3));
  const second = further(first, ['2', 1, '']);
  // Ids are compared as text, so '2' is dropped as the 2 already there. The second pass changes
  // nothing, because the first has put a new meta object in the state and `after` no longer
  // matches it.
  expect(shown([second, second].reduce(listAfter<Row>, first))).toEqual([3, 2, '', 1, '']);
  // `started(2)` raises the load, so the page asked for under load 1 is dropped before `after` is
  // even looked at.
  const reloaded = [started(2), second, answered(2, [9])].reduce(listAfter<Row>, first);
  expect(shown(reloaded)).toEqual([9]);
});

test('a search reads on in long pages, and goes back to no shorter ones', () => {
  const first = after(started(1), answered(1, [2], 40));
  const asked = (state: ListState<Row>, isSearching: boolean) =>
    nextPage(state.meta as PaginationMeta, isSearching);
  // One short page is 25 rows: floor(1 * 25 / 250) + 1 = 1, so the first long page is read from
  // its start and brings row 2 again.
  expect(asked(first, true)).toEqual({ page: 1, size: 250 });
  const searched = listAfter(first, further(first, [2, 1], true));
  expect(asked(searched, true)).toEqual({ page: 2, size: 250 });
  // The size is taken from the newest page, so it stays 250 once the search is over. Going back to
  // 25 would turn page 2 into rows 26 to 50, which are known.
  expect(asked(searched, false)).toEqual({ page: 2, size: 250 });

  // Ten short pages are exactly one long one: floor(10 * 25 / 250) + 1 = 2, and no row is read
  // twice.
  const tenShort = { ...meta(10, 40), per_page: 25 };
  expect(nextPage(tenShort, true)).toEqual({ page: 2, size: 250 });
});

test('a page without rows ends the list, whatever the service counts', () => {
  const first = after(started(1), answered(1, [2], 3));
  expect(hasFurtherPage(first)).toBe(true);
  // With no rows the answer's own count of 3 pages is ignored and `last_page` becomes the page
  // asked for, 2.
  expect(hasFurtherPage(listAfter(first, further(first, [])))).toBe(false);
});

test('an answer that counts no pages holds all there is', () => {
  const state = after(started(1), answered(1, [3, 2]));
  expect(state.meta).toMatchObject({ total: 2, page: 1, last_page: 1 });
  expect(hasFurtherPage(state)).toBe(false);
});

test('an edited record that page 1 no longer holds stays selected until the next load', () => {
  const hint = { id: 1, isCreate: false, previousIds: new Set(['1']), fallbackRecord: { id: 1 } };
  const saved = after(started(1), answered(1, [1]), started(2, { hint }), answered(2, [5, 4]));
  expect(saved.selected).toEqual({ id: 1 });
  // The answer to load 2 has used up the hint, so load 3 starts without one and the fallback
  // record is gone.
  expect([started(3), answered(3, [5, 4])].reduce(listAfter<Row>, saved).selected).toBeNull();
});

test('a reading that nobody asked for takes neither rows nor selection away, not even by failing', () => {
  const away = after(started(1), answered(1, [5, 4], 2), { type: 'selected', record: { id: 4 } });
  const unasked = started(2, { isUnasked: true });
  // The query is the one that brought the rows, so rows and meta survive the failure as well as
  // the selection.
  const failed = [unasked, { type: 'failed', load: 2, error } as const].reduce(
    listAfter<Row>,
    away,
  );
  expect([shown(failed), failed.error, hasFurtherPage(failed)]).toEqual([[5, 4], error, true]);
  // Load 3 is not marked as unasked, but it follows a failed one that was, and inherits
  // `staysSelected`. Record 4 therefore stays, though the rows are 6 and 5.
  const read = [started(3), answered(3, [6, 5])].reduce(listAfter<Row>, failed);
  expect(read.selected).toEqual({ id: 4 });
});

test('a hint outlives a refresh that overtakes its reload', () => {
  const hint = { id: 4, isCreate: true, previousIds: new Set<string>() };
  const state = after(started(1, { hint }), started(2), answered(2, [5, 4]));
  expect(state).toMatchObject({ selected: { id: 4 }, hint: null });
});

test('a saved record is selected once the list can be read, and a view of it is read anew', () => {
  const hint = { id: 4, isCreate: true, previousIds: new Set(['5']) };
  // The copied query is another object than the one that brought row 5, so the failure empties the
  // list. `refreshKey` is 1 after the first answer and 2 after the failure.
  const asked = started(2, { hint, query: { ...query } });
  const failed = after(started(1), answered(1, [5]), asked, { type: 'failed', load: 2, error });
  expect(failed).toMatchObject({ rows: [], selected: null, error, refreshKey: 2 });
  const read = [started(3), answered(3, [5, 4])].reduce(listAfter<Row>, failed);
  expect(read.selected).toEqual({ id: 4 });
});

test('a saved record does not follow to another tab', () => {
  const hint = {
    id: 4,
    isCreate: false,
    previousIds: new Set<string>(),
    fallbackRecord: { id: 4 },
  };
  // `started` normally inherits the hint of the state; for another list it falls back to null
  // instead.
  const other = started(2, { isOtherList: true });
  expect(after(started(1, { hint }), other, answered(2, [9])).selected).toBeNull();
});

test('a record chosen while a save reloads the list stays selected', () => {
  const hint = { id: 4, isCreate: false, previousIds: new Set<string>() };
  const chosen: ListEvent<Row> = { type: 'selected', record: { id: 5 } };
  // Choosing record 5 clears the hint, so the answer has nothing that leads back to 4.
  const state = after(started(1, { hint }), chosen, answered(1, [4, 5]));
  expect(state.selected).toEqual({ id: 5 });
});

test('the record beside the list is read again after every reload, not after a further page', () => {
  const first = after(started(1), answered(1, [1], 2));
  // `appended` leaves `refreshKey` alone, whereas `replaced` and a failure raise it by one.
  expect(listAfter(first, further(first, [0])).refreshKey).toBe(first.refreshKey);
  const again = [started(2), answered(2, [1], 2)].reduce(listAfter<Row>, first);
  expect(again.refreshKey).toBeGreaterThan(first.refreshKey);
});
