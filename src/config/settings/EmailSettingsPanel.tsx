/*
 * Draws the email part of the settings: the entries for server, sender and document template, then
 * a test mail, then the log of mails. The entries, their changes and their errors live in the form
 * state that the caller passes in. The state of the log is held here, so that a resend button in
 * one of its rows can have the log read again. The sections are built from a single fact, whether
 * a password is already stored.
 */
import { useMemo } from 'react';
import type { JsonRecord } from '@/core/json';
import { FormFields, FormSection } from '@/shared/form/FormFields';
import type { Field } from '@/shared/form/fields';
import type { StoredFormState } from '../stored-form';
import type { OnFatalError } from './closure';
import type { MailEntries } from './email';
import { MessageLog } from './MessageLog';
import { mailLog } from './message-logs';
import { ResendButton, TestMail } from './SendMail';
import styles from './settings.module.css';
import { useMessageLog } from './use-message-log';

/**
 * The two rights are independent: canWrite opens the fields for typing, canSend brings the test
 * mail and the resend buttons. A user with canSend alone sees disabled fields but can still send.
 */
interface EmailSettingsPanelProps {
  form: StoredFormState<MailEntries, JsonRecord>;
  canWrite: boolean;
  canSend: boolean;
  onFatalError: OnFatalError;
}

export function EmailSettingsPanel({
  form,
  canWrite,
  canSend,
  onFatalError,
}: EmailSettingsPanelProps) {
  // Stands above the early return, as do the other hooks, because React needs the same hooks in
  // the same order on every render.
  const log = useMessageLog(mailLog, onFatalError);
  const { fields, read, showErrors } = form;
  // While there are no fields the password counts as not stored.
  const hasPassword = fields?.values.has_password ?? false;
  // Rebuilt only when the flag flips. Typing renders the panel again, and the section and field
  // objects stay the same meanwhile.
  const sections = useMemo(() => sectionsOf(hasPassword), [hasPassword]);
  // SettingsScreen shows its own spinner during the read. Once that is over the log is drawn even
  // if there are no fields, since it does not depend on them.
  if (read.isLoading) return null;

  // Judged by the entries as typed, not as saved: choosing the own server turns use_own_smtp from
  // 0 to 1 and takes the warning away at once.
  const isUnready = fields && !fields.values.platform_ready && fields.values.use_own_smtp === 0;
  return (
    <>
      {isUnready && (
        <p className={styles.banner} data-tone="warning">
          Platform default mail is not configured. Enable &amp; configure Own SMTP Server below.
        </p>
      )}
      {fields &&
        sections.map((section) => (
          <FormSection key={section.title} title={section.title}>
            <FormFields
              {...fields}
              fields={section.fields}
              disabled={!canWrite}
              onChange={(key, value) => {
                // This handler stands after the spread and so replaces the one in fields. Without
                // this call nothing typed here would reach the form.
                fields.onChange(key, value);
                // What was wrong with the one server says nothing of the other.
                if (key === 'use_own_smtp') showErrors({});
              }}
            />
          </FormSection>
        ))}
      {fields && canSend && <TestMail form={form} onFatalError={onFatalError} />}
      <MessageLog
        log={mailLog}
        state={log}
        action={({ id, title }) =>
          canSend && (
            <ResendButton id={id} title={title} onSent={log.again} onFatalError={onFatalError} />
          )
        }
      />
    </>
  );
}

interface Section {
  title: string;
  fields: readonly Field<MailEntries>[];
}

/**
 * Compares with the number 1, as the options of the choice are the numbers 0 and 1. The text '1'
 * would not match and would leave the server's fields hidden.
 */
const hasServer = ({ use_own_smtp }: MailEntries) => use_own_smtp === 1;

/**
 * A stored password alters one field only: the password is then not required, and its placeholder
 * says that a blank keeps it.
 */
function sectionsOf(hasPassword: boolean): readonly Section[] {
  // Spread first in a field, so that a key written later wins: the password field turns 'off' into
  // 'new-password'. The encryption choice takes the condition alone, as it has no text to
  // complete.
  const ofServer = { shownWhen: hasServer, autoComplete: 'off' } as const;
  return [
    {
      title: 'MAIL SERVER',
      fields: [
        {
          kind: 'choice',
          key: 'use_own_smtp',
          label: 'Use Own SMTP',
          options: [
            { value: 0, label: 'No (Platform Default)' },
            { value: 1, label: 'Yes (Own SMTP Server)' },
          ],
        },
        {
          ...ofServer,
          kind: 'text',
          key: 'smtp_host',
          label: 'SMTP Host',
          required: true,
          placeholder: 'smtp.example.com',
        },
        {
          ...ofServer,
          kind: 'number',
          key: 'smtp_port',
          label: 'SMTP Port',
          required: true,
          placeholder: '587',
          staysEmpty: true,
        },
        {
          kind: 'choice',
          key: 'smtp_encryption',
          label: 'Encryption',
          options: [
            { value: 'tls', label: 'TLS (587)' },
            { value: 'ssl', label: 'SSL (465)' },
            { value: 'none', label: 'None' },
          ],
          shownWhen: hasServer,
        },
        {
          ...ofServer,
          kind: 'text',
          key: 'smtp_username',
          label: 'SMTP Username',
          required: true,
          placeholder: 'accounts@example.com',
        },
        {
          ...ofServer,
          kind: 'password',
          key: 'smtp_password',
          label: 'SMTP Password',
          required: !hasPassword,
          placeholder: hasPassword ? 'Saved - leave blank to keep' : 'Enter SMTP password',
          autoComplete: 'new-password',
        },
      ],
    },
    {
      title: 'SENDER & DEFAULTS',
      fields: [
        {
          kind: 'email',
          key: 'from_email',
          label: 'From Email',
          placeholder: 'accounts@example.com',
          width: 'half',
        },
        {
          kind: 'text',
          key: 'from_name',
          label: 'From Name',
          placeholder: 'Company Name',
          width: 'half',
        },
        {
          kind: 'email',
          key: 'reply_to',
          label: 'Reply To',
          placeholder: 'office@example.com',
          width: 'half',
        },
        {
          kind: 'text',
          key: 'default_cc',
          label: 'Default CC',
          placeholder: 'owner@example.com, auditor@example.com',
          width: 'half',
        },
      ],
    },
    {
      title: 'DOCUMENT EMAIL TEMPLATE',
      fields: [
        {
          kind: 'text',
          key: 'doc_subject',
          label: 'Subject',
          placeholder: '{voucher_name} {voucher_no} from {firm_name}',
          width: 'full',
        },
        {
          kind: 'long-text',
          key: 'doc_body',
          label: 'Body',
          rows: 4,
          placeholder: 'Dear {party_name}, please find attached {voucher_name} {voucher_no}...',
          hint: 'Filled in for each mail: {voucher_name}, {voucher_no}, {firm_name}, {party_name}',
          width: 'full',
        },
      ],
    },
  ];
}
