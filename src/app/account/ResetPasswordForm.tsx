/*
 * Takes the code the user received and a new password, and posts both for the given username. A
 * new code can be requested from here without leaving the form. Both actions go through the
 * parent's request, so its busy state disables the buttons for either. After a successful reset
 * the new password is handed up, which lets the parent fill in the sign-in form.
 */
import { useEffect, useState } from 'react';
import { apiClient } from '@/core/api-client';
import { firstFailure } from '@/shared/form/checks';
import { focusField } from '@/shared/form/FormFields';
import { AccountForm, AccountLink } from './AccountCard';
import type { AccountRequest } from './account-request';
import { emptyNewPassword, newPasswordChecks, newPasswordFields } from './recovery';

interface ResetPasswordFormProps {
  request: AccountRequest;
  username: string;
  onReset: (password: string) => void;
  onSignIn: () => void;
}

export function ResetPasswordForm({
  request,
  username,
  onReset,
  onSignIn,
}: ResetPasswordFormProps) {
  const [values, setValues] = useState(emptyNewPassword);
  useEffect(() => focusField('otp'), []);

  const resend = async () => {
    // Fixed, because the login screen opens this step only after a WhatsApp send.
    const channel = 'WHATSAPP';
    const { message } = await apiClient.post('auth/forgot-password', { username, channel });
    request.setSuccess(message || 'A new OTP has been sent to your WhatsApp.');
    // The code typed earlier belongs to the previous message, so it is emptied and focused for the
    // new one. The passwords already typed stay.
    setValues((known) => ({ ...known, otp: '' }));
    focusField('otp');
  };

  // The confirmation is sent under two names, password_confirmation and confirm_password, both
  // from the same field.
  const reset = async () => {
    const { message } = await apiClient.post('auth/reset-password', {
      username,
      otp: values.otp.trim(),
      password: values.password,
      password_confirmation: values.confirmation,
      confirm_password: values.confirmation,
    });
    request.setSuccess(
      message || 'Password reset successfully! Please sign in with your new password.',
    );
    // Runs only once the service has accepted the reset; the parent then takes this form away.
    onReset(values.password);
  };

  return (
    <>
      <AccountForm
        fields={newPasswordFields}
        values={values}
        onChange={(key, value) => setValues((known) => ({ ...known, [key]: value }))}
        busy={request.busy}
        submitText="Reset Password"
        onSubmit={() => {
          const failure = firstFailure(newPasswordChecks, values);
          if (failure) {
            request.setError(failure.message);
            return;
          }
          request.clearMessages();
          // The reset may have gone through although its answer was lost, so the user is told to
          // try the new password before anything else.
          void request.run(reset, 'Failed to reset password. Please check your OTP.', {
            field: 'otp',
            whenLost: 'Try to sign in with the new password first.',
          });
        }}
      >
        <AccountLink
          question="Didn't receive code?"
          disabled={request.busy}
          onClick={() => void request.run(resend, 'Failed to resend OTP. Please try again.')}
        >
          Resend OTP
        </AccountLink>
      </AccountForm>
      <AccountLink disabled={request.busy} onClick={onSignIn}>
        Back to Sign In
      </AccountLink>
    </>
  );
}
