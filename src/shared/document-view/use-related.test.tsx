// @vitest-environment happy-dom
import { QueryClientProvider } from '@tanstack/react-query';
import { act } from 'react';
import { createRoot } from 'react-dom/client';
import { afterEach, expect, test, vi } from 'vitest';
import { apiClient } from '@/core/api-client';
import { queryClient } from '../remembered';
import { settle } from '../test-settle';
import { useRelated } from './use-related';

/**
 * `opp_acc` has no path, so it must cost no request and leave no name in the result.
 */
const paths = { vou_acc: 'parties/3', party_details: 'parties/4', opp_acc: undefined };
let related: unknown;

function Related() {
  related = useRelated(paths);
  return null;
}

afterEach(() => {
  vi.restoreAllMocks();
  vi.unstubAllGlobals();
});

test('related records are there once all have come or failed', async () => {
  vi.stubGlobal('IS_REACT_ACT_ENVIRONMENT', true);
  // Keeps the rejection of the second request, so that the test decides when it fails.
  let fail: (reason: Error) => void = () => {};
  const get = vi.spyOn(apiClient, 'get').mockImplementation((path) =>
    path === paths.vou_acc
      ? Promise.resolve({ data: { id: 3, party_name: 'HDFC Bank' } } as never)
      : new Promise((_, reject) => {
          fail = reject;
        }),
  );
  const root = createRoot(document.createElement('div'));
  await act(() =>
    root.render(
      <QueryClientProvider client={queryClient}>
        <Related />
      </QueryClientProvider>,
    ),
  );
  await settle();
  // One record has come by now, but the other request is still open, so nothing may be handed out
  // yet.
  expect(related).toBeUndefined();
  fail(new Error('No connection'));
  // The failure takes a few turns to reach the component, so the check repeats until the result is
  // there.
  await vi.waitFor(async () => {
    await settle();
    expect(related).toEqual({ vou_acc: { id: 3, party_name: 'HDFC Bank' } });
  });
  // One request for each path given; a second try after the failure would make three.
  expect(get).toHaveBeenCalledTimes(2);
  await act(() => root.unmount());
});
