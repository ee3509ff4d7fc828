/*
 * Describes the form for changing a password as plain data: the empty values, the fields to draw
 * and the checks to pass. Fields and checks name their values by the keys of PasswordChange, so a
 * renamed key has to change in all of them.
 */
import { type Check, missing } from '@/shared/form/checks';
import type { Field } from '@/shared/form/fields';
import { blankAround, tooWeak } from './new-password';

export interface PasswordChange {
  current: string;
  next: string;
  confirmation: string;
}

export const emptyPasswordChange: PasswordChange = { current: '', next: '', confirmation: '' };

export const passwordChangeFields: readonly Field<PasswordChange>[] = [
  {
    key: 'current',
    kind: 'password',
    label: 'Current Password',
    placeholder: 'Enter current / default password',
    autoComplete: 'current-password',
    width: 'full',
  },
  {
    key: 'next',
    kind: 'password',
    label: 'New Password',
    placeholder: 'Enter new password',
    autoComplete: 'new-password',
    width: 'full',
  },
  {
    key: 'confirmation',
    kind: 'password',
    label: 'Confirm New Password',
    placeholder: 'Confirm new password',
    autoComplete: 'new-password',
    width: 'full',
  },
];

/**
 * The order decides which message is shown, as the first failure is the one reported. An empty new
 * password is also too weak, so the test for a missing value has to come before the one for
 * strength.
 */
export const passwordChangeChecks: readonly Check<PasswordChange>[] = [
  missing('current', 'Please enter your current password.'),
  missing('next', 'Please enter a new password.'),
  tooWeak('next', 'Password must be at least 6 characters with both letters and numbers.'),
  blankAround('next'),
  {
    fails: ({ current, next }) => next === current,
    message: 'New password must differ from current password.',
  },
  {
    fails: ({ next, confirmation }) => next !== confirmation,
    message: 'New password and confirm password do not match.',
  },
];
