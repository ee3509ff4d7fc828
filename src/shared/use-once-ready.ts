import { useEffect, useEffectEvent, useState } from 'react';
import { useHeldKeys } from './keys/typed-ahead';

/**
 * Takes what the user asks for, at once or as soon as that is possible. What is typed meanwhile waits as well: it
 * is meant for what comes next, as the second of two scanned codes is.
 */
export function useOnceReady<Wish>(
  isReady: boolean,
  take: (wish: Wish) => void,
): (wish: Wish) => void {
  const [held, setHeld] = useState<{ wish: Wish }>();
  const takeHeld = useEffectEvent(take);
  useHeldKeys(held !== undefined);
  useEffect(() => {
    if (!isReady || !held) return;
    setHeld(undefined);
    takeHeld(held.wish);
  }, [isReady, held]);
  return (wish) => setHeld({ wish });
}
