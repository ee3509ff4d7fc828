import { apiClient } from '@/core/api-client';
import { ApiError } from '@/core/api-types';
import { saveFailureText } from '@/core/failure-text';
import { isUnanswered } from '@/core/request-failures';
import { inform, notify } from '../feedback';

interface Telling {
  /** For a failure without words of its own. */
  fallback: string;
  /** Heads the alert; an empty one leaves it its usual heading. */
  title: string;
  /** Where a refusal is told; an alert when left out. */
  refusal?: 'alert' | 'notice' | undefined;
  /** Milliseconds for which a notice stands. */
  notice?: number;
}

/**
 * Says why a save failed. A lost answer always has its alert: whoever misses in passing that the record
 * may have been saved enters it a second time.
 */
export function tellFailedSave(
  failure: unknown,
  { fallback, title, refusal, notice }: Telling,
): void {
  if (isToldElsewhere(failure)) return;
  const message = saveFailureText(failure, fallback);
  if (refusal === 'notice' && !isUnanswered(failure)) {
    notify(message, { tone: 'danger', duration: notice });
  } else void inform(message, title ? { title } : {});
}

/** The user stands before the screen for a new password already, or is asked to sign in again. */
export function isToldElsewhere(failure: unknown): boolean {
  if (!(failure instanceof ApiError)) return false;
  if (failure.sessionReplaced && apiClient.hasEnded()) apiClient.askForSignIn();
  return failure.passwordChangeRequired || failure.sessionReplaced;
}
