import { useEffect, useEffectEvent } from 'react';

const overlays = ['modal', 'popover', 'alert', 'action-sheet', 'loading'].map(
  (name) => `ion-${name}:not(.overlay-hidden)`,
);

/** Something lies above the screens, and has the keys for itself. */
function isCovered(): boolean {
  return document.querySelector([...overlays, 'dialog[open]'].join()) !== null;
}

/**
 * Keys that are pressed while nothing has the focus, as on a screen that has just been opened:
 * nobody should need the mouse or the tab key to begin.
 */
export function useIdleKeys(onKeyDown: (event: KeyboardEvent) => void): void {
  const listener = useEffectEvent((event: KeyboardEvent) => {
    if (event.target === document.body && !isCovered()) onKeyDown(event);
  });
  useEffect(() => {
    document.addEventListener('keydown', listener);
    return () => document.removeEventListener('keydown', listener);
  }, []);
}
