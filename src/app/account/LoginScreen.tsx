/*
 * Switches one screen between signing in, asking for a reset and setting a new password. The three
 * forms share a single request, so a message set by one is still there when the next is drawn,
 * unless goTo clears it on the way. What the user typed as user code, identifier and channel is
 * kept here and passes from form to form.
 */
import { useEffect, useState } from 'react';
import { useLocation } from 'react-router';
import { apiClient } from '@/core/api-client';
import { isLeavingPage } from '@/core/leave-page';
import { AccountCard } from './AccountCard';
import { useAccountRequest } from './account-request';
import { ForgotPasswordForm } from './ForgotPasswordForm';
import { ResetPasswordForm } from './ResetPasswordForm';
import type { RecoveryChannel } from './recovery';
import { rememberedUserCode } from './remembered-user';
import { type SignIn, SignInForm } from './SignInForm';

const tagline = 'Enterprise Accounting & GST Compliance';

/** Where everybody arrives who is not signed in: signing in, and the way back to a lost password. */
export default function LoginScreen() {
  const [mode, setMode] = useState<'login' | 'forgot' | 'reset'>('login');
  // The function form reads the remembered user code for the first render only, not on each one.
  const [signIn, setSignIn] = useState<SignIn>(() => ({
    userCode: rememberedUserCode.read(),
    password: '',
    remember: true,
  }));
  /** The user name, mobile number or address to which a reset goes. */
  const [identifier, setIdentifier] = useState('');
  const [channel, setChannel] = useState<RecoveryChannel>('WHATSAPP');
  // Another screen can navigate here with a message in its state, which then starts out as the
  // success message.
  const request = useAccountRequest({ success: useLocation().state?.message });
  const { setError } = request;

  useEffect(() => {
    // The page that is loading in place of this one is to tell it.
    if (isLeavingPage()) return;
    const reason = apiClient.consumeSessionReplacedMessage();
    if (reason) setError(reason);
  }, [setError]);

  // For moves the user makes by hand, where an old message would no longer fit. After a successful
  // send or reset setMode is called directly instead, so that the success message stays in sight
  // on the next form.
  const goTo = (next: typeof mode) => {
    request.clearMessages();
    setMode(next);
  };

  if (mode === 'forgot') {
    return (
      <AccountCard
        tagline={tagline}
        heading="Forgot password?"
        subtitle="No worries - we will help you reset it"
        back={{ label: 'Back to Login', go: () => goTo('login') }}
        request={request}
      >
        <ForgotPasswordForm
          request={request}
          identifier={identifier}
          setIdentifier={setIdentifier}
          channel={channel}
          setChannel={setChannel}
          onSentByWhatsApp={() => setMode('reset')}
          onSignIn={() => goTo('login')}
        />
      </AccountCard>
    );
  }

  if (mode === 'reset') {
    // Trimmed the same way as in the forgot form, so the reset names the same user the code was
    // requested for.
    const username = identifier.trim();
    return (
      <AccountCard
        tagline={tagline}
        heading="Reset Password"
        subtitle="Enter the OTP you received and choose your new password."
        back={{ label: 'Back', go: () => goTo('forgot') }}
        request={request}
      >
        <ResetPasswordForm
          request={request}
          username={username}
          onReset={(password) => {
            // Fills in the name and the new password, leaving remember as it was, so the user has
            // only to submit.
            setSignIn({ ...signIn, userCode: username, password });
            setMode('login');
          }}
          onSignIn={() => goTo('login')}
        />
      </AccountCard>
    );
  }

  return (
    <AccountCard tagline={tagline} request={request}>
      <SignInForm
        request={request}
        values={signIn}
        setValues={setSignIn}
        onForgotten={() => {
          // Carries over what was typed as user code, replacing any identifier entered earlier.
          setIdentifier(signIn.userCode.trim());
          goTo('forgot');
        }}
      />
    </AccountCard>
  );
}
