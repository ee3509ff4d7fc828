// @vitest-environment happy-dom
import { expect, test } from 'vitest';
import { takeScan } from './hand-scanner';

let now = 0;
const pressed = { ctrlKey: false, altKey: false, metaKey: false };

/** Types as the browser does, and answers the keys that must not act. */
function strayOf(target: HTMLElement, keys: Iterable<string>, pauses: number[]): string[] {
  // Longer than the 150 ms of rest, so that keys left over from an earlier call cannot join this
  // code.
  now += 1000;
  return [...keys, 'Enter'].filter((key, at) => {
    // The pauses start over when there are more keys than entries, and Enter has one too.
    now += pauses[at % pauses.length] ?? 0;
    const isStray = takeScan({ ...pressed, key, target, timeStamp: now });
    // The page hears of each key before its sign stands in the field.
    if (target instanceof HTMLInputElement && key.length === 1) target.value += key;
    return isStray;
  });
}

function drawn(markup: string): HTMLElement {
  document.body.innerHTML = markup;
  return document.body.firstElementChild as HTMLElement;
}

// Up to Enter, a code must stay below 40 ms for each of its keys, taken together. P005 on the busy
// machine needs 65 + 10 + 30 + 30 = 135, below 160; eight digits by hand need 480, above 320. The
// quick 1500 has fewer than eight digits and no letter, and 125000.50 has a dot, so both stand.
test.each([
  ['a code', 'P005', [30], '2'],
  ['a code on a busy machine', 'P005', [30, 65, 10, 30], '2'],
  ['an EAN', '8901234567890', [10], '2'],
  ['a figure that a remote desktop hands on', '1500', [10], '21500'],
  ['a figure with paise', '125000.50', [10], '2125000.50'],
  ['a text and a figure that it hands on', [...'rent', 'Tab', ...'1500'], [10], '2rent1500'],
  ['a figure typed by hand', '12345678', [60], '212345678'],
])('%s in an amount', (_, keys, pauses, left) => {
  const amount = drawn('<input data-figure="number" value="2">') as HTMLInputElement;
  expect(strayOf(amount, keys, pauses)).toEqual(left === '2' ? ['Enter'] : []);
  expect(amount.value).toBe(left);
});

// The space comes 30 ms after the P, below the 40 for one key, and must not press the button;
// after 60 ms it may.
test.each([
  ['a scanner presses no button', '<button></button>', 'P 05', 30, [' ', 'Enter']],
  ['a hand presses it', '<button></button>', 'P 05', 60, []],
  ['a code belongs into other fields', '<input>', 'P 05', 30, []],
])('%s', (_, markup, keys, pause, stray) => {
  expect(strayOf(drawn(markup), keys, [pause])).toEqual(stray);
});

// Only a quick text with a digit and no space replaces what stood there: P005 does, soda and bulb
// 12 do not.
test.each([
  ['an unknown code, and the next one', 'P999', 'P005', 30, 'P005'],
  ['an unknown code, and what a hand types', 'P999', '12', 60, 'P99912'],
  ['a hand that goes on with a name', 'kave', 'ri pumps', 60, 'kaveri pumps'],
  ['a name whose end a remote desktop hands on', 'lemon ', 'soda', 10, 'lemon soda'],
  ['such a name with a figure', 'led ', 'bulb 12', 10, 'led bulb 12'],
])('in a search: %s', (_, before, keys, pause, left) => {
  const search = drawn(`<input role="combobox" value="${before}">`) as HTMLInputElement;
  expect(strayOf(search, keys, [pause])).toEqual([]);
  expect(search.value).toBe(left);
});
