import { useEffect, useEffectEvent, useRef } from 'react';
import { apiClient } from '@/core/api-client';
import { tokenKey } from '@/core/api-session';
import { useApp } from '@/core/app-context';
import { apiErrorText } from '@/core/failure-text';
import { leavePage } from '@/core/leave-page';
import { signedOutText } from '@/core/request-failures';
import {
  isOpeningBooks,
  isOpeningLeftBehind,
  readSharedSession,
  readSharedYear,
  sessionOf,
} from '@/core/session';
import { readText } from '@/core/storage';
import { busy, confirm, notify } from '@/shared/feedback';
import { typingPause } from '@/shared/keys/typing-pause';
import { onUse } from './on-use';
import { changeElsewhere } from './other-windows';
import { closeSignIn } from './use-ended-session';

/** In which a sign-in has removed the old token and has no new one yet. */
const pause = 1000;

function booksElsewhere(): string {
  return `${sessionOf(readSharedSession()).firmName || 'Another firm'}, ${readSharedYear()}`;
}

const openedElsewhere = () => `${booksElsewhere()}, was opened in another window.`;

/**
 * Windows share one signed-in user, for whom the service keeps one open year. When another window changes
 * either, what is entered here would be booked under his name, or in those books: so this window follows, or
 * opens its own books again.
 */
export function useOtherWindows(readAnew: () => void): void {
  const { isAuthenticated, session, openAgain, loadFirmSettings } = useApp();
  const isFollowing = useRef(false);
  const openOwnBooks = async () => {
    const cover = busy(`Opening ${session.financialYear}...`);
    await openAgain().then(readAnew, (failure: unknown) => {
      const message = apiErrorText(failure, 'Failed to switch firm.');
      notify(message, { tone: 'danger', duration: 6000 });
    });
    await cover.done();
  };
  const follow = useEffectEvent(async (isSettled: boolean) => {
    const change = isFollowing.current || changeElsewhere(session, apiClient.getToken());
    if (change === 'signed in again') {
      apiClient.takeStoredToken();
      readAnew();
      // The sign-in has dropped them, and the next save is rounded by them.
      void loadFirmSettings().then(closeSignIn);
    } else if (change === 'another user') {
      const { userName } = sessionOf(readSharedSession());
      apiClient.leave(`${userName || 'Somebody else'} has signed in in another window.`);
    } else if (change === 'signed out' && isSettled && !apiClient.holdsEntries()) {
      apiClient.leave(signedOutText);
    } else if (change === 'other books') {
      isFollowing.current = true;
      const isOver = () => changeElsewhere(session, apiClient.getToken()) !== change;
      // A save may still be waiting for its totals.
      apiClient.refuseWrites(openedElsewhere());
      await typingPause();
      const { firmId } = sessionOf(readSharedSession());
      const books = booksElsewhere();
      const question = {
        title: 'Other books are open',
        message: openedElsewhere(),
        action: 'Go There',
        cancel: `Back to ${firmId === session.firmId ? session.financialYear : session.firmName}`,
        // What stands half entered would be gone.
        danger: apiClient.holdsEntries(),
      };
      const goesThere = !isOver() && (await confirm(question));
      if (goesThere && books === booksElsewhere()) {
        leavePage('/dashboard');
        return;
      }
      // By now the user may have gone back there, or have signed out.
      if (isOver()) apiClient.refuseWrites('');
      else if (!goesThere) await openOwnBooks();
      isFollowing.current = false;
      // Those of the other window may still be open, or by now others than the question has named.
      void follow(false);
    } else if (!change && isOpeningLeftBehind()) await openOwnBooks();
  });

  useEffect(() => {
    if (!isAuthenticated) return;
    let settled: ReturnType<typeof setTimeout>;
    const look = () => {
      void follow(false);
      clearTimeout(settled);
      settled = setTimeout(() => void follow(true), pause);
    };
    // After a sign-out, an open form keeps its window until it is closed.
    const lookAgain = () => {
      if (readText(tokenKey) !== apiClient.getToken() || isOpeningLeftBehind()) look();
    };
    // Books may have been opened while this page was loading. Of those that still are being opened it will hear.
    if (!isOpeningBooks()) look();
    addEventListener('storage', look);
    const stopLooking = onUse(lookAgain);
    return () => {
      clearTimeout(settled);
      removeEventListener('storage', look);
      stopLooking();
    };
  }, [isAuthenticated]);
}
