// @vitest-environment happy-dom
import { expect, test, vi } from 'vitest';
import { watchKeys } from './watch-keys';

test('an arrow with Alt leads back in the window, and by a word on a Mac', () => {
  document.body.innerHTML = '<dialog open><input></dialog>';
  watchKeys();
  const system = vi.spyOn(navigator, 'userAgent', 'get');
  const isKept = (name: string) => {
    system.mockReturnValue(name);
    const press = { key: 'ArrowLeft', altKey: true, bubbles: true, cancelable: true };
    return !document.querySelector('input')?.dispatchEvent(new KeyboardEvent('keydown', press));
  };
  expect(isKept('Mozilla/5.0 (Windows NT 10.0; Win64; x64)')).toBe(true);
  expect(isKept('Mozilla/5.0 (Macintosh; Intel Mac OS X 10_15_7)')).toBe(false);
});
