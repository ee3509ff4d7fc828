import { messageOf, reasonsOf } from './answer-signals';
import { textOf } from './answers';
import { isRecord, type JsonRecord, recordOf } from './json';
import { isUnanswered } from './request-failures';

export interface ApiErrorInfo {
  status?: number;
  fieldErrors: Record<string, string>;
  message: string;
}

function membersOf(failure: unknown): { own: JsonRecord; response: JsonRecord } {
  const own = recordOf(failure);
  return { own, response: recordOf(own.response) };
}

/** Of a request that got no answer, of a slip of the program, and of a file with broken JSON. */
const forDevelopers = [TypeError, DOMException, SyntaxError];

/** The words of a failure itself. "Failed to fetch" says less than the caller's own text. */
function ownMessageOf(failure: unknown): string {
  if (forDevelopers.some((kind) => failure instanceof kind)) return '';
  return messageOf(failure);
}

/** A reason as one text, in whatever form the service or a tax portal has given it. */
export function reasonText(told: unknown, separator = ', '): string {
  return typeof told === 'object' ? reasonsOf(told).join(separator) : textOf(told);
}

/** Field to text, for a map of field errors as the service sends it. */
function textPerField(errors: unknown, separator: string): Record<string, string> {
  if (!isRecord(errors)) return {};
  return Object.fromEntries(
    Object.entries(errors)
      .map(([field, value]) => [field, reasonText(value, separator)])
      .filter(([, text]) => text),
  );
}

/** A failed request in words: a text for each field that was refused, and one message for all. */
export function describeApiError(failure: unknown, fallback: string): ApiErrorInfo {
  const { own, response } = membersOf(failure);
  const errors = own.errors ?? response.errors;
  const fieldErrors = textPerField(errors, ', ');
  const lines = Array.isArray(errors)
    ? reasonsOf(errors)
    : Object.entries(fieldErrors).map(([field, text]) => `${field}: ${text}`);
  const info: ApiErrorInfo = {
    fieldErrors,
    message: lines.join('\n') || messageOf(response) || ownMessageOf(failure) || fallback,
  };
  if (typeof own.status === 'number') info.status = own.status;
  return info;
}

/** The one message of a failed request, the most particular first. */
export function apiErrorText(failure: unknown, fallback: string): string {
  const { response } = membersOf(failure);
  const data = recordOf(response.data);
  if (messageOf(data)) return messageOf(data);
  if (typeof data.errors === 'object' && data.errors !== null) {
    const entries = Object.values(data.errors);
    const texts = reasonsOf(entries);
    if (texts.length > 0) return texts.join('\n');
    if (entries.length > 0) return JSON.stringify(data.errors);
  }
  return ownMessageOf(failure) || fallback;
}

function withDoubt(failure: unknown, fallback: string, done: string, again: string): string {
  const text = apiErrorText(failure, fallback);
  if (!isUnanswered(failure)) return text;
  // Whoever just tries again may have it twice.
  const [reason] = text.split(' Please try again');
  return `${reason}\nThe service has not confirmed it and may have ${done} it all the same. Please check before you ${again} again.`;
}

/**
 * Why a save failed. Whoever reads only "failed" enters the record again, and has it twice when just
 * the answer was lost.
 */
export function saveFailureText(failure: unknown, fallback: string): string {
  return withDoubt(failure, fallback, 'saved', 'save');
}

/** The same for what is done to a record that exists, such as its deletion. */
export function actionFailureText(failure: unknown, fallback: string): string {
  return withDoubt(failure, fallback, 'done', 'try');
}

/**
 * Field errors as texts to stand under the fields. The settings answer names a field with its
 * section before a point while the form knows it without: `shortNames` files it under both.
 */
export function flattenFieldErrors(
  errors: unknown,
  { shortNames = false } = {},
): Record<string, string> {
  const texts = textPerField(errors, ' ');
  if (!shortNames) return texts;
  // The first of them is told before all others, so they keep their order.
  const found = { ...texts };
  for (const [field, text] of Object.entries(texts)) {
    found[field.slice(field.indexOf('.') + 1)] ??= text;
  }
  return found;
}
