// @vitest-environment happy-dom
import { expect, test } from 'vitest';
import { dropSecondEnter, isSecondEnter, notePress } from './second-press';

test.each([
  ['right after an Enter that has called up a question', 'Enter', 100, true],
  ['once it can have been read', 'Enter', 400, false],
  ['after a press of the mouse', undefined, 100, false],
])('%s, Enter is dropped or heard', (_, key, later, isDropped) => {
  // The deadline lies 300 ms ahead, so 100 falls before it and 400 behind it. Without a key,
  // notePress also clears the deadline that the row before has left.
  notePress(key);
  dropSecondEnter();
  const press = { key: 'Enter', timeStamp: performance.now() + later };
  expect(isSecondEnter(press as KeyboardEvent)).toBe(isDropped);
});
