/*
 * Tries what can happen to a window between opening and saving: a number taken by somebody else, a
 * lost or missing answer, a jump of the clock, the end of the session. `enterInvoice` gives many
 * of the tests the same unsaved invoice with two lines, which has to survive the trouble. That
 * trouble comes from a route, a queued reply, a moved clock or a direct call to the service.
 * `savedInvoices` then shows what was sent to be booked, and how often. Signing in again happens
 * in a popup beside the form.
 */
import type { Page } from '@playwright/test';
import { moveClock } from './harness/day';
import { type Body, button, cards, choose } from './harness/document-form';
import { samplePassword } from './harness/session';
import { expect, type SandboxControl, signedInTest as test } from './harness/test';

/** A window that stays open while colleagues work beside it, connections hang and sessions end. */

const saveInvoice = (page: Page) => page.getByRole('button', { name: 'Save', exact: true });

async function enterInvoice(page: Page) {
  await page.goto('/sales/invoice');
  await button(page, 'Add New').click();
  await choose(page, 'Select Customer', 'Ambika');
  for (const product of ['Claw Hammer', 'Rock Salt']) {
    await button(page, 'Add new line').click();
    await choose(page, 'Select Product', product);
    await button(page, 'Save Item').click();
    // Waits for the line to appear before the next one is begun, so that the two cannot get in
    // each other's way.
    await expect(cards(page).last()).toContainText(product);
  }
}

async function savedInvoices(sandbox: SandboxControl): Promise<Body[]> {
  // Reads of the list use the same path but have no body, and the empty array drops them. What
  // remains is whatever was sent, including attempts that the service has refused.
  const sent = await sandbox.requests('sales-invoices');
  return sent.flatMap(({ body }) => (body as Body) ?? []);
}

test('two clerks with the same number: the second one gets the next', async ({ page, sandbox }) => {
  await enterInvoice(page);
  await page.route(
    '**/api/v1/sales-invoices',
    async (route) => {
      // Books the same invoice for party 2 first, as a colleague would, and then lets the user's
      // own request go on to meet a taken number. With `times: 1` the second save runs
      // undisturbed.
      await route.fetch({ postData: { ...route.request().postDataJSON(), party_id: 2 } });
      await route.fallback();
    },
    { times: 1 },
  );
  await saveInvoice(page).click();
  const told = page.getByRole('alertdialog');
  await expect(told).toContainText('is already in use.');
  await expect(told).toContainText('The next free number');
  await page.keyboard.press('Enter');
  await saveInvoice(page).click();
  await expect(page.getByText('Sales Invoice created successfully!')).toBeVisible();
  const numbers = (await savedInvoices(sandbox)).map(({ trans_no }) => trans_no);
  // Three were sent: the colleague's, the refused one with the same number, and the repeated one
  // with the number after it.
  expect(numbers).toEqual([numbers[0], numbers[0], numbers[0] + 1]);
});

test('an invoice whose answer was lost does not come in twice', async ({ page, sandbox }) => {
  await enterInvoice(page);
  await page.route(
    '**/api/v1/sales-invoices',
    async (route) => {
      // The service receives the invoice, but the browser sees a broken connection. From there a
      // lost answer looks just like a lost request.
      await route.fetch();
      await route.abort();
    },
    { times: 1 },
  );
  await saveInvoice(page).click();
  await button(page, 'Dismiss').click();
  await expect(page.getByText('may have saved it all the same')).toBeVisible();
  await button(page, 'OK').click();
  await saveInvoice(page).click();
  await expect(page.getByText('is in the books by now: Ambika Electric Stores')).toBeVisible();
  await button(page, 'Cancel').click();
  await expect(cards(page)).toHaveCount(2);
  // The first attempt and the repeated one. Cancel must not send a third, and it leaves both lines
  // in the form.
  expect(await savedInvoices(sandbox)).toHaveLength(2);
});

const selected = (page: Page) => page.getByRole('option', { selected: true });

// An hour is 3,600,000 ms and a day 86,400,000 ms. Both have to count as a long absence, although
// a mere check for enough time passed would miss the second, whose difference is negative.
for (const [away, time] of [
  ['after an hour', 3_600_000],
  ['with the clock set back by a day', -86_400_000],
] as const) {
  test(`${away} all is read anew, and the record of the second page stays`, async ({
    page,
    sandbox,
  }) => {
    await page.goto('/sales/invoice');
    const rows = page.getByRole('option');
    await expect(rows).toHaveCount(25);
    await rows.last().scrollIntoViewIfNeeded();
    await expect(rows).toHaveCount(50);
    // Index 40 is the 41st row and so lies on the second page of 25. The list is later read anew
    // with 50 in one request, which is why this record can stay selected and no row gets lost.
    await rows.nth(40).click();
    const number = (await rows.nth(40).getByText(/INV/).textContent()) ?? '';
    const asked = async (path: string) => (await sandbox.requests(path)).length;
    const before = await asked('firm/settings');
    // The timers have stood still meanwhile.
    await page.evaluate(moveClock, time);
    // The click has no effect of its own on a heading. It is the sign of use at which the window
    // notices that the time has changed.
    await page.getByRole('heading', { level: 1 }).first().click();
    await expect.poll(() => asked('firm/settings')).toBe(before + 1);
    await expect
      .poll(async () => (await sandbox.requests('sales-invoices')).at(-1)?.query)
      .toMatchObject({ per_page: '50' });
    await expect(selected(page)).toContainText(number);
    await expect(rows).toHaveCount(50);
  });
}

test('a statement that cannot be read anew stays, and says so', async ({ page, sandbox }) => {
  await page.goto('/reports/ledger-statement?party_id=1');
  const rows = page.locator('tbody tr');
  await expect(rows).toHaveCount(4);
  // Nobody has pressed Refresh here, so even a 404 must not take the four rows away. They stay,
  // with a notice and a way to try again.
  await sandbox.next('ledger/statement', { status: 404, body: { status: false } });
  await page.evaluate(moveClock, 3_600_000);
  await page.getByRole('heading', { level: 1 }).click();
  await expect(page.getByText('This could not be refreshed')).toBeVisible();
  await expect(rows).toHaveCount(4);
  await button(page, 'Try again').click();
  await expect(page.getByText('This could not be refreshed')).toHaveCount(0);
  await expect(rows).toHaveCount(4);
});

async function signOut(page: Page) {
  await page.getByRole('button', { name: /Log Out|Sign Out/ }).click();
  await page.getByRole('alertdialog').getByRole('button', { name: 'Log Out' }).click();
}

test('after a sign-out in another window nobody sees the books here', async ({ page, context }) => {
  await page.goto('/sales/invoice');
  await expect(page.getByRole('option')).toHaveCount(25);
  // Pages of one context share cookies and storage, so signing out there concerns both. The first
  // page is not touched afterwards and has to react by itself.
  const other = await context.newPage();
  await other.goto('/more');
  await signOut(other);
  await expect(page.getByText('You are no longer signed in.')).toBeVisible();
  await expect(page.getByLabel('User Code')).toBeVisible();
});

test('a save that is never answered frees its form, and the list is read anew', async ({
  page,
  sandbox,
}) => {
  await enterInvoice(page);
  // A second of the test stands for the minute.
  await page.evaluate(() => {
    // The original is kept before it is replaced, or the new function would call itself. Only a
    // limit of 60,000 ms is shortened. Loading the page would undo this, so it comes after
    // `enterInvoice`.
    const { timeout } = AbortSignal;
    AbortSignal.timeout = (wait) => timeout.call(AbortSignal, wait === 60_000 ? 1000 : wait);
  });
  // Only the POST hangs. Reads of the list go to the same path and are still answered.
  await sandbox.next('sales-invoices', { hang: true }, { method: 'POST' });
  await saveInvoice(page).click();
  await expect(page.getByText('may have saved it all the same')).toBeVisible();
  await button(page, 'OK').click();
  await expect(cards(page)).toHaveCount(2);
  await expect(saveInvoice(page)).toBeEnabled();
  const reads = async () =>
    (await sandbox.requests('sales-invoices')).filter(({ method }) => method === 'GET').length;
  // Whether the invoice was booked is unknown, so leaving the form has to make the list read
  // again. The count is taken before leaving, and any further read will do.
  const before = await reads();
  await button(page, 'Back').last().click();
  await button(page, 'Discard').click();
  await expect.poll(reads).toBeGreaterThan(before);
});

test('what is saved in one window shows in the other', async ({ page, context }) => {
  const other = await context.newPage();
  await other.goto('/sales/invoice');
  const chosen = other.getByRole('option').nth(2);
  await chosen.click();
  // The position of the record changes when a new invoice comes in above it, and `nth(2)` would
  // then find another row. Its number is therefore what gets remembered.
  const number = (await chosen.getByText(/INV/).textContent()) ?? '';
  // Behind another window, a page draws once a second.
  await page.bringToFront();
  await enterInvoice(page);
  await saveInvoice(page).click();
  // The button disappears with the form, so the save is through before the other window is looked
  // at.
  await expect(saveInvoice(page)).toHaveCount(0);
  await expect(other.getByRole('option').first()).toContainText('Ambika');
  await expect(selected(other)).toContainText(number);
});

/** A customer of another state. */
async function chooseDeccan(page: Page) {
  // The button bears the name of the present customer, so this works only while Ambika is chosen.
  await button(page, 'Ambika Electric Stores').click();
  await page.getByPlaceholder('Search by code').fill('Deccan');
  // Limited to the open dialog, because the rows of the invoice list are options too.
  const options = page.locator('dialog[open]').getByRole('option');
  await options.filter({ hasText: 'Deccan' }).first().click();
}

/** Ends the session as the service does, and has it noticed by choosing another customer. */
async function endSession(page: Page, sandbox: SandboxControl, token: string) {
  // Sent by the test and not by the page, which keeps its token and learns of the end only when a
  // request is refused.
  await fetch(`${sandbox.url}/api/v1/auth/logout`, {
    method: 'POST',
    headers: { Authorization: `Bearer ${token}` },
  });
  await chooseDeccan(page);
}

async function signInBeside(page: Page, userCode: string) {
  await expect(page.getByText('what you have entered stays')).toBeVisible();
  // The wait has to begin before the click, or the popup could open unnoticed.
  const opened = page.waitForEvent('popup');
  await button(page, 'Sign In').click();
  const beside = await opened;
  await beside.getByLabel('User Code').fill(userCode);
  await beside.getByLabel('Password', { exact: true }).fill(samplePassword);
  await beside.keyboard.press('Enter');
  // Returned while the sign-in may still be under way. Callers wait for the popup to close, or for
  // what the first window says.
  return beside;
}

test('an invoice outlasts the session in which it was begun', async ({
  page,
  sandbox,
  signedIn,
  userCode,
}) => {
  await enterInvoice(page);
  await endSession(page, sandbox, signedIn.token);
  // Whoever goes on entering is asked again by his save.
  await expect(page.getByText('what you have entered stays')).toBeVisible();
  await button(page, 'Cancel').click();
  await saveInvoice(page).click();
  const beside = await signInBeside(page, userCode);
  await beside.waitForEvent('close');
  // The new customer was chosen without a valid session. His address has to be filled in once the
  // sign-in is done, without choosing him again.
  await expect(page.getByRole('combobox', { name: 'Ship To' }).locator(':checked')).toContainText(
    'Main Store',
  );
  await expect(cards(page)).toHaveCount(2);
  // The form has worked out the totals itself when the customer was chosen.
  const askedFor = async () =>
    (await sandbox.requests('transactions/calculate')).map(({ body }) => (body as Body).party_id);
  // The service has to be asked for the totals again, now for party 5. Nothing on the screen marks
  // that moment, hence the polling.
  await expect.poll(askedFor).toContain(5);
  await saveInvoice(page).click();
  await expect(page.getByText('Sales Invoice created successfully!')).toBeVisible();
  // An array has to match in length as well: a single invoice was sent, although Save was pressed
  // twice.
  expect(await savedInvoices(sandbox)).toMatchObject([{ party_name: 'Deccan Facility Services' }]);
});

test('an invoice outlasts a sign-out in another window, in the books of its own firm', async ({
  page,
  context,
  sandbox,
  signedIn,
  userCode,
}) => {
  // Three decimals serve as the mark of this firm's settings, seen below as "1.000 PCS" after the
  // sign-out. They have to be stored before `enterInvoice` opens the page, so that the form is
  // begun with them.
  await fetch(`${sandbox.url}/api/v1/firm/settings`, {
    method: 'PUT',
    headers: { 'Content-Type': 'application/json', Authorization: `Bearer ${signedIn.token}` },
    body: JSON.stringify({ GENERAL: { qty_decimal: 3 } }),
  });
  await enterInvoice(page);
  const other = await context.newPage();
  await other.goto('/more');
  await signOut(other);
  await expect(other.getByLabel('User Code')).toBeVisible();
  await other.close();

  await chooseDeccan(page);
  // The customer of another state calls for the central tax, and the form has to find this out
  // while nobody is signed in.
  await expect(page.getByLabel('Tax Class').locator(':checked')).toHaveText('Sales Central GST');
  await expect(cards(page).first()).toContainText('1.000 PCS');
  // Saving has to wait until the popup has closed, which marks the end of the sign-in.
  await (await signInBeside(page, userCode)).waitForEvent('close');
  await saveInvoice(page).click();
  await expect(page.getByText('Sales Invoice created successfully!')).toBeVisible();
  expect(await savedInvoices(sandbox)).toMatchObject([{ tax_type: 2 }]);
});

test('nothing is booked for whoever else signs in beside it', async ({
  page,
  sandbox,
  signedIn,
  userCode,
}) => {
  await enterInvoice(page);
  await endSession(page, sandbox, signedIn.token);
  // The added letter makes it a different user with the same password. The invoice was begun by
  // the first one, so this window has to give it up and go to the login.
  await signInBeside(page, `${userCode}x`);
  await expect(page.getByText('has signed in in another window.')).toBeVisible();
  await expect(page).toHaveURL(/\/login$/);
});
