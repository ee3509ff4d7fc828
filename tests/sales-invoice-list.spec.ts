/*
 * Checks the list of sales invoices and what is done from it: paging, syncing an e-invoice,
 * deleting, and the menu of an invoice opened by its address. Rows are options of a list at the
 * desk and list items on a phone, and actions are chosen for the invoice shown in the pane. The
 * selection ties the desk tests together, as it has to move on when its invoice is deleted.
 */
import type { Page } from '@playwright/test';
import { chooseAction, pane } from './harness/record-view';
import { expect, signedInTest as test } from './harness/test';

const rows = (page: Page) => page.getByRole('option');
const selected = (page: Page) => page.getByRole('option', { selected: true });

test.describe('at the desk', () => {
  test.beforeEach(async ({ page }) => {
    await page.goto('/sales/invoice');
    await expect(selected(page)).toHaveCount(1);
  });

  test('the list goes on for three pages, and an e-invoice becomes active by a sync', async ({
    page,
    sandbox,
  }) => {
    // Pages hold 25 rows, and the next is read when the last row comes into view. The third may be
    // shorter, so afterwards more than 50 is enough.
    for (const loaded of [25, 50]) {
      await expect(rows(page)).toHaveCount(loaded);
      await rows(page).last().scrollIntoViewIfNeeded();
    }
    await expect.poll(() => rows(page).count()).toBeGreaterThan(50);

    await rows(page).first().click();
    await expect(pane(page).getByText('Amount Breakdown')).toBeVisible();
    await expect(pane(page).getByText('IRN ACTIVE')).toBeHidden();
    await chooseAction(page, 'Sync E-Invoice');
    await page.getByRole('button', { name: 'Yes, Sync Now' }).click();
    await expect(page.getByText('The IRN is active.')).toBeVisible();
    await expect(pane(page).getByText('IRN ACTIVE')).toBeVisible();

    const download = page.waitForEvent('download');
    // A double click must fetch the PDF once, as the count of requests below shows.
    await pane(page).getByRole('button', { name: 'Download E-Invoice PDF' }).dblclick();
    expect((await download).suggestedFilename()).toMatch(/^EInvoice_\d{15}_\d{13}\.pdf$/);
    const isPdf = ({ path }: { path: string }) => path.startsWith('ebill/einvoice-pdf/');
    expect((await sandbox.requests()).filter(isPdf)).toHaveLength(1);
  });

  test('after the selected invoice was deleted, the first one found is selected', async ({
    page,
  }) => {
    await page.getByPlaceholder('Search sales invoices...').fill('Ambika');
    // Until the other rows are gone, the first one could still be that of the unfiltered list.
    await expect(rows(page).filter({ hasNotText: 'Ambika' })).toHaveCount(0);
    await rows(page).first().click();
    const gone = await pane(page).getByRole('heading', { level: 1 }).textContent();
    await chooseAction(page, 'Delete Invoice');
    await expect(page.getByRole('alertdialog')).toContainText(`delete sales invoice ${gone}?`);
    await page.keyboard.press('Escape');
    // Escape deletes nothing and gives the focus back to the button that opened the menu.
    await expect(pane(page).getByRole('button', { name: 'More' })).toBeFocused();

    await chooseAction(page, 'Delete Invoice');
    await page.getByRole('button', { name: 'Delete', exact: true }).click();
    await expect(page.getByText('Sales Invoice deleted successfully!')).toBeVisible();
    await expect(rows(page).filter({ hasText: gone ?? '' })).toHaveCount(0);
    await expect(rows(page).first()).toHaveAttribute('aria-selected', 'true');

    // The number of the invoice now selected narrows the list to that one. Once it is deleted, no
    // row is left to select and the pane goes.
    const last = (await pane(page).getByRole('heading', { level: 1 }).textContent()) ?? '';
    await page.getByPlaceholder('Search sales invoices...').fill(last);
    await chooseAction(page, 'Delete Invoice');
    await page.getByRole('button', { name: 'Delete', exact: true }).click();
    await expect(page.getByText('No records found')).toBeVisible();
    await expect(pane(page)).toHaveCount(0);
  });
});

test('on a phone an invoice stays open beneath what is done with its e-bills', async ({ page }) => {
  await page.setViewportSize({ width: 390, height: 844 });
  await page.goto('/sales/invoice');
  await page.getByRole('listitem').first().click();
  await chooseAction(page, 'Sync E-Invoice');
  // Cancel has to leave the invoice open, because the next action is chosen from the same pane.
  await page.getByRole('alertdialog').getByRole('button', { name: 'Cancel' }).click();
  await expect(page.getByRole('alertdialog')).toHaveCount(0);
  await chooseAction(page, 'Edit Invoice');
  await expect(page.getByRole('heading', { name: 'Edit Sales Invoice' })).toBeVisible();
  await expect(pane(page)).toHaveCount(0);
});

test('invoices that could not be read are not taken for none', async ({ page, sandbox }) => {
  await sandbox.next('sales-invoices', { status: 500 });
  await page.goto('/sales/invoice');
  await expect(page.getByText('The records could not be read.')).toBeVisible();
  // The connection is back.
  await page.evaluate(() => dispatchEvent(new Event('online')));
  // The online event alone brings the rows; nothing is clicked.
  await expect(rows(page)).toHaveCount(25);

  await sandbox.next('sales-invoices', { status: 500 });
  await rows(page).last().scrollIntoViewIfNeeded();
  // The failed first read, the one that brought 25 rows and the failed second page make three.
  // Load more then reads that page again.
  await expect.poll(() => sandbox.requests('sales-invoices')).toHaveLength(3);
  await page.getByRole('button', { name: 'Load more' }).click();
  await expect(rows(page).nth(49)).toBeAttached();
});

test('an invoice opened by its address can be printed, and nothing else done to it', async ({
  page,
}) => {
  await page.goto('/sales/invoice/view/60');
  await expect(pane(page).getByText('Amount Breakdown')).toBeVisible();
  await pane(page).getByRole('button', { name: 'More' }).click();
  // :visible passes over an action sheet that is in the document but hidden. The list must match
  // in full, so an entry to edit, delete or sync would fail.
  const entries = page.locator('ion-action-sheet:visible button');
  await expect(entries).toHaveText([
    'View PDF',
    'Share PDF',
    'Print Invoice',
    'Download PDF',
    'Cancel',
  ]);
});
