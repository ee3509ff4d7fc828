/*
 * Checks that the dashboard's figures hold still while they load, follow what is saved and agree
 * with the reports they lead to. `tile` finds a section by its link, and `amountOf` waits until
 * that section is no longer busy before it reads the number. Where a figure is expected to change,
 * the reading is polled, because a tile can be idle and still show the former amount. The last
 * test alters one month in the real answer to get a figure below nought.
 */
import type { Page } from '@playwright/test';
import { toNumber } from '@/core/decimal';
import { yearBefore } from '../sandbox/calendar';
import { type Body, button, choose } from './harness/document-form';
import { expect, signedInTest as test } from './harness/test';

const tile = (page: Page, name: string) =>
  page.locator('section').filter({ has: page.getByRole('link', { name, exact: true }) });

/**
 * Takes off the rupee sign before the conversion, so that amounts can be added and compared as
 * numbers.
 */
const amountIn = (text: string | null) => toNumber(text?.replace('₹', ''));

/** The amount of a tile, once it is read. */
async function amountOf(page: Page, name: string): Promise<number> {
  await expect(tile(page, name)).toHaveAttribute('aria-busy', 'false');
  return amountIn(await tile(page, name).locator('strong').textContent());
}

test.describe('in a small window', () => {
  test.use({ viewport: { width: 1024, height: 700 } });

  test('figures that come late move nothing that can be pressed', async ({ page, sandbox }) => {
    // The delay leaves time to note the places before these figures arrive.
    for (const path of ['reports/due-payments', 'sales-orders', 'reports/sales-summary']) {
      await sandbox.next(path, { delay: 800 }, { times: 2 });
    }
    // Pairs the text of each link with its distance from the top, so a link that moves, vanishes
    // or changes its order shows up in the comparison.
    const places = () =>
      page
        .locator('#main-content :is(nav, section[aria-labelledby^="group-"]) a')
        .evaluateAll((links) =>
          links.map((link) => [link.textContent, link.getBoundingClientRect().top]),
        );
    await page.goto('/dashboard');
    await expect(page.getByText('Overdue customers')).toBeVisible();
    const before = await places();
    // Guards the comparison: were the selector to find nothing, two empty lists would be equal
    // too.
    expect(before.length).toBeGreaterThan(40);
    await expect(page.getByText(/^\d+ days$/).first()).toBeVisible();
    await expect(page.locator('#main-content [aria-busy="true"]')).toHaveCount(0);
    expect(await places()).toEqual(before);
  });
});

test('what is saved is told on the way back, and in the other window', async ({
  page,
  context,
  sandbox,
}) => {
  // A page of the same context shares login and storage, like a second window of one browser.
  const other = await context.newPage();
  for (const each of [other, page]) await each.goto('/dashboard');
  const before = await amountOf(page, 'To receive');
  expect(await amountOf(other, 'To receive')).toBe(before);
  await page.bringToFront();

  const actions = page.getByRole('navigation', { name: 'Quick Actions' });
  await actions.getByRole('link', { name: 'Sales Invoice' }).click();
  await button(page, 'Add New').click();
  await choose(page, 'Select Customer', 'Ambika');
  await button(page, 'Add new line').click();
  await choose(page, 'Select Product', 'Claw Hammer');
  await button(page, 'Save Item').click();
  await page.getByRole('button', { name: 'Save', exact: true }).click();
  await expect(page.getByText('Sales Invoice created successfully!')).toBeVisible();
  const sent = await sandbox.requests('sales-invoices');
  const invoice = sent.find(({ method }) => method === 'POST')?.body as Body;
  // The expected amount comes from the invoice as the page sent it, so the test needs no price or
  // tax rate of its own.
  const after = before + toNumber(invoice.net_amount);
  expect(after).toBeGreaterThan(before);

  await expect(page.getByRole('heading', { name: 'Add Sales Invoice' })).toHaveCount(0);
  await page.goBack();
  await expect.poll(() => amountOf(page, 'To receive')).toBe(after);
  await other.bringToFront();
  // Shift enters nothing, but it is a key press in the window that was in the background.
  await other.keyboard.press('Shift');
  await expect.poll(() => amountOf(other, 'To receive')).toBe(after);
});

test('the figures of an ended year are those of its last day, also where they lead', async ({
  page,
  signedIn,
}) => {
  await page.goto('/dashboard');
  await button(page, 'Open Navigation Menu').click();
  await button(page, /^FY:/).click();
  await page.getByRole('button', { name: yearBefore(signedIn.financialYear) }).click();
  await expect(page.getByText('As on31-03-2026')).toBeVisible();
  // An ended year has its figures, but no longer a list of things to do.
  await expect(page.getByRole('heading', { name: 'To do' })).toHaveCount(0);
  const toPay = await amountOf(page, 'To pay');

  await page.getByRole('link', { name: 'Om Sai Transport' }).click();
  await expect(page.getByLabel('Party', { exact: true })).toHaveText('Om Sai Transport');
  await expect(page.getByLabel('Due Status')).toHaveValue('over_due');
  await page.goBack();
  await page.getByRole('link', { name: 'To pay', exact: true }).click();
  await expect(page.getByLabel('Type', { exact: true })).toHaveValue('Payable');
  await expect(page.getByLabel('As On Date')).toHaveValue('31-03-2026');
  const due = page.locator('tfoot td').last();
  // The tile shows whole rupees, so the total of the report is rounded before the two are
  // compared.
  await expect.poll(async () => Math.round(amountIn(await due.textContent()))).toBe(toPay);
});

test('the months tell their figures to pointer and keys, also one below nought', async ({
  page,
}) => {
  await page.route(/reports\/sales-summary/, async (route) => {
    const response = await route.fetch();
    const answer = await response.json();
    // The months begin with April, so index 2 is June.
    answer.data.padded_months[2].taxable_amount = -4000;
    await route.fulfill({ response, json: answer });
  });
  await page.goto('/dashboard');
  const chart = page.locator('section').filter({ hasText: /^Sales and purchases/ });
  await expect(chart).toContainText('December 2026, without tax');
  await chart.getByRole('radio', { name: 'June 2026' }).hover();
  await expect(chart).toContainText('June 2026, without taxSales-₹4,000');
  // Without a pointer on it, the chart goes back to the month it showed at first.
  await page.mouse.move(0, 0);
  await expect(chart).toContainText('December 2026, without tax');
  await chart.getByRole('radio', { name: 'December 2026' }).focus();
  // Six steps to the left lead from December to June, the month altered above.
  for (let press = 0; press < 6; press += 1) await page.keyboard.press('ArrowLeft');
  await expect(chart).toContainText('June 2026, without taxSales-₹4,000');
  await expect(chart.getByRole('row', { name: 'June 2026' })).toContainText('-₹4,000');
});
