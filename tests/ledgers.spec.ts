/*
 * Enters a ledger in the sheet, finds it by search and turns it from a tax ledger into an expense.
 * Which fields the sheet shows depends on the group, so changing the group swaps them. The
 * recorded requests show at the end that all this wrote exactly twice.
 */
import { expect, signedInTest as test } from './harness/test';

test('a tax ledger is entered, found, and turned into an expense', async ({ page, sandbox }) => {
  await page.goto('/accounts/ledger');
  await page.getByRole('button', { name: 'Add Ledger' }).click();
  const sheet = page.locator('ion-modal').last();
  await sheet.getByLabel('Ledger Name').fill('TDS on Rent');
  await sheet.getByLabel('Group').selectOption('Duties & Taxes');
  await sheet.getByLabel('Tax Type').selectOption('TDS');
  await sheet.getByLabel('TDS Per. (%)').fill('2');
  // A double click must still add the ledger once, hence the single POST expected below.
  await sheet.getByRole('button', { name: 'Save' }).dblclick();
  await expect(sheet).toBeHidden();

  await page.getByRole('button', { name: 'Search' }).click();
  await page.keyboard.type('on rent');
  await expect(page.getByRole('listitem')).toHaveCount(1);
  await page.getByText('TDS on Rent').click();
  await expect(sheet.getByLabel('TDS Per. (%)')).toHaveValue('2');
  await sheet.getByLabel('Group').selectOption('Expenses (Indirect)');
  await expect(sheet.getByLabel('Tax Type')).toBeHidden();
  await expect(sheet.getByLabel('TDS Per. (%)')).toBeHidden();
  await sheet.getByLabel('TDS', { exact: true }).selectOption('YES-FROM-START');
  // The 2 entered for the tax ledger must not come back with the field.
  await expect(sheet.getByLabel('TDS Per. (%)')).toHaveValue('');
  await sheet.getByRole('button', { name: 'Save' }).click();
  await expect(sheet).toBeHidden();
  const saves = (await sandbox.requests()).filter(
    ({ method, path }) => path.startsWith('parties') && method !== 'GET',
  );
  expect(saves.map(({ method }) => method)).toEqual(['POST', 'PUT']);
});
