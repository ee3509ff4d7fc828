import { act } from 'react';

/**
 * For tests: until what follows from a change has followed. A busy machine takes longer for each turn, but
 * keeps their order; a pause would end before they do.
 */
export async function settle(): Promise<void> {
  for (let turn = 0; turn < 6; turn += 1) {
    await act(() => new Promise((next) => setTimeout(next)));
  }
}
