/*
 * Drives the outstandings, due payments, sales register and TDS reports, and checks both the table
 * on the screen and the queries that the sandbox received. The request logs are compared whole and
 * in order, so a surplus request fails a test just as a missing one does. That is how the tests
 * tell apart choices that ask the server at once, choices that wait for "Load", and searches that
 * are answered on the page.
 */
import { readFile } from 'node:fs/promises';
import type { Page } from '@playwright/test';
import { today } from '../sandbox/calendar';
import { currentAccount, tdsLedger } from '../sandbox/sample/ledgers';
import { expect, signedInTest as test } from './harness/test';
import { typeSwiftly } from './harness/typing';

const rows = (page: Page) => page.locator('tbody tr');
const heads = (page: Page) => page.getByRole('columnheader');
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });
const choice = (page: Page, name: string) => page.getByLabel(name, { exact: true });

test('dues are sorted by the ages that were loaded, not by those being typed', async ({
  page,
  sandbox,
}) => {
  // Reads the log anew at each call, so that it can be polled. A request without ages counts as
  // undefined, as the first one does.
  const asked = async () =>
    (await sandbox.requests('reports/outstandings')).map(({ query }) => query.days_range);
  await page.goto('/reports/accounting/outstandings');
  await expect(rows(page).first()).toBeVisible();
  await choice(page, 'Report').selectOption('Agewise');
  const days = page.getByLabel(/^Age Days \d/);
  // Puts 60, 30 and 30 into the three fields, out of order and with a duplicate, without loading
  // them yet.
  for (const [at, day] of ['60', '30', '30'].entries()) await days.nth(at).fill(day);
  await button(page, 'Refresh').first().click();
  // The heading still follows 30, 60, 90, although the fields hold other ages by now. Typed ages
  // are sent by "Load" alone, as the list of queries at the end confirms.
  await expect(heads(page).filter({ hasText: '61 - 90' })).toBeVisible();
  await button(page, 'Load').click();
  // The ages went out as typed, "60,30,30", yet the last column is named after the largest of them
  // and not after the last.
  await expect(heads(page).filter({ hasText: 'Above' })).toHaveText('Above 60');
  // Emptied fields fall back to 30, 60 and 90 on loading: the third field shows 90 again, and the
  // query carries all three.
  for (const at of [0, 1, 2]) await days.nth(at).fill('');
  await button(page, 'Load').click();
  await expect(days.nth(2)).toHaveValue('90');
  await expect.poll(asked).toEqual([undefined, '30,60,90', '60,30,30', '30,60,90']);
});

test('a party that is found by one bill keeps all of them; another view is asked for at once', async ({
  page,
  sandbox,
}) => {
  await page.goto('/reports/accounting/due-payments');
  const search = page.getByPlaceholder('Search party or voucher no...');
  await search.fill('kaveri');
  const invoice = rows(page)
    .filter({ hasText: /Kaveri.*INV\// })
    .first();
  // `exec` gives null when nothing matches; the empty array and the default keep the destructuring
  // from throwing. A match looks like "INV/24-25/0012".
  const [number = ''] = /INV\/\d\d-\d\d\/\d{4}/.exec((await invoice.textContent()) ?? '') ?? [];
  await search.fill(number);
  await expect(rows(page)).toHaveCount(1);
  await choice(page, 'View').selectOption('Party-wise');
  await expect(rows(page).first()).toContainText('Kaveri Projects');
  // The search still holds the number of a single bill, but in this view it selects the party, so
  // the rows of its other bills stay as well.
  await expect.poll(() => rows(page).count()).toBeGreaterThan(3);
  await expect(page.getByText('Parties: 1')).toBeVisible();
  const asked = await sandbox.requests('reports/due-payments');
  // Two requests in all: one for opening the page and one for changing the view, which needs no
  // "Load". Neither search asked the server.
  expect(asked.map(({ query }) => query.os_type)).toEqual(['T', 'P']);
});

test('the register of a year, product by product, is a file that agrees with the summary', async ({
  page,
  sandbox,
}) => {
  await page.goto('/reports/accounting/sales-summary');
  // The last footer cell holds the net total, kept here to be compared with the file and with the
  // register's own footer.
  const net = await page.locator('tfoot td').last().textContent();
  await page.goto('/reports/accounting/sales-register');
  await choice(page, 'Report Type').selectOption('Product Wise');
  await page.getByRole('button', { name: /^Tax Class/ }).click();
  for (const name of ['Sales Local GST', 'Sales Central GST']) {
    await page.getByLabel(name, { exact: true }).check();
  }
  await button(page, 'Load').click();
  await expect(heads(page).filter({ hasText: 'Product Name' })).toBeVisible();
  const download = page.waitForEvent('download');
  await button(page, 'Excel').click();
  const file = await download;
  expect(file.suggestedFilename()).toBe('Sales_Register_Product_Wise.csv');
  // The last element has to be the line of totals. A line break at the end of the file would put
  // an empty string there and fail the check.
  const lines = (await readFile(await file.path(), 'utf8')).split('\r\n');
  expect(lines[0]).toMatch(/,Taxable Amt,Freight,CGST,SGST,IGST,CESS,Insurance,Round Off,Net/);
  expect(lines.at(-1)).toContain(net ?? '');

  const search = page.getByPlaceholder('Search party, invoice no or item...');
  await search.focus();
  // Both letters must lead to one request for "te"; one for "t" alone would show up in the list
  // below.
  await typeSwiftly(page, 'te');
  // Counts the rows that lack the text, and retries until the old rows have gone.
  await expect(rows(page).filter({ hasNotText: /te/i })).toHaveCount(0);
  await search.fill('');
  await expect(page.locator('tfoot')).toContainText(net ?? '');
  const asked = await sandbox.requests('reports/sales-register');
  // In order: opening the page, "Load", the search, and the emptied search, which sends no
  // parameter at all. Choosing the type and the tax classes adds no request, nor does the export.
  expect(asked.map(({ query }) => query.search)).toEqual([undefined, undefined, 'te', undefined]);
});

test('the TDS report opens on the current quarter, and a challan entered meanwhile comes with "Refresh"', async ({
  page,
  sandbox,
  signedIn,
}) => {
  const path = 'reports/tds';
  await page.goto('/reports/accounting/tds');
  await expect(rows(page).first()).toBeVisible();
  const quarter = await choice(page, 'Quarter').inputValue();
  // Goes straight to the sandbox with the token of the signed-in user, so the page learns nothing
  // of the entry until it is refreshed. The quarter comes from the page's own field, which puts
  // the challan into the period on show.
  await fetch(`${sandbox.url}/api/v1/tax-payments/tds`, {
    method: 'POST',
    headers: {
      'Content-Type': 'application/json',
      Authorization: `Bearer ${signedIn.token}`,
    },
    body: JSON.stringify({
      vou_name_s: 'TDSPmt',
      memo_type: quarter,
      trans_no: '00042',
      trans_number: 'BP-1',
      trans_date: today(),
      opp_acc_id: tdsLedger,
      vou_acc_id: currentAccount,
      net_amount: 50,
    }),
  });
  await button(page, 'Refresh').first().click();
  await expect(rows(page).filter({ hasText: '00042' })).toContainText('50.00');

  await choice(page, 'Form / Report Name').selectOption('92B (Salary)');
  await expect(page.getByText('No data available', { exact: true })).toBeVisible();
  const asked = (await sandbox.requests(path)).map(({ query }) => query);
  // Opening and "Refresh" send the same query. Choosing the form changes the report name alone,
  // and just its code is sent: "92B" for "92B (Salary)".
  const challans = { quarter, view: 'challan', report_name: '26Q' };
  expect(asked).toEqual([challans, challans, { ...challans, report_name: '92B' }]);

  // Has to be set before the box is ticked, as the tick itself sends the request. The rows of the
  // previous view must not stay beneath the refusal.
  await sandbox.next(path, { status: 403 });
  await page.getByLabel('Annex-I Deductee Details').check();
  const refusal = 'You do not have permission to view TDS Report.';
  await expect(page.getByRole('alert').filter({ hasText: refusal })).toBeVisible();
  await expect(rows(page)).toHaveCount(0);
});
