/*
 * Checks the rules for tabs and quick actions in a small text notation. `read` turns a row of ids
 * into an arrangement, one step changes it, and `draw` turns the outcome back into text, so that a
 * row of the table shows the list before and after.
 */
import { expect, test } from 'vitest';
import { type Arrangement, actionRules, removeAction, shiftAction, tabRules } from './arrangement';

/**
 * A rule with its other arguments already filled in, so that a row needs to supply only the list.
 */
type Step = (list: Arrangement) => Arrangement;

/** Four screens, the selected one in brackets. */
function read(text: string): Arrangement {
  // Splitting an empty text gives one empty string; the filter drops it, which leaves a list
  // without ids.
  const places = text.split(' ').filter(Boolean);
  // Looked up while the brackets are still there, as the next line strips them. Without a bracket
  // this is -1, which becomes `undefined` below.
  const selected = places.findIndex((place) => place.startsWith('['));
  const ids = places.map((place) => place.replace(/[[\]]/g, ''));
  return { ids, selected: selected < 0 ? undefined : selected };
}

/**
 * An undefined `selected` equals no place, so nothing gets brackets: ids a, b, c with 1 selected
 * give `a [b] c`.
 */
const draw = ({ ids, selected }: Arrangement) =>
  ids.map((id, place) => (place === selected ? `[${id}]` : id)).join(' ');

/**
 * Without `as const` the type would widen to a plain string and no longer fit `Dragged`.
 */
const grid = (id: string) => ({ type: 'grid', id }) as const;
const dock = (slotIndex: number) => ({ type: 'dock', slotIndex }) as const;

// Tabs swap where actions move up. Dropping tab 0 of `a [b] c d` on place 3 puts a there and d in
// its stead, `d b c a`, and the selection ends. Dropping action 0 of `a b c [d]` on place 2 first
// takes a out, leaving b c d, and then inserts it at 2: `b c a d`.
test.each<[string, string, Step, string]>([
  ['a tap selects a tab', 'a b c d', (list) => tabRules.tapPlace(list, 2), 'a b [c] d'],
  ['a second tap leaves it', 'a b [c] d', (list) => tabRules.tapPlace(list, 2), 'a b c d'],
  [
    'a screen takes the selected tab',
    'a b [c] d',
    (list) => tabRules.tapEntry(list, 'x'),
    'a b x d',
  ],
  ['a tab of the bar swaps', 'a b [c] d', (list) => tabRules.tapEntry(list, 'a'), 'c b a d'],
  ['no tab selected: the second', 'a b c d', (list) => tabRules.tapEntry(list, 'x'), 'a x c d'],
  ['no tab selected, one there', 'a', (list) => tabRules.tapEntry(list, 'x'), 'x'],
  ['no tab selected, its own', 'a b c d', (list) => tabRules.tapEntry(list, 'd'), 'a b c [d]'],
  ['a tab dropped on another', 'a [b] c d', (list) => tabRules.drop(list, dock(0), 3), 'd b c a'],
  ['a tab dropped on itself', 'a b c d', (list) => tabRules.drop(list, dock(1), 1), 'a b c d'],
  ['a screen dropped on a tab', 'a b c d', (list) => tabRules.drop(list, grid('x'), 3), 'a b c x'],
  [
    'a tab dropped from the grid',
    'a b c d',
    (list) => tabRules.drop(list, grid('a'), 2),
    'c b a d',
  ],

  ['an action moves to the tap', '[a] b c d', (list) => actionRules.tapPlace(list, 2), 'b c [a] d'],
  ['a new action', 'a [b]', (list) => actionRules.tapEntry(list, 'x'), 'a [b] x'],
  ['the first action', '', (list) => actionRules.tapEntry(list, 'x'), 'x'],
  ['one before the selected goes', 'a b [c]', (list) => actionRules.tapEntry(list, 'a'), 'b [c]'],
  ['the selected goes', 'a [b] c', (list) => removeAction(list, 1), 'a c'],
  ['one step left', 'a b [c]', (list) => shiftAction(list, -1), 'a [c] b'],
  ['no step beyond the end', 'a b [c]', (list) => shiftAction(list, 1), 'a b [c]'],
  [
    'an action dropped on one',
    'a b c [d]',
    (list) => actionRules.drop(list, dock(0), 2),
    'b c a d',
  ],
  ['a screen dropped on one', 'a b c', (list) => actionRules.drop(list, grid('x'), 1), 'a x b c'],
  ['an action from the grid', 'a b c', (list) => actionRules.drop(list, grid('c'), 0), 'c a b'],
  ['a screen dropped beside', 'a b c', (list) => actionRules.drop(list, grid('x')), 'a b c x'],
  ['an action dropped beside', 'a b c', (list) => actionRules.drop(list, dock(0)), 'b c a'],
  ['one of them dropped beside', 'a b c', (list) => actionRules.drop(list, grid('a')), 'a b c'],
])('%s', (_, before, step, after) => {
  expect(draw(step(read(before)))).toBe(after);
});
