// @vitest-environment happy-dom
import { expect, test, vi } from 'vitest';
import { holdKeys } from './typed-ahead';
import { watchKeys } from './watch-keys';

test('an Enter ends a figure, so that the next digit replaces it, only once its turn has come', async () => {
  watchKeys();
  document.body.innerHTML = '<input data-figure="number" value="5">';
  const field = document.querySelector('input') as HTMLInputElement;
  field.focus();
  field.setSelectionRange(1, 1);
  const release = holdKeys();
  const press = new KeyboardEvent('keydown', { key: 'Enter', bubbles: true, cancelable: true });
  // takeAhead lets untrusted events pass, so isTrusted is laid over this one. While the hold
  // lasts, the press is stopped before watchFigures can act on it, and the caret stays at 1.
  field.dispatchEvent(Object.defineProperty(press, 'isTrusted', { value: true }));
  expect(field.selectionStart).toBe(1);
  release();
  await vi.waitFor(() => expect(field.selectionStart).toBe(0));
});
