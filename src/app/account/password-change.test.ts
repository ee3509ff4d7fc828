/*
 * Runs the checks of a password change through firstFailure and looks at the message of the first
 * one that fails, so the rows fix the order of the checks as well as their rules.
 */
import { expect, test } from 'vitest';
import { firstFailure } from '@/shared/form/checks';
import { passwordChangeChecks } from './password-change';

// The new password of one blank must be reported as missing, not as weak, and "abc123 " must get
// past the strength rule to fail for its space.
test.each([
  ['', 'abc123', 'abc123', 'Please enter your current password.'],
  ['norvane', ' ', ' ', 'Please enter a new password.'],
  ['norvane', 'abc12', 'abc12', /^Password must be at least 6/],
  ['norvane', '123456', '123456', /^Password must be at least 6/],
  ['norvane', 'abc123 ', 'abc123 ', 'Password must not begin or end with a space.'],
  ['abc123', 'abc123', 'abc123', 'New password must differ from current password.'],
  ['norvane', 'abc123', 'abc124', 'New password and confirm password do not match.'],
])('from "%s" to "%s", repeated "%s"', (current, next, confirmation, message) => {
  const failure = firstFailure(passwordChangeChecks, { current, next, confirmation });
  expect(failure?.message).toMatch(message);
});

test('a sound change passes', () => {
  const change = { current: 'norvane', next: 'abc123', confirmation: 'abc123' };
  expect(firstFailure(passwordChangeChecks, change)).toBeUndefined();
});
