import { useEffect } from 'react';
import { apiClient } from '@/core/api-client';
import { useApp } from '@/core/app-context';
import { idOf, readSelectedYear, readStoredSession } from '@/core/session';
import { inform } from '@/shared/feedback';

/**
 * The service keeps one open year for a signed-in user. When another window opens other books, what
 * is entered here would be booked there; so this window follows before anything more is saved.
 */
export function useOtherWindows(): void {
  const { isAuthenticated, session } = useApp();
  useEffect(() => {
    let isFollowing = false;
    const follow = async () => {
      const opened = readStoredSession().active_firm;
      const year = readSelectedYear();
      const openedId = idOf(opened?.id);
      const isSame = openedId === session.firmId && year === session.financialYear;
      // Without a firm, another window is only asking who is signed in.
      if (isFollowing || !isAuthenticated || !openedId || !year || isSame) return;
      isFollowing = true;
      const reason = `${opened?.firm_name ?? 'Another firm'}, ${year}, was opened in another window.`;
      // A save may still be waiting for its totals.
      apiClient.refuseWrites(reason);
      await inform(reason, { title: 'Other books are open', action: 'Go There' });
      window.location.assign('/dashboard');
    };
    window.addEventListener('storage', follow);
    return () => window.removeEventListener('storage', follow);
  }, [isAuthenticated, session.firmId, session.financialYear]);
}
