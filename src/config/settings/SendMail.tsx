/*
 * Has the service send mail in two ways: a test to a typed address, and one mail of the log once
 * more. Both leave the settings themselves alone. A failure is offered to onFatalError in either
 * case, so that a fatal one can close the page. Afterwards the log is brought up to date, by the
 * test itself through invalidate and by the resend through its caller.
 */
import { IonSpinner } from '@ionic/react';
import { useState } from 'react';
import { textOf } from '@/core/answers';
import { apiClient } from '@/core/api-client';
import { apiErrorText, flattenFieldErrors } from '@/core/failure-text';
import { type JsonRecord, recordOf } from '@/core/json';
import { inform, notify } from '@/shared/feedback';
import { FormFields, FormSection, focusField } from '@/shared/form/FormFields';
import type { Field, FieldErrors } from '@/shared/form/fields';
import { invalidate } from '@/shared/remembered';
import type { StoredFormState } from '../stored-form';
import type { OnFatalError } from './closure';
import { type MailEntries, mailForm } from './email';
import { mailLog } from './message-logs';
import styles from './settings.module.css';
import { useTrial } from './use-trial';

interface TestEntries {
  to_email: string;
}

const recipientField: readonly Field<TestEntries>[] = [
  {
    kind: 'email',
    key: 'to_email',
    label: 'Recipient',
    placeholder: 'Enter recipient email...',
    width: 'full',
  },
];

interface TestMailProps {
  form: StoredFormState<MailEntries, JsonRecord>;
  onFatalError: OnFatalError;
}

/** Has the service send a mail by the settings that it holds. */
export function TestMail({ form, onFatalError }: TestMailProps) {
  const { fields, isChanged, showErrors } = form;
  const [to_email, setRecipient] = useState('');
  const [errors, setErrors] = useState<FieldErrors<TestEntries>>({});
  const { isTrying, attempt } = useTrial(mailForm.path, onFatalError);

  const send = () => {
    // Comes before the look at the address, so nothing is sent and no field is marked while the
    // form has unsaved changes.
    if (isChanged) {
      const message =
        'Send Test Mail uses the currently saved settings on the server. Please save your changes first.';
      return void inform(message, { title: 'Unsaved Changes' });
    }
    // An address of spaces alone trims to an empty text and stops below. Its form is not checked
    // here, and noValidate keeps the browser's own check away.
    const recipient = to_email.trim();
    if (!recipient) {
      const message = 'Enter a recipient email address.';
      setErrors({ to_email: message });
      notify(message, { tone: 'danger', duration: mailForm.notice });
      return focusField('to_email');
    }
    setErrors({});
    attempt({
      body: { to_email: recipient },
      passed: { title: 'Test Mail Sent', message: `Test email sent to ${recipient}.` },
      failed: { title: 'Test Mail Failed', message: 'Unable to send test email.' },
      // Called after a success too, then without a failure, so the log is invalidated either way.
      onEnd(failure) {
        if (failure) {
          const found = flattenFieldErrors(recordOf(failure).errors);
          setErrors(found);
          // The answer may also name fields of the mail settings: an error under smtp_host belongs
          // to the form above, one under to_email to the field here. Errors already shown there
          // are kept, unless a new one has the same key.
          showErrors({ ...fields?.errors, ...found });
        }
        // A mail that did not arrive is on record, too.
        void invalidate(mailLog.path);
      },
    });
  };

  return (
    <FormSection title="SEND TEST MAIL">
      <form
        className={styles.test}
        noValidate
        onSubmit={(event) => {
          event.preventDefault();
          // A submit during a running test is dropped, so that it does not send a second mail.
          if (!isTrying) send();
        }}
      >
        <FormFields
          fields={recipientField}
          values={{ to_email }}
          errors={errors}
          onChange={(_, value) => {
            setRecipient(value);
            setErrors({});
          }}
        />
        <button type="submit" className="nv-button" disabled={isTrying}>
          {isTrying && <IonSpinner name="circular" aria-hidden="true" />}
          Send Test
        </button>
      </form>
      <p className={styles.note}>
        {isChanged
          ? 'Save changes first before sending a test email.'
          : 'Uses the saved settings on the server.'}
      </p>
    </FormSection>
  );
}

interface ResendButtonProps {
  id: string;
  title: string;
  onSent: () => void;
  onFatalError: OnFatalError;
}

/** Sends one mail of the log again. */
export function ResendButton({ id, title, onSent, onFatalError }: ResendButtonProps) {
  // Every button has its own state, so a resend in one row leaves the other rows usable.
  const [isSending, setSending] = useState(false);
  const resend = async () => {
    setSending(true);
    try {
      // Encoding keeps the id within one part of the path: 'a/b' becomes 'a%2Fb'.
      const path = `${mailLog.path}/${encodeURIComponent(id)}/resend`;
      const { message } = await apiClient.post(path, {});
      // The service's own words come first; the fixed text is used when they are empty.
      notify(textOf(message) || 'Email queued for resend.', {
        tone: 'success',
        duration: mailForm.notice,
      });
      // Reached only if the post succeeded. EmailSettingsPanel has the log read again here.
      onSent();
    } catch (failure) {
      // A true answer means that the failure has been dealt with, and a second message would be
      // one too many.
      if (!onFatalError(failure)) {
        const said = apiErrorText(failure, 'Failed to resend email.');
        notify(said, { tone: 'danger', duration: mailForm.notice });
      }
    }
    setSending(false);
  };
  return (
    <button
      type="button"
      className="nv-button"
      aria-label={`Resend ${title}`}
      disabled={isSending}
      onClick={() => void resend()}
    >
      {isSending && <IonSpinner name="circular" aria-hidden="true" />}
      Resend
    </button>
  );
}
