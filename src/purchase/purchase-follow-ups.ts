/*
 * Describes to the shared follow-up code how follow-ups of purchase enquiries are read, shown,
 * checked and sent. Reading goes through the field names listed here, both for the list and for
 * the form that changes an entry. Sending goes through body, which adds what ties the entry to its
 * enquiry to the values that the shared code prepares.
 */
import { textOf } from '@/core/answers';
import { toNumber } from '@/core/decimal';
import {
  enteredFollowUp,
  type FollowUpKind,
  followUpBody,
  followUpValues,
  timeRequired,
} from '@/shared/follow-ups/follow-up-kind';
import { missing } from '@/shared/form/checks';

/**
 * These names serve reading alone: entered and shown pass them on, while body does not.
 */
const names = {
  time: ['followup_date'],
  executive: ['followup_by'],
  status: ['followup_status'],
  note: ['followup_note'],
};

/**
 * Adding and changing an entry are confirmed in the same words.
 */
const saved = 'Follow-up saved successfully!';

/** How the firm's own enquiries to suppliers are followed up, whatever has become of them. */
export const purchaseFollowUps: FollowUpKind = {
  path: 'purchase-enquiries',
  entered: (row) => enteredFollowUp(row, names),
  // Everything from the first dot of the time is cut, so '10:30:45.000' ends as '10:30:45', and an
  // empty time becomes '-'. The name in the row goes before the number of the executive, and
  // status and note pass through as read.
  shown(row) {
    const { time, executive, ...others } = followUpValues(row, names);
    return {
      time: time.replace(/\..*/, '') || '-',
      by: textOf(row.followup_by_name) || `Executive #${executive}`,
      ...others,
    };
  },
  // The time is entered as '10:30', so ':00' completes it to '10:30:00'; a time with seconds would
  // get them twice. An empty id stays an empty string and is not turned into a number.
  body(entries, enquiryId) {
    const { id, date, time } = entries;
    return {
      id: id && toNumber(id),
      main_ref_id: toNumber(enquiryId),
      description: 'PURENQ FOLLOW UP',
      table_name: 'trans_main',
      ...followUpBody(entries, `${date} ${time}:00`),
    };
  },
  statuses: [
    { value: '0', label: 'Pending', tone: 'warning' },
    { value: '1', label: 'Confirmed', tone: 'success' },
    { value: '2', label: 'Closed', tone: 'medium' },
  ],
  checks: [
    ...timeRequired,
    missing('executive', 'Follow UP BY is required.'),
    missing('note', 'Follow UP Note is required.'),
  ],
  fields: {
    executive: 'Follow UP BY',
    nobody: 'Select Executive Name',
    isNoteRequired: true,
    notePlaceholder: 'Enter followup discussion / notes...',
  },
  texts: {
    added: saved,
    updated: saved,
    none: 'No follow-up records found for this enquiry.',
    deleteQuestion: 'Are you sure you want to delete this follow-up entry?',
    alert: 'Validation Required',
  },
  refusal: 'notice',
  notice: 2500,
};
