/*
 * Takes sales quotations from the empty form to the stored record, with slow, failing and repeated
 * steps in between. Every test starts in a new quotation; those about a stored one go Back first
 * and use the actions of the quotation beside the list. What the page shows is checked against
 * what it sent, which `lastSent` and `sandbox.requests` read from the log of the sandbox. Failures
 * and delays are prepared just before the step they are meant for, since an earlier request to the
 * same path would use them up.
 */
import type { Locator, Page } from '@playwright/test';
import { shortYear } from '../sandbox/calendar';
import { type Body, button, cards, choose, field } from './harness/document-form';
import { holdNext } from './harness/hold';
import { expect, type SandboxControl, signedInTest as test } from './harness/test';

/**
 * The `aria-busy` attribute marks the list of totals and tells it from other lists on the page.
 */
const total = (page: Page, name: string) =>
  page.locator('dl[aria-busy] > div').filter({ hasText: name }).locator('dd');
const sheet = (page: Page, title: string) =>
  page.locator('ion-modal').filter({ has: page.getByRole('heading', { name: title }) });
/**
 * Takes a page or a sheet, as a sheet over the document can have a Save of its own. Exact, or
 * "Save Item" would match too.
 */
const saveDocument = (place: Page | Locator) =>
  place.getByRole('button', { name: 'Save', exact: true });

async function addLine(page: Page, product: string, entries: Record<string, string> = {}) {
  await button(page, 'Add new line').click();
  await choose(page, 'Select Product', product);
  for (const [name, text] of Object.entries(entries)) await field(page, name).fill(text);
  // In a hurry: the second click falls on the button that saves the document.
  await button(page, 'Save Item').dblclick();
  // Waits until the item is closed, so that the next step meets the document and not the sheet
  // above it.
  await expect(button(page, 'Save Item')).toHaveCount(0);
}

/** Of the quotation that stands beside the list. */
async function chooseAction(page: Page, name: string | RegExp) {
  // Exact, because the form also has a "Show More".
  await page.getByRole('button', { name: 'More', exact: true }).click();
  await page.locator('ion-action-sheet').getByRole('button', { name }).click();
}

/**
 * Gives the body of the newest matching request and passes over those without one, such as reads.
 * A path given as text is matched as a pattern anywhere in the address, so "sales-quotations" fits
 * a revision as well; a pattern with an end mark is stricter.
 */
async function lastSent(sandbox: SandboxControl, path: string | RegExp): Promise<Body> {
  const sent = (await sandbox.requests()).filter(({ body }) => body);
  return sent.findLast((request) => request.path.match(path))?.body;
}

// Whole documents from the customer to the saved record.
test.describe.configure({ timeout: 60_000 });

test.describe('sales quotations', () => {
  test.beforeEach(async ({ page }) => {
    await page.goto('/sales/quotation');
    await button(page, 'Add New').click();
    await expect(page.getByText('New Sales Quotation')).toBeVisible();
  });

  test('one of an earlier day stands selected once saved, also when the list fails first', async ({
    page,
    sandbox,
  }) => {
    await choose(page, 'Select Customer', 'Ambika');
    await field(page, 'Quotation Date').fill('15-04-2026');
    await addLine(page, 'Modular Switch');
    // Limited to GET, so the save goes through and only the reading of the list after it fails.
    await sandbox.next('sales-quotations', { status: 500 }, { method: 'GET' });
    await saveDocument(page).click();
    await expect(page.getByText('The records could not be read.')).toBeVisible();
    await button(page, 'Try again').click();
    await expect(page.getByRole('option')).toHaveCount(25);
    const { trans_number: number } = await lastSent(sandbox, 'sales-quotations');
    await expect(page.getByRole('article').getByRole('heading', { name: number })).toBeVisible();
    // The list shows 25 records and this one, being of an earlier day, is not among them. It still
    // has to stand open beside the list.
    await expect(page.getByRole('option', { name: number })).toHaveCount(0);
  });

  test('lines of an enquiry are quoted once and keep their source', async ({ page, sandbox }) => {
    await choose(page, 'Select Customer', 'Ambika');
    await button(page, 'Load from Sales Enquiry').click();
    await button(page, 'Create Entry: Sales Enquiry').click();
    await button(page, /^Create \(/).click();
    await expect(cards(page)).toHaveCount(5);
    await cards(page).first().getByLabel('Edit item').click();
    await field(page, 'Rate / Price').fill('50');
    await button(page, 'Save Item').click();
    await expect(cards(page).first()).toContainText('₹50.00');
    await saveDocument(page).click();
    await expect(page.getByText('Sales Quotation created successfully!')).toBeVisible();
    await expect(page.getByText('New Sales Quotation')).toHaveCount(0);
    const { itemData, trans_number: number } = await lastSent(sandbox, 'sales-quotations');
    // An edited line still names the enquiry it came from, and the price typed as text is sent as
    // a number.
    expect(itemData[0]).toMatchObject({ id: '', from_vou_name_s: 'SEnq', price: 50 });
    await expect(page.getByRole('option', { selected: true })).toContainText(number);

    await button(page, 'Add New').click();
    await choose(page, 'Select Customer', 'Ambika');
    await button(page, 'Load from Sales Enquiry').click();
    await button(page, 'Create Entry: Sales Enquiry').click();
    // All five lines were taken into the first quotation, so the enquiry has nothing left to
    // offer.
    await expect(page.getByText('No pending items available for this party.')).toBeVisible();
  });

  test('a revision may change the customer and a line', async ({ page, sandbox }) => {
    await button(page, 'Back').last().click();
    await chooseAction(page, 'Revise Quotation');
    await expect(page.getByRole('heading', { name: /^Revise Quotation \(SQ/ })).toBeVisible();
    await choose(page, 'Ambika Electric Stores', 'Deccan');
    await cards(page).first().getByLabel('Edit item').click();
    await field(page, 'Quantity').fill('4');
    await button(page, 'Save Item').click();
    await saveDocument(page).click();
    await expect(page.getByText('Sales Quotation revised successfully!')).toBeVisible();
    const revised = await lastSent(sandbox, /revise$/);
    expect(revised).toMatchObject({ party_name: 'Deccan Facility Services', tax_class_id: 10 });
    // A numeric id shows that the stored line was changed and not replaced by a new one.
    expect(revised.itemData[0]).toMatchObject({ qty: 4, id: expect.any(Number) });
    await expect(page.locator('main').getByText('Deccan Facility Services').first()).toBeVisible();
  });

  test('a stored quotation is in sight before long lists are there, and changes after', async ({
    page,
  }) => {
    await button(page, 'Back').last().click();
    // Drops the products the page has already read, so that they are asked for again and can be
    // held.
    await page.reload();
    const letProducts = await holdNext(page, /\/items\?|\/items$/);
    await chooseAction(page, 'Edit');
    await expect(cards(page).first()).toBeVisible();
    // The lines can be seen without the products, but saving has to wait for them.
    await expect(saveDocument(page)).toBeDisabled();
    await letProducts();
    await cards(page).first().getByLabel('Edit item').click();
    await expect(field(page, 'Quantity')).toBeVisible();
  });

  test('a customer created on the spot brings the class of their state', async ({ page }) => {
    await addLine(page, 'Inverter 900');
    // No customer is chosen yet, and the tax is split as for a sale within the state. A customer
    // of another state turns it into IGST, and CGST disappears.
    await expect(total(page, 'CGST')).toBeVisible();
    await button(page, 'Select Customer').click();
    await page.getByPlaceholder('Search by code').fill('Nilgiri Cold Stores');
    await button(page, 'Create Customer').first().click();
    await page.getByLabel('Reg. Type').selectOption('1');
    await field(page, 'GSTIN').fill('27AAACG0123M1Z5');
    await field(page, 'Address').fill('12 Ring Road');
    await field(page, 'Pincode').fill('400001');
    // The document below has a Save too, so this one is looked for in the sheet of the customer.
    await saveDocument(sheet(page, 'Add Customer')).click();
    await expect(page.getByRole('button', { name: 'Nilgiri Cold Stores' })).toBeVisible();
    await expect(page.getByLabel('Tax Class')).toHaveValue('10');
    await expect(total(page, 'IGST')).toBeVisible();
    await expect(total(page, 'CGST')).toHaveCount(0);
  });

  test('totals stay right without the service, and a save waits for the newest', async ({
    page,
    sandbox,
  }) => {
    await choose(page, 'Select Customer', 'Ambika');
    await sandbox.next('transactions/calculate', { status: 500 });
    await addLine(page, 'Inverter 900', { Quantity: '2', 'Rate / Price': '55.50' });
    // Worked out by the form alone: 2 times 55.50 is 111.00, 18 percent of it is 19.98, and the
    // sum of 130.98 is rounded to 131.00.
    await expect(total(page, 'Net Amount')).toHaveText('₹131.00');
    await expect(total(page, 'Total Tax Amount')).toHaveText('₹19.98');

    // Of one piece the service rounds either half of the tax, the form all of it.
    await sandbox.next('transactions/calculate', { status: 502, delay: 1500 });
    await cards(page).first().getByLabel('Edit item').click();
    await field(page, 'Quantity').fill('1');
    await button(page, 'Save Item').click();
    await expect(button(page, 'Save Item')).toHaveCount(0);
    // Keeps the first save under way, so that the second click comes while it is not yet answered.
    const letGo = await holdNext(page, /sales-quotations$/, 'POST');
    await saveDocument(page).dblclick();
    // For one piece at 55.50 the form finds a tax of 9.99 and a sum of 65.49, which rounds to 65.
    // The service rounds either half of 4.995 up to 5.00 and gets 65.50, which rounds to 66. The
    // 66 therefore shows that the save waited for a figure of the service, though its first answer
    // failed.
    await expect(total(page, 'Net Amount')).toHaveText('₹66.00');
    await letGo();
    await expect(page.getByText('Sales Quotation created successfully!')).toBeVisible();
    const saves = (await sandbox.requests('sales-quotations')).filter((sent) => sent.body);
    // One entry means that the double click saved once, and its amount is the newest and not the
    // former 131.
    expect(saves.map(({ body }) => (body as Body).net_amount)).toEqual([66]);
  });

  test('a refused save keeps every entry and says why', async ({ page, sandbox, signedIn }) => {
    const taken = `SQ/${shortYear(signedIn.financialYear)}/0001`;
    await saveDocument(page).click();
    await expect(page.getByText('Party Name is required.')).toBeVisible();
    await button(page, 'OK').click();
    await choose(page, 'Select Customer', 'Ambika');
    await addLine(page, 'Inverter 900');
    await button(page, 'Configure prefix and number').click();
    // The 1 is filled up to 0001 behind prefix and year, which makes it a number already in use.
    await field(page, 'Quotation Number').fill('1');
    await expect(page.getByText(taken)).toBeVisible();
    await saveDocument(page).click();
    await expect(page.getByText(`Number ${taken} is already in use.`)).toBeVisible();
    await button(page, 'OK').click();
    await expect(cards(page)).toHaveCount(1);
    await addLine(page, 'Claw Hammer');
    // After the first click the next line moves up into this place; the second click must not
    // delete it as well.
    await cards(page).first().getByLabel('Delete item').dblclick();
    await expect(cards(page)).toHaveText(/Claw Hammer/);
    await cards(page).getByLabel('Delete item').press('Enter');
    // With the last line its button is gone too, so the focus moves on to where a new line can be
    // added.
    await expect(button(page, 'Add new line')).toBeFocused();
    await button(page, 'Add new line').click();
    // The second click must not reach the document and close it; the line added next needs it
    // open.
    await sheet(page, 'Add Item').getByRole('button', { name: 'Back' }).dblclick();
    await addLine(page, 'Inverter 900');

    await button(page, 'Show More').click();
    await field(page, 'Due Date').fill('01-01-2020');
    // Leaving the field is what has the date checked; a refused one is emptied.
    await field(page, 'Remark').click();
    await expect(page.getByText('Please select valid Date.')).toBeVisible();
    await expect(field(page, 'Due Date')).toHaveValue('');
    // This time Save is the next thing pressed, so the date has to be caught there too and not be
    // sent.
    await field(page, 'Due Date').fill('01-01-2020');
    await saveDocument(page).click();
    await expect(page.getByRole('alertdialog')).toContainText('Please select valid Date.');
    const saves = (await sandbox.requests('sales-quotations')).filter((sent) => sent.body);
    // Only the number in use got as far as the service. The missing customer and the wrong date
    // were stopped in the form.
    expect(saves).toHaveLength(1);
  });

  test('without the stored quotation there is a message and no Save', async ({ page }) => {
    await button(page, 'Back').last().click();
    // The browser hides an answer of another origin that lacks this header, and the page would see
    // a broken connection instead of a 500.
    const failure = { status: 500, headers: { 'Access-Control-Allow-Origin': '*' }, json: {} };
    // Waits until the quotation beside the list has been read, or that request could use up the
    // single failure set below.
    await expect(page.getByText('Customer (Bill To)')).toBeVisible();
    await page.route(/sales-quotations\/\d+$/, (route) => route.fulfill(failure), { times: 1 });
    await chooseAction(page, /^Edit/);
    await expect(page.getByRole('alert')).toContainText('could not be read');
    // A form without its stored record must not be saved over it; Save comes back once the second
    // try has read the quotation.
    await expect(saveDocument(page)).toHaveCount(0);
    await button(page, 'Try again').click();
    await expect(cards(page).first()).toBeVisible();
    await expect(saveDocument(page)).toBeEnabled();
  });
});
