import { useEffect, useEffectEvent } from 'react';
import { apiClient } from '@/core/api-client';
import { useApp } from '@/core/app-context';
import { confirm, inform } from '@/shared/feedback';
import { typingPause } from '@/shared/keys/typing-pause';

let isAsking = false;
let beside: Window | null = null;

/** Leads back to where the user is to go on. */
export function closeSignIn(): void {
  beside?.close();
  beside = null;
}

/**
 * A session that ends while something stands half entered leaves the page as it is. The user signs in beside it,
 * into the same books, and this window goes on with what that brings.
 */
export function useEndedSession(): void {
  const { session } = useApp();
  const ask = useEffectEvent(async ({ detail }: CustomEvent<{ message: string }>) => {
    if (isAsking) return;
    isAsking = true;
    await typingPause();
    const question = {
      title: 'Your Session Has Ended',
      message:
        `${detail.message} Sign in again, then go on here: what you have entered stays.`.trim(),
      action: 'Sign In',
    };
    const goesOn = apiClient.hasEnded() && (await confirm(question));
    isAsking = false;
    // By now the user may have signed in beside another window.
    if (!goesOn || !apiClient.hasEnded()) return;
    apiClient.forgetStoredToken();
    const books = new URLSearchParams({
      firm: String(session.firmId),
      year: session.financialYear,
    });
    beside = window.open(`/login?${books}`, '_blank', 'popup,width=1100,height=800');
    if (!beside) void inform('The window for signing in was blocked. Please allow pop-ups.');
  });
  useEffect(() => {
    const onEnded = (event: Event) => void ask(event as CustomEvent);
    addEventListener('nv-session-ended', onEnded);
    return () => removeEventListener('nv-session-ended', onEnded);
  }, []);
}
