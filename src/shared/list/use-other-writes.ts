import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { apiClient } from '@/core/api-client';
import { useInvalidated } from '../reads';
import type { ListPages } from './use-list-pages';

/**
 * Reads a list again after what was written in other places. What happens beneath a sheet over the
 * list waits until that closes, and is read already if the sheet has told of a save of its own.
 */
export function useOtherWrites<R extends object>(
  path: string,
  { state: { load }, reload }: Pick<ListPages<R>, 'state' | 'reload'>,
  isCovered: boolean,
): void {
  const [missed, setMissed] = useState<number>();
  useInvalidated(path, () => {
    if (isCovered) setMissed(load);
    else void reload();
  });

  const unanswered = useRef(apiClient.unansweredWrites);
  const catchUp = useEffectEvent(() => {
    // A record may have been saved without an answer: missing here, it would be entered again.
    const isUncertain = apiClient.unansweredWrites !== unanswered.current;
    if (isUncertain || missed === load) void reload();
    setMissed(undefined);
  });
  useEffect(() => {
    if (isCovered) unanswered.current = apiClient.unansweredWrites;
    else catchUp();
  }, [isCovered]);
}
