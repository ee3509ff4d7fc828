// @vitest-environment happy-dom
import { beforeEach, expect, test, vi } from 'vitest';
import { isBlindPress, noteMouse, noteTyping, typingPause } from './typing-pause';

beforeEach(() => {
  vi.useFakeTimers();
  // Vitest runs a function that beforeEach returns once the test is over.
  return () => vi.useRealTimers();
});

test.each([
  ['two seconds after the last digit', [noteTyping], 2000],
  ['at once after a press of the mouse', [noteTyping, noteMouse], 0],
  ['later again when somebody types after that press', [noteMouse, noteTyping], 2000],
])('what comes unasked comes up %s', async (_, deeds, expected) => {
  // The order counts: noteTyping takes back what noteMouse has set, so the last row waits its full
  // 2000 ms.
  for (const deed of deeds) deed();
  const begun = performance.now();
  const pause = typingPause();
  await vi.runAllTimersAsync();
  await pause;
  expect(performance.now() - begun).toBe(expected);
});

test('whoever goes on typing is waited for, and a press of the mouse does not cut that short', async () => {
  noteTyping();
  const comesUp = vi.fn();
  void typingPause().then(comesUp);
  await vi.advanceTimersByTimeAsync(1500);
  noteTyping();
  noteMouse();
  // The second letter came at 1500, so the wait ends at 3500, and this is 3400. The mouse is asked
  // about only when typingPause begins, so the press changes nothing for a wait under way.
  await vi.advanceTimersByTimeAsync(1900);
  expect(comesUp).not.toHaveBeenCalled();
  await vi.advanceTimersByTimeAsync(100);
  expect(comesUp).toHaveBeenCalled();
});

test.each([
  ['<button></button>', '500 Enter', ['Enter']],
  ['<button></button>', 'Asha Traders Enter Enter', [' ', 'Enter']],
  ['<button></button>', 'Enter', []],
  ['<input>', 'Asha Enter', []],
])('typed at %s: %s', (markup, typed, unheard) => {
  document.body.innerHTML = markup;
  const target = document.querySelector('button, input');
  // Splits only in front of Enter, so the blank in "Asha Traders" stays a key: "500 Enter" becomes
  // 5, 0, 0, Enter.
  const keys = typed.split(/ (?=Enter)/).flatMap((part) => (part === 'Enter' ? part : [...part]));
  const press = { ctrlKey: false, altKey: false, metaKey: false, target };
  const unheardOf = () => keys.filter((key) => isBlindPress({ ...press, key }));
  noteTyping();
  // A blank or an Enter that goes unheard clears typedAt. So the second of two Enters presses the
  // button.
  expect(unheardOf()).toEqual(unheard);
  vi.advanceTimersByTime(2000);
  expect(unheardOf()).toEqual([]);
});
