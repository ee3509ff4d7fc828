import type { Page } from '@playwright/test';
import { button } from './document-form';
import { expect } from './test';

/** Hands Corvel a bill. What the sandbox reads in it follows from the name of the file. */
export async function scanBill(page: Page, name: string): Promise<void> {
  await button(page, 'AI Scan Bill').click();
  await expect(button(page, 'Start Extraction')).toBeDisabled();
  const file = { name, mimeType: 'application/pdf', buffer: Buffer.from('%PDF') };
  await page.locator('input[type=file]').first().setInputFiles(file);
  await button(page, 'Start Extraction').click();
}
