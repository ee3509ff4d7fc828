// @vitest-environment happy-dom
import { act } from 'react';
import { createRoot } from 'react-dom/client';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { apiClient } from '@/core/api-client';
import type { QueryParams } from '@/core/api-types';
import type { ListDescription } from './list-description';
import { type ListPages, useListPages } from './use-list-pages';

interface Row {
  id: number;
}

const list: ListDescription<Row> = {
  title: 'Credit Note',
  moduleCode: 'credit-note',
  noun: 'credit note',
  path: 'credit-notes',
  tabs: [
    { value: 'open', label: 'Open', params: { tab: 'open' }, showsNew: true },
    { value: 'closed', label: 'Closed', params: { tab: 'closed' } },
  ],
  row: ({ id }) => ({ title: `#${id}` }),
};

/**
 * A request that the hook has made and that stays open until the test answers it, so a test
 * decides in which order the answers arrive.
 */
interface Asked {
  params: QueryParams;
  answer(ids: number[], lastPage?: number): Promise<void>;
}

/**
 * Set again on every render, so after an act it holds what the hook returned last.
 */
let pages: ListPages<Row>;
let asked: Asked[];

function Screen({ list }: { list: ListDescription<Row> }) {
  pages = useListPages(list);
  return null;
}

/**
 * Mounting inside act also runs the effect that loads page 1, so its request already waits in
 * "asked" when this resolves.
 */
const show = (shown: ListDescription<Row>) =>
  act(async () => createRoot(document.createElement('div')).render(<Screen list={shown} />));

const newest = () => asked.at(-1) as Asked;
const shownIds = () => pages.state.rows.map((row) => row.id);

beforeEach(() => {
  // React warns about updates in act unless this global is set.
  vi.stubGlobal('IS_REACT_ACT_ENVIRONMENT', true);
  asked = [];
  vi.spyOn(apiClient, 'get').mockImplementation((_path, params = {}) => {
    return new Promise<never>((resolve) => {
      asked.push({
        params,
        // With the default of 1 there is no further page; a test that calls loadMore with effect
        // passes 2. Resolving inside act has the new rows drawn before the test goes on.
        answer: (ids, last_page = 1) => {
          const meta = { total: ids.length, page: params.page, last_page };
          return act(async () => resolve({ rows: ids.map((id) => ({ id })), meta } as never));
        },
      });
    });
  });
});

afterEach(() => vi.useRealTimers());

test('what is typed into a filter waits for the next load, and further pages repeat the last one', async () => {
  await show(list);
  await newest().answer([3, 2], 2);
  await act(async () => pages.keepFilters({ search: 'asha' }));
  // keepFilters only sets state, so the first load is still the only request.
  expect(asked).toHaveLength(1);

  await act(async () => void pages.loadMore());
  // loadMore repeats the query of the last load, which knew nothing of "asha"; otherwise page 2
  // would belong to a different result than page 1.
  expect(newest().params).toEqual({ tab: 'open', page: 2, per_page: 25 });
  await newest().answer([1], 2);
  expect(shownIds()).toEqual([3, 2, 1]);

  // Two pages of 25 are shown, so renew asks for 2 * 25 = 50 rows as a single page, still with the
  // old query. Only the reload after it takes up the filter that was kept.
  await act(async () => void pages.renew());
  expect(newest().params).toEqual({ tab: 'open', page: 1, per_page: 50 });
  await act(async () => void pages.reload());
  expect(newest().params).toEqual({ tab: 'open', search: 'asha', page: 1, per_page: 25 });
});

test('a tab that is chosen at the moment of an unasked reading stays chosen', async () => {
  await show(list);
  await newest().answer([3]);
  // Both calls run before the new tab is drawn. openTab has raised the load counter to 2 while the
  // drawn state still says 1, and renew returns on that difference; going on, it would load the
  // "open" tab again.
  await act(async () => {
    pages.openTab('closed');
    void pages.renew();
  });
  expect(pages.tab).toBe('closed');
  expect(newest().params).toMatchObject({ tab: 'closed' });
});

test('no further page is asked for while page 1 is on its way', async () => {
  await show(list);
  await newest().answer([3], 2);
  // Left unanswered on purpose: the list is still loading, so loadMore returns without a third
  // request.
  await act(async () => void pages.reload());
  await act(async () => void pages.loadMore());
  expect(asked).toHaveLength(2);
});

test('a record created from another tab is found where new ones show', async () => {
  await show(list);
  await newest().answer([4, 3]);
  await act(async () => pages.openTab('closed'));
  await newest().answer([2, 1]);
  // The save leads to "open", the tab with showsNew. The rows known before are 2 and 1, so 6 would
  // be the first new one, but the saved id 5 is looked up earlier and wins.
  await act(async () => pages.showSaved({ id: 5 }, true));
  expect(pages.tab).toBe('open');
  await newest().answer([6, 5, 4]);
  expect(pages.state.selected).toEqual({ id: 5 });
});

test('the service searches once the typing rests, and earlier rows come too late', async () => {
  vi.useFakeTimers();
  await show({ ...list, tabs: undefined, search: 'service' });
  await newest().answer([3, 2], 2);
  await act(async () => void pages.loadMore());
  const second = newest();

  // Each call clears the timer of the one before. Only "ash" is asked for, 300 ms after the last
  // call: nothing has gone out at 299, one request at 300.
  for (const text of ['a', 'as', 'ash']) pages.search(text);
  await act(() => vi.advanceTimersByTimeAsync(299));
  expect(asked).toHaveLength(2);
  await act(() => vi.advanceTimersByTimeAsync(1));
  expect(asked).toHaveLength(3);
  expect(newest().params).toEqual({ search: 'ash', page: 1, per_page: 25 });
  await newest().answer([7]);
  // The second page was asked for under load 1 and the search has started load 2, so row 1 is not
  // appended to the result.
  await second.answer([1], 2);
  expect(shownIds()).toEqual([7]);
});
