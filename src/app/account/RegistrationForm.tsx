/*
 * Collects the details for a new account and asks the service to send a verification code to the
 * given mobile number. The values live in the parent, and the fields, the tick boxes and the
 * opt-in all write to them through the same change function. Submitting runs the checks first;
 * only when they pass does sendCode go through the shared request and, on success, tell the parent
 * to show the next step.
 */
import { IonIcon } from '@ionic/react';
import { logoWhatsapp } from 'ionicons/icons';
import { useEffect } from 'react';
import { useNavigate } from 'react-router';
import { apiClient } from '@/core/api-client';
import { firstFailure } from '@/shared/form/checks';
import { TextInput } from '@/shared/form/controls';
import { FormFields, focusField } from '@/shared/form/FormFields';
import type { CustomFieldProps, Field } from '@/shared/form/fields';
import { AccountForm, AccountLink } from './AccountCard';
import styles from './AccountForms.module.css';
import type { AccountRequest } from './account-request';
import { productSite } from './product-site';
import { codeRequest, mobileIn, type Registration, registrationChecks } from './registration';

/**
 * Drawn by AccountForm itself. The tick boxes with their details and the WhatsApp opt-in follow as
 * its children, between these fields and the submit button.
 */
const personFields: readonly Field<Registration>[] = [
  {
    key: 'fullName',
    kind: 'text',
    label: 'Full Name',
    placeholder: 'Enter your full name',
    autoComplete: 'name',
    width: 'full',
  },
  {
    key: 'mobile',
    kind: 'custom',
    label: 'Mobile Number (WhatsApp number)',
    width: 'full',
    // A custom field, because the WhatsApp mark has to stand beside the input. It has to pass the
    // id on to the input and report each change under the key 'mobile' itself.
    render: ({ id, values, change }) => (
      <span className={styles.withMark}>
        <IonIcon icon={logoWhatsapp} aria-hidden="true" />
        <TextInput
          id={id}
          placeholder="10 digit WhatsApp number"
          autoComplete="tel"
          inputMode="numeric"
          data-no-auto-zero="true"
          clean={mobileIn}
          value={values.mobile}
          change={(mobile) => change('mobile', mobile)}
        />
      </span>
    ),
  },
  {
    key: 'password',
    kind: 'password',
    label: 'Password',
    placeholder: 'Letters and numbers, min. 6',
    hint: 'At least 6 characters, with letters and numbers',
    autoComplete: 'new-password',
    width: 'full',
  },
];

/** Each box, and what it asks for while it is ticked. */
const boxes: readonly { tick: Field<Registration>; detail: Field<Registration> }[] = [
  {
    tick: { key: 'isAccountant', kind: 'tick', label: 'I am a CA / Accountant', width: 'full' },
    detail: {
      key: 'membershipNo',
      kind: 'digits',
      label: 'ICAI Membership No.',
      placeholder: '6 digit membership number',
      hint: "The account is free and needs no firm. You can work in your clients' firms when they invite you.",
      maxLength: 6,
      width: 'full',
    },
  },
  {
    tick: { key: 'hasDealerCode', kind: 'tick', label: 'I have a dealer code', width: 'full' },
    detail: {
      key: 'dealerCode',
      kind: 'text',
      label: 'Dealer Code',
      placeholder: 'Enter dealer code',
      autoComplete: 'off',
      width: 'full',
    },
  },
];

interface RegistrationFormProps {
  request: AccountRequest;
  values: Registration;
  /**
   * Borrowed from the custom field's type, so one function serves the form, the separate
   * FormFields and the plain checkbox alike.
   */
  change: CustomFieldProps<Registration>['change'];
  onCodeSent: () => void;
}

/**
 * A detail field is drawn only while its tick is exactly true. Unticking hides it without emptying
 * it: with the parent's change, which sets one key at a time, a dealer code typed before unticking
 * is still in the values and shows again on the next tick. The values are therefore no proof that
 * a box is ticked; its own tick has to be read.
 */
export function RegistrationForm({ request, values, change, onCodeSent }: RegistrationFormProps) {
  const navigate = useNavigate();
  useEffect(() => focusField('fullName'), []);

  const sendCode = async () => {
    // The request is built from the values by codeRequest, not sent as the raw form state.
    const { message } = await apiClient.sendRegisterOtp(codeRequest(values));
    request.setSuccess(
      message || `We have sent a verification code to your WhatsApp (+91 ${values.mobile}).`,
    );
    // Last, since the parent replaces this form in answer to it. The success message set just
    // before lives in the parent's request, so it shows above the code entry.
    onCodeSent();
  };

  return (
    <>
      <AccountForm
        fields={personFields}
        values={values}
        onChange={change}
        busy={request.busy}
        submitText="Create Account"
        onSubmit={() => {
          // Clears the earlier messages before the checks, so that a refused form shows just its
          // own failure.
          request.clearMessages();
          const failure = firstFailure(registrationChecks, values);
          // One failure at a time: firstFailure gives the one to show, and no request is made
          // until there is none.
          if (failure) request.setError(failure.message);
          else {
            void request.run(
              sendCode,
              'Failed to send OTP. Please check your details and try again.',
            );
          }
        }}
      >
        <div className={styles.boxes}>
          {boxes.map(({ tick, detail }) => (
            <div key={tick.key}>
              <FormFields fields={[tick]} values={values} onChange={change} />
              {values[tick.key] === true && (
                <div className={styles.detail}>
                  <FormFields fields={[detail]} values={values} onChange={change} />
                </div>
              )}
            </div>
          ))}
          <label className={`${styles.tick} ${styles.muted}`}>
            <input
              type="checkbox"
              className="nv-tick"
              checked={values.whatsappOptIn}
              onChange={(event) => change('whatsappOptIn', event.currentTarget.checked)}
            />
            Send me account updates and reminders on WhatsApp from {productSite}
          </label>
        </div>
      </AccountForm>
      <AccountLink
        question="Already have an account?"
        disabled={request.busy}
        onClick={() => navigate('/login')}
      >
        Login
      </AccountLink>
    </>
  );
}
