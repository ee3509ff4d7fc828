/*
 * Checks how the follow-ups of purchase enquiries are sent, refused and read back. One valid set
 * of entries serves as the base, and the cases spread their changes over it.
 */
import { expect, test } from 'vitest';
import { type FollowUpEntries, statusOf } from '@/shared/follow-ups/follow-up-kind';
import { firstFailure } from '@/shared/form/checks';
import { purchaseFollowUps } from './purchase-follow-ups';

/**
 * The note has spaces at its ends and a line break inside, to show which of them survive.
 */
const entries: FollowUpEntries = {
  id: '',
  date: '2026-05-01',
  time: '10:30',
  executive: '2',
  status: '1',
  note: ' Call again \n on Friday ',
};

test('each value is sent under both of its names, with the enquiry', () => {
  // Trimming takes the outer spaces alone; the break within the note is sent as typed.
  const note = entries.note.trim();
  const added = {
    ...{ id: '', main_ref_id: 44, description: 'PURENQ FOLLOW UP', table_name: 'trans_main' },
    ...{ date_time_col_1: '2026-05-01 10:30:00', followup_date: '2026-05-01 10:30:00' },
    ...{ i_col_1: 2, followup_by: 2, i_col_2: 1, followup_status: 1, t_col_1: note, note },
  };
  expect(purchaseFollowUps.body(entries, '44')).toEqual(added);
  // A new follow-up keeps its empty id, a stored one sends its id as a number.
  expect(purchaseFollowUps.body({ ...entries, id: '7' }, '44')).toEqual({ ...added, id: 7 });
});

// The first two cases have two faults each and so fix the order: time before executive, executive
// before note. A note of mere white space counts as missing.
test.each([
  [{ time: '', executive: '' }, 'Follow UP Date is required.'],
  [{ executive: '', note: '' }, 'Follow UP BY is required.'],
  [{ note: ' \n' }, 'Follow UP Note is required.'],
])('with %o, the form says %s', (change, message) => {
  expect(firstFailure(purchaseFollowUps.checks, { ...entries, ...change })?.message).toBe(message);
});

test('a status that is not listed counts as pending', () => {
  expect(statusOf(purchaseFollowUps, '3').label).toBe('Pending');
});

// The row carries a time, an executive and a note under general column names, and none of them may
// be shown.
test('a stored follow-up is known by its named fields alone', () => {
  const generic = {
    ...{ id: 3, date_time_col_1: '2026-05-01 10:30' },
    ...{ i_col_1: 2, i_col_2: 0, t_col_1: 'A' },
  };
  const nothing = { time: '-', by: 'Executive #', status: '0', note: '' };
  // Karan has the id found in i_col_1, yet he is not named, because followup_by is missing.
  expect(purchaseFollowUps.shown(generic, [{ id: 2, emp_name: 'Karan' }])).toEqual(nothing);
  // An executive of 0 means nobody, so the choice opens empty.
  expect(purchaseFollowUps.entered({ ...generic, followup_by: 0 })).toEqual({
    ...{ id: '3', executive: '', status: '0', note: '' },
  });
  // The fraction of a second is cut off, and the name in the row is enough without a list of
  // executives.
  const dated = { followup_date: '2026-05-01 10:30:45.000', followup_by_name: 'Pooja' };
  expect(purchaseFollowUps.shown(dated, [])).toMatchObject({
    time: '2026-05-01 10:30:45',
    by: 'Pooja',
  });
});
