import type { Page } from '@playwright/test';

/**
 * Types into the field that has the focus, letter by letter and without a rest: on a busy machine the keys of
 * a test come so far apart that half a word is searched for.
 */
export async function typeSwiftly(page: Page, text: string): Promise<void> {
  await page.evaluate((letters) => {
    for (const letter of letters) document.execCommand('insertText', false, letter);
  }, text);
}
