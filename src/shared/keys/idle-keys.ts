import { useEffect, useEffectEvent } from 'react';
import { isCovered } from './on-top';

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
