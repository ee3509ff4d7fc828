/*
 * Drives the GST return screens in a browser and compares the figures shown, the requests that the
 * sandbox has recorded and the files that are saved. The tests change dates, filters and report
 * types and then look whether the page loaded anew or kept what it had. Request counts add up over
 * a test, so a step that loads once more upsets the expectations further down.
 */
import { readFile } from 'node:fs/promises';
import type { Page } from '@playwright/test';
import { toIsoDate } from '@/core/dates';
import { expect, signedInTest as test } from './harness/test';

const rows = (page: Page) => page.locator('tbody tr');
const footer = (page: Page) => page.locator('tfoot');
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });

/** The file that a press on a button brings. */
async function saved(page: Page, name: string) {
  // Listening starts before the press, as a quick download could otherwise be over before anyone
  // waits for it.
  const download = page.waitForEvent('download');
  await button(page, name).first().click();
  const file = await download;
  return { name: file.suggestedFilename(), text: await readFile(await file.path(), 'utf8') };
}

test('GSTR-1 is read by section, audited, and taken to the portal', async ({
  page,
  sandbox,
  signedIn,
}) => {
  // A financial year that begins in 2026 gives 2026, and the first load must then ask for
  // 2026-04-01 to 2027-03-31.
  const year = Number(signedIn.financialYear.slice(0, 4));
  const asked = async () =>
    (await sandbox.requests()).filter(({ path }) => path.startsWith('gst/gstr-1/section/'));
  await page.goto('/reports/gst');
  await page.getByRole('link', { name: /^GSTR-1/ }).click();
  await expect(footer(page)).toContainText(/Rows \(\d+\)/);
  expect((await asked()).map(({ path, query }) => ({ path, ...query }))).toEqual([
    {
      path: 'gst/gstr-1/section/b2b',
      from_date: `${year}-04-01`,
      to_date: `${year + 1}-03-31`,
      report_type: 'b2b',
    },
  ]);

  const banner = page.getByRole('heading', { level: 2 });
  const section = page.getByLabel('Section');
  const body = { status: false, message: 'The books are being closed.' };
  // The 500 meets the first load of this section, so the heading must stay on B2B; Load asks again
  // and gets the usual answer.
  await sandbox.next('gst/gstr-1/section/cdnr', { status: 500, body });
  await section.selectOption('cdnr');
  await expect(page.getByText(body.message)).toBeVisible();
  await expect(banner).toHaveText(/B2B, SEZ, DE/);
  await button(page, 'Load').click();
  await expect(banner).toHaveText(/CDNR/);
  const search = page.getByPlaceholder('Search...', { exact: true });
  // The search goes by the date as it is shown: -Apr-2026 finds rows, while 2026-04- finds none.
  await search.fill(`-Apr-${year}`);
  await expect(rows(page).first()).toContainText(`-Apr-${year}`);
  await search.fill(`${year}-04-`);
  await expect(page.getByText('No records found for this section.')).toBeVisible();

  const from = page.getByLabel('From Date');
  await from.fill('');
  await button(page, 'JSON').click();
  await button(page, 'AI Pre-Filing Audit').click();
  await expect(page.getByText('From Date is required.')).toHaveCount(2);
  await expect(page.locator('ion-modal')).toHaveCount(0);
  await from.fill(`01-04-${year}`);
  await button(page, 'AI Pre-Filing Audit').click();
  await expect(page.getByText(/^Goods for Madhya Pradesh/)).toBeVisible();
  // Not awaited yet: the download comes only after Save Anyway, so waiting here would block the
  // press that brings it.
  const file = saved(page, 'Proceed to Export JSON');
  await expect(page.getByText(`its file is for 04/${year} alone`)).toBeVisible();
  await button(page, 'Save Anyway').click();
  await expect(page.getByText('GSTR-1 JSON downloaded.')).toBeVisible();
  const { name, text } = await file;
  // 24 and 13 more characters make a GSTIN of 15, followed by month and year, as in 042026.
  expect(name).toMatch(new RegExp(`^GSTR1_24\\w{13}_04${year}\\.json$`));
  expect(JSON.parse(text)).toHaveProperty('b2b');

  // Nothing but the whole year was ever loaded.
  await from.fill(`01-10-${year}`);
  await page.getByLabel('To Date').fill(`31-12-${year}`);
  const ofQuarter = new RegExp(`^GSTR1_.*12${year}\\.(json|xlsx)$`);
  for (const format of ['JSON', 'Excel']) {
    expect((await saved(page, format)).name).toMatch(ofQuarter);
  }
  // The three are B2B, the failed CDNR and its repeat; new dates, audit and exports have added
  // none.
  expect(await asked()).toHaveLength(3);
});

test('the file of a GSTR-2 section holds the rows on screen, under their own dates', async ({
  page,
  signedIn,
}) => {
  const year = Number(signedIn.financialYear.slice(0, 4));
  await page.goto('/reports/gst/gstr-2');
  const all = await footer(page).textContent();
  await page.getByPlaceholder('Search...', { exact: true }).fill('24AAFCB3379Y1ZP');
  // The count is read only once the search has changed the footer, or it would be that of all
  // rows.
  await expect(footer(page)).not.toHaveText(all ?? '');
  const [, count] = /Rows \((\d+)\)/.exec((await footer(page).textContent()) ?? '') ?? [];
  // Picking a period without loading must not rename the file: its name keeps the whole year that
  // the rows belong to.
  await page.getByRole('option', { name: 'Last Month' }).click();
  const { name, text } = await saved(page, 'Excel');
  expect(name).toBe(`GSTR2_b2b_${year}_04_01_to_${year + 1}_03_31.csv`);
  const lines = text.split('\r\n');
  // One heading line and one line for each row, so 7 rows give 8. A line break at the end would
  // add an empty entry and fail here.
  expect(lines).toHaveLength(Number(count) + 1);
  expect(lines[0]).toMatch(/^\uFEFFGSTIN of Supplier,Invoice Number,/);

  await page.getByLabel('Section').selectOption('itcr');
  await expect(page.getByText(/^ITC reversal entries are maintained/)).toBeVisible();
  await button(page, 'Excel').first().click();
  await expect(page.getByText('No rows to export.')).toBeVisible();
});

test('a month of GSTR-3B leads to the vouchers of a line, and back to the same month', async ({
  page,
  sandbox,
}) => {
  const asked = async () =>
    (await sandbox.requests('gst/gstr-3b')).map(({ query }) => [
      query.from_date,
      query.report_type,
    ]);
  await page.goto('/reports/gst/gstr-3b');
  await expect(rows(page).filter({ hasText: 'Outward Total' })).toBeVisible();
  const month = page.getByLabel('Month', { exact: true });
  const [year, number] = (await month.inputValue()).split('-').map(Number);
  // Day 0 of a month is the last day of the one before: for 2026-01 this is new Date(2026, 0, 0),
  // 31 December 2025, so January needs no case of its own.
  const lastDay = toIsoDate(new Date(Number(year), Number(number) - 1, 0));
  const lastMonth = lastDay.slice(0, 7);
  await month.fill(lastMonth);
  await expect(page.getByText(lastMonth.replace(/(.*)-(.*)/, '$2$1'))).toBeVisible();
  await month.fill('');
  await month.blur();
  await expect(month).toHaveValue(lastMonth);
  await page.getByLabel('Report Type').selectOption('As Per Online(2B)');

  const line = rows(page).filter({ hasText: 'All Other ITC' });
  const taxable = await line.getByRole('cell').nth(2).textContent();
  // A figure that was picked to be copied is still marked.
  await line.getByRole('cell').nth(2).selectText();
  await line.getByRole('button', { name: 'All Other ITC' }).press('Enter');
  await expect(page).toHaveURL(
    new RegExp(
      `\\?section=all_other_itc&from_date=${lastMonth}-01&to_date=${lastDay}&report_type=2$`,
    ),
  );
  await expect(footer(page)).toContainText('Total (');
  // The statement on screen was that of the books, which has two invoices more.
  await expect(page.locator('ion-footer')).not.toContainText(taxable ?? '');
  await page.goBack();
  await expect(month).toHaveValue(lastMonth);
  await expect(line).toBeVisible();
  // Turns 2026-11 into 15-11-2026, as the field takes it; the address has it as 2026-11-15.
  const day = `15-${lastMonth.replace(/(.*)-(.*)/, '$2-$1')}`;
  await page.getByLabel('To Date').fill(day);
  await button(page, 'Purchase C/D Note').click();
  await expect(page).toHaveURL(new RegExp(`to_date=${lastMonth}-15&report_type=2$`));
  await expect(page.getByRole('heading', { name: 'CNDN PURC REG' })).toBeVisible();
  // The first load, of the month the page opened with, is cut off. Just two may follow, though the
  // page was left and come back to.
  expect((await asked()).slice(1)).toEqual([
    [`${lastMonth}-01`, '1'],
    [`${lastMonth}-01`, '2'],
  ]);
});

test('Corvel says whether a notice is to be feared, and drafts the answer to it', async ({
  page,
  sandbox,
}) => {
  await page.goto('/reports/gst/gstr-3b');
  await page.getByRole('option', { name: 'Last Month' }).click();
  const message = 'No returns were found for this period.';
  // A successful answer without data must show its message and a Retry, not a verdict.
  await sandbox.next('ai/gst/drc-shield', { body: { status: true, message, data: null } });
  await button(page, 'DRC-01B / 01C Shield').click();
  await expect(page.getByRole('alert')).toContainText(message);
  await expect(page.getByText('SAFE')).toHaveCount(0);
  await button(page, 'Retry').click();
  await expect(page.getByText('SAFE')).toBeVisible();
  await expect(page.getByText('HAZARD')).toBeVisible();
  await expect(page.getByLabel('Reply draft')).toHaveValue(/^Respected Sir or Madam/);
  await button(page, 'Copy Draft').click();
  await expect(button(page, 'Copied')).toBeVisible();
  const [check] = await sandbox.requests('ai/gst/drc-shield');
  // Object turns a missing body into an empty object, so the comparison fails instead of the
  // destructuring.
  const { period, from_date } = Object(check?.body);
  expect(from_date).toBe(`${period}-01`);
});

test('records of one GSTIN never pass for those of the whole section', async ({
  page,
  sandbox,
}) => {
  const path = 'gst/gstr-1/section/b2b';
  const asked = async () => (await sandbox.requests(path)).map(({ query }) => query.gstin);
  await page.goto('/reports/gst/gstr-1/section/b2b');
  const all = (await footer(page).textContent()) ?? '';
  const gstin = page.getByPlaceholder('Filter by GSTIN...');
  await gstin.fill('24aa');
  await expect(footer(page)).not.toHaveText(all);
  // Typing only narrows the rows at hand; the GSTIN goes to the service with Refresh.
  expect(await asked()).toEqual([undefined]);
  await button(page, 'Refresh').first().click();
  await expect.poll(asked).toEqual([undefined, '24aa']);
  await gstin.fill('24AAF');
  await expect(rows(page).first()).toContainText('24AAF');
  expect(await asked()).toHaveLength(2);

  await sandbox.next(path, { status: 500 });
  // The rows at hand are only those of 24aa, so emptying the filter has to load again, and a
  // failure must not leave them looking like the whole section.
  await gstin.fill('');
  await expect(page.getByRole('alert')).toContainText('Failed to load section records.');
  await button(page, 'Retry').click();
  await expect(footer(page)).toHaveText(all);
  expect(await asked()).toHaveLength(4);
});
