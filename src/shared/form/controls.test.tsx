// @vitest-environment happy-dom
import { act, type ComponentType, useState } from 'react';
import { createRoot, type Root } from 'react-dom/client';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { titleCase } from '../wording';
import { NumberInput, type NumberInputProps, TextInput, type TextInputProps } from './controls';

let root: Root;
let field: HTMLInputElement;
/** What the screen keeps of the field. */
let kept: string;

beforeEach(() => {
  vi.stubGlobal('IS_REACT_ACT_ENVIRONMENT', true);
  root = createRoot(document.body.appendChild(document.createElement('div')));
});

afterEach(async () => {
  await act(() => root.unmount());
  document.body.replaceChildren();
});

/**
 * Mounts the input under a screen that holds its value, as a form would, and mirrors that value in
 * `kept`. The content ends up selected, so that a paste replaces the starting text instead of
 * joining it.
 */
async function draw<Props>(Input: ComponentType<Props>, props: Partial<Props>, start = '') {
  function Screen() {
    const [value, change] = useState(start);
    kept = value;
    return <Input {...(props as Props)} value={value} change={change} />;
  }
  await act(() => root.render(<Screen />));
  field = document.querySelector('input') as HTMLInputElement;
  field.select();
}

/**
 * React notes what is assigned to the value of the element itself and would then see no change in
 * the event. The setter of the prototype goes past that, so `onChange` fires.
 */
const setter = Object.getOwnPropertyDescriptor(HTMLInputElement.prototype, 'value')?.set;

async function enter(text: string, isComposing = false) {
  setter?.call(field, text);
  field.setSelectionRange(text.length, text.length);
  const event = Object.assign(new Event('input', { bubbles: true }), { isComposing });
  await act(() => field.dispatchEvent(event));
}

// Where "7" remains, the paste was refused: no digit, a shortened figure or a minus in an unsigned
// field. "Rs. 500/-" is no negative, since the slash parts the minus from the digit. In "1500 18%"
// the blank makes no group, as 18 is not three digits long, so 1500 is taken alone.
test.each([
  ['10.00', 0, '10'],
  ['1,250.00', 0, '1250'],
  ['Rs.500.50', 0, '500'],
  ['Rs. 1,250.50', 2, '1250.50'],
  ['₹1,23,456.50', 2, '123456.50'],
  ['\t1500\t2000\r\n2500', 2, '1500'],
  ['1,500Dr + 18% GST', 2, '1500'],
  ['1 500.00 (2 pcs)', 5, '1500.00'],
  ['1 50 000', 2, '150000'],
  ['12 34 56 789.50', 2, '123456789.50'],
  ['1500 18%', 2, '1500'],
  ['1500 500', 2, '1500'],
  ['no figure', 2, '7'],
  ['1.2E+05', 2, '7'],
  ['(1,500.00)', 2, '7'],
  ['₹ -1,500', 2, '7'],
  ['1,500.00-', 2, '7'],
  ['Rs. 500/-', 2, '500'],
])('%j pasted into a field with %i decimals is %s', async (pasted, places, entered) => {
  await draw<NumberInputProps>(NumberInput, { places }, '7');
  await paste(pasted);
  expect(kept).toBe(entered);
});

test.each(['(1,500.00)', '-1,500.00'])('%s is taken where it may stand', async (pasted) => {
  await draw<NumberInputProps>(NumberInput, { places: 2, signed: true }, '7');
  await paste(pasted);
  expect(kept).toBe('-1500.00');
});

async function paste(text: string) {
  const event = new Event('paste', { bubbles: true });
  Object.assign(event, { clipboardData: { getData: () => text } });
  await act(() => field.dispatchEvent(event));
}

test('a point ends a whole number, until it is typed anew', async () => {
  await draw<NumberInputProps>(NumberInput, { places: 0 });
  // The point leaves "2" and marks it as ended; each 5 then makes "25", which begins with the
  // ended "2" and is cut back to it.
  for (const key of '2.55') await enter(field.value + key);
  expect(field.value).toBe('2');
  field.select();
  // Pasting lifts that mark first, or this "25" would be cut to "2" as well.
  await paste('25');
  expect(field.value).toBe('25');
  await enter('');
  for (const key of '25') await enter(field.value + key);
  expect(kept).toBe('25');
});

test('a word is cleaned when the input method has put it together', async () => {
  await draw<TextInputProps>(TextInput, { clean: titleCase });
  for (const word of ['a', 'as', 'ash', 'asha']) {
    await enter(word, true);
    // The field keeps the raw letters while the screen is already told the cleaned word.
    expect(field.value).toBe(word);
  }
  expect(kept).toBe('Asha');
  // The end of the composition cleans the field itself; the screen has "Asha" by then and need not
  // be told again.
  await act(() => field.dispatchEvent(new Event('compositionend', { bubbles: true })));
  expect([field.value, kept]).toEqual(['Asha', 'Asha']);
});
