import { useSyncExternalStore } from 'react';

/** From this width on there is room for a list and its record side by side. */
export const wideWindow = '(min-width: 768px)';

export function useIsWideWindow(): boolean {
  return useSyncExternalStore(
    (onChange) => {
      const query = window.matchMedia(wideWindow);
      query.addEventListener('change', onChange);
      return () => query.removeEventListener('change', onChange);
    },
    () => window.matchMedia(wideWindow).matches,
  );
}
