import { expect, type Locator, type Page } from '@playwright/test';
import { nextFrames } from './hold';

/**
 * Types into the field that has the focus, letter by letter and without a rest: on a busy machine the keys of
 * a test come so far apart that half a word is searched for.
 */
export async function typeSwiftly(page: Page, text: string): Promise<void> {
  await page.evaluate((letters) => {
    for (const letter of letters) document.execCommand('insertText', false, letter);
  }, text);
}

const codes: Record<string, number> = { Enter: 13, Tab: 9, Escape: 27, ArrowDown: 40, ArrowUp: 38 };

/** Presses keys at this pace, in milliseconds, whether the page keeps up or not: "Enter Enter claw Enter 2". */
export async function pressAtPace(page: Page, keys: string, pace: number): Promise<void> {
  const session = await page.context().newCDPSession(page);
  const pressed = keys.split(' ').flatMap((word) => (codes[word] ? [word] : [...word]));
  const sent: Promise<unknown>[] = [];
  for (const key of pressed) {
    const code = codes[key] ?? key.toUpperCase().charCodeAt(0);
    const text = key === 'Enter' ? '\r' : codes[key] ? undefined : key;
    const event = { key, text, windowsVirtualKeyCode: code };
    sent.push(session.send('Input.dispatchKeyEvent', { type: 'keyDown', ...event }));
    sent.push(session.send('Input.dispatchKeyEvent', { type: 'keyUp', ...event, text: undefined }));
    await new Promise((rest) => setTimeout(rest, pace));
  }
  await Promise.all(sent);
}

/** Also one that is about to come, but none that waits in the page for its cause, or lies beneath a dialog. */
const questionWithoutFocus = 'body:not(:has(dialog[open])) ion-app > ion-alert:not(:has(:focus))';

/**
 * A flow is quicker than a program that has just asked something: it has read the question before this has the
 * focus. Here its keys wait for that, as those of people do. What comes up otherwise keeps early keys itself.
 */
export function readBeforeAnswering(page: Page): void {
  const { keyboard } = page;
  for (const name of ['press', 'type'] as const) {
    const send = keyboard[name].bind(keyboard);
    keyboard[name] = async (text, options) => {
      await expect(page.locator(questionWithoutFocus)).toHaveCount(0);
      await send(text, options);
    };
  }
}

/**
 * Goes on by one field, and waits for it: whatever comes or goes just then keeps the key back, and a second one
 * goes too far.
 */
export async function pressTab(page: Page): Promise<void> {
  const left = await page.evaluateHandle(() => document.activeElement);
  await page.keyboard.press('Tab');
  await page.waitForFunction((field) => document.activeElement !== field, left);
}

/** Answers what an Enter has called up. Another one is not heard in the first 300 milliseconds. */
export async function answerByKey(page: Page): Promise<void> {
  await page.waitForTimeout(300);
  await page.keyboard.press('Enter');
}

/** Waits for a form that has just opened: it has led to this field, and keeps no more keys back. */
export async function ledTo(field: Locator): Promise<void> {
  await expect(field).toBeFocused();
  await nextFrames(field.page());
}
