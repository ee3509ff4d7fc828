/*
 * Checks the words for a due date, counted in days from the day of the figures.
 */
import { expect, test } from 'vitest';
import { dueText } from './figure-words';

const now = { day: '2027-01-01', isToday: true, fyStart: '', fyEnd: '' };
/**
 * On a day that is not today, "tomorrow" would mislead, so two days ahead reads 02-04-2026.
 */
const lastYear = { ...now, day: '2026-03-31', isToday: false };

test.each([
  [20, now, '20 days late'],
  [0, now, 'today'],
  [-1, now, 'tomorrow'],
  [-6, now, 'in 6 days'],
  [1, lastYear, '1 day late'],
  [0, lastYear, '31-03-2026'],
  [-2, lastYear, '02-04-2026'],
])('what was due %i days before %o is told as "%s"', (sinceDue, on, text) => {
  expect(dueText(sinceDue, on)).toBe(text);
});
