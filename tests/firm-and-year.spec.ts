/*
 * Switches between financial years and firms, and checks that the menu, title, dates and saved
 * documents follow the books that are open. The first tests change books in a single window, with
 * refused, lost or slow answers. Later ones open a second window in the same browser context,
 * which shares its local storage with the first, and others shift the page's clock to play a year
 * that has ended. Most wait for the present year on the dashboard before they switch, so that the
 * new text cannot be mistaken for the first load.
 */
import type { Page } from '@playwright/test';
import { formatDate } from '@/core/dates';
import { financialYearOf, today, yearBefore } from '../sandbox/calendar';
import { moveClock } from './harness/day';
import { button, choose } from './harness/document-form';
import { samplePassword } from './harness/session';
import { expect, test } from './harness/test';

/**
 * Worked out once when the tests are loaded. The tests cut this text by position: from 2024-2025,
 * slice(5) takes 2025, the year in which it ends, and slice(2, 4) takes 24, as used in document
 * numbers.
 */
const olderYear = yearBefore(financialYearOf(today()));

/**
 * The locator it returns is looked up anew at each use, so it stays valid when the menu is
 * redrawn.
 */
async function openMenu(page: Page) {
  await page.getByRole('button', { name: 'Open Navigation Menu' }).click();
  return page.getByRole('navigation', { name: 'Main menu' });
}

/**
 * Returns as soon as the year is pressed, without waiting for the books to open; callers must wait
 * for the new year on screen themselves. The FY button is sought inside the menu because the firm
 * page has buttons of the same name on its cards. The pattern is tied to the start alone, so the
 * year's button may carry further text.
 */
async function chooseYear(page: Page, year: string) {
  const menu = await openMenu(page);
  await menu.getByRole('button', { name: /^FY:/ }).click();
  await page.getByRole('button', { name: new RegExp(`^${year}`) }).click();
}

test('the menu opens another year of the same firm', async ({ page, signedIn }) => {
  await page.goto('/dashboard');
  const main = page.locator('#main-content');
  await expect(main).toContainText(signedIn.financialYear);
  await chooseYear(page, olderYear);
  // Label and year stand in neighbouring elements, so their joined text has no space between them.
  await expect(main).toContainText(`Financial year${olderYear}`);
});

test('an owner opens the other firm in the year picked for it, and signs out', async ({
  page,
  signedIn,
}) => {
  await page.goto('/dashboard');
  const main = page.locator('#main-content');
  await expect(main).toContainText(signedIn.financialYear);
  await (await openMenu(page)).getByRole('button', { name: 'Change' }).click();
  const mumbai = page.getByRole('article').filter({ hasText: 'Mumbai' });
  await mumbai.getByRole('button', { name: /^FY:/ }).click();
  await page.getByRole('button', { name: olderYear, exact: true }).click();
  // Picking a year on the card merely sets it there. The address must still be the firm page until
  // the firm itself is pressed.
  await expect(mumbai.getByRole('button', { name: /^FY:/ })).toContainText(olderYear);
  await expect(page).toHaveURL(/\/firm$/);
  await mumbai.getByRole('button', { name: 'Sabarmati' }).click();
  await expect(main).toContainText('Sabarmati Trading Co. (Mumbai)');
  await expect(main).toContainText(`Financial year${olderYear}`);
  await expect(page).toHaveTitle(`Dashboard - Sabarmati Trading Co. (Mumbai) ${olderYear}`);
  await expect((await openMenu(page)).getByRole('button', { name: /^FY:/ })).toHaveText(
    `FY: ${olderYear}`,
  );

  await page.getByRole('button', { name: 'Sign Out' }).click();
  await page.getByRole('button', { name: 'Log Out' }).click();
  await expect(page.getByLabel('User Code')).toBeVisible();
  await expect(page).toHaveTitle('Norvane');
});

test('a refused year leaves everything as it was', async ({ page, sandbox, signedIn }) => {
  await page.goto('/dashboard');
  // Queued after the dashboard has been asked for, and meant for the switch alone. The message in
  // the body is what the user must get to read.
  await sandbox.next('auth/switch-firm', { status: 500, body: { message: 'Books are closed.' } });
  await chooseYear(page, olderYear);
  await expect(page.getByText('Books are closed.')).toBeVisible();
  await expect(page.locator('#main-content')).toContainText(signedIn.financialYear);
  // The menu was never closed, so its button can be read without opening it again.
  await expect(page.getByRole('button', { name: /^FY:/ })).toHaveText(
    `FY: ${signedIn.financialYear}`,
  );
});

test('a year that opened without an answer is shown, and the talk about the other one is over', async ({
  page,
  signedIn,
}) => {
  await page.goto('/dashboard');
  const main = page.locator('#main-content');
  await expect(main).toContainText(signedIn.financialYear);
  const askCorvel = page.getByRole('button', { name: 'Ask Corvel' });
  const overdue = page.getByRole('columnheader', { name: 'Overdue Amount' });
  const question = page.getByRole('button', { name: 'Who are my top overdue customers?' });
  // A talk is begun in the first year, so that there is an answer on screen which the switch has
  // to clear away.
  await openMenu(page);
  await askCorvel.click();
  await question.click();
  await expect(overdue).toBeVisible();
  await page.keyboard.press('Escape');

  // The fetch lets the service carry out the switch, and the abort then keeps the answer from the
  // page. The page sees a failed request although the other year is open, and has to find that out
  // for itself.
  await page.route('**/auth/switch-firm', async (route) => {
    await route.fetch();
    await route.abort();
  });
  await chooseYear(page, olderYear);
  await expect(main).toContainText(`Financial year${olderYear}`);
  // Passes at once when there is no such message; one that is showing gets a second to go.
  await expect(page.getByText('Failed to switch')).toHaveCount(0, { timeout: 1000 });
  await page.getByRole('button', { name: 'Dismiss' }).click();
  // Without a new page, the menu stays open.
  await askCorvel.click();
  // The suggested question is back and the table is gone, which shows that the talk has begun
  // afresh.
  await expect(question).toBeVisible();
  await expect(overdue).toBeHidden();
});

test('the last session is on screen before the service has answered', async ({
  page,
  sandbox,
  signedIn,
}) => {
  // With these three answers held back for twenty seconds, the year on the dashboard has to come
  // from what the browser kept of the last session.
  for (const path of ['auth/me', 'firm/list', 'firm/settings']) {
    await sandbox.next(path, { delay: 20_000 });
  }
  await page.goto('/dashboard');
  await expect(page.locator('#main-content')).toContainText(signedIn.financialYear);
});

test('without the rights nothing opens, and they are asked for again', async ({
  page,
  sandbox,
  signedIn,
}) => {
  // Takes away the stored rights before each load; otherwise they could serve in place of the
  // failed read.
  await page.addInitScript(() => localStorage.removeItem('nv_user_permissions'));
  const rights = `users/${signedIn.userId}/permissions`;
  const main = page.locator('#main-content');
  await sandbox.next(rights, { status: 500 });
  await page.goto('/sales/quotation');
  // First way back: the user presses the button, and the page he had asked for opens at the same
  // address.
  await page.getByRole('button', { name: 'Try Again' }).click();
  await expect(main).toContainText('Sales Quotation');
  await expect(page).toHaveURL(/\/sales\/quotation$/);

  // Second way back: nobody presses anything. The clock has to be installed before the page loads,
  // so that the page sets its timers on it.
  await page.clock.install();
  await sandbox.next(rights, { status: 500 });
  await page.goto('/dashboard');
  await expect(main.getByRole('alert')).toContainText('Your rights could not be loaded.');
  // Fires the timers due within ten seconds without waiting that long; one of them must ask for
  // the rights again.
  await page.clock.runFor(10_000);
  await expect(main.getByRole('link', { name: 'Sales Quotation', exact: true })).toBeVisible();
});

test('a viewer finds what he may read, and nothing else opens', async ({ page, userCode }) => {
  await page.goto('/login');
  await page.getByLabel('User Code').fill(`viewer-${userCode}`);
  await page.getByLabel('Password', { exact: true }).fill(samplePassword);
  await page.keyboard.press('Enter');
  const main = page.locator('#main-content');
  // Waiting for a link that depends on the rights makes sure they have arrived. Before that, the
  // missing Corvel button below would prove nothing.
  await expect(main.getByRole('link', { name: 'Sales Quotation', exact: true })).toBeVisible();
  const menu = await openMenu(page);
  await expect(menu.getByRole('button', { name: /Corvel/ })).toBeHidden();
  // An address typed by hand must not get past the rights either: it ends on the dashboard.
  await page.goto('/export/container');
  await expect(page).toHaveURL(/\/dashboard$/);
});

test('a window follows when another one opens other books', async ({ page, context, signedIn }) => {
  await page.goto('/dashboard');
  await expect(page.locator('#main-content')).toContainText(signedIn.financialYear);
  // A page of the same context shares storage and session with the first, as a second window of
  // one browser does.
  const other = await context.newPage();
  await other.goto('/dashboard');
  await chooseYear(other, olderYear);

  await expect(page.getByText(`${olderYear}, was opened in another window`)).toBeVisible();
  // Nobody has answered yet when the other window goes on to another firm.
  await expect(other.locator('#main-content')).toContainText(`Financial year${olderYear}`);
  // The first window still shows its question about the year, which is now out of date.
  await other.goto('/firm');
  const mumbai = other.getByRole('article').filter({ hasText: 'Mumbai' });
  await mumbai.getByRole('button', { name: 'Sabarmati' }).click();
  await expect(other.locator('#main-content')).toContainText('Sabarmati Trading Co. (Mumbai)');
  const goThere = page.getByRole('button', { name: 'Go There' });
  // The first press must not lead to books that the question did not name. It brings up the
  // question again, now with the firm in Mumbai, and the second press goes there.
  await goThere.click();
  await expect(page.getByRole('alertdialog')).toContainText('Sabarmati Trading Co. (Mumbai), ');
  await goThere.click();
  await expect(page).toHaveTitle(/^Dashboard - Sabarmati Trading Co. \(Mumbai\) /);
});

test('an invoice that is being entered outlives another year that is opened beside it', async ({
  page,
  context,
  sandbox,
  signedIn,
}) => {
  await page.goto('/dashboard');
  await chooseYear(page, olderYear);
  await expect(page.locator('#main-content')).toContainText(`Financial year${olderYear}`);
  await page.goto('/sales/invoice');
  await button(page, 'Add New').click();
  await choose(page, 'Select Customer', 'Ambika');
  // Two lines are entered, and each item form has to be gone before the next is begun, or the next
  // press could land on the old one.
  for (const product of ['Claw Hammer', 'LED Bulb']) {
    await button(page, 'Add new line').click();
    await choose(page, 'Select Product', product);
    await button(page, 'Save Item').click();
    await expect(button(page, 'Save Item')).toHaveCount(0);
  }

  const other = await context.newPage();
  await other.goto('/dashboard');
  const content = other.locator('#main-content');
  await expect(content).toContainText(`Financial year${olderYear}`);
  // So that the answer comes before the other window has loaded its books.
  await other.route('**/firm/settings', (route) => setTimeout(() => route.continue(), 2000));
  // The second window moves to the present year while the first holds an unsaved invoice of the
  // older one.
  await chooseYear(other, signedIn.financialYear);
  const question = (window: Page) =>
    window.getByRole('alertdialog', { name: 'Other books are open' });
  await expect(question(page)).toContainText(signedIn.financialYear);
  await expect(button(page, `Back to ${olderYear}`)).toBeVisible();
  // Escape keeps the first window in its own year. The question then passes to the second window,
  // which is told of the older year.
  await page.keyboard.press('Escape');
  await expect(question(other)).toContainText(olderYear);
  await page.getByRole('button', { name: 'Save', exact: true }).click();
  await expect(page.getByText('Sales Invoice created successfully!')).toBeVisible();
  const saved = (await sandbox.requests('sales-invoices')).find(({ method }) => method === 'POST');
  // The number must carry the older year, for example 24 for 2024-2025. Two empty objects match
  // any two lines, but exactly two.
  expect(saved?.body).toMatchObject({
    trans_number: expect.stringContaining(olderYear.slice(2, 4)),
    itemData: [{}, {}],
  });
});

test('a window that is closed while it opens another year leaves the others in theirs', async ({
  page,
  context,
  sandbox,
  signedIn,
}) => {
  await page.goto('/dashboard');
  await expect(page.locator('#main-content')).toContainText(signedIn.financialYear);
  // Gives the body of the latest switch the sandbox has received, or undefined before the first
  // one. It is a function so that it can be polled.
  const openedLast = async () => (await sandbox.requests('auth/switch-firm')).at(-1)?.body;
  const other = await context.newPage();
  // Its answer may come after the flow has ended.
  await other.route('**/auth/switch-firm', (route) => void route.fetch().catch(() => {}));
  await other.goto('/dashboard');
  await chooseYear(other, olderYear);
  // The window may be closed only after its request has reached the service; otherwise no other
  // year would have been opened there.
  await expect.poll(openedLast).toMatchObject({ year: olderYear });
  await other.close();
  // Puts the remaining window's clock on by 61 seconds, just over a minute, without waiting. The
  // click that follows is an ordinary act of the user, after which the window must ask for its own
  // year again.
  await page.evaluate(moveClock, 61_000);
  await page.getByRole('heading', { level: 1 }).first().click();
  await expect.poll(openedLast).toMatchObject({ year: signedIn.financialYear });
});

test('going back leads to the books that are open, not to those that were left', async ({
  page,
  signedIn,
}) => {
  await page.goto('/dashboard');
  await expect(page.locator('#main-content')).toContainText(signedIn.financialYear);
  // What the browser tells of a page that it had kept; under test it keeps none.
  const loaded = page.waitForEvent('load');
  // A page that the browser brings back from its cache gets this event with persisted set, and may
  // show books that were left. It has to load anew. The wait for that load is set up beforehand,
  // since it could otherwise be missed.
  await page.evaluate(() => {
    dispatchEvent(new PageTransitionEvent('pageshow', { persisted: true }));
  });
  await loaded;
});

/** As if the older year had been open since before it ended. */
async function leaveOpen(page: Page) {
  await page.goto('/dashboard');
  await chooseYear(page, olderYear);
  await expect(page.locator('#main-content')).toContainText(`Financial year${olderYear}`);
  // The year and the day on which it was chosen, with a space between: for 2024-2025 this is
  // "2024-2025 2025-03-14", a day before that year ended on 31 March.
  const chosen = `${olderYear} ${olderYear.slice(5)}-03-14`;
  await page.evaluate((text) => localStorage.setItem('nv_year_chosen_1', text), chosen);
  // The page has to start again to find the altered entry.
  await page.reload();
}

test('a year that has ended since it was opened is asked about', async ({ page, signedIn }) => {
  const { financialYear } = signedIn;
  await leaveOpen(page);
  const question = page.getByRole('alertdialog');
  await expect(question).toContainText(
    `${financialYear} has begun. The books of ${olderYear} are still open.`,
  );
  // No answer is not one for the old year.
  await page.keyboard.press('Escape');
  // Escape put the question off, so it must be there again after loading.
  await page.reload();
  await question.getByRole('button', { name: `Open ${financialYear}` }).click();
  await expect(page.locator('#main-content')).toContainText(`Financial year${financialYear}`);
  await page.goto('/sales/invoice');
  await page.getByRole('button', { name: 'Add New' }).click();
  // Once the present year is open, new documents start with today's date and a number of that
  // year, such as INV/25- for 2025-2026.
  await expect(page.getByLabel('Invoice Date')).toHaveValue(formatDate(today()));
  await expect(page.getByLabel('Inv#')).toContainText(`INV/${financialYear.slice(2, 4)}-`);
});

test('a firm whose last year is still marked as current is asked about, too', async ({
  page,
  signedIn,
}) => {
  // Lets the real list through but turns round the flags of the second firm's years: 1 - 1 is 0
  // and 1 - 0 is 1. The year that was current no longer is, and the older one is marked instead.
  await page.route('**/firm/list', async (route) => {
    const response = await route.fetch();
    const json = await response.json();
    for (const year of json.data[1].financial_years) year.is_active = 1 - year.is_active;
    await route.fulfill({ response, json });
  });
  await page.goto('/firm');
  const mumbai = page.getByRole('article').filter({ hasText: 'Mumbai' });
  await expect(mumbai).toContainText(olderYear);
  await mumbai.getByRole('button', { name: 'Sabarmati' }).click();
  await expect(page.getByRole('alertdialog')).toContainText(
    `${signedIn.financialYear} has begun. The books of ${olderYear} are still open.`,
  );
});

test('a window that stands open over the end of a year asks at the next key', async ({
  page,
  signedIn,
}) => {
  // The milliseconds from noon in India on the older year's last day until now. For 2024-2025 that
  // day is 31 March 2025.
  const sinceThen = Date.now() - Date.parse(`${olderYear.slice(5)}-03-31T12:00:00+05:30`);
  // Set back before the page's scripts run, so that the page starts while the older year is still
  // going on.
  await page.addInitScript(moveClock, -sinceThen);
  await page.goto('/dashboard');
  await chooseYear(page, olderYear);
  const year = page.getByText(`Financial year${olderYear}`);
  await expect(year).toBeVisible();
  // Nothing may still be loading when the clock jumps, or the question could come from a late
  // answer and not from the key.
  await page.waitForLoadState('networkidle');
  await page.evaluate(moveClock, sinceThen);
  // Shift types nothing and presses no button, so it is the mere key press that makes the window
  // look at the date.
  await page.keyboard.press('Shift');
  await expect(page.getByRole('button', { name: `Open ${signedIn.financialYear}` })).toBeVisible();
});

test('whoever stays in the old year works in it', async ({ page, signedIn }) => {
  await leaveOpen(page);
  await page.getByRole('button', { name: `Stay in ${olderYear}` }).click();
  const lastYear = olderYear.slice(5);
  // Today lies outside the older year, so new entries there are dated on its last day: 31-03-2025
  // for 2024-2025.
  const lastDay = `31-03-${lastYear}`;
  const openNew = async (path: string) => {
    await page.goto(path);
    await page.getByRole('button', { name: 'Add New' }).click();
  };
  await openNew('/accounting/payment');
  await expect(page.getByLabel('Voucher Date')).toHaveValue(lastDay);
  await expect(page.getByLabel('Ref. Date')).toHaveValue(lastDay);
  await openNew('/accounting/tds-tcs');
  await expect(page.getByLabel('CHL. Date')).toHaveValue(lastDay);
  // The financial year runs from April to March, which makes January to March its fourth quarter.
  await expect(page.getByLabel('Quarter')).toHaveValue('Q4');
  await page.goto('/reports/gst/gstr-3b');
  await expect(page.getByLabel('Month')).toHaveValue(`${lastYear}-03`);
  await page.goto('/reports/gst/reconciliation');
  await expect(page.getByLabel('Return Period')).toHaveValue(`${lastYear}-03`);
  // Several pages have been loaded since the answer was given, and none of them may ask again.
  await expect(page.getByText(`${signedIn.financialYear} has begun`)).toHaveCount(0);
});
