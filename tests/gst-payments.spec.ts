/*
 * Enters and corrects GST challans on the payment screen, and checks both the view and what was
 * sent. The first test goes through the form for several taxes, one of which is open at a time,
 * and saves. The second edits an existing challan after a failed read, and makes sure that a line
 * the form cannot edit goes back to the service with the rest.
 */
import type { Locator, Page } from '@playwright/test';
import { button } from './harness/document-form';
import { expect, signedInTest as test } from './harness/test';
import { ledTo } from './harness/typing';

const view = (page: Page) => page.getByRole('article');
const form = (page: Page) => page.locator('ion-modal');
/**
 * Each tax has the same labels, so the region has to be named first.
 */
const cell = (form: Locator, tax: string, label: string) =>
  form.getByRole('region', { name: tax }).getByLabel(label);

test('a challan over three taxes is entered with the keys, viewed, and saved once', async ({
  page,
  sandbox,
}) => {
  await page.goto('/accounting/gst-payment');
  await button(page, 'Add New').click();
  const sheet = form(page);
  await ledTo(cell(sheet, 'IGST', 'Tax (GST)'));
  await page.keyboard.type('1800');
  await cell(sheet, 'CGST', 'Tax (GST)').fill('450.1');
  // Passes through the interest without typing; it must stay empty and not turn into a zero.
  await page.keyboard.press('Tab');
  await page.keyboard.press('Tab');
  await expect(cell(sheet, 'CGST', 'Interest')).toHaveValue('');
  await cell(sheet, 'SGST', 'Fees').fill('25.2');
  await sheet.getByRole('button', { name: 'CESS' }).click();
  await expect(cell(sheet, 'IGST', 'Tax (GST)')).toBeHidden();
  await expect(sheet.getByRole('button', { name: 'CGST •' })).toBeVisible();
  // 1800 + 450.10 + 25.20, added up although the other taxes are folded away.
  await expect(sheet.getByText('₹2,275.30')).toBeVisible();

  await sheet.getByLabel('CHL. No.').fill('26122400999999');
  await sheet.getByRole('button', { name: 'Save' }).dblclick();
  await expect(view(page)).toContainText('CHL #26122400999999');
  await expect(view(page).getByRole('region', { name: 'SGST' })).toContainText('Fees₹25.20');
  const sent = await sandbox.requests('tax-payments/gst');
  expect(sent.filter(({ method }) => method === 'POST')).toHaveLength(1);
});

test('a correction leaves the line outside the challan as it was', async ({ page, sandbox }) => {
  await page.goto('/accounting/gst-payment');
  await page.getByRole('option').filter({ hasText: '₹2,600.50' }).click();
  await expect(view(page)).toContainText(/Other Tax Entries \(1\)GST Payable\s*₹100.00/);
  // The screen has read it to the end; what it knows of all challans it goes on reading.
  const read = (await sandbox.requests()).findLast(({ path }) => /gst\/\d+$/.test(path));
  await sandbox.next(read?.path ?? '', { status: 500 });
  await button(page, 'Edit GST Payment').click();
  const sheet = form(page);
  await sheet.getByRole('button', { name: 'Try again' }).click();
  await expect(sheet.getByText('Other Tax Entries (1)')).toBeVisible();
  await sheet.getByRole('button', { name: 'Show More' }).click();
  await sheet.getByLabel('Note / Remark').fill('Return of October');
  await sheet.getByRole('button', { name: 'Save' }).click();
  await expect(view(page)).toContainText('Return of October');
  await expect(view(page)).toContainText('Other Tax Entries (1)');
  const { body } = (await sandbox.requests()).findLast(({ method }) => method === 'PUT') ?? {};
  // 2500.50 for the taxes and 100 for the other line make 2600.50. Losing that line would change
  // the total.
  expect(body).toMatchObject({
    net_amount: 2600.5,
    itemData: [{ amount: 2500.5 }, { acc_id: 46, amount: 100 }],
  });
});
