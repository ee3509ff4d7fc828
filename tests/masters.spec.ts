/*
 * Drives the customer and product forms through the browser as a user would and reads back what
 * was stored. The tests open a form from a list, fill it by its labels, save, and then look at the
 * list, the reopened record or the requests that the sandbox has noted. Where a failure matters,
 * an answer is queued in the sandbox, or a route set, before the click that asks for it, since the
 * order decides which request meets it. The saves are made to go wrong by double clicks, refusals,
 * lost answers and repeated requests, and what was typed has to survive.
 */
import type { Locator, Page } from '@playwright/test';
import { discard } from './harness/document-form';
import { expect, signedInTest as test } from './harness/test';
import { ledTo } from './harness/typing';

// Long walks through large forms.
test.describe.configure({ timeout: 60_000 });

/**
 * Exact, because a plain name matches any part of a label: "Save" would also find "Save Delivery
 * Address".
 */
const button = (within: Page | Locator, name: string) =>
  within.getByRole('button', { name, exact: true });

const heading = (page: Page, name: string) => page.getByRole('heading', { name, exact: true });

/** Scrolls through the pages of a list until the row has come. */
async function openRow(page: Page, name: string) {
  // A row further down may not be drawn yet, so each round scrolls another 5000 pixels and looks
  // for 300 ms. The pointer is moved first because the wheel acts on what lies under it. toPass
  // has no limit of its own here; a row that never comes ends with the timeout of the test.
  const row = page.getByText(name, { exact: true });
  await expect(async () => {
    await page.mouse.move(400, 400);
    await page.mouse.wheel(0, 5000);
    await expect(row).toBeVisible({ timeout: 300 });
  }).toPass();
  await row.click();
}

test('a customer of another state', async ({ page }) => {
  await page.goto('/accounts/customer');
  await button(page, 'Add Customer').click();
  await ledTo(page.getByLabel('Customer Name'));
  await page.getByLabel('Customer Name').fill('Gangtok Traders');
  await page.getByLabel('Reg. Type').selectOption('1 - Registered');
  // Typed key by key and in small letters. The first two digits, 11, must choose the state, and
  // characters 3 to 12 must become the PAN in capitals: 11 AAACG0123M 1Z5.
  await page.getByLabel('GSTIN').pressSequentially('11aaacg0123m1z5');
  await expect(page.getByLabel(/^State/)).toHaveValue('4034');
  await expect(page.getByLabel('PAN')).toHaveValue('AAACG0123M');

  await page.getByLabel('District / City').fill('Gang');
  await page.getByLabel('Village / Area').fill('Tadong');
  await page.getByLabel('Pincode').fill('737102');
  // Saved without an address on purpose. The refusal must lead to the empty field once it is
  // closed, as the typing below goes to whatever has the focus.
  await button(page, 'Save').click();
  await expect(page.getByRole('alertdialog')).toContainText('Address is required.');
  await button(page, 'OK').click();
  await expect(page.getByRole('textbox', { name: 'Address' })).toBeFocused();
  await page.keyboard.type('7 Station Road');
  // The second click must not store the customer again: openRow wants a single match and fails
  // when two rows with the name are shown.
  await button(page, 'Save').dblclick();
  await expect(heading(page, 'Add Customer')).toBeHidden();

  await openRow(page, 'Gangtok Traders');
  await button(page, 'Edit').click();
  await expect(page.getByLabel(/^State/)).toHaveValue('4034');
});

test('where the goods of a customer go', async ({ page }) => {
  await page.goto('/accounts/customer');
  // Many people open by a double click: its second half must not reach into what has opened.
  await page.getByRole('listitem').filter({ hasText: 'Ambika Electric Stores' }).dblclick();
  const view = page.getByRole('article');
  await expect(view).toContainText('Delivery Addresses (1)');
  await button(view, 'Manage').click();
  // The sheet opened last is the one on top.
  const sheet = page.locator('ion-modal').last();
  await sheet.getByLabel('Ship To Name').fill('Godown');
  // The space is typed in on purpose; the saved address must show 737102 without it.
  await sheet.getByLabel('Pincode').fill('737 102');
  await sheet.getByRole('textbox', { name: 'Address' }).fill('12 Ring Road');
  await button(sheet, 'Save Delivery Address').click();
  const saved = sheet.getByRole('listitem').filter({ hasText: '12 Ring Road' });
  await expect(saved).toContainText('Gujarat (24), India - 737102');
  // The customer's view behind the sheet has to follow the change too.
  await expect(view).toContainText('12 Ring Road, Gujarat - 737102');

  await button(saved, 'Edit').click();
  await sheet.getByLabel('Distance (Km)').fill('12.5');
  await button(page, 'Update Delivery Address').click();
  await expect(saved).toContainText('Distance: 12.5 Km');

  await button(saved, 'Delete').click();
  // Looked for inside the question, since the row has a button with the same name.
  await button(page.getByRole('alertdialog'), 'Delete').click();
  await expect(saved).toBeHidden();

  const country = page.getByLabel('Add Delivery Address').getByLabel('Country');
  await country.click();
  await page.keyboard.type('Bhutan');
  await button(page, 'Add New Country').first().click();
  await expect(page.getByPlaceholder('Country name')).toBeFocused();
  // No name is typed here: "Bhutan" must have come over from the search, and Enter alone saves it
  // and chooses it.
  await page.keyboard.press('Enter');
  await expect(country).toHaveText('Bhutan');
});

test('a product with serial numbers comes back as it was entered', async ({ page }) => {
  await page.goto('/products/list');
  await button(page, 'Add Product').click();
  // The third entry is what the field shows after saving, given only where it differs from what
  // was typed: 12.5 comes back as 12.50.
  const entered: [label: string | RegExp, typed: string, shown?: string][] = [
    ['Product Name', 'Energy Meter'],
    ['Product Code', 'EM-1'],
    ['Category', '2'],
    [/^Unit/, '1'],
    ['Sales Price', '12.5', '12.50'],
    ['HSN Code', '8504'],
    ['CESS (%)', '1', '1.00'],
    ['Stock Effect', '3'],
    ['Preferred Supplier', '31'],
    ['Min. Stock', '5', '5.00'],
  ];
  for (const [label, typed] of entered) {
    const field = page.getByLabel(label);
    // A select cannot be filled, so the tag decides how the value goes in. For those fields the
    // table holds the value of the option.
    if (await field.evaluate(({ tagName }) => tagName === 'SELECT'))
      await field.selectOption(typed);
    else await field.fill(typed);
  }
  await button(page, 'Save').click();
  await expect(heading(page, 'Add Product')).toBeHidden();

  await openRow(page, 'Energy Meter');
  await button(page.getByRole('article'), 'Edit Product').click();
  for (const [label, typed, shown = typed] of entered) {
    await expect(page.getByLabel(label)).toHaveValue(shown);
  }
  // CGST is not among the entries above, so the product must have got its rate without anybody
  // typing it.
  await expect(page.getByLabel('CGST (%)')).toHaveValue('9.00');
});

test('a customer that cannot be read is shown, and saved only once it was read', async ({
  page,
  sandbox,
}) => {
  await page.goto('/accounts/customer');
  // Queued before the form opens, so that its reading of the customer is what fails.
  await sandbox.next('parties/2', { status: 500 });
  await button(page, 'More Options: Asha Traders').click();
  await button(page, 'Edit').click();
  await expect(page.getByRole('alert')).toContainText('could not be read');
  await expect(page.getByLabel('Customer Name')).toHaveValue('Asha Traders');
  await expect(button(page, 'Save')).toHaveCount(0);

  // An empty list is what a read without an answer comes to; it is no customer either.
  await sandbox.next('parties/2', { status: 200, body: { status: true, data: [] } });
  await button(page, 'Try again').click();
  // Waits for the second read. Without it the next click could hit the button left from the first
  // failure, before the empty list was asked for.
  await expect.poll(() => sandbox.requests('parties/2')).toHaveLength(2);
  await button(page, 'Try again').click();
  await expect(button(page, 'Save')).toBeEnabled();
  await expect(page.getByLabel('Contact Person')).toHaveValue('Asha Desai');
});

test('a code that somebody else has just used is replaced, and nothing typed again', async ({
  page,
  sandbox,
}) => {
  await page.goto('/accounts/customer');
  await button(page, 'Add Customer').click();
  // The first code is asked for as the form opens, and would take the answer that is meant for the second.
  await expect(page.getByLabel('Party Code')).toHaveValue(/\d/);
  await page.getByLabel('Customer Name').fill('Anand Traders');
  await page.getByRole('textbox', { name: 'Address' }).fill('7 Station Road');
  const errors = { party_code: ['This party code is already in use.'] };
  // Bound to POST, so that reading the list cannot use up the refusal.
  await sandbox.next(
    'parties',
    { status: 422, body: { status: false, errors } },
    { method: 'POST' },
  );
  await sandbox.next('parties/next-code', {
    status: 200,
    body: { status: true, data: { party_code: 'C900' } },
  });
  await button(page, 'Save').click();
  await expect(page.getByRole('alertdialog')).toContainText('already in use');
  await button(page, 'OK').click();
  await expect(page.getByLabel('Party Code')).toHaveValue('C900');
  // Only the code has changed since the refusal; name and address must still be there for this
  // save to pass.
  await button(page, 'Save').click();
  await expect(heading(page, 'Add Customer')).toBeHidden();
});

for (const [how, isAnswered] of [
  ['whose answer was lost', false],
  ['that the browser has sent twice', true],
] as const) {
  test(`a customer does not come in again after a save ${how}`, async ({ page, sandbox }) => {
    await page.goto('/accounts/customer');
    await button(page, 'Add Customer').click();
    await page.getByLabel('Customer Name').fill('Anand Traders');
    await page.getByRole('textbox', { name: 'Address' }).fill('7 Station Road');
    await page.route(
      /parties$/,
      async (route) => {
        // The request reaches the service here and is stored, whatever the browser learns of it.
        // Then it is either aborted, which looks like a lost connection, or sent a second time, so
        // that the browser sees only the answer to the repeat. The route works once, and later
        // saves pass untouched.
        await route.fetch();
        await (isAnswered ? route.continue() : route.abort());
      },
      { times: 1 },
    );
    await button(page, 'Save').click();
    const question = page.getByRole('alertdialog');
    if (!isAnswered) {
      await button(page, 'Dismiss').click();
      await expect(question).toContainText('may have saved it');
      await button(page, 'OK').click();
      // Another name under the same code: the question below must still name Anand Traders, the
      // customer that was stored.
      await page.getByLabel('Customer Name').fill('Anand Trading');
      await button(page, 'Save').click();
    }
    await expect(question).toContainText('Anand Traders has the code');
    await question.getByRole('button', { name: 'Cancel' }).click();
    await discard(page);
    // The stored customer is counted once; a second one would make it 29.
    await expect(page.getByRole('heading', { name: 'Customer (28)' })).toBeVisible();
    const saves = (await sandbox.requests('parties')).filter(({ method }) => method === 'POST');
    const codes = saves.map(({ body }) => (body as { party_code: string }).party_code);
    // Each attempt must carry the code of the first, for a new code would let the same customer in
    // twice.
    expect(new Set(codes).size).toBe(1);
  });
}
