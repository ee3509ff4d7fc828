/*
 * Drives the trial balance, balance sheet and profit and loss pages in a signed-in browser,
 * checking drill-down, search, export and the narrow layout. Expected periods are built from the
 * signed-in financial year, so the tests hold no fixed year for them. Answers are scripted through
 * sandbox.next or held back through holdNext before the click that asks for them. The recorded
 * requests then show whether a change on screen led to another request.
 */
import { readFile } from 'node:fs/promises';
import type { Page } from '@playwright/test';
import { formatDate, toIsoDate } from '@/core/dates';
import { holdNext } from './harness/hold';
import { expect, signedInTest as test } from './harness/test';

/**
 * Body rows leave out the header but include the closing Total line, which the profit and loss
 * test relies on.
 */
const rows = (page: Page) => page.locator('tbody tr');
const cards = (page: Page) => page.getByRole('listitem');
/**
 * Without exact, Playwright accepts part of a name in any case, and a short name such as Refresh
 * could match a longer one.
 */
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
const title = (page: Page) => page.getByRole('heading', { level: 1 });

test('from the trial balance down to a voucher, and back the same way', async ({
  page,
  signedIn,
}) => {
  // The first four characters are the year the period starts in. For 2025 this gives 02-04-2025,
  // one day after the usual start of 01-04, so a period that fell back to its default would be
  // noticed.
  const from = `02-04-${signedIn.financialYear.slice(0, 4)}`;
  await page.goto('/reports/accounting/trial-balance');
  await page.getByPlaceholder('Search group or ledger...').fill('cash-');
  await rows(page).filter({ hasText: 'Cash-In-Hand' }).click();
  await expect(page.getByLabel('Account Group')).toContainText('Cash-In-Hand');
  // hasText matches part of the text, and a click needs exactly one matching row, so this step
  // depends on the opened group having a single row with Cash in it.
  await rows(page).filter({ hasText: 'Cash' }).click();
  await expect(title(page)).toHaveText('Cash');
  await page.getByLabel('From Date').fill(from);
  await expect(page.getByText(`${from} to `)).toBeVisible();
  // A locator is looked up afresh at each use. After goBack it finds the first receipt of the
  // restored list, so the focus check below also needs the same period and order of rows.
  const receipt = rows(page).filter({ hasText: 'RV/' }).first();
  await receipt.click();
  await button(page, 'View Voucher Detail').click();
  await expect(page).toHaveURL(/\/accounting\/payment\/view\/\d+$/);
  await expect(title(page)).toContainText('RV/');
  await page.goBack();
  // The typed start date has to survive the visit to the voucher; a ledger reopened with its
  // default period would fail here.
  await expect(page.getByText(`${from} to `)).toBeVisible();
  // The keys go on at the line that was left.
  await expect(receipt.getByRole('button')).toBeFocused();
  // The names stand in the reverse order of the way down, one step back for each.
  for (const name of ['Account Ledgers', 'Trial Balance']) {
    await page.goBack();
    await expect(title(page)).toHaveText(name);
  }
  const group = rows(page).filter({ hasText: 'Cash-In-Hand' });
  await expect(group.getByRole('button')).toBeFocused();
});

test('Corvel takes the day in the field, the ledgers that of their figures, and only the newest check counts', async ({
  page,
  sandbox,
  signedIn,
}) => {
  const year = signedIn.financialYear.slice(0, 4);
  const path = 'ai/accounting/tb-diagnostic';
  const check = button(page, 'AI Forensic Check');
  const sheet = page.locator('ion-modal');
  const day = page.getByLabel('As On Date');
  await page.goto('/reports/accounting/trial-balance');
  await expect(rows(page).first()).toBeVisible();

  // Read before the field is emptied, because this is the day the loaded figures belong to. The
  // notice and the ledger link at the end are both compared with it.
  const today = toIsoDate(await day.inputValue());
  await day.fill('');
  await check.click();
  // The message has to appear in two places, and no sheet may open for a missing day.
  await expect(page.getByText('As On Date is required.')).toHaveCount(2);
  await expect(sheet).toHaveCount(0);
  await day.fill(`30-04-${year}`);
  // The April check is held so that May's answer, asked for later, arrives first. Once April is
  // let go, its late answer must not replace May's text.
  const letGo = await holdNext(page, /tb-diagnostic/, 'POST');
  await check.click();
  await expect(page.getByText(`for ${year}-04-01 to ${year}-04-30.`)).toBeVisible();
  await sheet.getByRole('button', { name: 'Back' }).click();
  await day.fill(`31-05-${year}`);
  await sandbox.next(path, {
    body: { status: true, data: { aiSummary: 'May is <b>even</b>.', status: 'BALANCED' } },
  });
  await check.click();
  await expect(page.getByText('May is <b>even</b>.')).toBeVisible();
  await letGo();
  await expect(page.getByText('May is <b>even</b>.')).toBeVisible();

  await sandbox.next(path, { status: 500, body: { status: false, message: 'Corvel is asleep.' } });
  await sheet.getByRole('button', { name: 'Refresh' }).click();
  await expect(page.getByRole('alert')).toContainText('Corvel is asleep.');
  const message = 'Nothing is booked in this period.';
  // An answer with status true but no data still has to end in an alert that shows its message.
  // The retry after it has nothing scripted and gets the sandbox's ordinary answer.
  await sandbox.next(path, { body: { status: true, message } });
  await button(page, 'Retry Diagnostic').click();
  await expect(page.getByRole('alert')).toContainText(message);
  await button(page, 'Retry Diagnostic').click();
  await page.getByText('Nothing is left on the suspense account').click();
  await expect(page.getByText('until somebody knows where they belong')).toBeVisible();
  await sheet.getByRole('button', { name: 'Back' }).click();

  // The field now reads 31-05, but nothing was loaded for that day. The notice therefore names the
  // earlier day, and the ledger opens up to that day too.
  const outdated = `Not loaded yet. The figures are still those of ${formatDate(today)}.`;
  await expect(page.getByText(outdated)).toBeVisible();
  await rows(page).filter({ hasText: 'Office Furniture' }).click();
  await expect(page).toHaveURL(new RegExp(`from_date=${year}-04-01&to_date=${today}`));
  // One request for the whole test: neither changing the day nor running checks reads the trial
  // balance again.
  expect(await sandbox.requests('reports/trial-balance')).toHaveLength(1);
});

test('a name on either side of a statement opens its own ledger, for the period of its figures', async ({
  page,
  signedIn,
}) => {
  await page.goto('/reports/accounting/balance-sheet');
  // Both sides of the sheet share one table row. Clicking the bank name inside the Profit & Loss
  // A/c row must open the bank's ledger, not that of its neighbour.
  await rows(page).filter({ hasText: 'Profit & Loss A/c' }).first().getByText('Bank - ').click();
  await expect(title(page)).toHaveText(/^Bank - /);

  await page.goto('/reports/accounting/profit-loss');
  await expect(rows(page).getByText('Office Rent')).toBeVisible();
  // A total has no ledger behind it, so it must not offer a button.
  await expect(rows(page).filter({ hasText: 'Total' }).getByRole('button')).toHaveCount(0);
  // The option changes the period but loads nothing, so the rent ledger must still open from
  // 01-04, the start of the figures on screen.
  await page.getByRole('option', { name: 'Last Month' }).click();
  await expect(page.getByText(/^Not loaded yet/)).toBeVisible();
  await rows(page).getByText('Office Rent').click();
  await expect(title(page)).toHaveText('Office Rent');
  const year = signedIn.financialYear.slice(0, 4);
  await expect(page.getByText(`01-04-${year} to `)).toBeVisible();
});

test('profit and loss is searched, summed up and put into a file with plain numbers', async ({
  page,
  sandbox,
}) => {
  await page.goto('/reports/accounting/profit-loss');
  const search = page.getByPlaceholder('Search particular...');
  await search.fill('stock');
  await expect(rows(page).last()).toContainText('Total');
  await expect(rows(page).filter({ hasText: 'Purchase' })).toHaveCount(0);
  // The wait begins before the click and is not awaited yet; a listener added afterwards could
  // miss the download.
  const download = page.waitForEvent('download');
  await button(page, 'Export CSV').click();
  expect((await download).suggestedFilename()).toBe('Profit_And_Loss.csv');
  // Skips the heading line and takes the first line of figures.
  const [, stock] = (await readFile(await (await download).path(), 'utf8')).split('\r\n');
  // The amount needs digits, a point and two decimals: 1234.50 passes, while 1,234.50 fails at its
  // comma.
  expect(stock).toMatch(/^Opening Stock,,\d+\.\d\d,/);
  await search.fill('');

  const asked = () => sandbox.requests('reports/profit-loss');
  const view = page.getByLabel('View', { exact: true });
  const to = page.getByLabel('To Date');
  const today = await to.inputValue();
  // With the end before the start, switching the view must show the error and ask for nothing, so
  // the count stays at the one request of the first load.
  await to.fill('01-01-2020');
  await view.selectOption('Summary');
  await expect(page.getByText('To Date must be on or after From Date.').first()).toBeVisible();
  expect(await asked()).toHaveLength(1);
  // With a valid date again, Detail asks with 0 and Summary with 1. Together with the first load
  // that makes 0, 0, 1; the refused switch leaves no trace.
  await to.fill(today);
  await view.selectOption('Detail');
  await view.selectOption('Summary');
  await expect(rows(page).filter({ hasText: 'Office Rent' })).toHaveCount(0);
  // The rows go as soon as the next ones are asked for, which may not have arrived there yet.
  const views = async () => (await asked()).map(({ query }) => query.is_consolidated);
  await expect.poll(views).toEqual(['0', '0', '1']);
});

test('a phone shows one side of the balance sheet, and keeps it when it is read again', async ({
  page,
}) => {
  // Set before the page is opened, so that it is laid out narrow from the start and lists cards in
  // place of table rows.
  await page.setViewportSize({ width: 390, height: 844 });
  await page.goto('/reports/accounting/balance-sheet');
  await expect(cards(page).first()).toContainText('Capital Account');
  await page.getByRole('radio', { name: 'Assets' }).check();
  await expect(cards(page).first()).toContainText('Fixed Assets');
  await button(page, 'Refresh').click();
  // Fixed Assets as first card shows that the refresh did not fall back to the side that begins
  // with Capital Account.
  await expect(cards(page).first()).toContainText('Fixed Assets');
  await cards(page).filter({ hasText: 'Office Furniture' }).getByRole('button').click();
  await expect(title(page)).toHaveText('Office Furniture');
});
