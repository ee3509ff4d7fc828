/*
 * Drives the report screens in a browser and compares what the table shows with what the service
 * was asked for and what the exported file holds. Several tests load a report, change its period,
 * search or sort order, then export and check the lines of the file. The sales summary tests share
 * an opening step that waits for the footer, so they start after one request. Where an answer has
 * to fail or come late, that is arranged before the step that asks for it.
 */
import { readFile } from 'node:fs/promises';
import type { Download, Page } from '@playwright/test';
import { glimpseOfAlert } from './harness/glimpse';
import { holdNext } from './harness/hold';
import { expect, signedInTest as test } from './harness/test';

const lines = (page: Page) => page.locator('tbody tr');
const footer = (page: Page) => page.locator('tfoot');
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });

/**
 * The file ends without a line break: one at the end would give an empty last entry and upset the
 * counts and the at(-1) check below.
 */
async function textOf(download: Download): Promise<string[]> {
  return (await readFile(await download.path(), 'utf8')).split('\r\n');
}

async function exported(page: Page, name = 'Excel'): Promise<{ file: string; rows: string[] }> {
  // The wait has to begin before the click, or a quick download could be missed. Awaiting it twice
  // below gives the same download both times.
  const download = page.waitForEvent('download');
  await button(page, name).click();
  return { file: (await download).suggestedFilename(), rows: await textOf(await download) };
}

test.describe('the sales summary', () => {
  test.beforeEach(async ({ page }) => {
    await page.goto('/reports/accounting/sales-summary');
    // The footer comes with the figures, so from here the first request has been answered and the
    // counts below start at 1.
    await expect(footer(page)).toContainText('Total (');
  });

  test('of the last year goes into a file as it was sorted', async ({ page, sandbox }) => {
    const before = await footer(page).textContent();
    await page.getByRole('option', { name: 'Previous Financial Year' }).click();
    // Picking a period asks for nothing by itself; Load makes the second request.
    expect(await sandbox.requests('reports/sales-summary')).toHaveLength(1);
    await button(page, 'Load').click();
    await expect(footer(page)).toContainText('Total (12)');
    await expect(footer(page)).not.toHaveText(before ?? '');

    await button(page, 'Net Amount').click();
    await button(page, 'Net Amount').click();
    const { file, rows } = await exported(page);
    expect(file).toBe('Sales_Summary.csv');
    // Header, twelve months and the total line make 14.
    expect(rows).toHaveLength(14);
    expect(rows[0]).toMatch(/^\uFEFF#,Month,Taxable Amount,.*,Net Amount$/);
    expect(rows.at(-1)).toMatch(/^,Total \(12\),/);
    const first = (await lines(page).first().locator('td').allTextContents()).slice(0, 2);
    expect(rows[1]).toMatch(new RegExp(`^${first.join(',')},`));
    // Leaves out the header and the total, then takes the last amount of each line. A figure with
    // commas stands in quotes, hence the optional quote at the end: ₹1,18,000.50 becomes 118000.5.
    const nets = rows
      .slice(1, -1)
      .map((row) => Number(row.match(/₹([\d,.]+)"?$/)?.[1]?.replaceAll(',', '')));
    // toSorted gives a new array; sort would reorder nets itself, and the comparison would then
    // prove nothing.
    expect(nets).toEqual(nets.toSorted((a, b) => b - a));

    await button(page, 'Refresh').last().click();
    // Opening, Load and Refresh make three. The month that led the table before must lead it
    // again, so the sort outlives the refresh.
    await expect.poll(() => sandbox.requests('reports/sales-summary')).toHaveLength(3);
    await expect(lines(page).first()).toBeVisible();
    await expect(lines(page).first()).toContainText(first[1] ?? '');

    await page.getByLabel('Search report rows').fill('may');
    await expect(lines(page)).toHaveCount(1);
    // With a search the total goes from the page and from the file: the header and the row for May
    // leave 2 lines.
    await expect(footer(page)).toHaveCount(0);
    expect((await exported(page)).rows).toHaveLength(2);
  });

  test('asks for nothing while figures are picked or the dates stand the wrong way round', async ({
    page,
    sandbox,
  }) => {
    await lines(page).first().hover();
    await page.mouse.down();
    // The steps send moves on the way, as a hand would, and the button stays down until the
    // refresher has been looked at: a drag that picks text must not pull the page to refresh.
    await page.mouse.move(700, 700, { steps: 20 });
    await expect.poll(() => page.evaluate(() => String(getSelection()))).not.toBe('');
    await expect(page.locator('ion-refresher')).not.toHaveClass(/refresher-active/);
    await page.mouse.up();

    await page.getByLabel('To Date').fill('01-01-2020');
    await button(page, 'Load').click();
    // Under the field, and as a notice.
    await expect(page.getByText('To Date must be on or after From Date.')).toHaveCount(2);
    await expect(footer(page)).toBeVisible();
    expect(await sandbox.requests('reports/sales-summary')).toHaveLength(1);
  });

  test('keeps its figures when a load fails, and takes only the newest answer', async ({
    page,
    sandbox,
  }) => {
    const total = await footer(page).textContent();
    await sandbox.next('reports/sales-summary', {
      status: 500,
      body: { status: false, message: 'The books are being closed.' },
    });
    await button(page, 'Load').click();
    await expect(page.getByText('The books are being closed.')).toBeVisible();
    await expect(footer(page)).toHaveText(total ?? '');

    // Cells run together in the text of the footer, so the pattern has no spaces: Total
    // (12)₹0.00₹0.00 fits, while a single other figure does not.
    const nothing = /^Total \(\d+\)(₹0\.00)+$/;
    // The first Load is held back while a second one, for another tax class, is answered with
    // zeros. When the older answer is let go, its figures must not replace them.
    const letGo = await holdNext(page, /reports\/sales-summary/);
    await button(page, 'Load').click();
    await page.getByLabel('Tax Class').selectOption('Export With Payment');
    await button(page, 'Load').click();
    await expect(footer(page)).toHaveText(nothing);
    await letGo();
    await expect(footer(page)).toHaveText(nothing);
  });

  test('shows cards on a phone until the table is asked for', async ({ page }) => {
    await page.setViewportSize({ width: 390, height: 844 });
    const april = page.getByRole('listitem').filter({ hasText: 'April' });
    await expect(april).toContainText('Taxable:');
    const period = page.getByRole('listbox').getByRole('option', { selected: true });
    await expect(period).toBeInViewport({ ratio: 1 });
    await button(page, 'Table View').click();
    await expect(lines(page).first()).toContainText('April');
  });
});

test('a report that cannot be read says so and can be tried again', async ({ page, sandbox }) => {
  // Set before the page is opened, as opening reads the report. It fails that one read, and Retry
  // gets an ordinary answer.
  await sandbox.next('reports/purchase-summary', { status: 500 });
  await page.goto('/reports/accounting/purchase-summary');
  await button(page, 'Retry').click();
  await expect(footer(page)).toContainText('Total (');
});

test('title and file tell the period of the rows, not the one chosen since', async ({ page }) => {
  await page.goto('/specimens/report-screen?from_date=2026-05-01');
  await page.getByLabel('From Date').fill('01-06-2026');
  // The new date is in the field but nothing was loaded for it, so heading and file still name 1
  // May, the date in the address.
  await expect(page.getByRole('heading', { name: 'FROM 01-05-2026' })).toBeVisible();
  expect((await exported(page)).file).toBe('Open_Bills_01_05_2026.csv');
  await page.getByLabel('From Date').fill('1-7-26');
  await page.getByLabel('From Date').press('Enter');
  await expect(page.getByRole('heading', { name: 'FROM 01-07-2026' })).toBeVisible();
  expect((await exported(page)).file).toBe('Open_Bills_01_07_2026.csv');
});

test('a search leaves its rows in the table, the figures and the file', async ({ page }) => {
  await page.goto('/specimens/report-screen');
  await page.getByPlaceholder('Search party or bill...').fill('himalaya');
  await expect(footer(page)).toContainText('Bills (1)');
  expect((await exported(page, 'Export CSV')).rows.slice(1)).toEqual(['Himalaya Hotel Supplies']);
  await lines(page).first().dblclick();
  await expect(page).toHaveURL(/bill=10&to=/);
  await page.goBack();
  await expect(page).toHaveURL(/report-screen$/);
});

test('a refusal takes the place of the rows and their figures, a lost record leads elsewhere', async ({
  page,
}) => {
  await page.goto('/specimens/report-screen');
  await expect(page.getByText('All bills:')).toBeVisible();
  await page.getByLabel('Answer').selectOption('refused');
  await expect(page.getByRole('alert')).toHaveText(
    'You do not have permission to view Open Bills.',
  );
  await expect(page.locator('table')).toHaveCount(0);
  await expect(page.getByText('All bills:')).toHaveCount(0);

  // The watch begins before the choice that raises the alert, because the page then leaves for
  // /specimens and the alert may be gone by the next look.
  const reason = glimpseOfAlert(page, 'These bills are gone.');
  await page.getByLabel('Answer').selectOption('gone');
  await reason;
  await expect(page).toHaveURL(/specimens$/);
});

test('another record on the same path is another report', async ({ page }) => {
  await page.setViewportSize({ width: 390, height: 844 });
  await page.goto('/specimens/report-statement');
  await page.getByLabel('Filter by name').fill('wages');
  await expect(page.getByRole('heading', { name: 'Expenses (1)' })).toBeVisible();
  await page.getByRole('button', { name: 'Wages' }).click();
  await expect(page.getByRole('heading', { name: 'Wages (6)' })).toBeVisible();
  await expect(page.getByLabel('Filter by name')).toHaveValue('');
});

test('a hub offers the reports that are there, and no group without one', async ({ page }) => {
  await page.goto('/specimens/report-hub');
  // Given a list, toHaveText wants exactly that many headings, so a second group would fail here.
  await expect(page.getByRole('heading', { level: 2 })).toHaveText(['Registers & Tax']);
  await page.getByRole('link', { name: 'Sales Summary' }).click();
  await expect(page).toHaveURL(/sales-summary$/);
});

test('twenty thousand rows are searched, sorted and scrolled', async ({ page }) => {
  await page.goto('/specimens/report-table');
  await page.getByLabel('Rows per page').selectOption('Show All');
  await button(page, 'Voucher No.').click();
  await button(page, 'Voucher No.').click();
  await expect(lines(page).first()).toContainText('INV/26-27/20000');
  await page.locator('table').hover();
  await page.mouse.wheel(0, 1_000_000);
  await expect(lines(page).last()).toContainText('INV/26-27/1');
  await page.getByLabel('Search report rows').fill('zenith ahmedabad');
  // \1 repeats the number found before it, so the range must end at the count of matches, whatever
  // that is.
  await expect(
    page.getByText(/^Showing 1 to (\d+) of \1 entries \(filtered from 20000/),
  ).toBeVisible();
  await expect(lines(page).filter({ hasNotText: /ZENITH.*Ahmedabad/ })).toHaveCount(0);
  await page.getByLabel('Search report rows').fill('nobody');
  await expect(lines(page)).toHaveText(['No matching records found']);
});

test('a list that the service pages hands back its own rows', async ({ page }) => {
  await page.goto('/specimens/report-table');
  await page.getByLabel('A page at a time').check();
  await expect(page.getByLabel('Rows per page').locator('option')).toHaveCount(4);
  await button(page, 'Next').click();
  await button(page, 'Next').click();
  // Two steps on from the first page reach 51, so a page holds 25 rows.
  await expect(lines(page).first().locator('td').first()).toHaveText('51');
  const party = lines(page).first().getByText('Anand');
  // Dragging within the name picks text and must not count as a click on the row; the plain click
  // afterwards does. The row reports its place on the page, 0, not its number 51.
  await party.dragTo(party, { sourcePosition: { x: 9, y: 15 }, targetPosition: { x: 60, y: 15 } });
  expect(await page.evaluate(() => String(getSelection()))).not.toBe('');
  expect(await page.getByText('Row 0: INV/26-27/51').count()).toBe(0);
  await party.click();
  await expect(page.getByText('Row 0: INV/26-27/51')).toBeVisible();
  await button(page, '•••').first().click();
  await expect(page.getByText('Action 0: INV/26-27/51')).toBeVisible();
  await page.getByLabel('Search report rows').fill('zenith');
  await expect(lines(page).first().locator('td').first()).toHaveText('1');
});

test('a line keeps the keys when it is scrolled out of sight', async ({ page }) => {
  await page.goto('/specimens/report-table');
  await page.getByLabel('A page at a time').check();
  await page.getByLabel('Rows per page').selectOption('Show 100 rows');
  // The third row holds the focus while the table is scrolled far past it. Were its button removed
  // with the rows out of sight, Enter would no longer reach it.
  await button(page, '•••').nth(2).focus();
  for (const party of ['Anand Electricals 238', 'Anand Electricals 378']) {
    await page.keyboard.press('PageDown');
    await expect(page.getByText(party)).toBeInViewport();
  }
  await page.keyboard.press('Enter');
  await expect(page.getByText('Action 2: INV/26-27/3')).toBeVisible();
});
