/*
 * Checks what two successive scroll states do to the tabs: hide them, show them or leave them as
 * they are.
 */
import { expect, test } from 'vitest';
import { tabsAfterScroll } from './tab-visibility';

const hidden = { isHidden: true };
const shown = { isHidden: false };
const asBefore = {};

type Scroll = [position: number, range: number];

const state = ([position, range]: Scroll) => ({ position, range });

// From 2600 to 2620 of 3000 is a move of 20 with 380 left, within the 500 near the end, so the
// tabs hide; at 1020 there are 1980 left.
test.each<[string, Scroll | undefined, Scroll, { isHidden?: boolean }]>([
  ['the first look', undefined, [2900, 3000], asBefore],
  ['20 down in the middle', [1000, 3000], [1020, 3000], asBefore],
  ['20 down near the end', [2600, 3000], [2620, 3000], hidden],
  ['5 down near the end', [2600, 3000], [2605, 3000], asBefore],
  ['up near the end', [2600, 3000], [2580, 3000], shown],
  ['down, but still at the top', [2, 400], [10, 400], shown],
  ['moved by its own new height', [3000, 3000], [2944, 2944], asBefore],
  ['hardly longer than the screen', [20, 60], [40, 60], asBefore],
  ['nothing to scroll', [0, 0], [0, 0], asBefore],
])('%s', (_, before, now, tabs) => {
  const { seen: _seen, ...result } = tabsAfterScroll(before && state(before), state(now));
  expect(result).toEqual(tabs);
});

test('slow scrolling adds up', () => {
  const start = { position: 2600, range: 3000 };
  // A move of 4 is under the least of 6, so 2600 stays the reference and the next call measures 8.
  const { seen } = tabsAfterScroll(start, { position: 2604, range: 3000 });
  expect(tabsAfterScroll(seen, { position: 2608, range: 3000 })).toMatchObject(hidden);
});
