import { firstFilled, textOf } from '@/core/answers';
import { toIsoDate } from '@/core/dates';
import { toNumber } from '@/core/decimal';
import type { JsonRecord } from '@/core/json';
import { blankIfZeroId } from '@/core/lookups/form-values';
import type { BadgeTone } from '../Badge';
import { type Check, missing } from '../form/checks';
import type { DocumentState } from '../list/document-stage';

/** One contact about an enquiry, as the form takes it. */
export interface FollowUpEntries {
  /** Of the follow-up that is being changed; empty while one is added. */
  id: string;
  /** YYYY-MM-DD, and the time of day as HH:MM. */
  date: string;
  time: string;
  /** The user who made the contact. */
  executive: string;
  status: string;
  note: string;
}

/** The texts of a follow-up as its card shows them. */
export interface ShownFollowUp {
  time: string;
  by: string;
  status: string;
  note: string;
}

export interface FollowUpStatus {
  value: string;
  label: string;
  tone: BadgeTone;
}

/**
 * How the enquiries of one side are followed up. The service keeps each value under a generic column
 * and under a name of its own; which one counts is a matter of the side.
 */
export interface FollowUpKind {
  /** Where the enquiries are: `sales-enquiries`. */
  path: string;
  /** Of any other enquiry, the history can only be read. Left out, all are followed up. */
  isFollowedUp?: (enquiry: DocumentState) => boolean;
  entered: (row: JsonRecord) => Partial<FollowUpEntries>;
  shown: (row: JsonRecord, users: readonly JsonRecord[]) => ShownFollowUp;
  body: (entries: FollowUpEntries, enquiryId: string) => object;
  /** The first one also stands for those that are not listed. */
  statuses: readonly [FollowUpStatus, ...FollowUpStatus[]];
  /** Until somebody is chosen, the signed-in user is the executive. */
  startsWithUser?: boolean;
  /** In the order in which the user is told. */
  checks: readonly Check<FollowUpEntries>[];
  fields: {
    executive: string;
    nobody: string;
    isStatusRequired?: boolean;
    isNoteRequired?: boolean;
    notePlaceholder: string;
  };
  /** A note keeps its line breaks on the card. */
  keepsLines?: boolean;
  texts: {
    added: string;
    updated: string;
    none: string;
    deleteQuestion: string;
    /** Heads the alert of a failed check. */
    alert: string;
  };
  /** Where a refused save is told. */
  refusal: 'alert' | 'notice';
  /** Milliseconds for which a result is shown. */
  notice: number;
}

export const timeRequired = (['date', 'time'] as const).map((key) =>
  missing<FollowUpEntries>(key, 'Follow UP Date is required.'),
);

/** The fields in which a row may keep each value; the first that is filled counts. */
type ValueFields = Readonly<Record<'time' | 'executive' | 'status' | 'note', readonly string[]>>;

export function followUpValues(row: JsonRecord, fields: ValueFields) {
  return {
    time: firstFilled(row, fields.time),
    executive: blankIfZeroId(firstFilled(row, fields.executive)),
    status: firstFilled(row, fields.status) || '0',
    note: firstFilled(row, fields.note),
  };
}

/** A stored follow-up in the entry fields. One that tells no time leaves the one that stands there. */
export function enteredFollowUp(row: JsonRecord, fields: ValueFields): Partial<FollowUpEntries> {
  const { time, ...others } = followUpValues(row, fields);
  return {
    id: textOf(row.id),
    ...others,
    ...(time && { date: toIsoDate(time), time: time.slice(11, 16) }),
  };
}

export function statusOf({ statuses }: FollowUpKind, value: string): FollowUpStatus {
  return statuses.find((status) => status.value === value) ?? statuses[0];
}

/** What is sent for every follow-up: each value under both of its names. */
export function followUpBody({ executive, status, note }: FollowUpEntries, time: string) {
  const by = toNumber(executive);
  const text = note.trim();
  return {
    date_time_col_1: time,
    followup_date: time,
    i_col_1: by,
    followup_by: by,
    i_col_2: toNumber(status),
    followup_status: toNumber(status),
    t_col_1: text,
    note: text,
  };
}
