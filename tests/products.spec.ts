/*
 * Works through categories, opening stock and product kits as a user would, with slow and failing
 * answers from the service in between. Much of the typing goes to whatever has the focus, so the
 * tests also depend on search fields and new rows taking it. A form must not offer to save what it
 * has not read, and a change made in a sheet has to appear in the list or view behind it.
 */
import type { Page } from '@playwright/test';
import { holdNext } from './harness/hold';
import { expect, signedInTest as test } from './harness/test';

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
/**
 * Sheets can lie over one another, and the one opened last comes last in the page.
 */
const sheetOnTop = (page: Page) => page.locator('ion-modal').last();

/**
 * The name is typed without clicking a field, so the Search button has to move the focus into the
 * search.
 */
async function openProduct(page: Page, name: string) {
  await page.goto('/products/list');
  await button(page, 'Search').click();
  await page.keyboard.type(name);
  await page.getByRole('listitem').filter({ hasText: name }).getByText(name).click();
}

test('a category finds its place, and stays while products are in it', async ({ page }) => {
  await page.goto('/products/category');
  const row = (name: string) => page.getByRole('listitem').filter({ hasText: name });
  await button(page, 'Add Category').click();
  await page.getByLabel('Category Name').fill('Emergency Lights');
  // The option carries a dash for its depth in the tree, while the row names the parent without
  // it.
  await page.getByLabel('Parent Category').selectOption('- Lighting');
  await button(page, 'Save').dblclick();
  // The row must be unique for this check, so a second category made by the double click would
  // fail it.
  await expect(row('Emergency Lights')).toContainText('Parent: Lighting');

  await row('Emergency Lights').getByText('Parent').click();
  // A category is not offered as its own parent, which would close the tree into a loop.
  await expect(page.getByLabel('Parent Category')).not.toContainText('Emergency');
  await page.getByLabel('Category Name').fill('Night Lights');
  await button(page, 'Save').click();
  await expect(row('Night Lights')).toHaveCount(1);

  const remove = async (name: string) => {
    await button(page, `More Options: ${name}`).click();
    await button(page, 'Delete').click();
    await page.getByRole('alertdialog').getByRole('button', { name: 'Delete' }).click();
  };
  // Lighting cannot go while Night Lights is under it. The child is deleted afterwards, which
  // nothing prevents.
  await remove('Lighting');
  await expect(page.getByText('Lighting holds products or categories')).toBeVisible();
  await remove('Night Lights');
  await expect(row('Night Lights')).toHaveCount(0);
});

test('opening batches are entered one after the other, and the product tells of them', async ({
  page,
  sandbox,
}) => {
  await openProduct(page, 'Wood Glue');
  const view = page.getByRole('article');
  await expect(view).toContainText('Opening Stock (3)');
  // Set before the sheet is opened, so that its reading of the product waits and the disabled Save
  // button can be seen.
  const letGo = await holdNext(page, /\/items\/41$/);
  await button(page, 'Manage').first().click();
  const sheet = sheetOnTop(page);
  await expect(button(page, 'Save')).toBeDisabled();
  await letGo();
  await expect(button(page, 'Save')).toBeEnabled();
  // The location is chosen once, yet both batches must show it: adding a record clears the way for
  // the next but keeps the location.
  await sheet.getByLabel('Location').selectOption('Showroom');
  for (const [batch, amount] of [
    ['NEW-1', '840'],
    ['NEW-2', '0'],
  ] as const) {
    await sheet.getByLabel('Batch No.').fill(batch);
    await sheet.getByLabel('Quantity').fill('5');
    await sheet.getByLabel('Amount').fill(amount);
    // Back in the field, which shows nothing for a zero.
    await page.keyboard.press('Tab');
    // Returning to the amount matters for NEW-2: its zero is shown as an empty field, and Enter
    // must still add the record.
    await page.keyboard.press('Shift+Tab');
    await page.keyboard.press('Enter');
    await expect(sheet.getByRole('listitem').filter({ hasText: batch })).toContainText('Showroom');
    await expect(sheet.getByLabel('Batch No.')).toBeFocused();
  }
  await sheet.getByRole('listitem').last().getByRole('button', { name: 'Remove record' }).click();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Remove' }).click();
  // Three records were there, two were added and one was removed: 3 + 2 - 1 = 4.
  await expect(sheet.getByText('OPENING STOCK RECORDS (4)')).toBeVisible();

  // Fails the records of the product that is chosen next in the same sheet, which must show
  // neither an empty list nor the quantity of 5 typed before.
  await sandbox.next('items/19/opening-stock', { status: 500 });
  await sheet.getByRole('button', { name: 'Wood Glue' }).click();
  await page.keyboard.type('Inverter');
  await page.keyboard.press('Enter');
  await expect(sheet.getByText('The records could not be read.')).toBeVisible();
  await expect(sheet.getByText('No opening stock records')).toHaveCount(0);
  await expect(sheet.getByLabel('Quantity')).toHaveValue('1');
  await button(page, 'Back').last().click();
  // The view behind the sheet still shows Wood Glue and has moved from 3 to 4 without being
  // reloaded by the test.
  await expect(view).toContainText('Opening Stock (4)');
});

test('a kit gets a component and is built twice, but never saved unread', async ({
  page,
  sandbox,
}) => {
  await page.goto('/products/list');
  await button(page, 'Search').click();
  await page.keyboard.type('Hand Tool');
  const kit = page.getByRole('listitem').filter({ hasText: 'Hand Tool' });
  await sandbox.next('items/62/kit', { status: 500 });
  await kit.getByRole('button', { name: 'Product Kit', exact: true }).click();
  await expect(page.getByText('The kit could not be read')).toBeVisible();
  // Saving a kit that could not be read might replace its components with nothing, so no Save
  // button may be there.
  await expect(button(page, 'Save')).toHaveCount(0);
  await button(page, 'Try again').click();

  await button(page, 'Search non-kit products to add...').click();
  await page.keyboard.type('screwdriver');
  await page.getByRole('option', { name: 'Screwdriver Set' }).click();
  // The new component's quantity has the focus, and the 2 typed next relies on it.
  await expect(page.getByLabel('QTY').last()).toBeFocused();
  await page.keyboard.type('2');
  await page.getByLabel('Pricing Mode').selectOption('Sum of Components');
  await expect(page.getByLabel('Kit Sales Price')).toHaveValue('1408.00');
  await button(page, 'Save Product Kit').dblclick();
  await expect(page.getByText('Product Kit saved successfully!')).toBeVisible();
  await expect(kit).toContainText('1408');

  await button(page, 'Product Kit').click();
  const badge = page.getByText(/^Buildable: /);
  // "Buildable: " is 11 characters long, so the slice leaves the number: "Buildable: 12.00" gives
  // 12, and after two kits the badge has to read 10.00.
  const before = Number((await badge.textContent())?.slice(11));
  await page.getByLabel('Kit Qty').fill('2');
  await button(page, 'Assemble Kit Now').dblclick();
  await expect(page.getByRole('alertdialog')).toContainText(
    'Assemble 2 unit(s) of "Hand Tool Kit"?',
  );
  await button(page, 'Confirm').click();
  await expect(badge).toHaveText(`Buildable: ${(before - 2).toFixed(2)}`);
  const posts = await sandbox.requests('stock-journal/kit-assembly');
  // One entry is expected, so the double click on the assemble button may lead to a single
  // assembly of 2.
  expect(posts.map(({ body }) => body)).toMatchObject([{ qty: 2, location_id: 0 }]);
});
