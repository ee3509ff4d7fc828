import { useCallback, useEffect } from 'react';
import { useApp } from '@/core/app-context';
import { isOnline } from '@/core/connectivity';
import { timeSince } from '@/core/patience';
import { readAllAnew } from '@/shared/remembered';
import { onUse } from './on-use';

const longest = 15 * 60_000;

/**
 * Colleagues go on working while a window stands open, and its timers stand still while the computer sleeps. So
 * the clock is asked whenever the user turns to it. Answers how to read all anew.
 */
export function useRenewal(): () => void {
  const { isAuthenticated, readAnew } = useApp();
  const renew = useCallback(() => {
    readAnew();
    readAllAnew();
  }, [readAnew]);

  useEffect(() => {
    if (!isAuthenticated) return;
    let since = Date.now();
    const look = () => {
      // After waking, the network takes a moment longer.
      if (timeSince(since) < longest || !isOnline()) return;
      since = Date.now();
      renew();
    };
    return onUse(look);
  }, [isAuthenticated, renew]);
  return renew;
}
