/*
 * Sends raw touch events over a DevTools session, from one touch down through ten moves to the
 * release.
 */
import type { Locator, Page } from '@playwright/test';
import { nextFrames } from './hold';

/** Puts a finger on the middle of what is there, and draws it down. */
export async function drawDown(page: Page, from: Locator, by = 300): Promise<void> {
  const { x, y, width, height } = (await from.boundingBox()) ?? { x: 0, y: 0, width: 0, height: 0 };
  const hand = await page.context().newCDPSession(page);
  const touch = (type: 'touchStart' | 'touchMove', down = 0) =>
    hand.send('Input.dispatchTouchEvent', {
      type,
      touchPoints: [{ x: x + width / 2, y: y + height / 2 + down }],
    });
  await touch('touchStart');
  // With 300 to go, each step moves 30 pixels, and frames pass in between so that the page sees a
  // drag and not a jump.
  for (let step = 1; step <= 10; step += 1) {
    await touch('touchMove', (by * step) / 10);
    await nextFrames(page);
  }
  await hand.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
}
