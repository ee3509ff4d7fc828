/*
 * Maps the firm's mail record to form entries and back: start fills the form, the checks judge it,
 * body builds what is sent, and stored gives the entries as they stand after a save. The checks on
 * host, port, user and password count only while use_own_smtp is 1. The password goes out but is
 * never filled in from the record: has_password alone tells that there is one.
 */
import { isMarked, textOf } from '@/core/answers';
import type { JsonRecord } from '@/core/json';
import type { Check } from '@/shared/form/checks';
import type { StoredForm } from '../stored-form';

/** What the form shows before the service has answered. */
export const smtpDefaults = {
  use_own_smtp: 0,
  smtp_host: '',
  smtp_port: '587',
  smtp_encryption: 'tls',
  smtp_username: '',
  smtp_password: '',
  has_password: false,
  from_email: '',
  from_name: '',
  reply_to: '',
  default_cc: '',
  doc_subject: '{voucher_name} {voucher_no} from {firm_name}',
  doc_body: '',
  platform_ready: true,
};

export type MailEntries = typeof smtpDefaults;

/** The platform's own mail needs none of what a mail server asks for. */
function serverCheck({ fails, ...check }: Check<MailEntries>): Check<MailEntries> {
  // The strict 1 works because start turns whatever was stored, such as '1', into the number 1 or
  // 0.
  return { ...check, fails: (entries) => entries.use_own_smtp === 1 && fails(entries) };
}

function isPort(text: string): boolean {
  // Number('') and Number(' ') are 0, so a blank field fails the lower bound; 2.5 is no integer.
  const port = Number(text);
  return Number.isInteger(port) && port > 0 && port <= 65_535;
}

/** How the service sends the firm's mails, and what is written in them. */
export const mailForm: StoredForm<MailEntries, JsonRecord> = {
  path: 'firm/email-settings',
  mayBeMissing: true,
  // An empty port or encryption takes the default, but the subject does so only when null or
  // absent: a firm that stored an empty subject keeps it.
  start: (mail) => ({
    use_own_smtp: Number(mail.use_own_smtp) === 1 ? 1 : 0,
    smtp_host: textOf(mail.smtp_host),
    smtp_port: textOf(mail.smtp_port) || smtpDefaults.smtp_port,
    smtp_encryption: textOf(mail.smtp_encryption) || smtpDefaults.smtp_encryption,
    smtp_username: textOf(mail.smtp_username),
    smtp_password: '',
    has_password: isMarked(mail.has_password),
    from_email: textOf(mail.from_email),
    from_name: textOf(mail.from_name),
    reply_to: textOf(mail.reply_to),
    default_cc: textOf(mail.default_cc),
    doc_subject: String(mail.doc_subject ?? smtpDefaults.doc_subject),
    doc_body: String(mail.doc_body ?? ''),
    platform_ready: isMarked(mail.platform_ready ?? smtpDefaults.platform_ready),
  }),
  checks: [
    serverCheck({
      key: 'smtp_host',
      fails: ({ smtp_host }) => smtp_host.trim() === '',
      message: 'SMTP Host is required.',
    }),
    serverCheck({
      key: 'smtp_port',
      fails: ({ smtp_port }) => !isPort(smtp_port),
      message: 'Valid SMTP Port (1-65535) is required.',
    }),
    serverCheck({
      key: 'smtp_username',
      fails: ({ smtp_username }) => smtp_username.trim() === '',
      message: 'SMTP Username is required.',
    }),
    serverCheck({
      key: 'smtp_password',
      fails: ({ has_password, smtp_password }) => !has_password && smtp_password.trim() === '',
      message: 'SMTP Password is required.',
    }),
  ],
  // The port goes unchecked while the platform sends, so it may be unusable here: '' gives 0,
  // 'abc' gives NaN, and both become 587.
  body: (entries) => ({
    use_own_smtp: entries.use_own_smtp,
    smtp_host: entries.smtp_host.trim(),
    smtp_port: Number(entries.smtp_port) || Number(smtpDefaults.smtp_port),
    smtp_encryption: entries.smtp_encryption,
    smtp_username: entries.smtp_username.trim(),
    smtp_password: entries.smtp_password,
    from_email: entries.from_email.trim(),
    from_name: entries.from_name.trim(),
    reply_to: entries.reply_to.trim(),
    default_cc: entries.default_cc.trim(),
    doc_subject: entries.doc_subject,
    doc_body: entries.doc_body,
  }),
  // With has_password false and 'secret' sent, the field is emptied and has_password turns true,
  // so the next save passes without typing it again.
  stored: (sent) => ({
    ...sent,
    smtp_password: '',
    has_password: sent.has_password || sent.smtp_password !== '',
  }),
  readsAgain: true,
  texts: {
    alert: '',
    saved: 'Email settings saved successfully!',
    failed: 'Failed to save email settings.',
  },
  notice: 2500,
  refusal: 'notice',
};
