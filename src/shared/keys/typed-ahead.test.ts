// @vitest-environment happy-dom
import { expect, test, vi } from 'vitest';
import { holdKeys, takeAhead } from './typed-ahead';

test('a tab that had to wait goes on behind all radio buttons of a choice', async () => {
  HTMLElement.prototype.checkVisibility ??= () => true;
  document.body.innerHTML = `
    <input type="radio" name="kind" checked><input type="radio" name="kind">
    <input type="radio" name="other"><input type="radio" name="other" checked>
    <input id="last">`;
  document.querySelector('input')?.focus();
  const release = holdKeys();
  const press = { key: 'Tab', isTrusted: true, bubbles: true } as KeyboardEvent;
  expect([takeAhead(press), takeAhead(press)]).toEqual([true, true]);
  release();
  await vi.waitFor(() => expect(document.activeElement?.id).toBe('last'));
});
