// @vitest-environment happy-dom
import { afterEach, expect, test, vi } from 'vitest';
import { nextTask } from './press-key';
import {
  dropSparePresses,
  endTypingOn,
  forgetKeys,
  holdKeys,
  holdKeysOfSave,
  takeAhead,
} from './typed-ahead';

/** A test sees what a key does before that key has been given out. */
afterEach(async () => {
  // Until giveKeys has run to its end, isGiving stays true, and takeAhead queues keys even if
  // nothing holds them. The next test shares that state, because the module is loaded once for the
  // whole file.
  await nextTask();
  await nextTask();
});

/** Presses a key now, or that much later. */
function press(key: string, later = 0): boolean {
  const timeStamp = performance.now() + later;
  // An event made by a script is not trusted, and takeAhead would turn it away at once. Hence a
  // plain object with just the fields that are read.
  return takeAhead({ key, timeStamp, isTrusted: true, bubbles: true } as KeyboardEvent);
}

test('a tab that had to wait goes on behind all radio buttons of a choice', async () => {
  HTMLElement.prototype.checkVisibility ??= () => true;
  document.body.innerHTML = `
    <input type="radio" name="kind" checked><input type="radio" name="kind">
    <input type="radio" name="other"><input type="radio" name="other" checked>
    <input id="last">`;
  document.querySelector('input')?.focus();
  const release = holdKeys();
  // Two Tabs for four radio buttons: each group is passed as one stop, from `kind` to `other` and
  // from there to the last field.
  expect([press('Tab'), press('Tab')]).toEqual([true, true]);
  release();
  await vi.waitFor(() => expect(document.activeElement?.id).toBe('last'));
});

// The first button holds the focus. ArrowRight goes on to the second, and ArrowUp goes round to
// the last.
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
  press(key);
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
  press('Enter');
  release();
  // Nothing has been sent yet when release returns: giveKeys lets a task pass before it gives out
  // the first key.
  await vi.waitFor(() => expect(submit).toHaveBeenCalledOnce());
});

test('keys wait while a sheet is being saved, but for those of a question that this asks', async () => {
  document.body.innerHTML = '<ion-modal><input></ion-modal>';
  const heard: string[] = [];
  document.body.onkeydown = ({ key }) => heard.push(key);
  const release = holdKeysOfSave();
  const ask = () => {
    document.body.insertAdjacentHTML('beforeend', '<ion-alert><button></button></ion-alert>');
    forgetKeys();
  };
  expect(press('Enter')).toBe(true);
  ask();
  // The hold belongs to the sheet, so forgetKeys leaves it in place. It does not bind this Enter,
  // because the question now lies on top.
  expect(press('Enter')).toBe(false);
  document.querySelector('ion-alert')?.remove();

  // Whoever types the next voucher has not seen the question, unless he rests or presses the mouse.
  for (const [look, later] of [
    [() => {}, 2000],
    [endTypingOn, 0],
  ] as const) {
    // In the first round this letter is queued, and forgetKeys sets unseenUntil to 1000 ms after
    // it. In the second round that time is still running: the letter is swallowed and moves the
    // moment on, with the same outcome.
    expect(press('a')).toBe(true);
    ask();
    // Swallowed, not queued: it comes before unseenUntil. As an Enter, it does not prolong that
    // time either.
    expect(press('Enter')).toBe(true);
    look();
    expect(press('Enter', later)).toBe(false);
    document.querySelector('ion-alert')?.remove();
  }

  // Enter and the blank stand in front and are dropped. The last Enter stays, because ArrowDown
  // comes before it and ends the dropping.
  for (const key of ['Enter', ' ', 'ArrowDown', 'Enter']) expect(press(key)).toBe(true);
  // The form has stayed open.
  dropSparePresses();
  release();
  await vi.waitFor(() => expect(heard).toEqual(['ArrowDown', 'Enter']));
});

test('where something is still to be filled in, only what follows an Enter too many is given', async () => {
  document.body.innerHTML = '<input>';
  document.querySelector('input')?.focus();
  const heard: string[] = [];
  document.body.onkeydown = ({ key }) => heard.push(key);
  // Here the release itself drops the leading Enter, before giveKeys starts, so the test need not
  // call dropSparePresses.
  const release = holdKeys({ dropsPresses: true });
  for (const key of ['Enter', 'ArrowDown', 'Enter']) press(key);
  release();
  await vi.waitFor(() => expect(heard).toEqual(['ArrowDown', 'Enter']));
});
