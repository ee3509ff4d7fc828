// @vitest-environment happy-dom
import { QueryClientProvider } from '@tanstack/react-query';
import { act } from 'react';
import { createRoot } from 'react-dom/client';
import { expect, test, vi } from 'vitest';
import { apiClient } from '@/core/api-client';
import { partyCategory } from '@/core/party';
import { queryClient } from '@/shared/remembered';
import { partyKindOf } from './party-kinds';
import { usePartyCode } from './use-party-code';

/**
 * Set at each render of Form, so it shows the latest result of the hook.
 */
let code: ReturnType<typeof usePartyCode> | undefined;

function Form() {
  code = usePartyCode(partyKindOf(partyCategory.customer), undefined);
  return null;
}

test('a save does not wait for ever for a code', async () => {
  vi.stubGlobal('IS_REACT_ACT_ENVIRONMENT', true);
  // Must come before the render, or the waiting would start on the real clock.
  vi.useFakeTimers();
  // This promise never settles, as with a service that does not answer.
  vi.spyOn(apiClient, 'get').mockReturnValue(new Promise(() => {}));
  const root = createRoot(document.createElement('div'));
  await act(() =>
    root.render(
      <QueryClientProvider client={queryClient}>
        <Form />
      </QueryClientProvider>,
    ),
  );
  expect(code?.shown).toBe('C...');
  // Not awaited yet: the clock stands still until the next step, and waiting here would hang.
  const settled = code?.settled();
  await act(() => vi.advanceTimersByTimeAsync(10_000));
  // The fallback draws a number from 100 to 999 after the prefix.
  expect(await settled).toMatch(/^C\d{3}$/);
  await act(() => root.unmount());
});
