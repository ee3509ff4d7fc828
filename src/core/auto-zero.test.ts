// @vitest-environment happy-dom
import { beforeAll, expect, test } from 'vitest';
import { initNumericInputAutoZero } from './auto-zero';

beforeAll(() => {
  // The second call returns at the flag on `window`, so one set of listeners serves the tests
  // below. They sit on `document` and outlive each body that `fieldOf` replaces.
  initNumericInputAutoZero();
  initNumericInputAutoZero();
});

function fieldOf(html: string): HTMLInputElement {
  document.body.innerHTML = html;
  return document.querySelector('input') as HTMLInputElement;
}

// The last column lists the field's value at each input event, in order: "0.00" is emptied on
// entry and comes back in the same form on leaving. The empty field has no remembered form and
// gets a plain "0".
test.each([
  ['an amount', '<input inputmode="decimal" value="0.00">', ['', '0.00']],
  ['a quantity of four places', '<input type="number" value="0.0000">', ['', '0.0000']],
  ['an empty field', '<input inputmode="numeric" value="">', ['0']],
  ['a field with a value', '<input type="number" value="12">', []],
  ['a price that may be missing', '<input inputmode="decimal" data-stays-empty="true">', []],
  ['such a price of 0', '<input inputmode="decimal" data-stays-empty="true" value="0">', ['', '0']],
])('%s, entered and left, tells the screen what it holds', (_, html, expected) => {
  const field = fieldOf(html);
  // A copy, since `dataset` is live. It shows at the end that the marks set on entry are gone
  // again.
  const marks = { ...field.dataset };
  const told: string[] = [];
  field.addEventListener('input', () => told.push(field.value));
  field.focus();
  field.blur();
  expect(told).toEqual(expected);
  expect(field.dataset).toEqual(marks);
});

test('what the user types or clears stays the user’s', () => {
  const field = fieldOf('<input inputmode="decimal" value="0.00">');
  field.focus();
  field.value = '5';
  field.blur();
  expect(field.value).toBe('5');
  field.focus();
  field.value = '';
  field.blur();
  // Not "0.00": the first blur dropped the remembered form, and on the second entry the field held
  // 5, so no new one was stored.
  expect(field.value).toBe('0');
});

test('Enter, which may save the field, finds its zero', () => {
  const field = fieldOf('<input inputmode="decimal" value="0.00">');
  field.focus();
  field.dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter', bubbles: true }));
  expect(field.value).toBe('0.00');
});

test('a field locked while it was empty still gets its zero back', () => {
  const field = fieldOf('<input inputmode="decimal" value="0.00">');
  field.focus();
  // A read-only field no longer counts as one for zeros. Only the mark set on entry lets the blur
  // write into it.
  field.readOnly = true;
  field.blur();
  expect(field.value).toBe('0.00');
});

// Each row meets a different ground for exclusion: no numeric mode, the name, the field's own
// label, the label of its row, the mark, the lock.
test.each([
  ['a text', '<input value="0">'],
  ['a mobile number', '<input inputmode="numeric" name="mobile_no" value="0">'],
  ['a PIN code', '<label>PIN code <input inputmode="numeric" value="0"></label>'],
  [
    'a sequence number',
    '<div class="form-card-row"><b class="form-row-label">Sequence No</b><input type="number" value="0"></div>',
  ],
  ['a marked one-time code', '<input inputmode="numeric" data-no-auto-zero="true" value="0">'],
  ['a read-only amount', '<input inputmode="decimal" readonly value="0">'],
])('%s is left alone', (_, html) => {
  const field = fieldOf(html);
  field.focus();
  expect(field.value).toBe('0');
  field.value = '';
  field.blur();
  expect(field.value).toBe('');
});
