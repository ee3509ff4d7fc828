/*
 * Goes from the list of reports into single ones, sets their filters and checks what is shown,
 * downloaded and asked of the server. Filters are chosen in a panel and take effect with Apply.
 * The second test moves between two tax reports to see what they share, the chosen quarter, and
 * what they must not, a late answer or a failure. The third limits the user's rights before the
 * list is opened.
 */
import { readFile } from 'node:fs/promises';
import type { Page } from '@playwright/test';
import { restrictTo } from './harness/rights';
import { expect, signedInTest as test } from './harness/test';

const rows = (page: Page) => page.locator('tbody tr');
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
const group = (page: Page, name: string) => page.getByRole('region', { name, exact: true });
/**
 * The page beneath may have a Back button too; the last one belongs to what was opened most
 * recently.
 */
const back = (page: Page) => button(page, 'Back').last().click();

test('a late order is found by its supplier, and orders are compared with invoices', async ({
  page,
  sandbox,
}) => {
  await page.goto('/reports');
  await expect(page.getByText('35 reports in 6 groups')).toBeVisible();
  await page.getByPlaceholder('Search reports').fill('order');
  await group(page, 'Purchase').getByText('Order Monitoring').click();
  await expect(button(page, 'Load')).toBeEnabled();
  await expect(button(page, 'Reset filters')).toHaveCount(0);

  await button(page, 'Open filters').click();
  await page.getByRole('option', { name: 'Last 12 Months' }).click();
  await page.getByLabel('Party', { exact: true }).click();
  await page.keyboard.type('everest');
  await page.getByRole('option', { name: /Everest Power Tools/ }).click();
  await button(page, 'Apply').click();
  // A matching row must appear first, since the check for foreign rows would also pass on an empty
  // table.
  await expect(rows(page).first()).toContainText('Everest Power Tools');
  await expect(rows(page).filter({ hasNotText: 'Everest Power Tools' })).toHaveCount(0);
  const download = page.waitForEvent('download');
  await button(page, 'Excel').click();
  const file = await download;
  expect(file.suggestedFilename()).toBe('Order_Monitoring.csv');
  const lines = (await readFile(await file.path(), 'utf8')).split('\r\n');
  // The file starts with a byte order mark, which spreadsheet programs use to recognise UTF-8, and
  // its lines end in CRLF, hence the split above.
  expect(lines[0]).toMatch(/^\uFEFF#,PO. No.,PO. Date,.*,Deviation Days,Deviation Qty.$/);

  await back(page);
  await page.getByPlaceholder('Search reports').fill('sales');
  await group(page, 'Sales').getByText('Sales Analysis').click();
  await expect(page.getByText('Category Wise Qty. Summary')).toBeVisible();
  await button(page, 'Open filters').click();
  await page.getByLabel('Grouping').selectOption('Party Wise');
  await page.getByLabel('Voucher Type').selectOption('Ord. vs Sales');
  // The filters have changed but are not applied, so the old summary must still be there.
  await expect(page.getByText('Category Wise Qty. Summary')).toHaveCount(1);
  await button(page, 'Apply').click();
  await expect(page.getByText('Party Wise Qty. Summary')).toBeVisible();
  // With orders set against invoices, a total holds two amounts, such as 12.00 / 9.50.
  await expect(page.locator('tfoot td').last()).toHaveText(/^\d+\.\d\d \/ \d+\.\d\d$/);
  const asked = await sandbox.requests('reports/sales-analysis-monthly');
  // The report was already loaded once with its first grouping, so the latest request is the one
  // to check.
  expect(asked.at(-1)?.query).toMatchObject({
    report_type: 'PARTYWISE',
    vou_name_s: "'SOrd','Sale'",
    voucher: 'order_vs_invoice',
  });
});

test('a quarter stays chosen for the visit; a late answer and a failure stay with their report', async ({
  page,
  sandbox,
}) => {
  await page.goto('/reports');
  await button(page, 'TDS Report').click();
  await expect(button(page, 'Load')).toBeEnabled();
  await button(page, 'Open filters').click();
  await page.getByLabel('Financial Quarter').selectOption('Q4');
  await button(page, 'Apply').click();
  const period = page.getByTitle('Open Report Filters');
  // The financial year begins in April, so its fourth quarter runs from January to March.
  await expect(period).toContainText(/^01-01-\d{4} – 31-03-\d{4}$/);

  // The slow answer is still on its way when the user leaves for the other report, which must be
  // ready to load regardless.
  await sandbox.next('reports/tds', { delay: 1500 });
  await button(page, 'Load').click();
  await back(page);
  await button(page, 'TCS Report').click();
  await expect(period).toContainText('01-01-');
  await expect(button(page, 'Load')).toBeEnabled();
  const asked = await sandbox.requests('tax-payments/tds/quarters');
  // Two reports were opened, but the quarters were fetched once and shared.
  expect(asked).toHaveLength(1);

  await sandbox.next('reports/tcs', { status: 500 });
  await button(page, 'Load').click();
  await expect(page.getByText('Unable to load report')).toBeVisible();
  // The failure was set for one request, so trying again succeeds.
  await button(page, 'Try Again').click();
  await expect(page.getByText('Unable to load report')).toHaveCount(0);
});

test('who may read one report finds that one alone, and the forecast', async ({
  page,
  sandbox,
  signedIn,
}) => {
  const right = { key: 'report/taxReport/tdsReport', is_report: 1, read: 1 };
  await restrictTo(right, { page, sandbox, signedIn });
  await page.goto('/reports');
  // The array allows exactly two entries. The forecaster is listed although the right given names
  // just the other report.
  await expect(page.getByRole('main').getByRole('listitem')).toHaveText([
    'Stock Forecaster',
    'TDS Report',
  ]);
});
