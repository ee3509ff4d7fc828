/*
 * Drives the supplier and customer pages in a browser and checks the outcome both on screen and in
 * the requests the sandbox has received. The first two tests find their sheet by its heading, act
 * in it and read the result from the list or the record's view; the third starts from a record's
 * view and ends in a refusal. Save and clone are double-clicked, so a form that sends twice shows
 * up as a second record or request.
 */
import type { Page } from '@playwright/test';
import { expect, signedInTest as test } from './harness/test';
import { ledTo, typeSwiftly } from './harness/typing';

/** The sheet with this title. */
const sheetOf = (page: Page, name: string) =>
  page.locator('ion-modal').filter({ has: page.getByRole('heading', { name, exact: true }) });

test('a supplier comes in by GSTIN, is found by his city, read and changed', async ({
  page,
  sandbox,
}) => {
  await page.goto('/accounts/supplier');
  await page.getByRole('button', { name: 'Add Supplier' }).click();
  const form = sheetOf(page, 'Add Supplier');
  await expect(form.getByLabel('Pincode')).toHaveValue('380009');
  await ledTo(form.getByLabel('Supplier Name'));
  await form.getByLabel('Supplier Name').fill('Satara Castings');
  // A GSTIN opens with the state code, and 27 is Maharashtra. The pincode offered at first,
  // 380009, has to go once the number is in. The test enters the state nowhere, yet expects it in
  // the list and in the address below.
  await form.getByLabel('GSTIN').pressSequentially('27aaacg0123m1z5');
  await expect(form.getByLabel('Pincode')).toHaveValue('');
  await form.getByLabel('District / City').fill('Satara');
  await form.getByRole('textbox', { name: 'Address' }).fill('MIDC Plot 9');
  await form.getByLabel('Pincode').fill('415004');
  await form.getByRole('button', { name: 'Save' }).dblclick();
  await expect(form).toBeHidden();

  await page.getByRole('button', { name: 'Search' }).click();
  await typeSwiftly(page, 'satara');
  await expect(page.getByRole('listitem')).toHaveCount(1);
  // Loads without a search text are dropped here. One entry has to remain for the whole word,
  // where a search per letter would add "s", "sa" and so on.
  const searches = (await sandbox.requests('parties')).map(({ query }) => query.search);
  expect(searches.filter(Boolean)).toEqual(['satara']);

  await page.getByRole('listitem').getByText('Maharashtra - Satara').click();
  const view = page.getByRole('article');
  await expect(view).toContainText('MIDC Plot 9, Satara, Maharashtra - 415004');
  await expect(view).not.toContainText('Delivery Addresses');
  await view.getByRole('button', { name: 'Edit' }).click();
  await page.getByLabel('Contact No.').fill('98220 12345');
  await page.getByRole('button', { name: 'Save' }).click();
  // The view keeps the number as it was typed, while its link has to lose the space.
  const number = view.getByRole('link', { name: '98220 12345' });
  await expect(number).toHaveAttribute('href', 'tel:9822012345');
});

test('customers of the branch are copied, and then exist', async ({ page, sandbox }) => {
  await page.goto('/accounts/customer');
  const sheet = sheetOf(page, 'Clone Customer from Firm');
  const openBranch = async () => {
    await page.getByRole('button', { name: 'Clone from Firm' }).click();
    await sheet.getByLabel('Source Firm').selectOption('Sabarmati Trading Co. (Mumbai)');
  };
  await openBranch();
  await sheet.getByLabel('Konkan Cold Storage').check();
  await sheet.getByLabel('Search').fill('arnala');
  // Select All counts what the search leaves, here one. The customer checked before the search
  // must stay checked though the filter hides him: 1 + 1 gives the 2 on the button.
  await sheet.getByLabel('Select All (1 available)').check();
  await sheet.getByRole('button', { name: 'Clone Selected (2)' }).dblclick();
  await expect(page.getByText('Cloned 2 record(s), skipped 0.')).toBeVisible();
  await expect(sheet).toBeHidden();
  const sent = (await sandbox.requests('parties/clone')).filter(({ method }) => method === 'POST');
  expect(sent).toHaveLength(1);
  await expect(page.getByRole('heading', { name: 'Customer (29)' })).toBeVisible();

  await openBranch();
  // The sheet is opened afresh, so the mark has to come from a new reading of the firm's
  // customers.
  const copied = sheet.getByRole('listitem').filter({ hasText: 'Arnala Fisheries' });
  await expect(copied).toContainText('Already Exists');
  await expect(copied.getByRole('checkbox')).toHaveCount(0);
});

test('a customer with vouchers stays, in the list and in his view', async ({ page }) => {
  await page.goto('/accounts/customer');
  await page.getByText('Asha Traders').click();
  const view = page.getByRole('article');
  await view.getByRole('button', { name: 'More Options' }).click();
  await page.getByRole('button', { name: 'Delete' }).click();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Delete' }).click();
  // The first dialog asks for confirmation; this second one carries the refusal, and the view must
  // still be there after OK.
  await expect(page.getByRole('alertdialog')).toContainText('Asha Traders is in use');
  await page.getByRole('button', { name: 'OK' }).click();
  await expect(view).toBeVisible();
});
