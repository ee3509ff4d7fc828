/*
 * Adds master records on the configuration pages and checks that the forms which use them offer
 * them. The first test stays with groups and takes one from adding to deleting, with the refusals
 * on the way. The others save a record, wait until the heading of the add form is hidden, and only
 * then load another page, as leaving earlier could cut off the save.
 */
import type { Page } from '@playwright/test';
import { expect, signedInTest as test } from './harness/test';

/**
 * Exact, because "Add" would otherwise also fit "Add Product" and the click would fail on two
 * matches.
 */
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });

const heading = (page: Page, name: string) => page.getByRole('heading', { name });

test('a group is added once, changed and deleted, and those of the system stay', async ({
  page,
  sandbox,
}) => {
  await page.goto('/configuration');
  await page.getByRole('link', { name: 'Group Master' }).click();
  await page.getByRole('listitem').filter({ hasText: 'Capital Account' }).click();
  await expect(page.getByRole('alertdialog')).toContainText('System group cannot be edited.');
  await button(page, 'OK').click();

  await button(page, 'Add').click();
  await page.getByLabel('Group Name').fill('Machinery');
  await button(page, 'Save').click();
  await expect(page.getByRole('alertdialog')).toContainText('Parent Group is required.');
  await button(page, 'OK').click();
  await page.getByLabel('Parent Group').selectOption('Fixed Assets');
  // Keeps the first save under way for 400 ms, so that a second one would have time to go out.
  await sandbox.next('groups', { delay: 400 }, { method: 'POST' });
  // Both clicks happen in one go inside the page, before it has a chance to draw the button as
  // disabled. The form itself has to ignore the second.
  await button(page, 'Save').evaluate((save: HTMLElement) => {
    save.click();
    save.click();
  });
  await expect(heading(page, 'Add Group')).toBeHidden();

  await button(page, 'Search').click();
  await page.getByPlaceholder('Search group name or nature...').fill('machinery');
  const row = page.getByRole('listitem');
  // A list of one pattern demands exactly one row, so a group stored twice would fail here.
  await expect(row).toHaveText([/Machinery/]);
  await row.click();
  // The value of the option "Fixed Assets" chosen above: the parent has been stored and read back.
  await expect(page.getByLabel('Parent Group')).toHaveValue('4');
  await page.getByLabel('Sequence No.').fill('7');
  await button(page, 'Save').click();
  await expect(row).toContainText('Seq: 7');

  await button(page, 'More Options: Machinery').click();
  await button(page, 'Delete').click();
  // The first Delete is the entry among the options, the second confirms it.
  await button(page, 'Delete').click();
  await expect(page.getByText('Account group deleted successfully!')).toBeVisible();
  await expect(row).toBeHidden();
  await button(page, 'Back').click();
  await expect(heading(page, 'Configuration Masters')).toBeVisible();
});

test('the next product takes the rates of a new HSN code', async ({ page }) => {
  await page.goto('/configuration/hsn');
  await button(page, 'Add').click();
  await page.getByLabel('HSN Code').fill('9405');
  await page.getByLabel('IGST (%)').fill('12');
  await button(page, 'Save').click();
  await expect(heading(page, 'Add HSN')).toBeHidden();
  await page.goto('/products/list');
  await button(page, 'Add Product').click();
  await page.getByLabel('HSN Code').selectOption('9405');
  // The IGST of 12 is split evenly between CGST and SGST, which gives 6.00 for either.
  await expect(page.getByLabel('CGST (%)')).toHaveValue('6.00');
});

test('the next quotation is offered a new series', async ({ page }) => {
  await page.goto('/configuration/voucher-series');
  await button(page, 'Add').click();
  await page.getByLabel('Voucher Name').selectOption('Sales Quotation');
  await page.getByLabel('Prefix').fill('EXPORT');
  await button(page, 'Save').click();
  await expect(heading(page, 'Add Voucher Series')).toBeHidden();
  await page.goto('/sales/quotation');
  await button(page, 'Add New').click();
  await button(page, 'Configure prefix and number').click();
  await expect(page.getByLabel('Prefix Series')).toContainText(/EXPORT/);
});

test('the next invoice is offered a new tax class', async ({ page, sandbox }) => {
  await page.goto('/configuration/tax-classes');
  await button(page, 'Add').click();
  await page.getByLabel('Class Code').selectOption('SEZSGSTACC');
  // The name comes with the code and is never typed; the row is looked up by it further down.
  await expect(page.getByLabel('Class Name')).toHaveValue('SEZ With Payment');
  await page.getByLabel('Ledger').selectOption('Sales');
  await page.getByRole('button', { name: /^Taxes/ }).click();
  await page.getByLabel('IGST').check();
  // Refused once, it is sent again by itself.
  const refusal = { status: 500, body: { status: false, message: 'Busy.' } };
  await sandbox.next('tax-classes', refusal, { method: 'POST' });
  await button(page, 'Save').click();
  await expect(heading(page, 'Add Tax Class')).toBeHidden();
  const row = page.getByRole('listitem').filter({ hasText: 'SEZ With Payment' });
  // The repeated request must leave one class and not two.
  await expect(row).toHaveCount(1);
  await expect(row).toContainText('1 Taxes • 0 Exp');

  await row.click();
  // Another type clears the class code, as the refusal to save shows.
  await page.getByLabel('Class Type').selectOption('Purchase');
  await button(page, 'Save').click();
  await expect(page.getByRole('alertdialog')).toContainText('Class Code is required.');
  await button(page, 'OK').click();
  await expect(page.getByRole('button', { name: /^Taxes/ })).toHaveText('Tax #7');

  // The change to Purchase was refused and is dropped with the page, so the stored class is still
  // one for sales and the invoice offers it.
  await page.goto('/sales/invoice');
  await button(page, 'Add New').click();
  await expect(page.getByLabel('Tax Class')).toContainText('SEZ With Payment');
});
