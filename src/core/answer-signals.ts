import { isRecord } from './json';

/**
 * The service speaks to the whole client inside any answer: the account was signed in elsewhere, or
 * the password must be changed first.
 */

function partOf(value: unknown, name: string): unknown {
  return isRecord(value) ? value[name] : undefined;
}

function isSet(flag: unknown): boolean {
  return flag === true || flag === 'true' || flag === 1 || flag === '1';
}

export function saysSessionReplaced(answer: unknown): boolean {
  const errors = partOf(answer, 'errors');
  const data = partOf(answer, 'data');
  return isSet(partOf(errors, 'session_replaced') ?? partOf(data, 'session_replaced'));
}

export function saysPasswordChangeRequired(answer: unknown): boolean {
  const errors = partOf(answer, 'errors');
  const data = partOf(answer, 'data');
  const flag =
    partOf(errors, 'password_change_required') ??
    partOf(data, 'password_change_required') ??
    partOf(partOf(data, 'user'), 'force_password_change');
  if (isSet(flag)) return true;
  const message = partOf(answer, 'message');
  return (
    partOf(answer, 'status') === false &&
    typeof message === 'string' &&
    message.includes('/users/change-password')
  );
}

export function saysUnauthenticated(answer: unknown): boolean {
  const status = partOf(answer, 'status');
  const message = partOf(answer, 'message');
  return (
    status === 401 ||
    (status === false && (message === 'Unauthenticated.' || message === 'Unauthorized'))
  );
}

/** The answer's own text for the user, "" when it has none. */
export function messageOf(answer: unknown): string {
  const message = partOf(answer, 'message');
  return typeof message === 'string' ? message.trim() : '';
}
