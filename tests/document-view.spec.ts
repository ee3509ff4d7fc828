/*
 * Drives the quotation, purchase invoice and enquiry pages in a browser and checks what an opened
 * record shows, how its PDF is delivered and how a failed read or a refusal surfaces. The first
 * group shares a hook that opens the quotation list and waits for a loaded record, so its tests
 * can act on the selection at once; the later tests open their own pages. Held or prepared answers
 * decide when a request ends and how.
 */
import { readFile } from 'node:fs/promises';
import type { Page } from '@playwright/test';
import { holdNext } from './harness/hold';
import { expect, signedInTest as test } from './harness/test';

const selected = (page: Page) => page.getByRole('option', { selected: true });
const view = (page: Page) => page.getByRole('article');
const title = (page: Page) => view(page).getByRole('heading', { level: 1 });
/**
 * Takes the number out of the row's whole text: "SQ/24-25/0012 Draft" would give "SQ/24-25/0012".
 * A row without one gives "no number", which then fails as a readable mismatch with the heading.
 */
const numberOf = async (row: ReturnType<typeof selected>) =>
  (await row.textContent())?.match(/SQ\/[\d-]+\/\d+/)?.[0] ?? 'no number';

test.describe('beside the quotations', () => {
  test.beforeEach(async ({ page }) => {
    await page.goto('/sales/quotation');
    await expect(view(page).getByText('Amount Breakdown')).toBeVisible();
  });

  test('the list is walked through while records load, and the last one stays', async ({
    page,
  }) => {
    // Must be in place before the key press that causes the request. The pattern ends in a
    // record's number, so a request for the list itself does not match.
    const letGo = await holdNext(page, /sales-quotations\/\d+$/);
    await selected(page).click();
    await page.keyboard.press('ArrowDown');
    await expect(view(page).getByText('Loading sales quotation details...')).toBeVisible();
    await page.keyboard.press('ArrowDown');
    // Read after the second key press, so it belongs to the row that the walk ended on.
    const number = await numberOf(selected(page));
    await expect(title(page)).toHaveText(number);
    await expect(view(page).getByText('Amount Breakdown')).toBeVisible();
    // The older answer now arrives after the newer record is on the screen. If the page took
    // answers in order of arrival, the heading would change here.
    await letGo();
    await expect(title(page)).toHaveText(number);
  });

  test('a tab back from what has just been offered leads to its end, not beneath it', async ({
    page,
  }) => {
    await page.getByRole('button', { name: 'More', exact: true }).click();
    await expect(page.locator('ion-action-sheet')).toBeFocused();
    // The focus is on the sheet element itself, so a step back would leave the sheet if the focus
    // did not wrap round to its last button.
    await page.keyboard.press('Shift+Tab');
    await expect(page.getByRole('button', { name: 'Cancel' })).toBeFocused();
  });

  test('its PDF is saved, and opens in a window of its own', async ({ page }) => {
    // The wait starts before the click and is awaited after it; started later, it could miss the
    // event.
    const download = page.waitForEvent('download');
    await page.getByRole('button', { name: 'Download Document' }).click();
    const file = await download;
    await expect(page.getByText('PDF downloaded successfully!')).toBeVisible();
    expect(file.suggestedFilename()).toMatch(/^SQuot_\d+_\d+\.pdf$/);
    // In latin1 each byte becomes one character, so binary content can be read as text and its
    // signature matched.
    expect(await readFile(await file.path(), 'latin1')).toMatch(/^%PDF/);

    const opened = page.waitForEvent('popup');
    await page.getByRole('button', { name: 'Download / View PDF' }).click();
    expect(await (await opened).opener()).toBe(page);
  });

  test('a refused PDF leaves its reason, no file and no window', async ({ page, sandbox }) => {
    const request = page.waitForRequest(/print\/voucher/);
    await page.getByRole('button', { name: 'Download Document' }).click();
    // Taken from a real request, so the refusals below apply to this very quotation.
    const path = new URL((await request).url()).pathname;
    await expect(page.getByText('PDF downloaded successfully!')).toBeVisible();

    const message = 'This quotation is being revised.';
    // Two refusals are needed: one for the download button and one for "View PDF".
    await sandbox.next(path, { body: { status: false, message } }, { times: 2 });
    // Counting starts after the successful download above, so the expected number is zero.
    let files = 0;
    page.on('download', () => files++);
    await page.getByRole('button', { name: 'Download Document' }).click();
    await expect(page.getByText(message)).toBeVisible();

    await page.getByRole('button', { name: 'More', exact: true }).click();
    const opened = page.waitForEvent('popup');
    await page.getByRole('button', { name: 'View PDF', exact: true }).click();
    const popup = await opened;
    // The window may be gone already, and waiting for a second "close" event would run into the
    // timeout.
    if (!popup.isClosed()) await popup.waitForEvent('close');
    await expect(page.getByText(message)).toBeVisible();
    expect(files).toBe(0);
  });
});

test('a page says that its record could not be read, and reads it again', async ({
  page,
  sandbox,
}) => {
  await sandbox.next('purchase-invoices/1', { status: 500 });
  await page.goto('/purchase/invoice/view/1');
  await expect(page.getByText('could not be read')).toBeVisible();
  await expect(page.getByText('No items')).toBeHidden();
  await expect(page.getByRole('button', { name: 'History' })).toBeHidden();
  await page.getByRole('button', { name: 'Try again' }).click();
  await expect(page.getByText('Supplier (Bill From)')).toBeVisible();
  await expect(page.getByText('could not be read')).toBeHidden();

  await page.getByRole('button', { name: 'History' }).click();
  await expect(page.getByRole('alertdialog')).toContainText('Status: Invoice');
});

test('an enquiry names no amounts', async ({ page }) => {
  await page.goto('/sales/enquiry/view/1');
  // Matches an item line such as "12.5 Nos × ₹". Waiting for it first gives the absence check
  // below its meaning, as a page that is still loading has no amounts either.
  await expect(
    view(page)
      .getByText(/^[\d.]+ \w+ × ₹/)
      .first(),
  ).toBeVisible();
  await expect(view(page).getByText(/Taxable|Amount Breakdown/)).toHaveCount(0);
});

test('on a phone the sheet closes before its quotation is edited', async ({ page }) => {
  await page.setViewportSize({ width: 390, height: 844 });
  await page.goto('/sales/quotation');
  const row = page.getByText(/^SQ\//).first();
  await row.click();
  await expect(view(page).getByText('Customer (Bill To)')).toBeVisible();
  await page.keyboard.press('Escape');
  // The sheet has to be out of the DOM before the row is clicked again, or the second click could
  // meet the closing one.
  await expect(page.locator('ion-modal')).toHaveCount(0);
  await row.click();
  await page.getByRole('button', { name: 'More', exact: true }).click();
  await page.getByRole('button', { name: 'Edit Sales Quotation' }).click();
  await expect(view(page)).toHaveCount(0);
  await expect(page.getByRole('button', { name: 'Save' })).toBeEnabled();
});
