import type { Page } from '@playwright/test';
import { type Body, button, cards, choose } from './document-form';
import { expect, type SandboxControl } from './test';

/** Documents made one from the other, as their users handle them. */

export const saveButton = (page: Page) => button(page, /^Save$/);

/** Opens an empty form for a party: `begin(page, '/sales/order', 'Select Customer', 'Deccan')`. */
export async function begin(
  page: Page,
  path: string,
  picker: string,
  party: string,
): Promise<void> {
  await page.goto(path);
  await button(page, 'Add New').click();
  await choose(page, picker, party);
}

/** Opens what is pending with the party. */
export async function openPending(page: Page, source: string): Promise<void> {
  await button(page, /^Load (from|pending)/).click();
  await button(page, `Create Entry: ${source}`).click();
}

/** Takes one line of a document, and none of the others that are pending. */
export async function take(page: Page, text: string): Promise<void> {
  await button(page, 'Unmark All').click();
  const line = page.getByRole('listitem').filter({ hasText: text }).first();
  await line.getByRole('checkbox').check();
  await button(page, 'Create (1)').click();
  await expect(cards(page)).toHaveCount(1);
  // Until then the sheet on top keeps the focus, and with it what is typed.
  await expect(button(page, 'Create (1)')).toHaveCount(0);
}

/** Saves a new document, finds it in its list, and answers what was sent. */
export async function saved(page: Page, sandbox: SandboxControl): Promise<Body> {
  await saveButton(page).click();
  await expect(saveButton(page)).toHaveCount(0);
  const [sent] = (await sandbox.requests()).flatMap(({ body }) => (body as Body) ?? []).slice(-1);
  const { trans_number: number } = sent;
  await expect(page.getByRole('option', { selected: true })).toContainText(number);
  return sent;
}
