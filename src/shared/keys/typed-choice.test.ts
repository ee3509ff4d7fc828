// @vitest-environment happy-dom
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { endTypedChoice, typesChoice } from './typed-choice';

let choice: HTMLSelectElement;
/** What the form is told. */
const told = vi.fn();

beforeEach(() => {
  // The pause of 1000 ms and the frames in which keepShown looks at the list then pass only when a
  // test moves the clock.
  vi.useFakeTimers();
  told.mockClear();
});

afterEach(() => vi.useRealTimers());

function draw(entries: readonly string[], held = '') {
  const options = entries.map((entry) => `<option>${entry}</option>`);
  document.body.innerHTML = `<select><option value="">Select</option>${options.join('')}</select>`;
  choice = document.querySelector('select') as HTMLSelectElement;
  // The entries have no value of their own, so their text is their value. An empty `held` selects
  // the first option.
  choice.value = held;
  choice.addEventListener('keydown', typesChoice);
  choice.addEventListener('change', () => told(choice.value));
}

function type(keys: Iterable<string>) {
  // typesChoice listens on the list itself and does not ask whether an event is trusted, so events
  // made here will do.
  for (const key of keys) choice.dispatchEvent(new KeyboardEvent('keydown', { key }));
}

const states = ['Gujarat (24)', 'Madhya Pradesh (23)', 'Maharashtra (27)', 'Delhi (07)'];
const units = ['[PCS] Pieces', '[MTR] Metres', '[ nos ] Numbers'];
const unitsOfLines = ['PCS (Pieces)', 'Nos (Numbers)'];
const codes = ['2523 - Portland cement', '8201 - Spades (1 kg)', '0902 (Tea)'];
const groups = ['Loans & Advances (Assets) (LA)', 'Income (Direct)', 'Directors'];

// Each row needs a rule of its own. `dir` must pass over "Income (Direct)": small letters in
// brackets at the end are no code, and "Income" is too long for one. "Nos" has no more than four
// characters and counts as a code, so `num` finds the name behind it.
test.each([
  ['mah', states, 'Maharashtra (27)'],
  ['MADHYA P', states, 'Madhya Pradesh (23)'],
  ['07', states, 'Delhi (07)'],
  ['mtr', units, '[MTR] Metres'],
  ['met', units, '[MTR] Metres'],
  ['num', units, '[ nos ] Numbers'],
  ['num', unitsOfLines, 'Nos (Numbers)'],
  ['8201', codes, '8201 - Spades (1 kg)'],
  ['૮૨', codes, '8201 - Spades (1 kg)'],
  ['spa', codes, '8201 - Spades (1 kg)'],
  ['tea', codes, '0902 (Tea)'],
  ['la', groups, 'Loans & Advances (Assets) (LA)'],
  ['dir', groups, 'Directors'],
  ['light', ['Electricals', '- Lighting'], '- Lighting'],
  ['\u095C', ['\u0921\u093Cमरू'], '\u0921\u093Cमरू'],
])('%s in %j chooses %s', (keys, entries, chosen) => {
  draw(entries);
  type(keys);
  expect(choice.value).toBe(chosen);
  expect(told).not.toHaveBeenCalled();
  vi.advanceTimersByTime(1000);
  expect(told.mock.calls).toEqual([[chosen]]);
});

test('a code that the list lacks leaves the choice as it was', () => {
  draw(codes, '0902 (Tea)');
  // `8` and `82` show 8201 on the way. `827` fits no entry, so show goes back to what was held,
  // and Enter finds nothing to tell.
  type(['8', '2', '7', 'Enter']);
  expect(choice.value).toBe('0902 (Tea)');
  expect(told).not.toHaveBeenCalled();
});

test('a form that is drawn anew while somebody types changes nothing', () => {
  draw(states, 'Gujarat (24)');
  type('ma');
  choice.value = 'Gujarat (24)';
  // Time for a frame: keepShown sees that the value is no longer the one shown, and puts the entry
  // for `ma` back.
  vi.advanceTimersByTime(50);
  expect(choice.value).toBe('Madhya Pradesh (23)');
  type('h');
  choice.value = 'Gujarat (24)';
  // This time no frame passes. endTypedChoice calls show once more before it compares, so the form
  // still hears of Maharashtra.
  endTypedChoice();
  expect(told.mock.calls).toEqual([['Maharashtra (27)']]);

  // It may have taken another value by itself: then that one is the choice of before.
  type('m');
  choice.value = 'Delhi (07)';
  // No entry begins with `mx`, so the list falls back to what is held, which by now is Delhi.
  type(['x', 'Tab']);
  expect(choice.value).toBe('Delhi (07)');
});
