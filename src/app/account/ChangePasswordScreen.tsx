import { useEffect, useRef, useState } from 'react';
import { useLocation, useNavigate } from 'react-router';
import { apiClient } from '@/core/api-client';
import { useApp } from '@/core/app-context';
import { isRecord } from '@/core/json';
import { firstFailure } from '@/shared/form/checks';
import { focusField } from '@/shared/form/FormFields';
import { useGoBack } from '@/shared/use-go-back';
import { tellPasswordChange } from '../use-service-signals';
import { AccountCard, AccountForm, AccountLink } from './AccountCard';
import { useAccountRequest } from './account-request';
import { emptyPasswordChange, passwordChangeChecks, passwordChangeFields } from './password-change';

/** How long the good news stays in sight before the user is led on. */
const newsTime = 700;

/** For everybody who wants another password, and for those who must have one before they go on. */
export default function ChangePasswordScreen() {
  const { isAuthenticated, session, loadFirms, logout } = useApp();
  const navigate = useNavigate();
  const goBack = useGoBack();
  const { state } = useLocation();
  const request = useAccountRequest();
  const [values, setValues] = useState(emptyPasswordChange);
  // The change itself ends the demand and its reason, which the user may still be reading.
  const [reason] = useState(() => apiClient.getPasswordChangeMessage());
  const isOnScreen = useIsOnScreen();
  useEffect(() => focusField('current'), []);

  const change = async () => {
    const isNamed = !apiClient.isAuthenticated() && state?.username;
    const { data, message } = await apiClient.post('users/change-password', {
      old_password: values.current,
      new_password: values.next,
      cpassword: values.confirmation,
      ...(isNamed && { username: state.username }),
    });
    // Before the demand ends: that is when the firm's settings and rights are read.
    if (isRecord(data) && data.token) apiClient.setToken(String(data.token));
    apiClient.clearPasswordChangeRequired();
    request.setSuccess(message || 'Password changed successfully.');

    const isSignedIn = apiClient.isAuthenticated() || isAuthenticated;
    if (isSignedIn) {
      tellPasswordChange();
      await loadFirms();
    }
    await new Promise((read) => setTimeout(read, newsTime));
    if (!isOnScreen()) return;
    const home = session.firmId > 0 ? '/dashboard' : '/firm';
    navigate(isSignedIn ? home : '/login', { replace: true });
  };

  const leave = async () => {
    const isSignedIn = isAuthenticated || apiClient.isAuthenticated();
    if (isSignedIn && !apiClient.isPasswordChangeRequired()) {
      goBack();
      return;
    }
    // Signing out ends the demand as well.
    if (isSignedIn) await logout();
    else apiClient.clearPasswordChangeRequired();
    navigate('/login', { replace: true });
  };

  return (
    <AccountCard
      tagline="Update Default Password"
      heading="Change Password"
      subtitle={state?.message || reason || 'Please set a new password before continuing.'}
      request={request}
    >
      <AccountForm
        fields={passwordChangeFields}
        values={values}
        onChange={(key, value) => setValues((known) => ({ ...known, [key]: value }))}
        busy={request.busy}
        submitText="Update Password"
        onSubmit={() => {
          request.clearMessages();
          const failure = firstFailure(passwordChangeChecks, values);
          if (failure) request.setError(failure.message);
          else {
            void request.run(change, 'Failed to change password. Please try again.', {
              whenLost: 'If your old password is refused now, sign in with the new one.',
            });
          }
        }}
      />
      <AccountLink
        disabled={request.busy}
        onClick={() => void request.run(leave, 'Failed to sign out. Please try again.')}
      >
        {wayOut(isAuthenticated)}
      </AccountLink>
    </AccountCard>
  );
}

function wayOut(isAuthenticated: boolean): string {
  if (!isAuthenticated) return 'Back to Sign In';
  return apiClient.isPasswordChangeRequired() ? 'Sign Out' : 'Back';
}

/** The service may end the session meanwhile, and then the user is at the sign-in screen already. */
function useIsOnScreen(): () => boolean {
  const isOnScreen = useRef(true);
  useEffect(() => {
    isOnScreen.current = true;
    return () => {
      isOnScreen.current = false;
    };
  }, []);
  return () => isOnScreen.current;
}
