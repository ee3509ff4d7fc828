/*
 * Checks which words a failed request is told in, for the per-field description as well as for the
 * one-message form. The cases feed failures of many shapes through the same fallback text, so a
 * result equal to it means that nothing better was found. Both functions rest on shared helpers
 * that turn a value into text, so the later tables try one value through more than one of them.
 */
import { describe, expect, test } from 'vitest';
import { ApiError } from './api-types';
import { apiErrorText, describeApiError, flattenFieldErrors, reasonText } from './failure-text';

const fallback = 'Failed to save.';

describe('describeApiError', () => {
  test('tells each refused field', () => {
    // The empty string and null drop out of `a`, and `c` has no text at all, so it gets no field
    // entry.
    const errors = { a: ['x', '', null], b: 'y', c: [] };
    const refused = { fieldErrors: { a: 'x', b: 'y' }, message: 'a: x\nb: y' };
    // The field lines win over the error's own message, "x\ny", which does not name the fields.
    expect(describeApiError(new ApiError('x\ny', { status: 422, errors }), fallback)).toEqual({
      status: 422,
      ...refused,
    });
    expect(describeApiError({ response: { errors } }, fallback)).toEqual(refused);
  });

  // A bare list of errors has no field names, so its texts go into the message alone, where they
  // outrank the response's "Invalid".
  test.each([
    [{ message: ' HTTP error 500 ', response: { message: 'Year is locked.' } }, 'Year is locked.'],
    [{ message: 'Refused', response: { message: 'Invalid', errors: ['y', '', 'z'] } }, 'y\nz'],
    [{ message: 'HTTP error 500', response: { message: { code: 'E1', text: 'y' } } }, 'E1 · y'],
    [{ message: ' HTTP error 500 ', response: { errors: [] } }, 'HTTP error 500'],
    [new Error(' '), fallback],
    [undefined, fallback],
  ])('%j says %j', (failure, message) => {
    expect(describeApiError(failure, fallback)).toEqual({ fieldErrors: {}, message });
  });
});

// Only what lies under `data` counts as the inner answer, so a message directly on the response is
// passed over. A number gives no words, hence the JSON text for `{ line: 3 }`.
test.each([
  [
    'the inner message',
    { data: { message: 'Stock is short.', errors: { a: 'x' } } },
    'Stock is short.',
  ],
  ['the inner field errors', { data: { errors: { a: ['x', 'y'], b: 'z' } } }, 'x\ny\nz'],
  ['errors without words', { data: { errors: { line: 3 } } }, '{"line":3}'],
  ['no errors at all', { data: { errors: {} } }, 'Refused'],
  ['no inner answer', { message: 'Not this one' }, 'Refused'],
])('apiErrorText: %s', (_, response, text) => {
  expect(apiErrorText({ message: 'Refused', response }, fallback)).toBe(text);
  expect(apiErrorText({}, fallback)).toBe(fallback);
});

test.each([
  ['no connection', new TypeError('Failed to fetch')],
  ['no answer in time', new DOMException('signal timed out', 'TimeoutError')],
  ['a broken file', new SyntaxError('Unexpected end of JSON input')],
])('%s is told in the words of the screen', (_, failure) => {
  expect(apiErrorText(failure, fallback)).toBe(fallback);
  expect(describeApiError(failure, fallback).message).toBe(fallback);
});

const expired = { error_cd: 'RET11402', message: 'OTP has expired' };

test.each([
  ['Refused ', 'Refused'],
  [expired, 'RET11402 · OTP has expired'],
  [
    [expired, { message: 'Ask for another one' }],
    'RET11402 · OTP has expired, Ask for another one',
  ],
  [{ status_cd: 0, error: expired }, 'RET11402 · OTP has expired'],
  [[['Rate is missing', ''], null, ['HSN is missing']], 'Rate is missing, HSN is missing'],
  [{ rate: ['Rate is missing'], hsn: ['HSN is missing'] }, 'Rate is missing, HSN is missing'],
  [{ isFinal: true, lines: [] }, ''],
  [null, ''],
])('%j says "%s"', (told, text) => {
  expect(reasonText(told)).toBe(text);
  // The same value as a field error must read the same, and one without words must leave no entry
  // for its field.
  const { fieldErrors } = describeApiError({ errors: { otp: told } }, fallback);
  expect(fieldErrors).toEqual(text ? { otp: text } : {});
});

test('field errors are found with and without their section', () => {
  const errors = {
    'GENERAL.qty_decimal': ['Too many', '', 'places'],
    'SALES.qty_decimal': 'No',
    x: '',
  };
  const full = { 'GENERAL.qty_decimal': 'Too many places', 'SALES.qty_decimal': 'No' };
  expect(flattenFieldErrors(errors)).toEqual(full);
  // Both sections shorten to `qty_decimal`, and the first one keeps the short name: "No" does not
  // replace "Too many places".
  expect(flattenFieldErrors(errors, { shortNames: true })).toEqual({
    ...full,
    qty_decimal: 'Too many places',
  });
  const mail = { smtp_host: 'Unknown host', smtp_port: 'Closed port' };
  // A name without a point is its own short name, so nothing is added and the first error stays
  // first.
  expect(Object.values(flattenFieldErrors(mail, { shortNames: true }))[0]).toBe('Unknown host');
});
