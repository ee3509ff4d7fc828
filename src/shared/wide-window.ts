import { useSyncExternalStore } from 'react';

/** From this width on there is room for a list and its record side by side. */
const wide = '(min-width: 768px)';

export function useIsWideWindow(): boolean {
  return useSyncExternalStore(
    (onChange) => {
      const query = window.matchMedia(wide);
      query.addEventListener('change', onChange);
      return () => query.removeEventListener('change', onChange);
    },
    () => window.matchMedia(wide).matches,
  );
}
