import { recordOf } from './json';

/**
 * The service speaks to the whole client inside any answer: the account was signed in elsewhere, or
 * the password must be changed first.
 */

function isSet(flag: unknown): boolean {
  return flag === true || flag === 'true' || flag === 1 || flag === '1';
}

export function saysSessionReplaced(answer: unknown): boolean {
  const { errors, data } = recordOf(answer);
  return isSet(recordOf(errors).session_replaced ?? recordOf(data).session_replaced);
}

export function saysPasswordChangeRequired(answer: unknown): boolean {
  const { status, message, errors, data } = recordOf(answer);
  const flag =
    recordOf(errors).password_change_required ??
    recordOf(data).password_change_required ??
    recordOf(recordOf(data).user).force_password_change;
  if (isSet(flag)) return true;
  return (
    status === false && typeof message === 'string' && message.includes('/users/change-password')
  );
}

export function saysUnauthenticated(answer: unknown): boolean {
  const { status, message } = recordOf(answer);
  return (
    status === 401 ||
    (status === false && (message === 'Unauthenticated.' || message === 'Unauthorized'))
  );
}

/** The answer's own text for the user, "" when it has none. */
export function messageOf(answer: unknown): string {
  return reasonsOf(recordOf(answer).message).join('\n');
}

/**
 * The texts in whatever tells reasons: one, a list of them, or a record of a tax portal, in which a code stands
 * beside the words. Flags and numbers speak to the program alone.
 */
export function reasonsOf(told: unknown): string[] {
  if (typeof told === 'string') return told.trim() ? [told.trim()] : [];
  if (Array.isArray(told)) return told.flatMap(reasonsOf);
  const members = Object.values(recordOf(told));
  const texts = members.filter((member) => typeof member === 'string' && member.trim());
  const others = members.filter((member) => typeof member === 'object');
  return reasonsOf([texts.join(' · '), ...others]);
}
