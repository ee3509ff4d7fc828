import { useEffect, useEffectEvent, useState } from 'react';
import { useHeldKeys } from './keys/typed-ahead';

/**
 * Takes what the user asks for, at once or as soon as that is possible, one after the other. What is typed meanwhile
 * waits as well: it is meant for what comes next, as the second of two scanned codes is.
 */
export function useOnceReady<Wish>(
  isReady: boolean,
  take: (wish: Wish) => void,
): (wish: Wish) => void {
  const [held, setHeld] = useState<readonly Wish[]>([]);
  const takeHeld = useEffectEvent(take);
  useHeldKeys(held.length > 0);
  useEffect(() => {
    if (!isReady || held.length === 0) return;
    setHeld([]);
    for (const wish of held) takeHeld(wish);
  }, [isReady, held]);
  return (wish) => setHeld((earlier) => [...earlier, wish]);
}
