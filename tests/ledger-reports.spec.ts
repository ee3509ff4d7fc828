/*
 * Tries the accounting reports: bank book, ledger statement, ledgers of a group and day book. The
 * short locators at the top read a report by its rows, footer, heading and view switch. Besides
 * the screen, the tests compare the requests that the sandbox has recorded, and so notice a report
 * that reads too often or asks for the wrong dates. A reply given to `sandbox.next` is meant for a
 * coming request, so it is queued before the click that sends it.
 */
import type { Page } from '@playwright/test';
import { glimpseOfAlert } from './harness/glimpse';
import { nextFrames } from './harness/hold';
import { expect, signedInTest as test } from './harness/test';

const rows = (page: Page) => page.locator('tbody tr');
/**
 * Without `exact`, Playwright would also accept a longer name that merely contains this one,
 * whatever its case.
 */
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
const foot = (page: Page) => page.locator('ion-footer');
const title = (page: Page) => page.getByRole('heading', { level: 1 });
const view = (page: Page, name: string) => page.getByRole('radio', { name });

const closed = { status: 500, body: { status: false, message: 'The books are being closed.' } };
const statementPath = 'ledger/statement';

test('from the accounting hub down to a bank account, its months and a copied address', async ({
  page,
  context,
  sandbox,
}) => {
  await page.goto('/reports/accounting');
  await page.getByRole('link', { name: 'Bank Book' }).click();
  await page.getByText('Bank - Current Account').click();
  await expect(title(page)).toHaveText('Bank - Current Account');
  await expect(foot(page)).toContainText('As Per Bank Balance');
  await expect(rows(page).first()).toBeVisible();
  // Kept for later: the footer has to return to this very text after the other views, and to show
  // it in a second page as well.
  const closing = await foot(page).textContent();

  await view(page, 'Date Wise').check();
  await expect(page.getByRole('columnheader', { name: 'Entries' })).toBeVisible();
  // Date Wise is worked out from the statement already read, so there is still one request.
  // Monthly needs the whole year and sends the second.
  expect(await sandbox.requests(statementPath)).toHaveLength(1);
  await view(page, 'Monthly').check();
  // The text of neighbouring cells is joined without a space, so a row number 1 and the month read
  // as "1April - ".
  await expect(rows(page).first()).toContainText(/^\d+April - /);
  await expect(page.getByLabel('From Date')).toHaveCount(0);
  // What the bank said of today says nothing about the end of the year.
  await expect(foot(page)).not.toContainText('As Per Bank Balance');
  const [first, ofYear] = await sandbox.requests(statementPath);
  expect(ofYear?.query.from_date).toMatch(/-04-01$/);
  expect(ofYear?.query.to_date).toMatch(/-03-31$/);

  await view(page, 'Transactions').check();
  await expect(foot(page)).toHaveText(closing ?? '');
  const copy = await context.newPage();
  // The address alone has to carry the report. The copy must show the same footer and send the
  // same query as the very first request.
  await copy.goto(page.url());
  await expect(foot(copy)).toHaveText(closing ?? '');
  expect((await sandbox.requests(statementPath)).at(-1)?.query).toEqual(first?.query);

  await rows(page).filter({ hasText: 'RV/' }).first().click();
  await button(page, 'View Voucher Detail').click();
  await expect(page).toHaveURL(/\/accounting\/payment\/view\/\d+$/);
});

test('a line of a statement offers its voucher as a file', async ({ page }) => {
  // A balance of 0 is still a balance: the footer has to show 0.00 and must not leave it out as if
  // none had been given.
  await page.goto('/reports/ledger-statement?party_id=1&village_name=Vasna&bank_cl_balance=0');
  await expect(title(page)).toHaveText('Ambika Electric Stores (Vasna)');
  await expect(foot(page)).toContainText('As Per Bank Balance: 0.00');
  await rows(page).filter({ hasText: 'INV/' }).first().click();
  // The wait starts before the click and is awaited after it, because a quick download would
  // otherwise be missed.
  const download = page.waitForEvent('download');
  await button(page, 'Download Voucher PDF').click();
  expect((await download).suggestedFilename()).toMatch(/^Sale_\d+_\d+\.pdf$/);
  await expect(page.getByText('Voucher PDF downloaded.')).toBeVisible();
});

test('a statement is fresh or says why not, and a ledger that is gone leads to the others', async ({
  page,
  sandbox,
}) => {
  await page.goto('/reports/account-ledgers/39');
  await expect(rows(page).first()).toBeVisible();
  await sandbox.next(statementPath, closed);
  await button(page, 'Refresh').first().click();
  await expect(page.getByRole('alert')).toContainText(closed.body.message);
  // A refused refresh takes the old rows away, so what is shown after pressing the button is
  // either fresh or the reason why not.
  await expect(rows(page)).toHaveCount(0);
  await button(page, 'Retry').click();
  await expect(rows(page).first()).toBeVisible();

  // This date is turned down before anything is sent. The count stays at three: the first read,
  // the refused refresh and the retry.
  await page.getByLabel('To Date').fill('01-01-2020');
  await expect(page.getByText('Invalid Date.')).toBeVisible();
  expect(await sandbox.requests(statementPath)).toHaveLength(3);

  // The watch begins before the page is opened, since the alert may be gone by the time the
  // address has changed.
  const reason = glimpseOfAlert(page, 'Ledger not found.');
  await page.goto('/reports/account-ledgers/999');
  await reason;
  await expect(page).toHaveURL(/\/reports\/account-ledgers$/);
  await page.goto('/reports/accounting');
  // `pushState` changes the address without loading anything, and the reload then opens a
  // statement that names no ledger. The redirect has to replace this step of the history.
  // Otherwise going back would land on the same address and be redirected again.
  await page.evaluate(() => history.pushState(null, '', '/reports/ledger-statement'));
  await page.reload();
  await expect(page).toHaveURL(/\/reports\/account-ledgers$/);
  await page.goBack();
  await expect(page).toHaveURL(/\/reports\/accounting$/);
});

test('the ledgers of a group are asked for once, also by its name, and searched here', async ({
  page,
  sandbox,
}) => {
  // The name comes with an encoded space and in odd case, and has to be resolved to the id 19.
  // That one request is all there may be: no earlier one for the ledgers of every group.
  await page.goto('/reports/account-ledgers?group_name=sundry%20CREDITORS');
  await expect(page.getByLabel('Account Group')).toContainText('Sundry Creditors');
  await expect(rows(page).first()).toContainText('Aravalli Cables');
  const asked = await sandbox.requests('reports/ledger-summary');
  expect(asked.map(({ query }) => query.group_id)).toEqual(['19']);

  const ledgers = /Ledgers: (\d+)T/;
  // If the pattern does not match, `count` is undefined and the footer check below fails on "0 /
  // undefined".
  const [, count] = ledgers.exec((await foot(page).textContent()) ?? '') ?? [];
  const search = page.getByPlaceholder('Search ledger, village, district or group...');
  await search.fill('nobody');
  await expect(page.getByText('Try clearing or changing your search query.')).toBeVisible();
  await expect(foot(page)).toContainText(`Ledgers: 0 / ${count}`);
  await search.fill('aravalli');
  await rows(page).first().click();
  await expect(title(page)).toHaveText('Aravalli Cables');
});

test('the day book is leafed through day by day, and keeps a day that was read', async ({
  page,
  sandbox,
}) => {
  await page.goto('/reports/accounting/day-book');
  const day = page.getByLabel('Day', { exact: true });
  // Three steps back from 03-03-2028 lead over 02-03 and 01-03 to 29-02, as 2028 is a leap year.
  // The clicks follow each other at once, so each has to count from the day set by the one before.
  await day.fill('03-03-2028');
  await button(page, 'Prev Day').click({ clickCount: 3 });
  await expect(day).toHaveValue('29-02-2028');
  await expect(page.getByText('No vouchers on 29-02-2028.')).toBeVisible();

  await sandbox.next('reports/day-book', closed);
  await button(page, 'Next Day').click();
  await expect(page.getByText(closed.body.message)).toBeVisible();
  await expect(page.getByText('No vouchers on 29-02-2028.')).toBeVisible();
  const asked = (await sandbox.requests('reports/day-book')).length;
  await day.fill('');
  // Nothing on the screen tells that no request was sent. Some frames have to pass first, or the
  // count would be compared before a request could have left.
  await nextFrames(page);
  expect(await sandbox.requests('reports/day-book')).toHaveLength(asked);
});
