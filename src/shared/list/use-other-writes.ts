import { useEffect, useEffectEvent, useRef, useState } from 'react';
import { apiClient } from '@/core/api-client';
import { useInvalidated } from '../remembered';
import type { ListPages } from './use-list-pages';

/**
 * Reads a list again after what was written in other places. What happens beneath a sheet over the
 * list waits until that closes, and is read already if the sheet has told of a save of its own.
 */
export function useOtherWrites<R extends object>(
  path: string,
  { state: { load }, renew }: Pick<ListPages<R>, 'state' | 'renew'>,
  isCovered: boolean,
): void {
  const [missed, setMissed] = useState<number>();
  useInvalidated(path, () => {
    if (isCovered) setMissed(load);
    else void renew();
  });

  const covered = useRef({ load, failedWrites: apiClient.failedWrites });
  useEffect(() => {
    if (isCovered) covered.current = { load, failedWrites: apiClient.failedWrites };
  }, [isCovered, load]);

  const catchUp = useEffectEvent(() => {
    // A failed save may have been made all the same: missing here, the record would be entered again.
    const hasFailed = apiClient.failedWrites !== covered.current.failedWrites;
    if (missed === load || (hasFailed && covered.current.load === load)) void renew();
    setMissed(undefined);
  });
  useEffect(() => {
    if (!isCovered) catchUp();
  }, [isCovered]);
}
