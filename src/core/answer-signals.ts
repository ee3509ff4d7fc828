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
  const { message } = recordOf(answer);
  return typeof message === 'string' ? message.trim() : '';
}
