/*
 * Describes the mail and WhatsApp logs as data, so that one set of functions can read both. A
 * MessageLogKind names the path, the filters and the fields in which a message may hold its
 * recipient, name and status. logPageOf finds the messages in an answer and passes each record to
 * logEntryOf, which uses those names to build a row ready to show, with fallbacks for what is
 * absent.
 */
import { firstFilled, firstList, textOf } from '@/core/answers';
import { formatDateTime } from '@/core/dates';
import { isRecord, type JsonRecord } from '@/core/json';
import { paginated } from '@/core/read-payload';
import type { CodeOption } from '@/shared/code-tables/options';
import type { Field } from '@/shared/form/fields';

/** The messages of one kind that the service has sent for the firm. */
export interface MessageLogKind {
  path: string;
  title: string;
  none: string;
  /** What a message without a name is called, with its number. */
  noun: string;
  filters: readonly Field<LogFilters>[];
  /** Where a message tells these, the first that is filled. */
  recipient: readonly string[];
  /**
   * The order is the preference: a mail is titled by its subject, and by its mail_type only where
   * the subject is not filled.
   */
  name: readonly string[];
  status: readonly string[];
}

export interface LogFilters {
  status: string;
  mail_type: string;
  from_date: string;
  to_date: string;
}

const width = 'quarter';

/**
 * The empty value comes first in every status filter and stands for no restriction.
 */
const statusFilter = (...statuses: CodeOption[]): Field<LogFilters> => ({
  kind: 'choice',
  key: 'status',
  label: 'Status',
  options: [{ value: '', label: 'All Status' }, ...statuses],
  width,
});
const sent = { value: 'SENT', label: 'Sent' };
const failed = { value: 'FAILED', label: 'Failed' };

const period: readonly Field<LogFilters>[] = [
  { kind: 'date', key: 'from_date', label: 'From Date', width },
  { kind: 'date', key: 'to_date', label: 'To Date', width },
];

export const mailLog: MessageLogKind = {
  path: 'notifications/email/logs',
  title: 'EMAIL LOGS',
  none: 'No email logs found',
  noun: 'Email',
  filters: [
    statusFilter(sent, failed, { value: 'PENDING', label: 'Pending' }),
    { kind: 'text', key: 'mail_type', label: 'Mail Type', placeholder: 'Mail type...', width },
    ...period,
  ],
  recipient: ['to_email', 'recipient_email', 'email'],
  name: ['subject', 'mail_type'],
  status: ['status'],
};

export const whatsappLog: MessageLogKind = {
  path: 'notifications/whatsapp/logs',
  title: 'WhatsApp Logs',
  none: 'No WhatsApp logs found',
  noun: 'Message',
  filters: [
    statusFilter(
      sent,
      { value: 'DELIVERED', label: 'Delivered' },
      { value: 'READ', label: 'Read' },
      failed,
    ),
    ...period,
  ],
  recipient: ['to_mobile', 'mobile_no', 'phone', 'recipient'],
  name: ['template_name', 'template', 'vou_name_s'],
  status: ['status', 'delivery_status'],
};

export interface LogEntry {
  /** Empty where the service names none: such a message cannot be sent again. */
  id: string;
  recipient: string;
  title: string;
  status: string;
  hasFailed: boolean;
  error: string;
  time: string;
}

/** A message as it stands at a place of its page, counted from 0. */
export function logEntryOf(log: MessageLogKind, message: JsonRecord, at: number): LogEntry {
  const id = textOf(message.id);
  // A message that tells no status counts as sent. Upper case comes before the test for failure
  // below, so 'smtp_error' becomes 'SMTP_ERROR' and matches ERR.
  const status = (firstFilled(message, log.status) || 'SENT').toUpperCase();
  // Without a name, the title uses the id, or else the place counted from 1: a nameless mail
  // without an id at place 2 is 'Email #3'.
  return {
    id,
    recipient: firstFilled(message, log.recipient) || '-',
    title: firstFilled(message, log.name) || `${log.noun} #${id || at + 1}`,
    status,
    hasFailed: /FAIL|ERR/.test(status),
    error: firstFilled(message, ['error_message', 'error']),
    time: formatDateTime(firstFilled(message, ['created_at', 'sent_at']), ''),
  };
}

export interface LogPage {
  entries: readonly LogEntry[];
  lastPage: number;
}

export function logPageOf(log: MessageLogKind, answer: unknown): LogPage {
  // The empty path stands for the answer itself, for a service that sends a bare list; the others
  // are the wrappings in which the list may lie.
  const messages = firstList(answer, ['', 'data', 'logs', 'data.data', 'data.logs']);
  // Entries that are no records are dropped before the places are counted, so they leave no gap in
  // the numbering, which starts anew on each page. A last page that is absent, 0 or no number
  // becomes 1.
  return {
    entries: messages.filter(isRecord).map((message, at) => logEntryOf(log, message, at)),
    lastPage: Number(paginated(answer, {}).meta.last_page) || 1,
  };
}
