/*
 * Writes credit and debit notes against invoices and checks what they do to totals, stock and the
 * requests sent. Each test opens a note for a party and a type, refers to an invoice or scans a
 * code, edits the lines and saves. The results are compared in three places: on the screen, in the
 * bodies that the sandbox has noted, and, for the batch, by asking the service directly. The steps
 * of a test build on each other, since a stored note changes the stock and is found again by the
 * next note on the same invoice.
 */
import type { Page } from '@playwright/test';
import { today } from '../sandbox/calendar';
import { type Body, button, choose, field } from './harness/document-form';
import { chooseAction, pane } from './harness/record-view';
import { expect, type SandboxControl, signedInTest as test } from './harness/test';

/**
 * Ids of products in the sandbox: the first is sold in batches, the second by serial number.
 */
const oil = 45;
const inverter = 21;

const lines = (page: Page, name = 'Item Details') =>
  page.getByRole('list', { name }).getByRole('listitem');
/**
 * Asks for the attribute, not its value, so the totals are found whether or not they are being
 * worked out.
 */
const total = (page: Page, name: string) =>
  page.locator('dl[aria-busy] > div').filter({ hasText: name }).locator('dd');
const save = (page: Page) => page.getByRole('button', { name: 'Save', exact: true });

async function open(page: Page, note: string, party: string, type: string) {
  await page.goto(`/accounting/${note}-note`);
  await button(page, 'Add New').click();
  await choose(page, 'Select Party', party);
  await page.getByLabel(/^[CD]N Type/).selectOption(type);
}

/** Chooses the invoice that a search for its number leaves. */
async function referTo(page: Page, number: string) {
  const search = page.getByPlaceholder('Search Inv. No.');
  await search.fill(number);
  // Ahead of the search: it must not take the first of all invoices.
  await search.press('ArrowDown');
  await search.press('Enter');
}

/**
 * Reads leave no body, so this is the last write to the path; undefined when there was none.
 */
const sent = async (sandbox: SandboxControl, path: string): Promise<Body> =>
  (await sandbox.requests(path)).findLast(({ body }) => body)?.body;

test('two boxes of an invoice come back with their batch, and can be sold again', async ({
  page,
  sandbox,
  signedIn,
}) => {
  // Asks the service past the page, with the token of the signed-in user. A body makes it a POST,
  // and only the data of the answer is returned.
  const ask = async (path: string, body?: object): Promise<Body> => {
    const response = await fetch(`${sandbox.url}/api/v1/${path}`, {
      method: body ? 'POST' : 'GET',
      headers: {
        'Content-Type': 'application/json',
        Authorization: `Bearer ${signedIn.token}`,
      },
      body: body && JSON.stringify(body),
    });
    return ((await response.json()) as Body).data;
  };
  // Read anew at each call, so that the stock before and after can be compared.
  const firstLot = async () => (await ask(`reports/batch-serial-stock?item_id=${oil}`)).lots[0];
  const lot = await firstLot();
  // The batches of a line travel as a JSON string within the line, with the quantity taken from
  // each.
  const stock_detail = JSON.stringify([{ ...lot, batch_qty: 6 }]);
  const itemData = [{ item_id: oil, qty: 6, price: 1800, gst_per: 5, stock_detail }];
  const invoice = { trans_number: 'T/1', trans_date: today(), party_id: 1, tax_class_id: 9 };
  await ask('sales-invoices', { ...invoice, itemData });
  expect((await firstLot()).qty).toBe(lot.qty - 6);

  await open(page, 'credit', 'Ambika', 'Sales Return');
  await page.getByPlaceholder('Search Inv. No.').fill('T/1');
  await expect(page.getByText('Matching Invoices (1)')).toBeVisible();
  // Escape may close only the list of invoices; the note around it must stay open.
  await page.keyboard.press('Escape');
  await expect(page.getByText('Matching Invoices (1)')).toBeHidden();
  await expect(page.getByText('New Credit Note')).toBeVisible();
  // Nor does it close the note after the list was opened, or left, with a button.
  for (const name of ['Search Invoices', 'Close invoice dropdown']) {
    // The first click opens the list, the second closes it, once with the same button and once
    // with the one for closing. The focus has to return to the search button either way.
    await button(page, 'Search Invoices').click();
    await button(page, name).click();
    await expect(page.getByText('Searching invoices...')).toBeHidden();
    await expect(button(page, 'Search Invoices')).toBeFocused();
  }
  await button(page, 'Search Invoices').click();
  await page.keyboard.press('Escape');
  await expect(page.getByText('Matching Invoices (1)')).toBeHidden();
  await referTo(page, 'T/1');
  await button(page, 'Add Item from Invoice (Sale)').click();
  await button(page, /^Create \(/).click();
  await expect(lines(page)).toContainText(`Batches: ${lot.batch_no} [6]`);

  const type = page.getByLabel('CN Type');
  await type.selectOption('Increase Purchase');
  await expect(page.getByText('The line will be removed')).toBeVisible();
  // Cancelling must restore the type and leave the invoice as it was.
  await button(page, 'Cancel').click();
  await expect(type).toHaveValue('Sales Return');
  await expect(page.getByPlaceholder('Search Inv. No.')).toHaveValue('T/1');

  await lines(page).getByLabel('Edit item').click();
  await field(page, 'Quantity').fill('2');
  await button(page, 'Save Item').click();
  await expect(lines(page)).toContainText(`Batches: ${lot.batch_no} [2]`);
  // 2 × 1800 = 3600, and 5 % tax makes 3780.
  await expect(total(page, 'Net Amount')).toHaveText('₹3780.00');
  // Saved by a double click, yet stored once: 6 sold and 2 returned leave the lot 4 short. A
  // second note would leave it only 2 short.
  await save(page).dblclick();
  await expect(page.getByText('Credit Note created successfully!')).toBeVisible();
  expect((await firstLot()).qty).toBe(lot.qty - 4);

  // Stored totals stand until something changes.
  await expect(pane(page)).toContainText('₹3,780.00');
  await button(page, 'Edit Credit Note').click();
  // Counted after the note has opened for editing and compared once its totals are shown, so that
  // merely unfolding them asks for no new calculation.
  const asked = (await sandbox.requests('transactions/calculate')).length;
  await expect(total(page, 'Net Amount')).toHaveText('₹3780.00');
  await button(page, 'Show More').click();
  expect(await sandbox.requests('transactions/calculate')).toHaveLength(asked);
  await button(page, 'Configure prefix and number').click();
  const number = page.locator('ion-modal:visible output').first();
  // The note's own number, which must return when the first series is chosen again.
  const own = (await number.textContent()) ?? '';
  await page.getByLabel('Prefix Series').selectOption({ index: 1 });
  await expect(number).toHaveText(/^CN\/S\//);
  await page.getByLabel('Prefix Series').selectOption({ index: 0 });
  await expect(number).toHaveText(own);
  // The service fails to calculate once, and the total must still come out right: 2 × 1800.30 =
  // 3600.60, with tax 3780.63, rounded to 3781. Floor then brings it down to 3780.
  await sandbox.next('transactions/calculate', { status: 500 });
  await lines(page).getByLabel('Edit item').click();
  await field(page, 'Price').fill('1800.30');
  await button(page, 'Save Item').click();
  await expect(total(page, 'Net Amount')).toHaveText('₹3781.00');
  await page.getByLabel('Round Off Rule').selectOption('Floor');
  await expect(total(page, 'Net Amount')).toHaveText('₹3780.00');
  await save(page).click();
  await expect(page.getByText('Credit Note updated successfully!')).toBeVisible();
  expect(await sent(sandbox, 'credit-notes')).toMatchObject({
    order_type: 'Sales Return',
    from_vou_name_s: 'Sale',
    doc_no: 'T/1',
    p_or_m: 1,
  });

  // A second note on the same invoice. Saving must ask first and name the earlier note, whose
  // total the Floor rule has left at 3,780.00.
  await open(page, 'credit', 'Ambika', 'Sales Return');
  await referTo(page, 'T/1');
  await button(page, 'Add Item from Invoice (Sale)').click();
  await button(page, /^Create \(/).click();
  await expect(lines(page)).toHaveCount(1);
  await save(page).click();
  const question = page.getByRole('alertdialog', { name: 'Corrected Before' });
  await expect(question).toContainText(/CN.* of ₹3,780.00/);
  await button(page, 'Cancel').click();
  await expect(save(page)).toBeEnabled();
  // Cancelled, the second note must not have been stored.
  expect(await ask('credit-notes?party_id=1&search=3780')).toHaveLength(1);
});

test('a serial number is scanned and goes back to its supplier', async ({ page, sandbox }) => {
  await open(page, 'debit', 'Aravalli', 'Purchase Return');
  const code = page.getByPlaceholder('Enter or scan item/serial QR...');
  await code.fill('no such thing');
  await code.press('Enter');
  await expect(page.getByText('No product or serial matched QR "no such thing".')).toBeVisible();
  // Typed without touching the field: it must have kept the focus and dropped the unknown code, or
  // the two would run together. Small letters must find UPS211003.
  await page.keyboard.type('ups211003');
  await page.keyboard.press('Enter');
  await expect(page.getByText('Matched serial/batch: ups211003')).toBeVisible();
  // The next code would otherwise take another product.
  await expect(field(page, 'Quantity')).toBeFocused();
  await expect(field(page, 'Quantity')).toHaveValue('1');
  await expect(page.getByText('Serials: 1 / 1')).toBeVisible();
  await button(page, 'Save Item').click();
  await expect(lines(page)).toContainText('Serials (1): UPS211003');
  await save(page).click();
  await expect(page.getByText('Debit Note created successfully!')).toBeVisible();
  // The number is taken out of the body because the steps below need it to recognise the note.
  const { trans_number: number, ...note } = await sent(sandbox, 'debit-notes');
  expect(note).toMatchObject({
    itc: 'Inputs',
    itemData: [{ item_id: inverter, stock_eff: 3, p_or_m: -1 }],
  });

  await expect(pane(page).getByRole('heading', { level: 1 })).toHaveText(number);
  await chooseAction(page, 'Delete Debit Note');
  await expect(page.getByRole('alertdialog')).toContainText(`delete Debit Note ${number}?`);
  // Anchored, so that "Delete Debit Note" is not meant.
  await button(page, /^Delete$/).click();
  await expect(page.getByText('Debit Note deleted successfully!')).toBeVisible();
  await expect(page.getByRole('option').filter({ hasText: number })).toHaveCount(0);
});

test('a note on an expense has its ledgers, and no products', async ({ page, sandbox }) => {
  await open(page, 'debit', 'Aravalli', 'Decrease Purchase');
  // A product is entered before the invoice is chosen, to see that it cannot be saved in a note on
  // an expense.
  await button(page, 'Add new line').click();
  await choose(page, 'Select Product', 'Inverter 900');
  await button(page, 'Save Item').click();
  await expect(button(page, 'Save Item')).toHaveCount(0);
  // Must be queued before the focus, which already starts a search. The failure is used up by it,
  // and the search in referTo gets a real answer.
  await sandbox.next('parties/28/pending-invoices', { status: 500 });
  await page.getByPlaceholder('Search Inv. No.').focus();
  await expect(page.getByText('The invoices could not be searched.')).toBeVisible();
  await referTo(page, 'B-1019');
  await expect(button(page, 'Add ledger line')).toBeVisible();
  await save(page).click();
  await expect(page.getByRole('alertdialog', { name: 'Validation Error' })).toContainText(
    'Remove the lines with products first.',
  );
  await button(page, 'OK').click();

  // Taking lines from the invoice replaces the product line, after a warning.
  await button(page, 'Add Item from Invoice (GExp)').click();
  await expect(page.getByText('The line entered here will give way')).toBeVisible();
  await button(page, 'Choose Lines').click();
  await button(page, /^Create \(/).click();
  const ledgers = lines(page, 'Ledger Details');
  await expect(ledgers).toHaveText([/Office Rent.*Ledger Entry/, /Freight Outward.*Ledger Entry/]);
  await ledgers.last().getByLabel('Delete item').click();
  await button(page, 'Add ledger line').click();
  // Saved without a ledger on purpose; the form must stay open for the choice below.
  await button(page, 'Save Item').click();
  await expect(page.getByText('Please select a Ledger.')).toBeVisible();
  await button(page, 'OK').click();
  await choose(page, 'Select Ledger', 'Interest Paid');
  await expect(field(page, 'Amount')).toBeFocused();
  // Choosing the ledger leads to the amount, so figure and Enter need no click.
  await page.keyboard.type('250');
  await page.keyboard.press('Enter');
  await expect(ledgers).toHaveCount(2);
  await save(page).click();
  await expect(page.getByText('Debit Note created successfully!')).toBeVisible();
  const { itemData } = await sent(sandbox, 'debit-notes');
  // Lists are compared in length too: Freight Outward, deleted above, must not be sent.
  expect(itemData).toMatchObject([
    { item_name: 'Office Rent', item_type: -1, qty: 1, price: 12_000 },
    { item_name: 'Interest Paid', item_type: -1, qty: 1, price: 250 },
  ]);
});
