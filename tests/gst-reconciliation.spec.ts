/*
 * Takes the reconciliation of purchases with the GST portal from a statement to the claimed
 * credit. A run comes from a file or from the portal, its lines are accepted, ignored or linked,
 * and the claim belongs to a month and not to a run. Further tests hold back or refuse answers, so
 * that lines of one run cannot turn up in another, and load thousands of lines. Most begin with
 * open, which waits until the lines have been counted.
 */
import type { Page } from '@playwright/test';
import { holdNext } from './harness/hold';
import { expect, signedInTest as test } from './harness/test';

const path = 'gst/reconciliation';
/**
 * Exactness counts for plain names; with a pattern Playwright leaves it out of account.
 */
const button = (page: Page, name: string | RegExp) =>
  page.getByRole('button', { name, exact: true });
const rows = (page: Page) => page.locator('tbody tr[data-index]');
const show = (page: Page, view: string) => page.getByRole('radio', { name: view }).check();

async function open(page: Page): Promise<void> {
  await page.goto('/reports/gst/reconciliation');
  await expect(button(page, /^Matched: /)).toBeVisible();
}

test('a statement becomes a run, its lines are cleared, and the credit of its month is claimed', async ({
  page,
  sandbox,
}) => {
  await open(page);
  const period = await page.getByLabel('Return Period').inputValue();
  const [year, month] = period.split('-');
  await page.getByLabel('Books From Date').fill(`01-${month}-${year}`);
  // The file has its ending in capitals and no type, and must be taken for JSON all the same. The
  // period within is written month first, such as 052026.
  const choose = (rtnprd: string) =>
    page.getByLabel('GSTR-2B file (JSON / Excel)').setInputFiles({
      name: 'Return.JSON',
      mimeType: '',
      buffer: Buffer.from(JSON.stringify({ data: { rtnprd } })),
    });
  // The statement of an older month is compared with the books of its own year.
  await choose(`11${Number(year) - 2}`);
  // With 2026 as the present year the statement is for 112024: the period becomes 2024-11 and the
  // books start on 01-04-2024, when that financial year began.
  await expect(page.getByLabel('Return Period')).toHaveValue(`${Number(year) - 2}-11`);
  await expect(page.getByLabel('Books From Date')).toHaveValue(`01-04-${Number(year) - 2}`);
  await choose(`${month}${year}`);
  await expect(page.getByLabel('Return Period')).toHaveValue(period);
  // Back in the first month, the date typed for it must be there again.
  await expect(page.getByLabel('Books From Date')).toHaveValue(`01-${month}-${year}`);
  // An emptied tolerance is sent as 0.99, as checked below.
  await page.getByLabel('Tolerance').fill('');
  await button(page, 'Run Reconciliation').dblclick();
  await expect(page.getByText('Reconciliation run created from Return.JSON.')).toBeVisible();
  await expect(page.getByLabel('Saved Runs')).toHaveValue('2');
  await expect(page.getByText('Choose file')).toBeVisible();
  const created = (await sandbox.requests(`${path}/runs`)).filter(
    ({ method }) => method === 'POST',
  );
  // Comparing the whole list also shows that the double press made a single run.
  expect(created.map(({ body }) => body)).toEqual([
    expect.objectContaining({
      period,
      tolerance: '0.99',
      gstr2b: { data: { rtnprd: `${month}${year}` } },
    }),
  ]);

  // Narrows the lines to this status; the same button pressed again further down lifts the filter.
  await button(page, /^Value \/ tax mismatch: 1/).click();
  await expect(rows(page)).toHaveCount(1);
  await rows(page).getByRole('checkbox').check();
  await page.getByPlaceholder('Remark for ignore').fill('Agreed by telephone');
  await button(page, 'Ignore').click();
  await expect(rows(page)).toContainText('Agreed by telephone');
  await expect(page.getByPlaceholder('Remark for ignore')).toHaveValue('');
  await expect(button(page, 'Ignore')).toBeDisabled();
  await button(page, /^Value \/ tax mismatch: 1/).click();

  // The newest invoices are this supplier's. They follow what was booked on ledgers.
  await page.getByLabel('Supplier / GSTIN / no.').fill('aravalli');
  await button(page, 'Filter').click();
  // These point to places and not to fixed lines, and are looked up at each use. They hold as long
  // as the list keeps its order.
  const [first, second, filed] = [2, 3, 4].map((at) => rows(page).nth(at).getByRole('checkbox'));
  await expect(rows(page)).toHaveCount(5);
  await first?.check();
  await second?.check();
  await button(page, 'Link 2 lines').click();
  await expect(page.getByText(/^Select exactly one 'Not in books' line/)).toBeVisible();
  // Both lines chosen first were of a kind that cannot be paired. With one exchanged for a line
  // missing from the books the link succeeds, and two of the five rows become one.
  await first?.uncheck();
  await filed?.check();
  await button(page, 'Link 2 lines').click();
  await expect(rows(page)).toHaveCount(4);
  await expect(rows(page).last()).toContainText('LINKED');
  await page.getByLabel('Supplier / GSTIN / no.').fill('');
  await button(page, 'Accept all matched').click();
  await expect(rows(page).first()).toContainText('ACCEPTED');

  await show(page, 'ITC Reconciliation');
  await expect(page.getByText('1 ignored line(s) are included')).toBeVisible();
  await page.getByLabel('IGST', { exact: true }).fill('-1');
  await button(page, 'Save').click();
  await expect(page.getByText('All tax heads must be 0 or greater.')).toBeVisible();
  await page.getByLabel('IGST', { exact: true }).fill('1234.56');
  // Back asks before it throws away an unsaved figure. After Cancel the 1234.56 is still there to
  // be saved.
  await button(page, 'Back').click();
  await button(page, 'Cancel').click();
  await button(page, 'Save').click();
  await expect(page.getByRole('row', { name: /^Claimed/ })).toContainText('₹1,234.56');
  await page.reload();
  await show(page, 'ITC Reconciliation');
  await expect(page.getByLabel('IGST', { exact: true })).toHaveValue('1234.56');
});

test('the portal and Corvel help: a run by one-time code, a pair, a message to a supplier', async ({
  page,
  context,
  sandbox,
}) => {
  // The route is set on the context because the message opens in a new window, which a route on
  // the page would not cover.
  await context.route('https://wa.me/**', (route) => route.fulfill({ body: 'WhatsApp' }));
  await open(page);
  await button(page, /^Download from portal/).click();
  await expect(page.getByText('There is no session with the GST portal.')).toBeVisible();
  await button(page, 'Request OTP').click();
  // Codes are pasted with spaces and dashes, and must be accepted so.
  await page.getByLabel('OTP', { exact: true }).fill('12-34 56');
  await button(page, 'Verify OTP').click();
  await expect(page.getByText('Portal session active', { exact: true })).toBeVisible();
  await button(page, /^Download from portal/).click();
  await expect(page.getByLabel('Saved Runs')).toHaveValue('2');

  await button(page, 'AI Fuzzy Match').click();
  const sheet = page.locator('ion-modal');
  const pairs = sheet.getByText(/% Match$/);
  await expect(pairs).toHaveText(['61% Match', '96% Match']);
  // The last pair is the one with 96%.
  await button(page, 'Link').last().click();
  // The other one shares a line with it, and stays.
  await expect(pairs).toHaveText(['61% Match']);
  const [link] = await sandbox.requests('ai/gst/link-lines');
  expect(link?.body).toMatchObject({ run_id: 2 });
  await sheet.getByRole('button', { name: 'Back' }).click();

  await button(page, /^Not in GSTR-2B.*: 1$/).click();
  await button(page, /^Follow up/).click();
  await page.getByLabel('Follow-up message').fill('Please file invoice 7 & 8.');
  const opened = page.waitForEvent('popup');
  await button(page, 'Send via WhatsApp').click();
  // The number gets India's 91 before its ten digits. The & has to be sent as %26, or it would end
  // the text there.
  expect((await opened).url()).toMatch(/wa\.me\/91\d{10}\?text=Please%20file%20invoice%207%20%26/);
});

test('lines and claims stay with the run and the month that were asked for', async ({
  page,
  sandbox,
}) => {
  await open(page);
  await button(page, 'Request OTP').click();
  await page.getByLabel('OTP', { exact: true }).fill('123456');
  await button(page, 'Verify OTP').click();
  await button(page, /^Download from portal/).click();
  await expect(page.getByLabel('Saved Runs')).toHaveValue('2');
  // A tick in run 2 that must not carry over when another run is chosen.
  await rows(page).first().getByRole('checkbox').check();

  const late = { lines: [{ id: 1, party_name: 'Late & Co.', status: 'MATCHED' }] };
  await sandbox.next(`${path}/runs/1/lines`, { body: { status: true, data: late } });
  // Run 1's answer is held until run 2 has been chosen again. Arriving late, it must not replace
  // the lines on screen.
  const release = await holdNext(page, /runs\/1\/lines/);
  await page.getByLabel('Saved Runs').selectOption('1');
  await expect(button(page, 'Accept selected')).toBeDisabled();
  await page.getByLabel('Saved Runs').selectOption('2');
  await release();
  await expect(rows(page).first()).toContainText('Bright Star');
  await expect(page.getByText('Late & Co.')).toHaveCount(0);
  await expect(button(page, 'Accept selected')).toBeDisabled();

  // Deleting run 2 leads to run 1, and deleting that one leaves none.
  for (const left of ['1', '']) {
    await button(page, 'Delete Run').click();
    await button(page, 'Delete').click();
    await expect(page.getByLabel('Saved Runs')).toHaveValue(left);
  }
  await expect(page.getByText('No reconciliation run selected.')).toBeVisible();
  for (const name of ['Load', 'Excel', 'Delete Run', 'AI Fuzzy Match']) {
    await expect(button(page, name)).toBeDisabled();
  }

  await show(page, 'ITC Reconciliation');
  await expect(page.getByText('Load a reconciliation run first.')).toBeVisible();
  await page.getByLabel('Return Period').fill('2026-05');
  // The figures on screen must not be saved for a month whose claim has not been read yet.
  await expect(button(page, 'Save')).toBeDisabled();
  await sandbox.next(`${path}/itc`, { status: 500 });
  await button(page, 'Refresh').click();
  await expect(page.getByRole('alert')).toBeVisible();
  await expect(button(page, 'Save')).toHaveCount(0);
  await button(page, 'Try again').click();
  await expect(page.getByText('ITC claimed in GSTR-3B · 05/2026')).toBeVisible();
  const refusal = { status: 401, body: { status: false, message: 'Please sign in again.' } };
  // Bound to POST, so that a read of the same path does not use it up.
  await sandbox.next(`${path}/itc`, refusal, { method: 'POST' });
  await button(page, 'Save').click();
  await expect(page).toHaveURL(/\/login$/);
  await expect(page.getByRole('alert')).toHaveText('Please sign in again.');
});

test('thousands of lines are ticked at once, and only those in sight are drawn', async ({
  page,
  sandbox,
}) => {
  // Three in every ten lines are Aravalli's, 1500 of 5000. Filtered, they run T/1, T/2, T/3, T/11,
  // which is why the fourth row below shows T/11.
  const lines = Array.from({ length: 5000 }, (_, at) => ({
    id: at + 1,
    party_name: at % 10 < 3 ? 'Aravalli Cables' : 'Nilgiri Tea Company',
    portal_inum: `T/${at + 1}`,
    status: 'MATCHED',
  }));
  await sandbox.next(`${path}/runs/1/lines`, { body: { status: true, data: { lines } } });
  await page.goto('/reports/gst/reconciliation/runs/1');
  await expect(rows(page).first()).toContainText('T/1');
  // Far fewer rows than lines are in the page, so ticking all has to work on the data and not on
  // the drawn boxes.
  expect(await rows(page).count()).toBeLessThan(60);
  await page.getByPlaceholder(/^Search party/).fill('aravalli');
  await expect(rows(page).nth(3)).toContainText('T/11');
  await page.getByRole('checkbox', { name: 'Select all lines' }).check();
  await expect(page.getByText('1500 selected')).toBeVisible();

  await rows(page)
    .last()
    .evaluate((row) => row.scrollIntoView());
  // The sandbox does not know these made-up lines and refuses them. The selection must survive
  // that, so that it need not be made again.
  await button(page, 'Accept').click();
  await expect(page.getByText('Not all of these lines belong to this run.')).toBeVisible();
  await expect(page.getByText('1500 selected')).toBeVisible();
});
