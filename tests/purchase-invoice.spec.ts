/*
 * Books purchase invoices from two sources, a scanned bill and an earlier goods receipt, and
 * checks both the form and the record sent. The bill test first leaves a scan while its answer is
 * held, then matches supplier and goods from a second scan before filling the form. The receipt
 * test saves goods without batches, splits them into batches on the invoice and looks for those
 * batches in a sale. Both end their booking through one helper, which also proves that a single
 * invoice was sent.
 */
import type { Page } from '@playwright/test';
import { scanBill } from './harness/bill-scanner';
import { begin, openPending, saveButton, saved, take } from './harness/document-chain';
import { type Body, button, cards, choose, discard, field } from './harness/document-form';
import { holdNext } from './harness/hold';
import { expect, type SandboxControl, signedInTest as test } from './harness/test';

/**
 * Narrows by text within the list of bill lines, so Link and Quick Add are pressed for the line
 * meant and not for its neighbour.
 */
const billLine = (page: Page, name: string) =>
  page.getByRole('list', { name: 'Bill lines' }).locator('li').filter({ hasText: name });

/** Saves a new invoice, finds it under the firm's own number, and answers what was sent. */
async function booked(page: Page, sandbox: SandboxControl): Promise<Body> {
  // The double click tries to book twice; the empty rest checked below shows that it did not.
  await saveButton(page).dblclick();
  await expect(saveButton(page)).toHaveCount(0);
  const requests = await sandbox.requests('purchase-invoices');
  // A request without a body becomes an empty array, which flatMap drops. What remains are the
  // saves, the first being the invoice and any others a duplicate.
  const [sent, ...others] = requests.flatMap(({ body }) => (body as Body) ?? []);
  expect(others).toEqual([]);
  await expect(page.getByRole('option', { selected: true })).toContainText(sent.doc_no);
  return sent;
}

test.describe.configure({ timeout: 90_000 });

test('a scanned bill names its supplier and its goods, and is booked as it was charged', async ({
  page,
  sandbox,
}) => {
  await page.goto('/purchase/invoice');
  // From here on the form remembers the products as they are now.
  await button(page, 'Add New').click();
  await choose(page, 'Select Supplier', 'Aravalli');
  await discard(page);

  // The hold must stand before the scan starts. The answer is let go after the user has left and
  // reopened the scanner, and it must not fill the new, still empty scan.
  const answer = await holdNext(page, /scan-invoice/, 'POST');
  await scanBill(page, 'other.pdf');
  await expect(page.getByText('Analyzing invoice')).toBeVisible();
  await button(page, 'Back').last().click();
  await button(page, 'AI Scan Bill').click();
  await answer();
  await expect(button(page, 'Start Extraction')).toBeDisabled();
  await expect(button(page, /^Populate/)).toHaveCount(0);
  await button(page, 'Back').last().click();

  await scanBill(page, 'new-0423.pdf');
  await expect(page.getByText('Unmatched Supplier')).toBeVisible();
  await button(page, 'Add Supplier to Masters').click();
  await button(page, 'Save Supplier').dblclick();
  await expect(page.getByRole('heading', { name: /^Matched Supplier/ })).toBeVisible();
  await billLine(page, 'Coaxial').getByRole('button', { name: 'Link' }).click();
  await expect(page.getByPlaceholder('Type to search...')).toBeFocused();
  // Typed at the keyboard and not into a field, so it works only because the search box already
  // has the focus.
  await page.keyboard.type('coax');
  await button(page, 'Coaxial Cable RG6').click();
  // Linking the cable settles one line, which leaves the gland as the single unmatched item.
  await expect(page.getByText('1 unmatched item found')).toBeVisible();
  await billLine(page, 'Brass').getByRole('button', { name: 'Quick Add' }).click();
  await button(page, 'Save Item').click();
  await button(page, 'Populate Purchase Invoice').click();

  await expect(cards(page)).toHaveCount(3);
  await page.keyboard.press('Escape');
  await button(page, 'Cancel').click();
  // This product was created during the scan, after the form had read its products, and its card
  // must show its code all the same.
  await expect(cards(page).last()).toContainText('Code: P065');
  const bill = await booked(page, sandbox);
  expect(bill).toMatchObject({ party_name: 'Kutch Cable Accessories', tax_class_id: 1 });
  expect(bill.itemData).toMatchObject([
    { item_id: 8, disc_amount: 1180, tax_2_per: 9, tax_3_per: 9 },
    { item_id: 11 },
    { item_name: 'Brass Cable Gland PG16', stock_eff: 1 },
  ]);
  // Save Supplier was pressed twice, yet one supplier may be added.
  const added = (await sandbox.requests('ai/document/quick-add-supplier')).length;
  expect(added).toBe(1);
});

test('goods of a receipt come into stock in the batches that the bill tells', async ({
  page,
  sandbox,
}) => {
  await begin(page, '/purchase/grn', 'Select Vendor', 'Gokul');
  await button(page, 'Add new line').click();
  await choose(page, 'Select Product', 'Sunflower');
  await field(page, 'Quantity').fill('10');
  await button(page, 'Save Item').click();
  const receipt = await saved(page, sandbox);

  // Set before the form opens, so the failure meets its reading of the products. Opening the form
  // again afterwards reads them with success.
  await sandbox.next('items', { status: 500 });
  await begin(page, '/purchase/invoice', 'Select Supplier', 'Gokul');
  await openPending(page, 'GRN');
  await expect(page.getByText('The products could not be read.')).toBeVisible();

  await begin(page, '/purchase/invoice', 'Select Supplier', 'Gokul');
  await openPending(page, 'GRN');
  await take(page, receipt.trans_number);
  await expect(cards(page)).toContainText('GST 5%');
  await field(page, 'Inv. No.').fill('118');
  await saveButton(page).click();
  // The receipt was saved without batches; it is the invoice that refuses to be saved until they
  // are given.
  await expect(page.getByText('Please add at least one batch entry')).toBeVisible();
  await button(page, /^OK$/).click();
  await cards(page).getByLabel('Edit item').click();
  // The two batches share out the whole line: 6 + 4 = 10, the quantity received.
  for (const [batch, quantity] of [
    ['NEW-1', '6'],
    ['NEW-2', '4'],
  ] as const) {
    await field(page, 'Batch No').fill(batch);
    await field(page, 'Batch Qty').fill(quantity);
    await button(page, /^Add Batch/).click();
  }
  await button(page, 'Save Item').click();
  await expect(cards(page)).toContainText('Batches: NEW-1 [6], NEW-2 [4]');
  const { itemData } = await booked(page, sandbox);
  // The 5% on the card is sent in halves, so this part is 2.5. The line also names the receipt as
  // its source.
  expect(itemData).toMatchObject([{ stock_eff: 2, tax_2_per: 2.5, from_vou_name_s: 'Grn' }]);

  await begin(page, '/sales/invoice', 'Select Customer', 'Ambika');
  await button(page, 'Add new line').click();
  await choose(page, 'Select Product', 'Sunflower');
  // Seeing both batches offered for sale proves that the invoice brought them into stock.
  await expect(page.getByText('NEW-1')).toBeVisible();
  await expect(page.getByText('NEW-2')).toBeVisible();
});
