/*
 * Books GST expenses and incomes through their forms and compares the body that was sent, the list
 * entry that is selected afterwards and the open record. Some values are typed on the keyboard, so
 * the flows depend on the focus moving to the right field after a choice or a message. One test
 * alters an answer of the service on its way to the page, another starts from a scanned bill.
 */
import type { Page } from '@playwright/test';
import { scanBill } from './harness/bill-scanner';
import { saveButton } from './harness/document-chain';
import { type Body, button, choose, field } from './harness/document-form';
import { chooseAction, pane } from './harness/record-view';
import { expect, type SandboxControl, signedInTest as test } from './harness/test';

const selected = (page: Page) => page.getByRole('listbox').getByRole('option', { selected: true });
const lines = (page: Page) => page.getByRole('list', { name: 'Ledger Details' }).locator('li');

async function addLine(page: Page, ledger: string, amount: string, hsn: string) {
  await button(page, 'Add new line').click();
  await choose(page, 'Select Ledger...', ledger);
  // The choice of an account leads on to its amount.
  await expect(field(page, 'Amount')).toBeFocused();
  await page.keyboard.type(amount);
  await page.getByLabel('HSN Code').selectOption(hsn);
  await button(page, 'Save Item').click();
}

/**
 * Presses Save twice in a row and waits until the form is gone, then answers the body of the last
 * request whose path begins as given. Requests without a body are passed over. With 'gst-expense/'
 * only a path that has the slash counts, as when a record is changed.
 */
async function saved(page: Page, sandbox: SandboxControl, path: string): Promise<Body> {
  await saveButton(page).dblclick();
  await expect(saveButton(page)).toHaveCount(0);
  return (await sandbox.requests()).findLast((sent) => sent.path.startsWith(path) && sent.body)
    ?.body;
}

test('the rent of a month is booked by its bill, corrected and deleted', async ({
  page,
  sandbox,
}) => {
  await page.goto('/accounting/gst-expense');
  await button(page, 'Add New').click();
  await choose(page, 'Select Party', 'Bright Star');
  await addLine(page, 'Office Rent', '9000', '9972');
  await expect(lines(page)).toContainText('GST: 18%');
  await saveButton(page).click();
  await expect(page.getByRole('alertdialog')).toContainText('Inv. No. is required.');
  await button(page, 'OK').click();
  await expect(field(page, 'Inv. No.')).toBeFocused();
  await page.keyboard.type('R/07');
  const bill = await saved(page, sandbox, 'gst-expense');
  // 9,000 and 18% of it, 1,620, make 10,620.
  expect(bill).toMatchObject({ trans_number: 'R/07', net_amount: 10_620, tax_class_id: 1 });
  await expect(selected(page)).toContainText(bill.doc_no);

  await button(page, 'Edit GST Expense').click();
  await expect(page.getByText(`Edit GST Expense (${bill.doc_no})`)).toBeVisible();
  await addLine(page, 'Freight', '500', '9967');
  // The new line adds 500 and 90 of tax to the 10,620.
  expect(await saved(page, sandbox, 'gst-expense/')).toMatchObject({ net_amount: 11_210 });
  await expect(selected(page)).toContainText('₹11,210.00');
  await expect(pane(page).getByText('Freight Outward')).toBeVisible();

  await chooseAction(page, 'Delete GST Expense');
  await expect(page.getByRole('alertdialog')).toContainText('delete GST Expense R/07?');
  // A plain string would match part of a name, and so Delete GST Expense as well.
  await button(page, /^Delete$/).click();
  await expect(page.getByText('GST Expense deleted successfully!')).toBeVisible();
  await expect(page.getByRole('option').filter({ hasText: 'R/07' })).toHaveCount(0);
});

test('storage is charged to a customer in another state, with IGST, on an account made for it', async ({
  page,
  sandbox,
}) => {
  await page.goto('/accounting/gst-income');
  await button(page, 'Add New').click();
  await button(page, 'Add new line').click();
  await button(page, 'Select Ledger...').click();
  await page.keyboard.type('Storage Charged');
  await button(page, 'Create Ledger').first().click();
  await expect(field(page, 'Ledger Name')).toHaveValue('Storage Charged');
  await page.getByLabel('Group').selectOption('12');
  // The ledger form lies over the voucher, which has a Save of its own; the last one belongs to
  // the ledger.
  await saveButton(page).last().click();
  await expect(button(page, 'Storage Charged')).toBeVisible();
  await expect(field(page, 'Amount')).toBeFocused();
  await page.keyboard.type('500');
  await page.getByLabel('HSN Code').selectOption('9971');
  await button(page, 'Save Item').click();
  await choose(page, 'Select Party', 'Deccan');
  const bill = await saved(page, sandbox, 'gst-income');
  // 500 and 18% make 590, although the party was chosen after the line.
  expect(bill).toMatchObject({ net_amount: 590, itemData: [{ tax_1_per: 18, p_or_m: -1 }] });
  await expect(selected(page)).toContainText(bill.trans_number);
});

test('an expense that has lost its tax class asks for one, wherever the field is folded away', async ({
  page,
}) => {
  // Set before the page opens, so that the first record already comes through it. The true answer
  // is fetched and just its tax class blanked.
  await page.route(/gst-expense\/\d+$/, async (route) => {
    const response = await route.fetch();
    const answer = (await response.json()) as Body;
    await route.fulfill({
      response,
      json: { ...answer, data: { ...answer.data, tax_class_id: '' } },
    });
  });
  await page.goto('/accounting/gst-expense');
  await button(page, 'Edit GST Expense').click();
  // The line shows that the record has arrived; before that, a missing Tax Class field would prove
  // nothing.
  await expect(lines(page)).toHaveCount(1);
  await expect(page.getByLabel('Tax Class')).toHaveCount(0);
  await saveButton(page).click();
  await expect(page.getByRole('alertdialog')).toContainText('Tax Class is required.');
  await button(page, 'OK').click();
  await expect(page.getByLabel('Tax Class')).toBeFocused();
});

test('a bill that Corvel has read opens as an expense without lines', async ({ page }) => {
  await page.goto('/accounting/gst-expense');
  await scanBill(page, 'rent.pdf');
  await button(page, 'Populate Expense').click();
  await expect(button(page, 'Aravalli Cables')).toBeVisible();
  await expect(field(page, 'Inv. No.')).not.toHaveValue('');
  // Checked after the party has appeared, since an unfilled form has no lines either.
  await expect(lines(page)).toHaveCount(0);
  await button(page, 'Show More').click();
  await expect(field(page, 'Remark')).toHaveValue('Scanned from rent.pdf');
  await expect(page.getByLabel('Tax Class')).toHaveValue('2');
});
