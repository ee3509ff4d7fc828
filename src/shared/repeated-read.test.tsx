// @vitest-environment happy-dom
import { QueryClientProvider } from '@tanstack/react-query';
import { act } from 'react';
import { createRoot } from 'react-dom/client';
import { expect, test, vi } from 'vitest';
import { apiClient } from '@/core/api-client';
import { useRecord } from './reads';
import { queryClient } from './remembered';
import { type ReadAgain, useRepeatedRead } from './repeated-read';
import { settle } from './test-settle';

/**
 * Set anew by each render, so the test sees the latest result and calls the latest read.
 */
let shown: ReturnType<typeof useRepeatedRead<string>>;

function Bills() {
  shown = useRepeatedRead(useRecord<string>('bills', {}, { strict: true }));
  return null;
}

const failure = new Error('Server Error');
const renewal = { unasked: true };

// The last column is what must show once all readings of the case have failed. Two renewals in a
// row keep the old data without an error. A renewal after a failure that was told keeps the error,
// since read then replaces its manner with an empty one.
test.each<[string, ReadAgain[], object]>([
  ['the user has asked for', [{}], { error: failure, isOld: false }],
  ['follows from a save', [{ quietly: true }], { error: failure, isOld: false }],
  ['nobody has asked for', [renewal, renewal], { error: null, isOld: true }],
  ['nobody has asked for, after one that was', [{}, renewal], { error: failure, isOld: false }],
])('a failed reading that %s', async (_, readings, after) => {
  vi.stubGlobal('IS_REACT_ACT_ENVIRONMENT', true);
  const get = vi.spyOn(apiClient, 'get').mockResolvedValueOnce('Before' as never);
  const root = createRoot(document.createElement('div'));
  await act(() =>
    root.render(
      <QueryClientProvider client={queryClient}>
        <Bills />
      </QueryClientProvider>,
    ),
  );
  await settle();
  // The single good answer is used up by now, so each later reading fails.
  get.mockRejectedValue(failure);
  for (const manner of readings) {
    // Looked up again in each pass: read goes by the error of its own render, and an older one
    // would not know of the failure before.
    await act(async () => shown.read(manner));
    await settle();
  }
  expect(shown).toMatchObject({ data: 'Before', ...after });
  await act(() => root.unmount());
});
