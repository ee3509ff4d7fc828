/*
 * Holds the sales and the purchase kind of follow-up against each other on the same entries and
 * rows. It covers when an enquiry is followed up, what is sent, which failed check is told first,
 * and which columns of a stored row are read. Where the sides differ, the expected values stand
 * next to each other.
 */
import { describe, expect, test } from 'vitest';
import { firstFailure } from '../form/checks';
import { type FollowUpEntries, statusOf } from './follow-up-kind';
import { purchaseFollowUps } from './purchase-follow-ups';
import { salesFollowUps } from './sales-follow-ups';

/**
 * The note has blanks at both ends and around a line break, so the tests show that only the ends
 * are trimmed.
 */
const entries: FollowUpEntries = {
  id: '',
  date: '2026-05-01',
  time: '10:30',
  executive: '2',
  status: '1',
  note: ' Call again \n on Friday ',
};
const note = entries.note.trim();

// Status and approver must both be unset or zero: status 0 with approver 5 is closed, and so is
// status "1" with approver 0.
test.each([
  [undefined, undefined, true],
  ['0', '0', true],
  [0, 5, false],
  ['1', 0, false],
  [3, null, false],
])('a customer’s enquiry of status %s, approved by %s, is followed up: %s', (status, by, isOpen) =>
  expect(salesFollowUps.isFollowedUp?.({ trans_status: status, approve_by: by })).toBe(isOpen),
);

describe('what is sent', () => {
  // The part that both sides send alike: each value under two names, with executive "2" and status
  // "1" turned into numbers.
  const both = {
    ...{ i_col_1: 2, followup_by: 2, i_col_2: 1, followup_status: 1 },
    ...{ t_col_1: note, note },
  };

  test('for a customer’s enquiry', () => {
    const time = { date_time_col_1: '2026-05-01 10:30', followup_date: '2026-05-01 10:30' };
    const added = { ...time, ...both, followup_note: note };
    expect(salesFollowUps.body(entries, '44')).toEqual(added);
    // A customer's follow-up has an id in the body only when one is changed, and then as a number.
    expect(salesFollowUps.body({ ...entries, id: '7' }, '44')).toEqual({ ...added, id: 7 });
  });

  test('for an enquiry to a supplier', () => {
    // This side sends the time with seconds, so 10:30 becomes 10:30:00.
    const time = { date_time_col_1: '2026-05-01 10:30:00', followup_date: '2026-05-01 10:30:00' };
    const enquiry = {
      main_ref_id: 44,
      description: 'PURENQ FOLLOW UP',
      table_name: 'trans_main',
    };
    // Here a new follow-up is sent with an empty id instead of none.
    const added = { id: '', ...enquiry, ...time, ...both };
    expect(purchaseFollowUps.body(entries, '44')).toEqual(added);
    expect(purchaseFollowUps.body({ ...entries, id: '7' }, '44')).toEqual({ ...added, id: 7 });
  });
});

// Each row breaks one or more checks, and the first in the kind's order is told: with time and
// executive both missing, the date message wins. A note of white space fails only on the purchase
// side.
test.each([
  [{ time: '', executive: '' }, 'Follow UP Date is required.', 'Follow UP Date is required.'],
  [{ executive: '', note: '' }, 'Followup By is required.', 'Follow UP BY is required.'],
  [{ note: ' \n' }, undefined, 'Follow UP Note is required.'],
])('with %o, one side says %s, the other %s', (change, sales, purchase) => {
  const entered = { ...entries, ...change };
  expect(firstFailure(salesFollowUps.checks, entered)?.message).toBe(sales);
  expect(firstFailure(purchaseFollowUps.checks, entered)?.message).toBe(purchase);
});

test('a status that a side does not know counts as pending', () => {
  // Sales lists "3" as Closed; purchase does not, so statusOf falls back to its first status.
  const labels = [salesFollowUps, purchaseFollowUps].map((kind) => statusOf(kind, '3').label);
  expect(labels).toEqual(['Closed', 'Pending']);
});

describe('a stored follow-up', () => {
  // Differs from the named row in every value, so each result tells which of the two columns was
  // read.
  const generic = {
    id: 3,
    date_time_col_1: '2026-05-01 10:30',
    i_col_1: 2,
    i_col_2: 0,
    t_col_1: 'A',
  };
  const named = {
    followup_date: '2026-05-02T11:45:45.000',
    followup_by: 5,
    followup_status: 3,
    followup_note: 'B',
  };
  const users = [{ id: 2, emp_name: 'Karan' }];
  const shown = (row: object) => salesFollowUps.shown({ ...row }, users);

  test('fills the fields by its generic columns first, and its card by the named ones', () => {
    const both = { ...generic, ...named };
    expect(salesFollowUps.entered(both)).toEqual({
      ...{ id: '3', date: '2026-05-01', time: '10:30' },
      ...{ executive: '2', status: '0', note: 'A' },
    });
    // User 5 is not among the users, so the card falls back to the number; the T and the seconds
    // of the stored time are dropped.
    expect(shown(both)).toEqual({
      time: '2026-05-02 11:45',
      by: 'User #5',
      status: '3',
      note: 'B',
    });
    expect(shown(generic)).toMatchObject({ time: '2026-05-01 10:30', by: 'Karan', status: '0' });
    expect(shown({})).toEqual({ time: '-', by: 'Executive', status: '0', note: '' });
  });

  test('of a supplier’s enquiry is known by its named fields alone', () => {
    const nothing = { time: '-', by: 'Executive #', status: '0', note: '' };
    expect(purchaseFollowUps.shown(generic, users)).toEqual(nothing);
    // Without a followup_date there is no date or time in the result, although the generic column
    // has one, and executive 0 becomes blank.
    expect(purchaseFollowUps.entered({ ...generic, followup_by: 0 })).toEqual({
      ...{ id: '3', executive: '', status: '0', note: '' },
    });
    const dated = { followup_date: '2026-05-01 10:30:45.000', followup_by_name: 'Pooja' };
    expect(purchaseFollowUps.shown(dated, users)).toMatchObject({
      time: '2026-05-01 10:30:45',
      by: 'Pooja',
    });
  });
});
