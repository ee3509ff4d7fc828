/*
 * Writes sales invoices through the form and compares the bodies sent to the service with what was
 * entered. Each test starts on an empty form; lines are added from products or taken from an order
 * or challan, and saved() reads back the writes. reopen() looks for the number in the first of
 * them. Several tests act in the middle of a wait, with an answer held, delayed or cut off, to see
 * that an invoice is saved once, for the right address and in the right year.
 */
import type { Page } from '@playwright/test';
import { yearBefore } from '../sandbox/calendar';
import { type Body, button, cards, choose, discard, field } from './harness/document-form';
import { holdNext } from './harness/hold';
import { expect, type SandboxControl, signedInTest as test } from './harness/test';
import { pressTab } from './harness/typing';

/**
 * The exact name keeps Save Item, the button of a line, from matching.
 */
const saveInvoice = (page: Page) => page.getByRole('button', { name: 'Save', exact: true });
const shipTo = (page: Page) => page.getByRole('combobox', { name: 'Ship To' });

/**
 * A line counts as saved when its form has closed; going on sooner would click into the form still
 * open.
 */
async function saveItem(page: Page) {
  await button(page, 'Save Item').click();
  await expect(button(page, 'Save Item')).toHaveCount(0);
}

async function takePending(page: Page, source: string) {
  await button(page, 'Load from Sales Order or Delivery Challan').click();
  await button(page, `Create Entry: ${source}`).click();
}

/** Opens the invoice that has just been saved, once it stands beside the list. */
async function reopen(page: Page, sandbox: SandboxControl) {
  await expect(page.getByRole('heading', { name: 'Add Sales Invoice' })).toHaveCount(0);
  // Takes the number that the form sent in the first write of the test, so this suits the first
  // invoice saved and not a later one.
  const [{ trans_number: number }] = await saved(sandbox);
  await expect(page.getByRole('option', { selected: true })).toContainText(number);
  await button(page, /^Edit/).first().click();
  await expect(page.getByRole('heading', { name: /^Edit Sales Invoice #INV/ })).toBeVisible();
  await expect(cards(page).first()).toBeVisible();
}

/**
 * Leaves out reads, so creating and then changing an invoice gives two bodies. They are what the
 * page sent, not what the service answered.
 */
async function saved(sandbox: SandboxControl): Promise<Body[]> {
  const writes = (await sandbox.requests()).filter(
    ({ path, method }) => path.startsWith('sales-invoices') && method !== 'GET',
  );
  return writes.map(({ body }) => body);
}

test.beforeEach(async ({ page }) => {
  await page.goto('/sales/invoice');
  await button(page, 'Add New').click();
  await expect(page.getByRole('heading', { name: 'Add Sales Invoice' })).toBeVisible();
});

test('goods in lots for another state: billed once, and changed up to their former stock', async ({
  page,
  sandbox,
}) => {
  await choose(page, 'Select Customer', 'Deccan');
  await expect(shipTo(page).locator(':checked')).toContainText('Main Store');
  await button(page, 'Add new line').click();
  await choose(page, 'Select Product', 'Sunflower');
  await field(page, 'Quantity').fill('50');
  await button(page, 'Auto Allocate').click();
  await saveItem(page);
  await button(page, 'Add new line').click();
  await choose(page, 'Select Product', 'Inverter 900');
  await field(page, 'Quantity').fill('2');
  await page.getByText('I90191001').click();
  // Two pieces need two serial numbers. With one chosen the line is refused and stays open, so the
  // second can be added.
  await button(page, 'Save Item').click();
  await expect(page.getByText('Number of serial numbers (1) must equal')).toBeVisible();
  await button(page, 'OK').click();
  await page.getByText('I90191004').click();
  await saveItem(page);
  await expect(page.getByText('₹117641.00')).toBeVisible();
  await button(page, 'Show More').click();
  await page.getByLabel('Transport').selectOption({ index: 1 });
  await field(page, 'PO / Challan#').fill('PO-9');

  // Delays the answer to the POST, so that the second click falls while the first save is under
  // way. Reads are not slowed.
  await sandbox.next('sales-invoices', { delay: 1000 }, { method: 'POST' });
  await saveInvoice(page).dblclick();
  await expect(page.getByText('Sales Invoice created successfully!')).toBeVisible();
  await reopen(page, sandbox);
  const [invoice, ...others] = await saved(sandbox);
  expect(others).toEqual([]);
  expect(invoice).toMatchObject({ tax_type: 2, ship_to_id: 5, masterDetails: { i_col_1: 1 } });

  await expect(page.getByLabel('Transport')).toHaveValue('1');
  await expect(shipTo(page).locator(':checked')).toContainText('Main Store');
  await expect(cards(page).nth(1)).toContainText('Serials (2): I90191001, I90191004');
  await cards(page).first().getByLabel('Edit item').click();
  const batch = page.getByRole('textbox', { name: 'Quantity from B045-2' });
  // What this invoice took itself is free again while it is changed. With 120 from this lot the
  // button offers 160, so 40 come from elsewhere; of the 50 billed at first, 10 were from this
  // lot, and they count in the 120.
  await expect(page.getByText('Available: 120.00')).toBeVisible();
  await batch.fill('120');
  await button(page, 'Set Qty = 160').click();
  await saveItem(page);
  await saveInvoice(page).click();
  await expect(page.getByText('Sales Invoice updated successfully!')).toBeVisible();
  await expect(page.getByRole('article').getByText('PO-9')).toBeVisible();
});

test('lines of an order are billed once, also when their price and the invoice are changed', async ({
  page,
  sandbox,
}) => {
  await choose(page, 'Select Customer', 'Bharuch');
  await takePending(page, 'Sales Order');
  await button(page, /^Create \(/).click();
  await cards(page).first().getByLabel('Edit item').click();
  // A changed price must not cut the tie to the order: ref_id and trans_main_id have to be the
  // same in both writes.
  await field(page, 'Rate (₹)').fill('25');
  await saveItem(page);
  await saveInvoice(page).click();
  await reopen(page, sandbox);
  await cards(page).first().getByLabel('Edit item').click();
  // Through the product to the quantity.
  await expect(page.locator('[data-field="item_id"] button').first()).toBeFocused();
  await page.keyboard.press('Enter');
  await expect(page.getByPlaceholder('Search by code')).toBeFocused();
  await page.keyboard.press('Enter');
  await expect(field(page, 'Quantity')).toBeFocused();
  await field(page, 'Quantity').fill('11');
  await saveItem(page);
  await saveInvoice(page).click();
  await expect(page.getByText('Sales Invoice updated successfully!')).toBeVisible();
  const [first, second] = (await saved(sandbox)).map(({ itemData }) => itemData[0]);
  const { ref_id, trans_main_id } = first;
  const source = { from_vou_name_s: 'SOrd', ref_id, trans_main_id };
  expect(second).toMatchObject({ ...source, price: 25, qty: 11 });

  await expect(saveInvoice(page)).toHaveCount(0);
  await button(page, 'Add New').click();
  await choose(page, 'Select Customer', 'Bharuch');
  await takePending(page, 'Sales Order');
  // Once billed, the lines of the order must not be offered for another invoice.
  await expect(page.getByText('No pending items available for this party.')).toBeVisible();
});

test('lines are written one after the other without a hand on the mouse', async ({
  page,
  sandbox,
}) => {
  const { keyboard } = page;
  // Presses Tab until the button has the focus. The steps are not counted: a button that Tab
  // cannot reach keeps the loop going until the test runs out of time.
  const goTo = async (name: string) => {
    const target = page.getByRole('button', { name, exact: true });
    while (!(await target.evaluate((element) => element === document.activeElement))) {
      await pressTab(page);
    }
  };
  await expect(button(page, 'Select Customer')).toBeFocused();
  await keyboard.press('Enter');
  await keyboard.type('Ambika');
  await keyboard.press('Enter');
  await expect(button(page, 'Ambika Electric Stores')).toBeFocused();
  await goTo('Add new line');
  // Each pass begins with the focus on Add new line and has to end there, or the next Enter would
  // go astray. The quantity is typed straight after the product is chosen, so the focus must
  // already be in its field.
  for (const [product, quantity] of Object.entries({ 'Claw Hammer': '12', 'Rock Salt': '2.5' })) {
    await keyboard.press('Enter');
    await expect(button(page, 'Select Product')).toBeFocused();
    await keyboard.press('Enter');
    await keyboard.type(product);
    await keyboard.press('Enter');
    await keyboard.type(quantity);
    await keyboard.press('Enter');
    await expect(cards(page).last()).toContainText(product);
    await expect(button(page, 'Add new line')).toBeFocused();
  }
  await goTo('Save');
  await keyboard.press('Enter');
  await expect(page.getByText('Sales Invoice created successfully!')).toBeVisible();
  // Matches exactly one write with two lines, so a second save or a third line would fail.
  expect(await saved(sandbox)).toMatchObject([{ itemData: [{ qty: 12 }, { qty: 2.5 }] }]);
});

test('goods of a challan bring their lots', async ({ page, sandbox }) => {
  await takePending(page, 'Delivery Challan');
  await expect(page.getByText('Party Name is required.')).toBeVisible();
  await choose(page, 'Select Customer', 'Ambika');
  await takePending(page, 'Delivery Challan');
  await button(page, /^Create \(/).click();
  await expect(cards(page).first()).toContainText('Batches: B041-1 [6]');
  await cards(page).first().getByLabel('Edit item').click();
  // The challan brought 6 pieces of lot B041-1. At 7 they no longer cover the quantity, and the
  // fill button raises the lot to 7.
  await field(page, 'Quantity').fill('7');
  await button(page, 'Fill from B041-1').click();
  await saveItem(page);
  await saveInvoice(page).click();
  await expect(page.getByText('Sales Invoice created successfully!')).toBeVisible();
  const [invoice] = await saved(sandbox);
  expect(invoice).toMatchObject({ from_vou_name_s: 'Dchl' });
  // The lots travel as JSON text within the line, so they are parsed before they are compared.
  expect(JSON.parse(invoice.itemData[0].stock_detail)).toMatchObject([{ batch_qty: 7 }]);
});

test('an invoice that was saved without an answer is not taken for lost', async ({ page }) => {
  await choose(page, 'Select Customer', 'Ambika');
  await button(page, 'Add new line').click();
  await choose(page, 'Select Product', 'Claw Hammer');
  await saveItem(page);
  await page.route(/sales-invoices$/, async (route) => {
    // Other requests to this address go on as usual. The POST is carried through to the service
    // and then cut off, so the invoice exists although the page sees a failure.
    if (route.request().method() !== 'POST') return route.fallback();
    await route.fetch();
    await route.abort();
  });
  await saveInvoice(page).click();
  await button(page, 'Dismiss').click();
  await expect(page.getByRole('alertdialog')).toContainText('may have saved it');
  await button(page, 'OK').click();
  await discard(page);
  await expect(page.getByRole('option').first()).toContainText('₹271.00');
});

test('an invoice that waits for its totals does not go into a year opened elsewhere', async ({
  page,
  context,
  sandbox,
  signedIn,
}) => {
  const olderYear = yearBefore(signedIn.financialYear);
  const other = await context.newPage();
  // The second window is brought to its list of years beforehand, so that a single click changes
  // the year while the totals of the first are held.
  await other.goto('/dashboard');
  await button(other, 'Open Navigation Menu').click();
  await button(other, /^FY:/).click();
  await choose(page, 'Select Customer', 'Ambika');
  await button(page, 'Add new line').click();
  await choose(page, 'Select Product', 'Claw Hammer');
  const totals = await holdNext(page, /transactions\/calculate/, 'POST');
  await saveItem(page);
  // Save is pressed while the totals are outstanding, and the year changes in that gap. When the
  // totals come, the save must end in a message and send nothing.
  await saveInvoice(page).click();
  await other.getByRole('button', { name: olderYear, exact: true }).click();
  await expect(page.getByText(`${olderYear}, was opened in another window`).first()).toBeVisible();
  await totals();
  await expect(page.getByRole('alertdialog', { name: 'Validation Required' })).toBeVisible();
  expect(await saved(sandbox)).toEqual([]);
});

test('an invoice goes into another year than the open one only when told so', async ({
  page,
  sandbox,
}) => {
  await choose(page, 'Select Customer', 'Ambika');
  await button(page, 'Add new line').click();
  await choose(page, 'Select Product', 'Claw Hammer');
  await saveItem(page);
  await field(page, 'Invoice Date').fill('31-03-2020');
  await saveInvoice(page).click();
  const question = page.getByRole('alertdialog');
  await expect(question).toContainText('31-03-2020 does not lie in');
  // Cancel has the focus, so an Enter pressed in haste saves nothing. The question comes again at
  // the next save, and its own Save button lets the invoice through.
  await expect(question.getByRole('button', { name: 'Cancel' })).toBeFocused();
  await page.keyboard.press('Enter');
  await expect(question).toHaveCount(0);
  expect(await saved(sandbox)).toEqual([]);
  await saveInvoice(page).click();
  await question.getByRole('button', { name: 'Save' }).click();
  await expect(page.getByText('Sales Invoice created successfully!')).toBeVisible();
});

test('goods never go to an address of the customer before', async ({ page, sandbox }) => {
  await choose(page, 'Select Customer', 'Ambika');
  await expect(shipTo(page)).toHaveValue('1');
  // Holding the addresses of the new customer keeps the form between the two: address 1 of Ambika
  // no longer applies and that of Deccan is not known yet.
  const addresses = await holdNext(page, /parties\/5\/addresses/);
  await choose(page, 'Ambika Electric Stores', 'Deccan');
  // What is still read stands on the way by Tab as it does later, and does nothing yet.
  await pressTab(page);
  await expect(button(page, 'Manage')).toBeFocused();
  await page.keyboard.press('Enter');
  await pressTab(page);
  await expect(shipTo(page)).toBeFocused();
  await expect(shipTo(page).locator('option')).toHaveText(['Loading...']);
  await button(page, 'Add new line').click();
  await choose(page, 'Select Product', 'Claw Hammer');
  await saveItem(page);
  // Saved before the addresses are there. Once they are let go, the write must carry ship_to_id 5
  // with party_id 5, not the 1 chosen for the customer before.
  await saveInvoice(page).click();
  await addresses();
  await expect(page.getByText('Sales Invoice created successfully!')).toBeVisible();
  expect(await saved(sandbox)).toMatchObject([{ party_id: 5, ship_to_id: 5 }]);
});

test('an address that is deleted from the form is chosen no longer', async ({ page }) => {
  await choose(page, 'Select Customer', 'Ambika');
  await expect(shipTo(page)).toHaveValue('1');
  await button(page, 'Manage').click();
  await button(page, 'Delete').click();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Delete' }).click();
  await expect(page.getByText('Saved Addresses (0)')).toBeVisible();
  await button(page, 'Back').last().click();
  // With its last address gone, the field must fall back to the default entry and not keep the
  // deleted one.
  await expect(shipTo(page).locator('option')).toHaveText(['Default Address']);
});

test('a line waits until it is known whether its product is kept in lots', async ({
  page,
  sandbox,
}) => {
  // The read of the product itself fails once, and the list of products loses stock_eff below, so
  // at first the form cannot tell whether the product has lots.
  await sandbox.next('items/45', { status: 500 });
  await page.route(/\/items\?/, async (route) => {
    const response = await route.fetch();
    // The comma goes with the field, which keeps the rest valid JSON.
    const text = (await response.text()).replaceAll(/"stock_eff":\d,/g, '');
    await route.fulfill({ response, body: text });
  });
  // Products read before the route was set would still have the field, so the page is loaded anew.
  await page.reload();
  await button(page, 'Add New').click();
  await button(page, 'Add new line').click();
  await choose(page, 'Select Product', 'Sunflower');
  await button(page, 'Save Item').click();
  // The line must not be saved as one without lots: by now it is known that the product needs
  // them.
  await expect(page.getByText('Please add at least one batch entry')).toBeVisible();
  await button(page, 'OK').click();
  await expect(button(page, 'Auto Allocate')).toBeVisible();
});

test('an invoice has its own tax classes after a note, and today’s rounding and decimals', async ({
  page,
  context,
}) => {
  await page.goto('/accounting/credit-note');
  await button(page, 'Add New').click();
  await expect(page.getByLabel('Tax Class').locator(':checked')).toHaveText('Sales Local GST');
  await button(page, 'Back').click();
  // Changes the address within the running app. page.goto would load the page anew and drop
  // whatever the note had left in memory, and the tax classes could not be mixed up.
  await page.evaluate(() => {
    history.pushState(null, '', '/sales/invoice');
    dispatchEvent(new PopStateEvent('popstate'));
  });
  // The notes have such a button, too.
  await expect(page.getByPlaceholder('Search sales invoices...')).toBeVisible();
  await button(page, 'Add New').click();
  await expect(page.getByLabel('Tax Class').locator(':checked')).toHaveText('Sales Local GST');

  await button(page, 'Add new line').click();
  await choose(page, 'Select Product', 'Claw Hammer');
  await field(page, 'Rate (₹)').fill('100.35');
  await saveItem(page);
  // 100.35 and 18 % tax make 118.413, shown as 118.00 while rounding applies and as 118.41 with
  // apply_round at 0.
  await expect(page.getByText('₹118.00')).toBeVisible();
  await page.evaluate(() => {
    const settings = JSON.parse(localStorage.getItem('firm_settings') ?? '{}');
    const exact = { ...settings, SALES: { ...settings.SALES, apply_round: 0 } };
    localStorage.setItem('firm_settings', JSON.stringify(exact));
    // The browser sends its own storage event to other windows and not to the one that wrote, so
    // this page is told by an event of its own.
    dispatchEvent(new Event('firm-settings-updated'));
  });
  await expect(page.getByText('₹118.41').first()).toBeVisible();
  await expect(page.getByText('₹118.00')).toHaveCount(0);

  const other = await context.newPage();
  await other.goto('/configuration/settings');
  await button(other, 'More Amount Decimal').click();
  await saveInvoice(other).first().click();
  // With a third decimal the two halves of the tax, 9.0315 each, become 9.032 and add up to
  // 18.064, where 18 % in one piece would give 18.063.
  await expect(page.getByText('₹18.064').first()).toBeVisible();
});
