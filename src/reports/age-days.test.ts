/*
 * Checks how typed age days become a list and headings, and how a list fills the fields again.
 */
import { expect, test } from 'vitest';
import { ageBucketLabels, joinAgeDays, splitAgeDays } from './age-days';

// The list keeps order and repeats as typed; the headings do not. 0.5 passes as positive but has
// no whole day, hence no headings.
test.each([
  [['30', '60', '90', ''], '30,60,90', ['Below 30', '31 - 60', '61 - 90', 'Above 90']],
  [['60', ' 30', '30', ''], '60,30,30', ['Below 30', '31 - 60', 'Above 60']],
  [['', '', '45', ''], '45', ['Below 45', 'Above 45']],
  [['0.5', '', '', ''], '0.5', []],
  [['0', '-3', 'week', ' '], '', []],
])('of %j "%s" is asked for, under the headings %j', (slots, list, headings) => {
  expect(joinAgeDays(slots)).toBe(list);
  expect(ageBucketLabels(list)).toEqual(headings);
});

test('a list comes back into four fields', () => {
  expect(splitAgeDays(' 60,,30,30')).toEqual(['60', '30', '30', '']);
  expect(splitAgeDays('1,2,3,4,5')).toEqual(['1', '2', '3', '4']);
});
