/*
 * Enters vouchers through the quick sheets that open over another page, largely by keyboard. The
 * sale test creates a customer on the way, adds one product line and one free-text line, survives
 * a refused save and then looks the sale up in the invoice list. The payment test switches the
 * voucher type and checks the one record sent. The last test strips the firm's tax number from
 * both the stored sign-in and the server's answer before the first page loads, then reads the tax
 * rate of a line.
 */
import type { Page } from '@playwright/test';
import { expect, signedInTest as test } from './harness/test';

/**
 * Sheets lie on top of one another, so each is told by its main heading. The exact match matters:
 * Add Product is also the beginning of Add Product Item, and both are open at once.
 */
const sheet = (page: Page, name: string) =>
  page
    .locator('ion-modal')
    .filter({ has: page.getByRole('heading', { name, level: 1, exact: true }) });

test('a sale at the counter: a new customer, a product and goods by name, saved once', async ({
  page,
  sandbox,
}) => {
  await page.goto('/export/container');
  await page.getByRole('button', { name: 'Add', exact: true }).click();
  const entry = sheet(page, 'Transaction Entry');
  await entry.getByRole('button', { name: 'Add Product' }).click();
  await expect(page.getByText('Please select a Party first before adding items.')).toBeVisible();
  // The notice must hold the focus, or the Enter that follows would not dismiss it.
  await expect(page.getByRole('button', { name: 'OK', exact: true })).toBeFocused();
  await page.keyboard.press('Enter');

  await entry.getByRole('button', { name: 'Party Name' }).click();
  await page.keyboard.type('Satara Tools');
  await page.getByRole('button', { name: 'Create Party' }).first().click();
  const customer = sheet(page, 'Add Customer');
  await customer.getByLabel('Reg. Type').selectOption('1');
  await customer.getByLabel('GSTIN').fill('27AAACG0123M1Z5');
  await customer.getByRole('textbox', { name: 'Address' }).fill('MIDC Plot 9');
  await customer.getByLabel('Pincode').fill('415004');
  await customer.getByRole('button', { name: 'Save' }).click();
  await expect(entry.getByText('GSTIN 27AAACG0123M1Z5IGST')).toBeVisible();

  await entry.getByRole('button', { name: 'Add Product' }).click();
  const editor = sheet(page, 'Add Product Item');
  // Opens the product search and types, but leaves the choice to the caller: Enter takes the
  // match, while Create Item starts a new product under the typed name.
  const choose = async (name: string) => {
    await editor.getByRole('button', { name: 'Select Product' }).click();
    await page.keyboard.type(name);
  };
  // The line gets a product first, so it is complete when the creation of another product is given
  // up.
  await choose('LED Bulb 12');
  await page.keyboard.press('Enter');
  await choose('Lamp Shade');
  await page.getByRole('button', { name: 'Create Item' }).first().click();
  const product = sheet(page, 'Add Product');
  await expect(product.getByLabel('Product Name')).toHaveValue('Lamp Shade');
  await expect(product.getByLabel('Product Name')).toBeFocused();
  await product.getByLabel('Sales Price').press('Enter');
  await page.keyboard.press('Escape');
  // The upper sheet must be gone before the line beneath is checked, as until then the key may not
  // have been dealt with.
  await expect(product).toBeHidden();
  // The key meant nothing to the line beneath, whole as it is.
  await expect(editor).toBeVisible();
  await choose('LED Bulb 12');
  await page.keyboard.press('Enter');
  await expect(editor.getByRole('textbox', { name: 'Quantity' })).toBeFocused();
  await page.keyboard.type('3');
  await expect(editor.getByRole('region', { name: 'Line Summary' })).toContainText('₹350.46');
  await page.keyboard.press('Enter');

  await entry.getByRole('button', { name: 'Add Product' }).click();
  // A custom name stands in for a product, so this line needs just a name and a price.
  await editor.getByLabel('Or Custom Name').fill('Gift wrap');
  await editor.getByLabel('Price / Rate').fill('40');
  await editor.getByRole('button', { name: 'Confirm' }).click();
  const lines = entry.getByRole('list', { name: 'Products & Items' }).getByRole('listitem');
  // An array asks for exactly these lines in this order, so a missing or doubled line fails too.
  await expect(lines).toHaveText([/LED Bulb 12 W₹350.46/, /Gift wrap₹47.20/]);
  // The gift wrap adds 47.20 − 40 = 7.20 of tax. The bulbs are 3 × 99 = 297 before tax and 350.46
  // with it, which adds 53.46; together that is 60.66.
  await expect(entry.getByRole('region', { name: 'Summary Totals' })).toContainText('IGST₹60.66');

  // Read while the sheet is still open, because the number is needed to find the sale once the
  // sheet has closed.
  const number = await entry.getByLabel('Doc No.').inputValue();
  const path = 'vouchers/sales-invoice';
  await sandbox.next(path, { status: 422, body: { message: 'The day is closed.' } });
  const save = entry.getByRole('button', { name: 'Save' });
  await save.click();
  await expect(page.getByText('The day is closed.')).toBeVisible();
  await page.getByRole('button', { name: 'OK', exact: true }).click();
  await expect(lines).toHaveCount(2);
  await save.dblclick();
  await expect(page.getByText('Transaction Entry recorded successfully!')).toBeVisible();
  await expect(entry).toBeHidden();
  // One request was refused and one accepted; the second click of the pair sent nothing.
  expect(await sandbox.requests(path)).toHaveLength(2);

  await page.goto('/sales/invoice');
  await page.getByRole('option').filter({ hasText: number }).click();
  await expect(page.getByRole('article')).toContainText('Gift wrap');
});

test('a receipt entered as a payment stands among the vouchers', async ({ page, sandbox }) => {
  await page.goto('/specimens/quick-actions');
  await page.getByRole('button', { name: 'payment' }).click();
  const form = sheet(page, 'Payment Voucher');
  // The sheet opens for payments, and this choice turns the entry into a receipt, as the record
  // sent below confirms.
  await form.getByLabel('Voucher Type').selectOption('BCRct');
  await form.getByRole('button', { name: 'Party / Ledger' }).click();
  await page.keyboard.type('Kaveri');
  // Enter takes what the search has found, so the option has to be there before the key is
  // pressed.
  await page.getByRole('option', { name: 'Kaveri' }).waitFor();
  await page.keyboard.press('Enter');
  await form.getByLabel('Amount').fill('1234.5');
  await form.getByRole('button', { name: 'Save' }).dblclick();
  await expect(page.getByText('Payment recorded successfully!')).toBeVisible();
  await expect(form).toBeHidden();
  // Reads of the same path are left out; comparing with a one-element array then shows that the
  // double click saved once.
  const sent = (await sandbox.requests('payments')).filter(({ method }) => method === 'POST');
  expect(sent.map(({ body }) => body)).toEqual([
    expect.objectContaining({
      vou_name_s: 'BCRct',
      party_name: 'Kaveri Projects',
      bank_account: 'Bank - Current Account',
    }),
  ]);

  await page.goto('/accounting/payment');
  await expect(page.getByRole('option').filter({ hasText: '₹1,234.50' })).toContainText('Kaveri');
});

test('a firm without a GSTIN charges no GST at the counter', async ({ page, context }) => {
  // Empties the value and keeps the key. The optional backslashes also match JSON kept as a string
  // inside JSON: gstin\":\"27A\" becomes gstin\":\"\".
  const withoutGstin = (told: string) =>
    told.replaceAll(/(gstin|tin_no)(\\*":\\*")[^"\\]*/g, '$1$2');
  const signedIn = JSON.stringify(await context.storageState());
  // Both replacements come before the first page load, so the app never starts with the number,
  // neither from its storage nor from the answer about the user.
  await context.setStorageState(JSON.parse(withoutGstin(signedIn)));
  await page.route('**/auth/me', async (route) => {
    const answer = await (await route.fetch()).text();
    await route.fulfill({ json: JSON.parse(withoutGstin(answer)) });
  });
  await page.goto('/export/container');
  await page.getByRole('button', { name: 'Add', exact: true }).click();
  const entry = sheet(page, 'Transaction Entry');
  await entry.getByRole('button', { name: 'Party Name' }).click();
  await page.keyboard.type('Ambika');
  await page.keyboard.press('Enter');
  await entry.getByRole('button', { name: 'Add Product' }).click();
  const editor = sheet(page, 'Add Product Item');
  await editor.getByRole('button', { name: 'Select Product' }).click();
  await page.keyboard.type('LED Bulb 12');
  await page.keyboard.press('Enter');
  // A rate of 0 says something only once the product has filled the line, so a price other than 0
  // is awaited first.
  await expect(editor.getByLabel('Price / Rate')).not.toHaveValue('0');
  await expect(editor.getByLabel('GST Rate')).toHaveValue('0');
});
