/*
 * Signs the user in with a user code and password, and offers the ways to a forgotten password
 * and, if the service allows it, to registration. The parent holds the values, so they survive a
 * visit to the other forms. A submit is checked for empty fields, then signIn runs through the
 * shared request and calls the app's login. Its outcome is either an error for the request to
 * handle, a move to the password change screen, or a signed-in state to which the routes respond.
 */
import { type Dispatch, type SetStateAction, useEffect, useState } from 'react';
import { useLocation, useNavigate } from 'react-router';
import { apiClient } from '@/core/api-client';
import { ApiError } from '@/core/api-types';
import { useApp } from '@/core/app-context';
import { isRecord } from '@/core/json';
import { isGranted } from '@/core/rights';
import { focusField } from '@/shared/form/FormFields';
import type { Field } from '@/shared/form/fields';
import { AccountForm, AccountLink } from './AccountCard';
import styles from './AccountForms.module.css';
import type { AccountRequest } from './account-request';
import { rememberedUserCode } from './remembered-user';

export interface SignIn {
  userCode: string;
  password: string;
  remember: boolean;
}

const fields: readonly Field<SignIn>[] = [
  {
    key: 'userCode',
    kind: 'text',
    label: 'User Code / Username',
    placeholder: 'e.g. EMP001',
    autoComplete: 'username',
    width: 'full',
  },
  {
    key: 'password',
    kind: 'password',
    label: 'Password',
    placeholder: 'Enter password',
    autoComplete: 'current-password',
    width: 'full',
  },
];

interface SignInFormProps {
  request: AccountRequest;
  values: SignIn;
  setValues: Dispatch<SetStateAction<SignIn>>;
  onForgotten: () => void;
}

export function SignInForm({ request, values, setValues, onForgotten }: SignInFormProps) {
  const { login } = useApp();
  const navigate = useNavigate();
  // A password manager fills both fields at once, before either is drawn.
  const change = <Key extends keyof SignIn>(key: Key, value: SignIn[Key]) =>
    setValues((known) => ({ ...known, [key]: value }));
  const isRegistrationOpen = useOpenRegistration();
  // Decides where the cursor starts: a remembered code leaves only the password to type. The
  // effect below depends on arrival alone, so typing the first letter of a code does not make the
  // focus jump to the password.
  const isCodeKnown = values.userCode !== '';
  // Changes with each navigation, even to the same path, so the focus is set again when the user
  // is led here while the form is already drawn.
  const { key: arrival } = useLocation();
  // biome-ignore lint/correctness/useExhaustiveDependencies: whenever somebody is led here.
  useEffect(() => focusField(isCodeKnown ? 'password' : 'userCode'), [arrival]);

  const signIn = async () => {
    const username = values.userCode.trim();
    // The username goes along because the change screen sends it when nobody is signed in.
    // Replacing the entry keeps the back button from returning to this form.
    const askForNewPassword = (message?: string) =>
      navigate('/change-password', { replace: true, state: { username, message } });
    try {
      await login(username, values.password.trim());
    } catch (error) {
      // A demand for a new password can arrive as a refused login. That one case leads on to the
      // change screen; other errors are thrown again for the request to report. Returning here
      // also skips the remembering below.
      if (!(error instanceof ApiError && error.passwordChangeRequired)) throw error;
      askForNewPassword(error.message);
      return;
    }
    // Reached only after login succeeded, so a mistyped code is not kept. Just the user code is
    // stored, not the password, and an unticked box removes one kept earlier.
    if (values.remember) rememberedUserCode.keep(username);
    else rememberedUserCode.forget();
    // Everybody else is led on by the routes, to the dashboard or to the choice of a firm.
    if (apiClient.isPasswordChangeRequired()) askForNewPassword();
  };

  return (
    <>
      <AccountForm
        fields={fields}
        values={values}
        onChange={change}
        busy={request.busy}
        autoCapitalize="none"
        submitText="Sign In"
        onSubmit={() => {
          // Fields with nothing but spaces count as empty. The focus goes to the first one
          // missing: the user code if it is blank, otherwise the password.
          if (!values.userCode.trim() || !values.password.trim()) {
            request.setError('Please enter both username and password.');
            focusField(values.userCode.trim() ? 'password' : 'userCode');
            return;
          }
          void request.run(signIn, 'Authentication failed. Please verify credentials.', {
            field: 'password',
          });
        }}
      >
        <div className={styles.besideEachOther}>
          <label className={styles.tick}>
            <input
              type="checkbox"
              className="nv-tick"
              checked={values.remember}
              onChange={(event) => change('remember', event.currentTarget.checked)}
            />
            Remember credentials
          </label>
          <AccountLink disabled={request.busy} onClick={onForgotten}>
            Forgot password?
          </AccountLink>
        </div>
      </AccountForm>
      {isRegistrationOpen && (
        <AccountLink
          question="Don't have an account?"
          disabled={request.busy}
          onClick={() => navigate('/register')}
        >
          Create Account
        </AccountLink>
      )}
    </>
  );
}

/** The service decides whether people may register themselves; until it says so, they may not. */
function useOpenRegistration(): boolean {
  // Starts closed, so the link to registration appears only after a positive answer. A failed
  // request is swallowed and leaves it closed, without disturbing the sign-in.
  const [isOpen, setOpen] = useState(false);
  useEffect(() => {
    let isOnScreen = true;
    apiClient.get('general', {}, { strict: true }).then(
      (answer) => {
        if (!isOnScreen || !isRecord(answer)) return;
        // The flag may stand at the top of the answer or inside its data. The top one wins unless
        // it is null or undefined: with 0 at the top and 1 inside, the 0 is used, since ?? does
        // not skip it.
        const inside = isRecord(answer.data) ? answer.data.is_register : undefined;
        setOpen(isGranted(answer.is_register ?? inside));
      },
      () => {},
    );
    // An answer that comes after the form is gone is then ignored.
    return () => {
      isOnScreen = false;
    };
  }, []);
  return isOpen;
}
