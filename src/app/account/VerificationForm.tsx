/*
 * Renders the step of registration in which the user types the code sent to the given number. Only
 * the typed code and the memory of a lost answer live here; the messages, the busy flag and the
 * running of requests belong to the AccountRequest passed in. Submitting runs verify, which
 * registers and then goes to the firm page, or to the sign-in page if no session came of it. The
 * link below the form runs resend once the wait is over. Both go through request.run, so one can't
 * start while the other is under way.
 */
import { IonIcon } from '@ionic/react';
import { logoWhatsapp } from 'ionicons/icons';
import { useEffect, useRef, useState } from 'react';
import { useNavigate } from 'react-router';
import { apiClient } from '@/core/api-client';
import { ApiError } from '@/core/api-types';
import { useApp } from '@/core/app-context';
import { isRecord } from '@/core/json';
import { isUnanswered } from '@/core/request-failures';
import { focusField } from '@/shared/form/FormFields';
import type { Field } from '@/shared/form/fields';
import { AccountForm, AccountLink } from './AccountCard';
import styles from './AccountForms.module.css';
import type { AccountRequest } from './account-request';
import { countdownText } from './countdown';
import { accountRequest, codeRequest, type Registration } from './registration';

const fields: readonly Field<{ otp: string }>[] = [
  {
    key: 'otp',
    kind: 'digits',
    label: 'WhatsApp OTP',
    placeholder: '• • • • • •',
    maxLength: 6,
    autoComplete: 'one-time-code',
    width: 'full',
  },
];

interface VerificationFormProps {
  request: AccountRequest;
  registration: Registration;
  /** Seconds until another code may be asked for. */
  wait: number;
  onCodeSentAgain: () => void;
  onChangeNumber: () => void;
}

/** Proves the number with the code sent to it; that opens the account. */
export function VerificationForm(props: VerificationFormProps) {
  const { request, registration, wait, onCodeSentAgain, onChangeNumber } = props;
  const { register, login } = useApp();
  const navigate = useNavigate();
  const [otp, setOtp] = useState('');
  useEffect(() => focusField('otp'), []);
  const { mobile, password } = registration;

  /** An answer was lost, so the account may be there: a further registration would only be refused. */
  const mayExist = useRef(false);
  // Turns a refused or failed login into false, so that verify can choose what to do next instead
  // of ending in an error.
  const signsIn = () =>
    login(mobile, password).then(
      () => true,
      () => false,
    );

  const verify = async () => {
    // On the first press mayExist is false, so no login is tried and the registration is sent at
    // once. After a lost answer the login goes first: if it succeeds, the whole block is skipped;
    // if it fails, the registration is sent again with the code now in the field.
    if (!mayExist.current || !(await signsIn())) {
      const { data } = await register(accountRequest(registration, otp)).catch((failure) => {
        // Once true it stays true: a later, clear refusal does not prove that the earlier,
        // unanswered registration went unheard. The failure is thrown on, because request.run
        // shows the message.
        mayExist.current ||= isUnanswered(failure);
        throw failure;
      });
      const isSignedIn = (isRecord(data) && data.token) || (await signsIn());
      if (!isSignedIn) {
        // The account exists: sent once more, the registration could only be refused.
        const message = 'Your account is ready. Please sign in.';
        navigate('/login', { replace: true, state: { message } });
        return;
      }
    }
    navigate('/firm', { replace: true });
  };

  const resend = async () => {
    const { message } = await apiClient
      .sendRegisterOtp(codeRequest(registration))
      .catch((error: unknown) => {
        // Only a 404 leads to the second endpoint. Any other failure ends the resend here, and the
        // typed code and the wait stay as they were.
        if (!(error instanceof ApiError && error.status === 404)) throw error;
        return apiClient.post('auth/resend-otp', {
          client_mobile_no: mobile,
          mobile_no: mobile,
          mobile,
          channel: 'WHATSAPP',
          type: 'register',
        });
      });
    onCodeSentAgain();
    setOtp('');
    focusField('otp');
    request.setSuccess(message || 'A new OTP has been sent to your WhatsApp.');
  };

  return (
    <>
      <div className={styles.sentTo}>
        <p>Enter the 6-digit OTP sent on WhatsApp to</p>
        <div className={styles.pill}>
          <IonIcon icon={logoWhatsapp} aria-hidden="true" />
          +91 {mobile}
          <AccountLink disabled={request.busy} onClick={onChangeNumber}>
            Change
          </AccountLink>
        </div>
      </div>
      <AccountForm
        fields={fields}
        values={{ otp }}
        onChange={(_, value) => setOtp(value)}
        busy={request.busy}
        submitText="Verify & Continue"
        onSubmit={() => {
          // request.run clears the error alone, so an earlier notice of a new OTP would otherwise
          // stay on the card beside the outcome of this press.
          request.clearMessages();
          if (otp.length < 4) {
            request.setError('Please enter the verification OTP sent to your WhatsApp.');
            return;
          }
          void request.run(verify, 'Registration failed. Please check the OTP and try again.', {
            field: 'otp',
            whenLost: 'Press "Verify & Continue" once more.',
          });
        }}
      >
        {wait > 0 ? (
          <p className={styles.wait}>
            Didn't receive code? <span>Resend in {countdownText(wait)}</span>
          </p>
        ) : (
          <AccountLink
            question="Didn't receive code?"
            disabled={request.busy}
            onClick={() => {
              request.clearMessages();
              void request.run(resend, 'Failed to resend OTP. Please try again.');
            }}
          >
            Resend on WhatsApp
          </AccountLink>
        )}
      </AccountForm>
    </>
  );
}
