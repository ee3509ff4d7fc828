/*
 * Runs typed texts through readTypedDate, which gives an ISO date or undefined, and through
 * dateComplaint, which picks one of two messages for a text that is no date.
 */
import { expect, test } from 'vitest';
import { dateComplaint, readTypedDate } from './typed-date';

// Date.UTC rolls 29-02-2026 over to 1 March, and the changed month gives it away.
test.each([
  ['5-7-26', '2026-07-05'],
  ['05/07/2026', '2026-07-05'],
  ['5.7.2026 ', '2026-07-05'],
  ['310326', '2026-03-31'],
  ['31032026', '2026-03-31'],
  ['2026-04-01', '2026-04-01'],
  ['31-Dec-26', '2026-12-31'],
  ['૩૧-૦૩-૨૦૨૬', '2026-03-31'],
  ['29-02-2028', '2028-02-29'],
  ['29-02-2026', undefined],
  ['01-13-2026', undefined],
  ['5-7', undefined],
  ['5-7-202', undefined],
  ['', undefined],
])('%s is read as %s', (typed, date) => expect(readTypedDate(typed)).toBe(date));

test('a year still being typed is not taken for a short one', () => {
  expect(readTypedDate('05-07-20', true)).toBeUndefined();
  expect(readTypedDate('05-07-2026', true)).toBe('2026-07-05');
});

// Without a year, 31-02 fits no pattern, so its month counts as 0 and the format is asked for.
test.each([
  ['31-02-2027', 'There is no such day as 31-02-2027.'],
  ['02-13-2027', 'Please enter the date as DD-MM-YYYY.'],
  ['31-02', 'Please enter the date as DD-MM-YYYY.'],
])('%s is answered with: %s', (typed, complaint) => expect(dateComplaint(typed)).toBe(complaint));
