/*
 * Walks through the application as a user whose reads are refused or fail, and checks what the
 * screens say and which work still gets done. The answers are queued in the sandbox per path
 * before the step that asks for them, so the order of those two matters. A refusal (403) must show
 * the service's message and offer no retry, while a failure (500) must offer one that then
 * succeeds. Where something is saved, the body of the request that the sandbox recorded is checked
 * as well.
 */
import type { Page } from '@playwright/test';
import { type Body, button, choose, field } from './harness/document-form';
import { expect, signedInTest as test } from './harness/test';

/** The service's answer to whoever reads what he has no right to. */
const refusal = (message: string) => ({ status: 403, body: { status: false, message } });
/**
 * Despite its name this is a number: screens may ask for a refused list more than once, and the
 * refusal has to outlast that.
 */
const always = { times: 50 };
const told = (page: Page, text: string) => page.getByRole('alert').filter({ hasText: text });

test('a salesman who may read neither users, settings nor addresses does his work', async ({
  page,
  sandbox,
  signedIn,
}) => {
  await sandbox.next('users', refusal('You may not see the users.'), always);
  await sandbox.next('firm/settings', refusal('You may not see the settings.'), always);
  await sandbox.next('parties/1/addresses', refusal('You may not see the addresses.'), always);
  // Init scripts run before the page's own at each navigation, so no stored copy of the settings
  // can stand in for the refused read.
  await page.addInitScript(() => {
    localStorage.removeItem('firm_settings');
    localStorage.removeItem('nv_firm_settings');
  });

  await page.goto('/sales/enquiry');
  await expect(page.getByRole('option', { selected: true })).toHaveCount(1);
  await page.getByRole('button', { name: 'More', exact: true }).click();
  await page.locator('ion-action-sheet').getByRole('button', { name: 'Follow-up' }).click();
  await expect(told(page, 'You may not see the users.')).toBeVisible();
  await button(page, /^Save$/).click();
  await expect(page.getByText('Follow-up added successfully!')).toBeVisible();
  // Reads of the same path carry no body, so asking for one leaves the request that saved.
  const [followUp] = (await sandbox.requests()).filter(
    ({ body, path }) => /followups$/.test(path) && body,
  );
  // The list of users was refused, so the author has to come from the session.
  expect(followUp?.body).toMatchObject({ followup_by: signedIn.userId });

  await page.goto('/sales/invoice');
  await button(page, 'Add New').click();
  await choose(page, 'Select Customer', 'Ambika');
  const refused = told(page, 'You may not see the addresses.');
  await expect(refused).toBeVisible();
  // Asking again would bring the same refusal, hence no button.
  await expect(refused.getByRole('button')).toHaveCount(0);

  // The refusal above is for party 1 alone. Party 5 fails once, so the retry gets the real
  // addresses.
  await sandbox.next('parties/5/addresses', { status: 500 });
  await choose(page, 'Ambika Electric Stores', 'Deccan');
  await button(page, 'Try again').click();
  await expect(page.getByLabel('Ship To').locator(':checked')).toContainText('Main Store');

  await button(page, 'Add new line').click();
  await choose(page, 'Select Product', 'Claw Hammer');
  await field(page, 'Quantity').fill('2.375');
  await field(page, 'Rate (₹)').fill('17');
  await button(page, 'Save Item').click();
  await button(page, /^Save$/).click();
  await expect(page.getByText(/Invoice created successfully/)).toBeVisible();
  const invoice = (await sandbox.requests('sales-invoices')).find(({ body }) => body)?.body as Body;
  // Three decimals must reach the service unrounded, and matching an array also fixes its length
  // at one line.
  expect(invoice.itemData).toMatchObject([{ qty: 2.375, price: 17 }]);
});

test('a refused list is said to be one, and a failed one is asked for again', async ({
  page,
  sandbox,
}) => {
  await sandbox.next('sales-quotations', refusal('You may not see quotations.'), always);
  await page.goto('/sales/quotation');
  await expect(told(page, 'You may not see quotations.')).toBeVisible();

  await sandbox.next('tax-classes', refusal('You may not see tax classes.'), always);
  await page.goto('/reports/accounting/sales-register');
  await expect(told(page, 'You may not see tax classes.')).toBeVisible();
  await expect(button(page, 'Try again')).toHaveCount(0);

  // Without a repeat count the failure is meant for one request, so pressing the button once is
  // enough to fill the units.
  await sandbox.next('units', { status: 500 });
  await page.goto('/products/list');
  await button(page, 'Add').click();
  await button(page, 'Try again').click();
  await page.getByRole('combobox', { name: 'Unit', exact: true }).selectOption('[PCS] Pieces');
  await expect(button(page, 'Try again')).toHaveCount(0);
});
