import { expect, type Page } from '@playwright/test';

/** The form of every document, as its users handle it. */

export const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name });

/** Leaves the form on top, with what was entered in it. */
export async function discard(page: Page): Promise<void> {
  await button(page, 'Back').last().click();
  await button(page, 'Discard').click();
}

export const field = (page: Page, name: string) => page.getByRole('textbox', { name, exact: true });

export const cards = (page: Page) =>
  page.getByRole('list', { name: 'Product Details' }).locator('li');

/** Takes the first choice that a search leaves. */
export async function choose(page: Page, opener: string, text: string): Promise<void> {
  await button(page, opener).click();
  await page.getByPlaceholder('Search by code').fill(text);
  // The list may still be on its way, and Enter would choose nothing.
  const options = page.locator('dialog[open]').getByRole('option');
  await options.filter({ hasText: text }).first().waitFor();
  await page.keyboard.press('Enter');
  // Until then the picker has the focus, and nothing beneath it can be given it.
  await expect(page.locator('dialog[open]')).toHaveCount(0);
}

// biome-ignore lint/suspicious/noExplicitAny: bodies are read here as they were sent.
export type Body = any;
