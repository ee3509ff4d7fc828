/*
 * Checks how salesFollowUps judges an enquiry open, builds the body to send, validates entries and
 * reads stored rows back. One filled-in set of entries serves the sending and checking tests,
 * which spread their changes over it.
 */
import { describe, expect, test } from 'vitest';
import { type FollowUpEntries, statusOf } from '@/shared/follow-ups/follow-up-kind';
import { firstFailure } from '@/shared/form/checks';
import { salesFollowUps } from './sales-follow-ups';

const entries: FollowUpEntries = {
  id: '',
  date: '2026-05-01',
  time: '10:30',
  executive: '2',
  status: '1',
  note: ' Call again \n on Friday ',
};

// A missing status counts as 0, and either a status other than 0 or an approver is enough to end
// the follow-ups.
test.each([
  [undefined, undefined, true],
  ['0', '0', true],
  [0, 5, false],
  ['1', 0, false],
  [3, null, false],
])('an enquiry of status %s, approved by %s, is followed up: %s', (status, by, isOpen) =>
  expect(salesFollowUps.isFollowedUp?.({ trans_status: status, approve_by: by })).toBe(isOpen),
);

test('each value is sent under all of its names', () => {
  const note = entries.note.trim();
  const added = {
    ...{ date_time_col_1: '2026-05-01 10:30', followup_date: '2026-05-01 10:30' },
    ...{ i_col_1: 2, followup_by: 2, i_col_2: 1, followup_status: 1 },
    ...{ t_col_1: note, note, followup_note: note },
  };
  // The empty id must leave no id key in the body, and the '44' passed second must not show up in
  // it either.
  expect(salesFollowUps.body(entries, '44')).toEqual(added);
  expect(salesFollowUps.body({ ...entries, id: '7' }, '44')).toEqual({ ...added, id: 7 });
});

// The first failing check wins, so a missing time is reported before a missing executive. A note
// of blanks alone passes.
test.each([
  [{ time: '', executive: '' }, 'Follow UP Date is required.'],
  [{ executive: '', note: '' }, 'Followup By is required.'],
  [{ note: ' \n' }, undefined],
])('with %o, the form says %s', (change, message) => {
  expect(firstFailure(salesFollowUps.checks, { ...entries, ...change })?.message).toBe(message);
});

test('an enquiry can be closed by a follow-up', () => {
  expect(statusOf(salesFollowUps, '3').label).toBe('Closed');
});

describe('a stored follow-up', () => {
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
  // Only user 2 is known here, so followup_by 5 has no name to show and becomes "User #5".
  const shown = (row: object) => salesFollowUps.shown({ ...row }, [{ id: 2, emp_name: 'Karan' }]);

  test('fills the fields by its generic columns first, and its card by the named ones', () => {
    const both = { ...generic, ...named };
    // The generic i_col_2 of 0 wins over followup_status 3, so a zero counts as a filled value.
    expect(salesFollowUps.entered(both)).toEqual({
      ...{ id: '3', date: '2026-05-01', time: '10:30' },
      ...{ executive: '2', status: '0', note: 'A' },
    });
    expect(shown(both)).toEqual({
      time: '2026-05-02 11:45',
      by: 'User #5',
      status: '3',
      note: 'B',
    });
    expect(shown(generic)).toMatchObject({ time: '2026-05-01 10:30', by: 'Karan', status: '0' });
    // An empty row still gives a complete card, each part with its own fallback.
    expect(shown({})).toEqual({ time: '-', by: 'Executive', status: '0', note: '' });
  });
});
