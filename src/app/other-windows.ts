import { tokenKey } from '@/core/api-session';
import { idOf, readSharedSession, readSharedYear, type Session, sessionOf } from '@/core/session';
import { readText } from '@/core/storage';

export type ElsewhereChange = 'signed out' | 'another user' | 'signed in again' | 'other books';

/** What another window has made of the session that this one works in. */
export function changeElsewhere(
  session: Session,
  token: string | null,
): ElsewhereChange | undefined {
  const storedToken = readText(tokenKey);
  if (!storedToken) return 'signed out';
  const stored = readSharedSession();
  const { userId, userCode } = sessionOf(stored);
  // Between these steps a sign-in has not told yet who it is, and then not which books it opens.
  if (!userId) return undefined;
  if (userId !== session.userId || (userCode && userCode !== session.userCode)) {
    return 'another user';
  }
  const firmId = idOf(stored.active_firm?.id);
  const year = readSharedYear();
  if (!firmId || !year) return undefined;
  if (firmId !== session.firmId || year !== session.financialYear) return 'other books';
  return storedToken === token ? undefined : 'signed in again';
}
