/*
 * Ties sales enquiries to the shared follow-up code: it decides whether an enquiry is still open,
 * turns a stored row into form entries or a card, and turns entries into the body to send. A value
 * can stand under a generic column or a named one, so reading tries the names in order while
 * sending fills them all.
 */
import { firstFilled, textOf } from '@/core/answers';
import { toNumber } from '@/core/decimal';
import { findById } from '@/core/record-id';
import {
  enteredFollowUp,
  type FollowUpKind,
  followUpBody,
  followUpValues,
  timeRequired,
} from '@/shared/follow-ups/follow-up-kind';
import { missing } from '@/shared/form/checks';
import { isApproved } from '@/shared/list/document-stage';

/** How customers' enquiries are followed up, until they are confirmed, completed or closed. */
export const salesFollowUps: FollowUpKind = {
  path: 'sales-enquiries',
  isFollowedUp: (enquiry) => toNumber(enquiry.trans_status) === 0 && !isApproved(enquiry),
  // The generic columns come first here and the named ones first in shown, so a row that holds
  // both with different values differs between form and card.
  entered: (row) =>
    enteredFollowUp(row, {
      time: ['date_time_col_1', 'followup_date'],
      executive: ['i_col_1', 'followup_by'],
      status: ['i_col_2', 'followup_status'],
      note: ['t_col_1', 'followup_note', 'note'],
    }),
  shown(row, users) {
    const { time, executive, ...others } = followUpValues(row, {
      time: ['followup_date', 'date_time_col_1'],
      executive: ['followup_by', 'i_col_1'],
      status: ['followup_status', 'i_col_2'],
      note: ['followup_note', 't_col_1', 'note'],
    });
    // An empty name falls through to the next source. Executive 5, with no name in the row or
    // among the users, gives "User #5".
    const by =
      firstFilled(row, ['followup_by_name', 'emp_name']) ||
      textOf(findById(users, executive)?.emp_name) ||
      textOf(row.user_name) ||
      (executive ? `User #${executive}` : 'Executive');
    // Sixteen characters reach to the minutes: "2026-05-02T11:45:45.000" becomes "2026-05-02
    // 11:45".
    return { time: time.slice(0, 16).replace('T', ' ') || '-', by, ...others };
  },
  body(entries) {
    const { id, date, time, note } = entries;
    // Spreading an empty id adds no key, so a new follow-up is sent without one, while '7' is sent
    // as the number 7.
    return {
      ...(id && { id: toNumber(id) }),
      ...followUpBody(entries, `${date} ${time}`),
      followup_note: note.trim(),
    };
  },
  statuses: [
    { value: '0', label: 'Pending', tone: 'warning' },
    { value: '1', label: 'Confirmed', tone: 'primary' },
    { value: '2', label: 'Completed', tone: 'success' },
    { value: '3', label: 'Closed', tone: 'medium' },
  ],
  startsWithUser: true,
  checks: [...timeRequired, missing('executive', 'Followup By is required.')],
  fields: {
    executive: 'Followup By',
    nobody: 'Select Executive',
    isStatusRequired: true,
    notePlaceholder: 'Enter follow-up conversation notes...',
  },
  keepsLines: true,
  texts: {
    added: 'Follow-up added successfully!',
    updated: 'Follow-up updated successfully!',
    none: 'No follow-up history found.',
    deleteQuestion: 'Are you sure you want to delete this follow-up record?',
    alert: 'Validation Error',
  },
  refusal: 'alert',
  notice: 2000,
};
