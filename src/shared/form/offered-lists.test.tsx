// @vitest-environment happy-dom
import { QueryClientProvider } from '@tanstack/react-query';
import { act } from 'react';
import { createRoot } from 'react-dom/client';
import { expect, test, vi } from 'vitest';
import { apiClient } from '@/core/api-client';
import { queryClient } from '../remembered';
import { type OfferedLists, useOfferedLists } from './offered-lists';

/**
 * Stands outside the component because the hook keeps its work by the identity of this object. The
 * path follows the entries: side 2 asks for `taxes?tax_type=2`.
 */
const lists: OfferedLists<{ side: number }, 'taxes'> = {
  taxes: {
    path: ({ side }) => `taxes?tax_type=${side}`,
    names: ['tax_name', 'name'],
    noun: 'Tax',
    unread: 'Failed to load taxes:',
  },
};

let offered: ReturnType<typeof useOfferedLists<{ side: number }, 'taxes'>>;

function Taxes({ side }: { side: number }) {
  offered = useOfferedLists(lists, { side });
  return null;
}

test('only the list of the present entries is offered, and what is chosen stays in it', async () => {
  vi.stubGlobal('IS_REACT_ACT_ENVIRONMENT', true);
  const log = vi.spyOn(console, 'warn').mockImplementation(() => {});
  // Keeps the way to answer each request by its path, so the test decides when and in which order
  // answers arrive. Asking for a path again replaces its entry.
  const asked = new Map<string, (answer: unknown) => void>();
  vi.spyOn(apiClient, 'get').mockImplementation(
    (path) => new Promise((resolve) => asked.set(path, (answer) => resolve(answer as never))),
  );
  const root = createRoot(document.createElement('div'));
  const show = (side: number) =>
    act(() =>
      root.render(
        <QueryClientProvider client={queryClient}>
          <Taxes side={side} />
        </QueryClientProvider>,
      ),
    );
  const answer = (side: number, rows: unknown) => asked.get(`taxes?tax_type=${side}`)?.(rows);
  // Also ends after a failure, as the rows are then an empty list and no longer undefined.
  const settled = () => act(() => vi.waitUntil(() => !offered.offers.taxes.isLoading));
  const labels = (chosen?: string, name?: string) =>
    offered.offers.taxes.options(chosen, name).map(({ label }) => label);

  await show(1);
  await show(2);
  // The answer for side 1 arrives when side 2 is already shown, and must not be offered there.
  answer(1, [{ id: 1, tax_name: 'Of purchases' }]);
  expect([offered.offers.taxes.isLoading, labels('7')]).toEqual([true, []]);
  expect(labels('7', 'Octroi')).toEqual(['Octroi']);
  answer(2, [{ id: 5, name: 'Of sales' }, { id: 6 }]);
  await settled();
  expect(labels('5')).toEqual(['Of sales', 'Tax #6']);
  // An unlisted value goes to the front, since the first option is no empty one.
  expect(labels('7')).toEqual(['Tax #7', 'Of sales', 'Tax #6']);

  await show(3);
  answer(3, Promise.reject(new Error('Down')));
  await settled();
  expect(labels('7')).toEqual(['Tax #7']);
  // The effect runs again with later answers, but an error already logged is skipped.
  expect(log).toHaveBeenCalledExactlyOnceWith('Failed to load taxes:', new Error('Down'));
  await act(() => offered.read.again());
  answer(3, [{ id: 8, name: 'Late' }]);
  await act(() => vi.waitUntil(() => labels()[0] === 'Late'));
  expect(offered.read.error).toBeNull();
  await act(() => root.unmount());
});
