/*
 * Holds the texts for the two ways of recovering an account, by a link in an email or by an OTP on
 * WhatsApp, and the form in which the OTP is entered with a new password. The fields and checks of
 * that form share the keys of NewPassword.
 */
import { type Check, missing } from '@/shared/form/checks';
import type { Field } from '@/shared/form/fields';
import { blankAround } from './new-password';

export type RecoveryChannel = 'EMAIL' | 'WHATSAPP';

interface ChannelTexts {
  title: string;
  detail: string;
  submit: string;
  /** Said when the service answers without a message. */
  sent: string;
}

/**
 * The Record type demands an entry for each channel, so a channel added to RecoveryChannel won't
 * compile until its texts are here.
 */
export const recoveryChannels: Record<RecoveryChannel, ChannelTexts> = {
  EMAIL: {
    title: 'Email me a link',
    detail: 'A reset link to your email',
    submit: 'Email Reset Link',
    sent: 'A reset link has been sent to your email.',
  },
  WHATSAPP: {
    title: 'WhatsApp me an OTP',
    detail: 'A 6 digit code on WhatsApp',
    submit: 'Send WhatsApp OTP',
    sent: 'OTP sent to your WhatsApp. Enter the OTP and your new password below.',
  },
};

/**
 * The OTP is kept as text, so a code such as 012345 does not lose its leading zero.
 */
export interface NewPassword {
  otp: string;
  password: string;
  confirmation: string;
}

export const emptyNewPassword: NewPassword = { otp: '', password: '', confirmation: '' };

export const newPasswordFields: readonly Field<NewPassword>[] = [
  {
    key: 'otp',
    kind: 'digits',
    label: 'OTP',
    placeholder: '• • • • • •',
    maxLength: 6,
    autoComplete: 'one-time-code',
    width: 'full',
  },
  {
    key: 'password',
    kind: 'password',
    label: 'New Password',
    placeholder: 'Your new password',
    autoComplete: 'new-password',
    width: 'full',
  },
  {
    key: 'confirmation',
    kind: 'password',
    label: 'Confirm Password',
    placeholder: 'Confirm your new password',
    autoComplete: 'new-password',
    width: 'full',
  },
];

/**
 * The blanks are checked before the two passwords are compared: "abc123 " entered twice matches,
 * yet is stopped for its space.
 */
export const newPasswordChecks: readonly Check<NewPassword>[] = [
  missing('otp', 'Please enter the OTP received on WhatsApp.'),
  missing('password', 'Please enter your new password.'),
  blankAround('password'),
  {
    fails: ({ password, confirmation }) => password !== confirmation,
    message: 'Passwords do not match.',
  },
];
