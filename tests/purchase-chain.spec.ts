/*
 * Follows goods bought from one supplier through the purchase forms. The first test passes a
 * single line from enquiry to quotation, order and receipt: each save answers with a document
 * number, and the next form takes that number from its pending list, so the steps depend on their
 * order. The second has an enquiry refused, then saves another while a different tab is open. What
 * was sent is read from the saved records or the sandbox's requests, what the user sees from the
 * page.
 */
import type { Page } from '@playwright/test';
import { begin, openPending, saveButton, saved, take } from './harness/document-chain';
import { button, cards, choose, discard, field } from './harness/document-form';
import { expect, signedInTest as test } from './harness/test';

const newFor = (page: Page, path: string) => begin(page, path, 'Select Vendor', 'Aravalli');
const tab = (page: Page, name: string) => page.getByRole('radio', { name });
const selected = (page: Page) => page.getByRole('option', { selected: true });
const asked = (page: Page) => page.getByRole('list', { name: 'Item Details' }).locator('li');

/**
 * Waits for the editor's own save button to go, so that the caller saves the document with the
 * line already in it.
 */
async function addLine(page: Page, product: string, quantity: string) {
  await button(page, 'Add new line').click();
  await choose(page, 'Select Product', product);
  await field(page, 'Quantity').fill(quantity);
  await button(page, 'Save Item').click();
  await expect(button(page, 'Save Item')).toHaveCount(0);
}

test.describe.configure({ timeout: 90_000 });

test('what a supplier was asked for is quoted with its tax, ordered, and received in part', async ({
  page,
  sandbox,
}) => {
  await newFor(page, '/purchase/enquiry');
  await addLine(page, 'Coaxial', '10');
  const enquiry = await saved(page, sandbox);
  // The enquiry carries no tax, so the 18% seen on the quotation is filled in when the line is
  // taken over.
  expect(enquiry.itemData).toMatchObject([{ qty: 10, gst_per: 0 }]);

  await newFor(page, '/purchase/quotation');
  await openPending(page, 'Purchase Enquiry');
  await take(page, enquiry.trans_number);
  await expect(cards(page)).toContainText('(GST: 18%)');
  const quotation = await saved(page, sandbox);
  await button(page, /^More$/).click();
  await page.locator('ion-action-sheet').getByRole('button', { name: 'Approve' }).click();
  // Choosing Approve leaves the form open with its save button, and the approval is reported after
  // that button is pressed.
  await saveButton(page).click();
  await expect(page.getByText('Purchase Quotation approved successfully!')).toBeVisible();
  await expect(saveButton(page)).toHaveCount(0);
  await expect(selected(page)).not.toContainText(quotation.trans_number);
  await tab(page, 'Approved').check();
  await expect(selected(page)).toContainText(quotation.trans_number);

  await newFor(page, '/purchase/order');
  await openPending(page, 'Purchase Enquiry');
  // Some pending line must be on view first. Otherwise the check that the quoted enquiry is gone
  // would pass on a list that has not loaded.
  await expect(page.getByText('Pending Qty').first()).toBeVisible();
  await expect(page.getByText(enquiry.trans_number)).toHaveCount(0);
  await button(page, 'Back').last().click();
  await openPending(page, 'Purchase Quotation');
  await take(page, quotation.trans_number);
  const order = await saved(page, sandbox);
  expect(order).toMatchObject({ from_vou_name_s: 'PQuot', inv_type: 'PURCHASE' });

  await newFor(page, '/purchase/grn');
  await openPending(page, 'Purchase Order');
  await take(page, order.trans_number);
  await cards(page).getByLabel('Edit item').click();
  await field(page, 'Quantity').fill('4');
  await button(page, 'Save Item').click();
  await expect(button(page, 'Save Item')).toHaveCount(0);
  await field(page, 'Doc. No.').fill('B-12');
  const receipt = await saved(page, sandbox);
  expect(receipt).toMatchObject({ doc_no: 'B-12', p_or_m: 1 });
  expect(receipt.itemData).toMatchObject([{ qty: 4, stock_eff: 1, from_vou_name_s: 'POrd' }]);
  await expect(selected(page)).toContainText('Coaxial Cable');

  await newFor(page, '/purchase/grn');
  await openPending(page, 'Purchase Order');
  const rest = page.getByRole('listitem').filter({ hasText: order.trans_number });
  // Of the 10 ordered, 4 were received, so the same order is still offered with 10 − 4 = 6.
  await expect(rest).toContainText('6 MTR');
});

test('an enquiry that is refused keeps its entries; saved, it shows among all', async ({
  page,
  sandbox,
}) => {
  await newFor(page, '/purchase/enquiry');
  await addLine(page, 'Coaxial', '10');
  const refusal = { status: false, message: 'The books are being closed.' };
  // Limited to POST, so that a read of the enquiries in between does not use up the refusal.
  await sandbox.next('purchase-enquiries', { status: 422, body: refusal }, { method: 'POST' });
  await saveButton(page).click();
  await expect(page.getByText(refusal.message)).toBeVisible();
  await expect(page.getByRole('alertdialog')).toHaveCount(0);
  await expect(asked(page)).toContainText('Coaxial Cable');
  await discard(page);

  // A new enquiry does not belong under Closed, so the list has to move to All to show it after
  // the save.
  await tab(page, 'Closed').check();
  await expect(selected(page)).toContainText('Closed');
  await button(page, 'Add New').click();
  await choose(page, 'Select Vendor', 'Aravalli');
  await addLine(page, 'Coaxial', '10');
  await saveButton(page).dblclick();
  await expect(tab(page, 'All')).toBeChecked();
  // Reads carry no body and drop out. The two left are the refused save and the accepted one; the
  // double click added none.
  const saves = (await sandbox.requests('purchase-enquiries')).filter(({ body }) => body);
  expect(saves).toHaveLength(2);
});
