import type { Page } from '@playwright/test';

/** One record, beside its list or as a page of its own. */
export const pane = (page: Page) => page.getByRole('article');

/** Takes an entry from what stands under "More". */
export async function chooseAction(page: Page, action: string): Promise<void> {
  await pane(page).getByRole('button', { name: 'More' }).click();
  await page.locator('ion-action-sheet:visible button').filter({ hasText: action }).click();
}
