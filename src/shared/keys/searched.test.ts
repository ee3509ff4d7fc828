// @vitest-environment happy-dom
import { beforeEach, expect, test, vi } from 'vitest';
import { replaceSearched } from './searched';

beforeEach(() => {
  vi.useFakeTimers();
  return () => vi.useRealTimers();
});

// In a picker a digit never replaces the text, and a letter does so only after more than 1000 ms.
// In the search of a list, Enter itself has already selected it.
test.each([
  ['a quantity typed on', 'role="combobox"', '2', 100, false],
  ['a quantity after a look', 'role="combobox"', '2', 2000, false],
  ['a name typed on', 'role="combobox"', 'c', 100, false],
  ['a name after a look', 'role="combobox"', 'c', 2000, true],
  ['anything in the search of a list', 'type="search"', '2', 100, true],
])('what was searched for, and %s', (_, kind, key, later, isReplaced) => {
  document.body.innerHTML = `<input ${kind} value="clwa">`;
  const target = document.querySelector('input') as HTMLInputElement;
  // From a caret at the end, only select() brings the start to 0.
  target.setSelectionRange(4, 4);
  const press = (key: string) => replaceSearched({ key, target } as unknown as KeyboardEvent);
  press('Enter');
  vi.advanceTimersByTime(later);
  // Shift writes nothing, so it must not use up the remembered Enter before the letter comes.
  press('Shift');
  press(key);
  expect(target.selectionStart === 0).toBe(isReplaced);
});
