import type { Page } from '@playwright/test';

/**
 * Waits for an alert that stands for less than a second, and is to be called before it can come. The page
 * itself looks for it with each drawing, however busy the machine is.
 */
export async function glimpseOfAlert(page: Page, text: string): Promise<void> {
  await page.waitForFunction(
    (said) =>
      [...document.querySelectorAll('[role="alert"]')].some(({ textContent }) =>
        textContent?.includes(said),
      ),
    text,
  );
}
