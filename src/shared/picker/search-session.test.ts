/*
 * Drives a search session on vitest's fake clock and gathers what it tells in `heard`, so that
 * texts and their order can be compared. Time passes only where a test advances it, which makes
 * the pause of 250 ms exact to the millisecond.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { searchSession } from './search-session';

beforeEach(() => vi.useFakeTimers());
afterEach(() => vi.useRealTimers());

test('hears the text after a pause, and one empty text however often the search ends', () => {
  const heard: string[] = [];
  const search = searchSession((text) => heard.push(text));
  search.type('r');
  vi.advanceTimersByTime(100);
  search.type('ra');
  // Now 349 ms after the first letter but 249 after the second, which started the pause anew.
  vi.advanceTimersByTime(249);
  expect(heard).toEqual([]);
  vi.advanceTimersByTime(1);
  expect(heard).toEqual(['ra']);
  search.end();
  search.end();
  expect(heard).toEqual(['ra', '']);
});

test('a search that was never heard ends in silence', () => {
  const heard: string[] = [];
  const search = searchSession((text) => heard.push(text));
  search.type('ra');
  search.end();
  vi.advanceTimersByTime(1000);
  expect(heard).toEqual([]);
});

test('options are those of the text again as soon as it is typed back', () => {
  const heard: string[] = [];
  const search = searchSession((text) => heard.push(text));
  search.type('ra');
  vi.advanceTimersByTime(250);
  search.type('ram');
  expect(search.isWaiting()).toBe(true);
  // Cancels the timer of `ram`, which is therefore never heard.
  search.type('ra');
  expect(search.isWaiting()).toBe(false);
  vi.advanceTimersByTime(250);
  expect(heard).toEqual(['ra']);
});
