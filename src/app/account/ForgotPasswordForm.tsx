/*
 * Takes a user name, mobile number or email plus a channel and asks the service to send a way to
 * reset the password. Both values belong to the parent, so they survive when this form gives way
 * to another. Submitting checks the identifier, then hands send to the shared request, whose
 * messages the surrounding card shows. After a WhatsApp send the parent is told to move on; with
 * another channel the form stays, with its success message.
 */
import { useEffect } from 'react';
import { apiClient } from '@/core/api-client';
import { focusField } from '@/shared/form/FormFields';
import type { Field } from '@/shared/form/fields';
import { AccountForm, AccountLink } from './AccountCard';
import styles from './AccountForms.module.css';
import type { AccountRequest } from './account-request';
import { type RecoveryChannel, recoveryChannels } from './recovery';

const fields: readonly Field<{ identifier: string }>[] = [
  {
    key: 'identifier',
    kind: 'text',
    label: 'Username / Mobile / Email',
    placeholder: 'Username, mobile or email',
    autoComplete: 'username',
    width: 'full',
  },
];

interface ForgotPasswordFormProps {
  request: AccountRequest;
  identifier: string;
  setIdentifier: (identifier: string) => void;
  channel: RecoveryChannel;
  setChannel: (channel: RecoveryChannel) => void;
  onSentByWhatsApp: () => void;
  onSignIn: () => void;
}

export function ForgotPasswordForm(props: ForgotPasswordFormProps) {
  const { request, identifier, setIdentifier, channel, setChannel, onSentByWhatsApp } = props;
  useEffect(() => focusField('identifier'), []);

  const send = async () => {
    const username = identifier.trim();
    const { message } = await apiClient.post('auth/forgot-password', { username, channel });
    // The service's own wording wins; the channel's text steps in when the message is missing or
    // empty.
    request.setSuccess(message || recoveryChannels[channel].sent);
    // Comes after the post, so a send that throws neither reports success nor moves the user on.
    if (channel === 'WHATSAPP') onSentByWhatsApp();
  };

  return (
    <>
      <AccountForm
        fields={fields}
        values={{ identifier }}
        onChange={(_, value) => setIdentifier(value)}
        busy={request.busy}
        autoCapitalize="none"
        submitText={recoveryChannels[channel].submit}
        onSubmit={() => {
          // Spaces alone count as nothing: "  " trims to an empty text and is refused before a
          // request is made.
          if (!identifier.trim()) {
            request.setError('Please enter your username, mobile or email.');
            return;
          }
          request.clearMessages();
          void request.run(send, 'Failed to process request. Please try again.');
        }}
      >
        <fieldset className={styles.channels}>
          <legend>How should we send it?</legend>
          {(Object.keys(recoveryChannels) as RecoveryChannel[]).map((each) => (
            <label key={each} className={styles.channel}>
              <input
                type="radio"
                name="channel"
                checked={each === channel}
                onChange={() => setChannel(each)}
              />
              <strong>{recoveryChannels[each].title}</strong>
              <span>{recoveryChannels[each].detail}</span>
            </label>
          ))}
        </fieldset>
      </AccountForm>
      <AccountLink disabled={request.busy} onClick={props.onSignIn}>
        Back to Sign In
      </AccountLink>
    </>
  );
}
