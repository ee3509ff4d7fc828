// @vitest-environment happy-dom
import { expect, test, vi } from 'vitest';
import {
  dropSparePresses,
  endTypingOn,
  forgetKeys,
  holdKeys,
  holdKeysOfSave,
  takeAhead,
} from './typed-ahead';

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

test.each([
  ['ArrowRight', 'paid'],
  ['ArrowUp', 'contra'],
])('%s that had to wait chooses among radio buttons', async (key, chosen) => {
  const radio = (value: string) => `<input type="radio" name="kind" value="${value}">`;
  document.body.innerHTML = ['received', 'paid', 'contra'].map(radio).join('');
  const first = document.querySelector('input');
  first?.click();
  first?.focus();
  const release = holdKeys();
  takeAhead({ key, isTrusted: true, bubbles: true } as KeyboardEvent);
  release();
  await vi.waitFor(() =>
    expect(document.querySelector<HTMLInputElement>(':checked')?.value).toBe(chosen),
  );
});

test('an Enter that had to wait sends the small form in which it was typed', async () => {
  document.body.innerHTML = '<form><input><button type="submit">Add</button></form>';
  const submit = vi.fn((event: Event) => event.preventDefault());
  document.querySelector('form')?.addEventListener('submit', submit);
  document.querySelector('input')?.focus();
  const release = holdKeys();
  takeAhead({ key: 'Enter', isTrusted: true, bubbles: true } as KeyboardEvent);
  release();
  await vi.waitFor(() => expect(submit).toHaveBeenCalledOnce());
});

test('keys wait while a sheet is being saved, but for those of a question that this asks', async () => {
  document.body.innerHTML = '<ion-modal><input></ion-modal>';
  const heard: string[] = [];
  document.body.onkeydown = ({ key }) => heard.push(key);
  const press = (key: string) =>
    takeAhead({ key, isTrusted: true, bubbles: true } as KeyboardEvent);
  const release = holdKeysOfSave();
  const ask = () => {
    document.body.insertAdjacentHTML('beforeend', '<ion-alert><button></button></ion-alert>');
    forgetKeys();
  };
  expect(press('Enter')).toBe(true);
  ask();
  expect(press('Enter')).toBe(false);
  document.querySelector('ion-alert')?.remove();

  // Whoever types the next voucher has not seen the question, unless he presses the mouse or rests.
  const later = performance.now() + 2000;
  for (const look of [endTypingOn, () => vi.spyOn(performance, 'now').mockReturnValue(later)]) {
    expect(press('a')).toBe(true);
    ask();
    expect(press('Enter')).toBe(true);
    look();
    expect(press('Enter')).toBe(false);
    document.querySelector('ion-alert')?.remove();
  }

  for (const key of ['Enter', ' ', 'ArrowDown', 'Enter']) expect(press(key)).toBe(true);
  // The form has stayed open.
  dropSparePresses();
  release();
  await vi.waitFor(() => expect(heard).toEqual(['ArrowDown', 'Enter']));
});
