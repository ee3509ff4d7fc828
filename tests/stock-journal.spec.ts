/*
 * Creates and edits stock journals through the item sheet, starting from the journal page that is
 * opened before each test. The first test carries one journal from fast typing through a failed
 * save to a later edit; the second lets the form data and then the stock fail to load. Failures
 * are scripted just before the action that meets them, since a scripted answer goes to the next
 * matching request.
 */
import type { Page } from '@playwright/test';
import { button, choose, field } from './harness/document-form';
import { holdNext } from './harness/hold';
import { expect, signedInTest as test } from './harness/test';
import { ledTo } from './harness/typing';

/**
 * The label names both batch and location, so the field is found without relying on its position.
 */
const fromBatch = (page: Page) =>
  page.getByRole('textbox', { name: 'Quantity from B045-1, Main Godown' });
const cards = (page: Page) => page.getByRole('list', { name: 'Product items' }).locator('li');

test.beforeEach(({ page }) => page.goto('/store/stock-journal'));

test('oil is repacked: out of one batch and into a new one, and the line may be changed later', async ({
  page,
  sandbox,
}) => {
  // Matches the product list with or without a query, but not longer paths below it. It is set
  // before Add, so that the list cannot arrive early.
  const letProducts = await holdNext(page, /\/items\?|\/items$/);
  await button(page, 'Add').click();
  await button(page, 'Add Item').click();
  await ledTo(button(page, 'Loading products...'));
  // These keys are typed while the products are still held: open the picker, search, choose, enter
  // 5. Once the list is let go, Quantity must read 5 as if nobody had been too fast.
  for (const keys of ['Enter', 'Sunflower', 'Enter', '5']) {
    await (keys === 'Enter' ? page.keyboard.press(keys) : page.keyboard.type(keys));
  }
  await letProducts();
  await expect(field(page, 'Quantity')).toHaveValue('5');
  await page.getByRole('radio', { name: 'OUT' }).check();
  // 15 from the batch against a quantity of 5 is refused. Sync Qty raises the quantity to 15,
  // which is what the card shows later.
  await fromBatch(page).fill('15');
  await button(page, 'Done').click();
  await expect(page.getByText('Stock Detail mismatch with Qty.')).toBeVisible();
  await page.getByRole('button', { name: 'OK', exact: true }).click();
  await button(page, 'Sync Qty').click();
  await button(page, 'Done').click();

  await button(page, 'Add Item').click();
  await choose(page, 'Select Product...', 'Sunflower');
  await expect(field(page, 'Quantity')).toBeFocused();
  await page.keyboard.type('12');
  await field(page, 'Batch No').fill('NEW-1');
  await field(page, 'Batch Qty').fill('12');
  await page.keyboard.press('Enter');
  await button(page, 'Done').click();
  // A list of patterns demands exactly two cards in this order.
  await expect(cards(page)).toHaveText([/B045-1 \[15.00\]/, /NEW-1 \[12.00\]/]);

  // Limited to POST, so that a read of the same path does not use up the failure.
  await sandbox.next('stock-journal', { status: 500 }, { method: 'POST' });
  await button(page, 'Save').click();
  await page.getByRole('button', { name: 'OK', exact: true }).click();
  await button(page, 'Save').dblclick();
  await expect(page.getByText('Stock Journal created successfully!')).toBeVisible();
  const posts = (await sandbox.requests('stock-journal')).filter(({ method }) => method === 'POST');
  // One post failed and one succeeded; the second half of the double click must not book the
  // journal again.
  expect(posts).toHaveLength(2);

  await button(page, /^STJV.*0035/).click();
  await cards(page).first().getByLabel('Edit item').click();
  // The limit is 40 although this journal has already taken 15 from the batch: its own quantity
  // counts as available while it is edited.
  await fromBatch(page).fill('41');
  await expect(page.getByText('"B045-1" only has 40 available.')).toBeVisible();
  await fromBatch(page).fill('40');
  await button(page, 'Sync Qty').click();
  await button(page, 'Done').click();
  await button(page, 'Save').click();
  await expect(page.getByText('Stock Journal updated successfully!')).toBeVisible();
});

test('nothing is saved over what could not be read, and unknown stock is not called none', async ({
  page,
  sandbox,
}) => {
  // Without its form data the journal must offer no Save at all until Try again has read it.
  await sandbox.next('form-data/stock-journal', { status: 500 });
  await button(page, 'Add').click();
  await expect(page.getByText('could not be read, so nothing can be saved now')).toBeVisible();
  await expect(button(page, 'Save')).toHaveCount(0);
  await button(page, 'Try again').click();
  await button(page, 'Load Product Kit').click();
  await page.getByText('Select Product Kit').click();
  await page.getByPlaceholder('Search by code').fill('Power');
  await page.keyboard.press('Enter');
  await button(page, 'Load Rows').first().click();
  await expect(page.getByText('Loaded 3 rows for "Power Backup Kit".')).toBeVisible();
  // Of the three loaded rows, one still lacks serial numbers, and Save has to name that product
  // instead of posting.
  await expect(page.getByText('⚠ Serial numbers required (tap edit)')).toHaveCount(1);
  await button(page, 'Save').click();
  await expect(page.getByText('are missing: "Inverter 900 VA"')).toBeVisible();
  await page.getByRole('button', { name: 'OK', exact: true }).click();

  await sandbox.next('stock-journal/location-stock', { status: 500 });
  // Counted from zero, this is the second row, the one whose serial number is still to be ticked.
  await cards(page).nth(1).getByLabel('Edit item').click();
  await expect(page.getByText('The stock could not be read.')).toBeVisible();
  // A failed read must not look like an empty store.
  await expect(page.getByText('No positive stock available')).toHaveCount(0);
  await button(page, 'Refresh Stock').click();
  await page.getByLabel('I90191001').check();
  await button(page, 'Done').click();
  await button(page, 'Save').click();
  await expect(page.getByText('Stock Journal created successfully!')).toBeVisible();
});
