/*
 * Works through the store pages: locations, stock transfers, physical verification and kit
 * assembly. The longer tests carry one state from step to step, so a transfer changes the summary
 * read after it, and journal numbers run on from 0035 to 0036. Failures come in two kinds: a
 * scripted 500 means a clear refusal, while an aborted route leaves open whether anything was
 * booked, and the screens must treat the two differently.
 */
import type { Page } from '@playwright/test';
import { button, choose } from './harness/document-form';
import { holdNext } from './harness/hold';
import { expect, signedInTest as test } from './harness/test';
import { typeSwiftly } from './harness/typing';

/**
 * Sheets lie above the page and have their own Back; the last one is on top.
 */
const back = (page: Page) => button(page, 'Back').last();
const ok = (page: Page) => page.getByRole('button', { name: 'OK', exact: true });
const amount = (page: Page, name: string | RegExp) => page.getByRole('textbox', { name });
const stock = (page: Page) => page.getByRole('list', { name: 'Stock' });

test('a rack is put under the showroom, renamed and taken away again', async ({ page }) => {
  await page.goto('/store/location');
  await button(page, 'Add').click();
  await page.getByLabel('Location Name').fill(' Rack S ');
  await page.getByLabel('Parent Location').selectOption('Showroom');
  await button(page, 'Save').click();
  await expect(page.getByText('Location created successfully!')).toBeVisible();
  await button(page, /^Rack S .*Showroom/).click();
  // Rack S itself is missing from the list, since a location cannot be its own parent.
  await expect(page.getByLabel('Parent Location').locator('option')).toHaveText([
    'None (Top Level)',
    'Main Godown',
    'Showroom',
    'Rack A',
  ]);
  await page.getByLabel('Location Name').fill('Shelf S');
  await button(page, 'Save').click();
  // Waits for the new name in the list before its menu is opened.
  await button(page, /^Shelf S/).waitFor();
  await button(page, 'More Options: Shelf S').click();
  await button(page, 'Delete').click();
  // The first Delete is the menu entry, this one confirms it.
  await page.getByRole('button', { name: 'Delete', exact: true }).click();
  await expect(page.getByText('Location deleted successfully!')).toBeVisible();
  await expect(button(page, /^Shelf S/)).toHaveCount(0);
});

test('oil goes from the godown to the showroom, and the summary tells before and after', async ({
  page,
  sandbox,
}) => {
  await page.goto('/store/stock-journal');
  await button(page, 'Stock Summary').click();
  await stock(page).waitFor();
  await page.getByRole('radio', { name: 'By Batch' }).check();
  await page.getByPlaceholder('Search item').focus();
  await typeSwiftly(page, 'sunflower');
  await expect(stock(page).locator('li')).toHaveText([/B045-1.*40/, /B045-2.*120/, /B045-3.*25/]);
  const asked = await sandbox.requests('stock-journal/summary');
  // While typing goes on, no request may be sent for a half-typed word such as sun.
  expect(asked.map(({ query }) => query.search)).not.toContain('sun');
  await back(page).click();

  await button(page, 'Stock Transfer').click();
  await button(page, 'Add Transfer Item').click();
  // The failure is in place before the product is chosen, because that choice asks for the stock.
  // The message must not claim that there is none.
  await sandbox.next('stock-journal/location-stock', { status: 500 });
  await choose(page, 'Select Product', 'Sunflower');
  await expect(page.getByText('The stock could not be read.')).toBeVisible();
  await expect(page.getByText('No positive stock found')).toHaveCount(0);
  await button(page, 'Refresh Stock').click();
  await button(page, 'B045-1 • Avail: 40.00').click();
  await amount(page, 'Qty (Max 40.00)').fill('40.5');
  await page.keyboard.press('Enter');
  await expect(page.getByText('exceeds available stock (40) for batch "B045-1"')).toBeVisible();
  await ok(page).click();
  // The field still holds 40.5 and must be both focused and selected, so that typing 40 replaces
  // it instead of adding to it.
  await expect(amount(page, 'Qty (Max 40.00)')).toBeFocused();
  await page.keyboard.type('40');
  await page.keyboard.press('Enter');
  await expect(page.getByText('Batch: B045-1 • Qty: 40.00')).toBeVisible();

  await button(page, 'Add Transfer Item').click();
  // The transfer beneath has fields of the same names.
  const heading = page.getByRole('heading', { name: 'Add Transfer Item' });
  const line = page.locator('ion-modal').filter({ has: heading });
  await line.getByLabel('From Location').selectOption('Showroom');
  await line.getByLabel('To Location').selectOption('Main Godown');
  // Quantity and Enter are given before the stock is known. When it arrives with a single batch in
  // the showroom, B045-3 has to be taken without asking and the line added.
  const onlyBatch = await holdNext(page, /location-stock/);
  await choose(page, 'Select Product', 'Sunflower');
  await expect(amount(page, 'Qty')).toBeFocused();
  await page.keyboard.type('5');
  await page.keyboard.press('Enter');
  await onlyBatch();
  await expect(page.getByText('Batch: B045-3 • Qty: 5.00')).toBeVisible();
  // Takes the second line away again, leaving the 40 of B045-1 as the whole transfer.
  await button(page, 'Remove transfer').last().click();

  await sandbox.next('stock-journal/transfer', { status: 500 });
  await page.getByRole('button', { name: 'Transfer', exact: true }).click();
  await ok(page).click();
  // Fails one request in the browser, so the sandbox never sees it.
  await page.route(/stock-journal\/transfer/, (route) => route.abort(), { times: 1 });
  await page.getByRole('button', { name: 'Transfer', exact: true }).click();
  await button(page, 'Try Again').click();
  await ok(page).click();
  // Nothing tells whether it was booked, so that the user has to look.
  await page.getByRole('button', { name: 'Transfer', exact: true }).dblclick();
  const question = page.getByRole('alertdialog', { name: 'Perhaps Saved Already' });
  await question.getByRole('button', { name: 'Save' }).click();
  await expect(page.getByText('Stock transfer completed successfully!')).toBeVisible();
  // The sandbox got the refused transfer and the confirmed one. The aborted request, Try Again and
  // the second click of the double click add none.
  expect(await sandbox.requests('stock-journal/transfer')).toHaveLength(2);
  await expect(button(page, /^STJV.*0035/)).toBeVisible();

  await button(page, 'Stock Summary').click();
  await expect(page.getByPlaceholder('Search item')).toHaveValue('sunflower');
  // B045-1 has left its old place and now stands last, under the showroom with its 40. The search
  // typed before is still applied.
  await expect(stock(page).locator('li')).toHaveText([/120/, /25/, /Showroom.*B045-1.*40/]);
});

test('what was counted is compared with the books and posted, and a kit is built', async ({
  page,
  sandbox,
}) => {
  await page.goto('/store/stock-journal');
  await button(page, 'Physical Verify').click();
  // Relies on the focus moving to the quantity after the choice. The double click must not add a
  // second line.
  const count = async (product: string, qty: string) => {
    await choose(page, 'Select Product', product);
    await expect(amount(page, 'Physical Qty')).toBeFocused();
    await page.keyboard.type(qty);
    await button(page, 'Add Count Line').dblclick();
  };
  await count('Modular Switch 6A', '75');
  await count('Modular Socket', '151');
  await choose(page, 'Select Product', 'Sunflower');
  // A product kept in batches asks for the batch first; Tab leads on to the quantity and Enter
  // adds the line.
  await expect(amount(page, 'Batch No')).toBeFocused();
  await page.keyboard.type('B045-1');
  await page.keyboard.press('Tab');
  await page.keyboard.type('40');
  await page.keyboard.press('Enter');
  await button(page, 'Preview Variance').last().click();
  await expect(page.getByText('System: 268')).toBeVisible();
  const date = page.getByLabel('Verification Date');
  const day = await date.inputValue();
  // Book stock depends on the day, so a new date must withdraw the proposal.
  await date.fill('01-04-2025');
  await expect(button(page, 'Post Adjustment')).toHaveCount(0);
  await date.fill(day);
  // Zero is a valid count, not an empty field. A further line makes the previous variance out of
  // date, so the summary goes and has to be asked for again.
  await count('LED Bulb 9', '0');
  await expect(page.getByText('Variance Summary')).toHaveCount(0);
  await button(page, 'Preview Variance').last().click();
  await page.route(/stock-journal\/adjust/, (route) => route.abort(), { times: 1 });
  await button(page, 'Post Adjustment').click();
  await button(page, 'Try Again').click();
  await ok(page).click();
  // Nobody knows whether it was booked: what was proposed is not posted again.
  await expect(button(page, 'Post Adjustment')).toHaveCount(0);
  await button(page, 'Preview Variance').last().click();
  // Chosen and typed but not added. Posting now would leave this count out unnoticed, so a
  // question comes first.
  await choose(page, 'Select Product', 'Cable Tie');
  await page.keyboard.type('9');
  await button(page, 'Post Adjustment').click();
  await expect(page.getByText('was entered, but not added to the lines.')).toBeVisible();
  await expect(button(page, 'Cancel')).toBeFocused();
  // Cancel has the focus, so a hasty Enter returns to the form and posts nothing. With the
  // quantity emptied, the next attempt goes through.
  await page.keyboard.press('Enter');
  await amount(page, 'Physical Qty').fill('');
  await button(page, 'Post Adjustment').click();
  await expect(page.getByText('Physical stock adjustment posted!')).toBeVisible();
  await expect(button(page, /^STJV.*0035.*Modular Switch 6A \(\+1\)/)).toBeVisible();

  await button(page, 'Product Kit Assembly').click();
  const isSerialWise = page.getByText('Serial No. Wise');
  // The contents of the Power kit are held while Tea is chosen. Arriving late, they must not
  // replace those of Tea, which the missing serial text shows.
  const late = await holdNext(page, /items\/63\/kit/);
  await choose(page, 'Product Kit *', 'Power');
  await choose(page, 'Product Kit *', 'Tea');
  await expect(page.getByText('Auto FEFO')).toHaveCount(3);
  await late();
  await expect(isSerialWise).toHaveCount(0);
  await choose(page, 'Product Kit *', 'Power');
  await expect(isSerialWise).toBeVisible();
  // A kit with a part tracked by serial number cannot be assembled until the numbers are given.
  await expect(button(page, 'Assemble Kit')).toBeDisabled();
  await choose(page, 'Product Kit *', 'Tea');
  // An emptied batch number is filled in again with a proposal: KIT, eight digits and four digits.
  await amount(page, 'Batch No.').fill('');
  await expect(amount(page, 'Batch No.')).toHaveValue(/^KIT-\d{8}-\d{4}$/);
  await button(page, 'Assemble Kit').click();
  await expect(page.getByText('Kit assembled successfully!')).toBeVisible();
  await expect(button(page, /^STJV.*0036.*Tea Gift Box/)).toBeVisible();
  expect(await sandbox.requests('stock-journal/kit-assembly')).toHaveLength(1);
});
