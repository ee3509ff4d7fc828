import {
  messageOf,
  reasonsOf,
  saysPasswordChangeRequired,
  saysSessionReplaced,
  saysUnauthenticated,
} from './answer-signals';
import { type AnswerErrors, ApiError, type ApiResponse } from './api-types';
import { isRecord, recordOf } from './json';

export const sessionReplacedText =
  'You were logged out because this account was logged in on another device.';
export const signedOutText = 'You are no longer signed in.';
const passwordChangeText = 'Password change required';

function errorsOf(answer: ApiResponse | undefined): AnswerErrors | undefined {
  return isRecord(answer?.errors) ? answer.errors : undefined;
}

/** What was refused and why, for each field or as a plain list. */
function reasonsIn(answer: ApiResponse | undefined): string[] {
  const errors: unknown = answer?.errors;
  return reasonsOf(isRecord(errors) ? Object.values(errors) : errors);
}

/** Also for a session that has ended in another way. */
export function sessionReplacedError(answer: ApiResponse): ApiError {
  return new ApiError(messageOf(answer) || sessionReplacedText, {
    status: 401,
    errors: errorsOf(answer),
    response: answer,
    sessionReplaced: true,
  });
}

export function passwordChangeError(answer: ApiResponse): ApiError {
  return new ApiError(messageOf(answer) || passwordChangeText, {
    status: 403,
    errors: errorsOf(answer),
    response: answer,
    passwordChangeRequired: true,
  });
}

/**
 * The two signals, of which a replaced session is the stronger one. Their text stands before all
 * others, because the flags themselves travel among the field errors.
 */
function signalsOf(answer: ApiResponse | undefined) {
  const sessionReplaced = saysSessionReplaced(answer);
  const passwordChangeRequired = !sessionReplaced && saysPasswordChangeRequired(answer);
  const text = sessionReplaced
    ? messageOf(answer) || sessionReplacedText
    : passwordChangeRequired && (messageOf(answer) || passwordChangeText);
  return { text, flags: { sessionReplaced, passwordChangeRequired } };
}

export function unexpectedAnswerError(response: Response): ApiError {
  return new ApiError(`Server returned unexpected response (HTTP ${response.status}).`);
}

/** A refused request: what is wrong with its fields comes first. */
export function refusalError(
  response: Response,
  answer: ApiResponse | undefined,
  otherwise = response.ok ? 'Request failed' : `HTTP error ${response.status}`,
): ApiError {
  if (!answer) return new ApiError(otherwise);
  const { text, flags } = signalsOf(answer);
  const message = text || reasonsIn(answer).join('\n') || messageOf(answer) || otherwise;
  const errors = errorsOf(answer);
  return new ApiError(message, { status: response.status, errors, response: answer, ...flags });
}

/** A record that was not deleted or changed: the service's own reason comes first. */
export function changeError(response: Response, answer: ApiResponse | undefined): ApiError {
  const { text, flags } = signalsOf(answer);
  const message =
    text || messageOf(answer) || reasonsIn(answer).join(', ') || `HTTP error ${response.status}`;
  return new ApiError(message, { status: response.status, response: answer, ...flags });
}

export function signInError(response: Response, answer: ApiResponse): ApiError {
  const refusal = response.status === 401 ? 'Invalid Username or Password.' : undefined;
  const message = messageOf(answer) || refusal || `Login failed (HTTP ${response.status}).`;
  const errors = errorsOf(answer);
  return new ApiError(message, { status: response.status, errors, response: answer });
}

/** The user or firm changed while a read was under way: its rows must not reach the new session. */
export class OutdatedReadError extends ApiError {
  constructor() {
    super('The user or firm was changed while this was loading.');
  }
}

export function isUnauthorized(error: ApiError): boolean {
  return error.message === 'Unauthorized' || error.message.includes('401');
}

/** Failures that the user must notice, or that another session's copy would only hide. */
export function hasNoSubstitute(error: unknown): boolean {
  if (!(error instanceof ApiError)) return false;
  return (
    error.sessionReplaced ||
    error.passwordChangeRequired ||
    error instanceof OutdatedReadError ||
    isUnauthorized(error)
  );
}

/** No answer of the service itself: what was sent may have been written all the same. */
export function isUnanswered(error: unknown): boolean {
  return !recordOf(error).response;
}

/** The service's no to a user without the right: asked again, it would say the same. */
export function isRefused(error: unknown): boolean {
  return recordOf(error).status === 403;
}

/** The service's own word that there is no such record, not that of a proxy or of an unknown path. */
export function saysMissing(error: unknown): boolean {
  const { status, response } = recordOf(error);
  return status === 404 && typeof recordOf(response).status === 'boolean';
}

/** For a read of what may not be there: the service may say so in place of answering with nothing. */
export function noneIfMissing(error: unknown): [] {
  if (saysMissing(error)) return [];
  throw error;
}

/** What is wrong with the answer to a read, tested in the order in which it matters. */
export function readError(
  response: Response,
  answer: ApiResponse | undefined,
  asksWhoIsSignedIn: boolean,
): ApiError | undefined {
  if (answer && saysSessionReplaced(answer)) return sessionReplacedError(answer);
  if (asksWhoIsSignedIn && response.status === 401) return new ApiError('Unauthorized');
  if (answer && saysPasswordChangeRequired(answer)) return passwordChangeError(answer);
  if (!response.ok) {
    const message = messageOf(answer) || `HTTP error ${response.status}`;
    return new ApiError(message, { status: response.status, response: answer });
  }
  if (asksWhoIsSignedIn && saysUnauthenticated(answer)) return new ApiError('Unauthorized');
  if (!answer) return new ApiError('Invalid JSON response', { status: response.status });
  return undefined;
}
