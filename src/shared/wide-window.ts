import { useSyncExternalStore } from 'react';

/** From this width on there is room for a list and its record side by side. */
export const wideWindow = '(min-width: 768px)';

export const useIsWideWindow = () => useIsWindow(wideWindow);

/** Such as a phone's above its keyboard: the foot of a page scrolls with it there. */
export const useIsLowWindow = () => useIsWindow('(max-height: 400px)');

function useIsWindow(size: string): boolean {
  return useSyncExternalStore(
    (onChange) => {
      const query = window.matchMedia(size);
      query.addEventListener('change', onChange);
      return () => query.removeEventListener('change', onChange);
    },
    () => window.matchMedia(size).matches,
  );
}
