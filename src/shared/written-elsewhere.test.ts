// @vitest-environment happy-dom
import { expect, test, vi } from 'vitest';
import { WrittenElsewhere } from './written-elsewhere';

test('a window that closes right after a save has told the others', async () => {
  const heard = vi.fn();
  new WrittenElsewhere(heard);
  new WrittenElsewhere(() => {}).tell(['items']);
  dispatchEvent(new Event('pagehide'));
  // The limit of 300 ms is below the 500 ms pause, so only the send on `pagehide` can satisfy it.
  await vi.waitFor(() => expect(heard).toHaveBeenCalledExactlyOnceWith(['items']), 300);
});
