import { useEffect, useEffectEvent, useState } from 'react';

/**
 * Takes what the user asks for, at once or as soon as that is possible. Of several wishes that had to
 * wait, the last one counts.
 */
export function useOnceReady<Wish>(
  isReady: boolean,
  take: (wish: Wish) => void,
): (wish: Wish) => void {
  const [held, setHeld] = useState<{ wish: Wish }>();
  const takeHeld = useEffectEvent(take);
  useEffect(() => {
    if (!isReady || !held) return;
    setHeld(undefined);
    takeHeld(held.wish);
  }, [isReady, held]);
  return (wish) => setHeld({ wish });
}
