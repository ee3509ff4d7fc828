/*
 * Checks the store reports, from the stock register and its item movements to the forecast that
 * turns into draft purchase orders. The forecast tests follow a selection of products through a
 * supplier choice and an order sheet, and then through reloads that fail or come back empty. Held
 * answers decide whether an order or a new forecast arrives first, and the recorded requests show
 * that nothing was sent twice.
 */
import type { Page } from '@playwright/test';
import { moveClock } from './harness/day';
import { holdNext } from './harness/hold';
import { restrictTo } from './harness/rights';
import { expect, signedInTest as test } from './harness/test';

const rows = (page: Page) => page.locator('tbody tr');
const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true });

test('a product of the register opens on its movements, counted in dozens without another request', async ({
  page,
  sandbox,
}) => {
  await page.goto('/reports/store');
  await page.getByRole('link', { name: 'Stock Register' }).click();
  await expect(rows(page).first()).toContainText('Modular Switch 6A');
  // Takes the first request of the register. An unset category must be left out of the query
  // altogether, not sent empty.
  const [asked] = await sandbox.requests('reports/stock-summary');
  expect(asked?.query).toMatchObject({ stock_type: '1' });
  expect(Object.keys(asked?.query ?? {})).not.toContain('category_id');

  await page.getByLabel('From Date').fill('01-01-2020');
  await page.getByRole('button', { name: 'Load' }).click();
  await rows(page).first().click();
  // The typed 01-01-2020 travels on to the movements in ISO form, followed by the end date.
  await expect(page).toHaveURL(/item-history\/1\?from_date=2020-01-01&to_date=/);
  await expect(page.getByText('[P001] Modular Switch 6A')).toBeVisible();
  await expect(page.getByLabel('Location', { exact: true })).toHaveCount(0);
  const badge = page.getByText(/^Closing: /);
  // Read before the unit changes, as the badge is looked up anew at each use and would then give
  // dozens.
  const pieces = Number((await badge.textContent())?.replace('Closing: ', ''));
  await page.getByLabel('UOM').selectOption('DOZ (÷ 12)');
  // For 75 pieces the badge must read 6.25.
  await expect(badge).toHaveText(`Closing: ${(pieces / 12).toFixed(2)}`);
  // Both texts are taken before searching. The number in the row's fourth cell must then leave
  // that very row and no other.
  const third = await rows(page).nth(2).textContent();
  const number = await rows(page).nth(2).getByRole('cell').nth(3).textContent();
  await page.getByPlaceholder(/^Search voucher, ref no/).fill(number ?? '');
  await expect(rows(page)).toHaveText([third ?? '']);
  // Neither the change of unit nor the search may ask the service again; both work on the rows
  // already loaded.
  expect(await sandbox.requests('reports/item-history')).toHaveLength(1);
});

test('products at risk are ordered from one supplier, hidden ones too, and only once', async ({
  page,
  sandbox,
}) => {
  await page.goto('/reports/store/stock-forecast');
  await page.getByRole('button', { name: /Critical/ }).click();
  await expect(page.getByText('Showing 2 of 61')).toBeVisible();
  // Three products stay ticked while the filter shows two rows, so the selection reaches beyond
  // what is visible.
  await page.getByLabel('Select Junction Box 100 mm').uncheck();
  await expect(page.getByText('3 items selected')).toBeVisible();
  await button(page, 'Bright Star Lighting').click();
  await page.getByLabel('Preferred Supplier').click();
  await page.getByRole('option', { name: /Reliable Switchgear/ }).click();
  await button(page, 'Save Supplier').click();
  await expect(page.getByText('Preferred supplier assigned.')).toBeVisible();
  // The new supplier has to appear in the row without the ticks being lost.
  await expect(rows(page).first()).toContainText('Reliable Switchgear');
  await expect(page.getByText('3 items selected')).toBeVisible();

  await button(page, 'Create Draft PO').click();
  const quantity = page.getByLabel('Reorder Qty (PCS)').first();
  // One supplier for all the lines is what makes them a single order, as the message after
  // submitting confirms.
  await page.getByLabel(/^Select Supplier for All/).click();
  await page.getByRole('option', { name: /Bright Star Lighting/ }).click();
  // An emptied quantity counts as not above zero and stops the submission.
  await quantity.fill('');
  await button(page, 'Submit Draft Purchase Orders').click();
  await expect(page.getByText('All selected items must have Reorder Qty > 0.')).toBeVisible();
  await quantity.fill('24');
  // It stays with the screen, and is lost with it.
  await button(page, 'Back').last().click();
  await expect(quantity).toHaveCount(0);
  // Each of these would throw away the entered quantities, so each must ask first. Cancel keeps
  // them, and 24 is still there when the sheet is opened again.
  for (const press of ['Back', 'Refresh', 'Calculate Velocity']) {
    await button(page, press).click();
    await page.getByRole('alertdialog').getByRole('button', { name: 'Cancel' }).click();
  }
  await button(page, 'Create Draft PO').click();
  await expect(quantity).toHaveValue('24');
  const path = 'reports/stock-forecast/draft-po';
  // The delay in milliseconds keeps the order under way while the second click of the double click
  // lands; one request in total shows that it was ignored.
  await sandbox.next(path, { delay: 300 });
  // The notice of its failure takes the place of the one that tells of the orders.
  const forecast = await holdNext(page, /reports\/stock-forecast(\?|$)/);
  await sandbox.next('reports/stock-forecast', { status: 500 });
  await button(page, 'Submit Draft Purchase Orders').dblclick();
  await expect(page.getByText(/^Created 1 Draft PO\(s\): PO\//)).toBeVisible();
  expect(await sandbox.requests(path)).toHaveLength(1);
  await forecast();
  await expect(page.getByText('Server Error')).toBeVisible();
  // After the failed reload there is nothing left to order from until Refresh succeeds.
  await expect(button(page, 'Create Draft PO')).toHaveCount(0);
  await button(page, 'Refresh').click();
  // What was just ordered is not ticked anew; the junction boxes were left out.
  await expect(page.getByText('1 item selected')).toBeVisible();
  await page.getByRole('button', { name: /Low Stock/ }).click();
  await expect(page.getByText('Showing 2 of 61')).toBeVisible();

  // A fresh load of the order list shows that the draft was really stored.
  await page.goto('/purchase/order');
  await expect(page.getByText('Bright Star Lighting').first()).toBeVisible();
});

test('what has arrived meanwhile is not ordered; open orders stay as they are', async ({
  page,
  sandbox,
}) => {
  const path = 'reports/stock-forecast';
  await page.goto('/reports/store/stock-forecast');
  // Fits both one item and several items.
  const selected = page.getByText(/ items? selected$/);
  // Kept as text, to be compared once the new forecast has arrived.
  const before = (await selected.textContent()) ?? '';
  await button(page, 'Create Draft PO').click();
  const orders = page.getByLabel(/^Reorder Qty/);
  await expect(orders.first()).toBeVisible();
  const count = await orders.count();
  const letGo = await holdNext(page, /reports\/stock-forecast(\?|$)/);
  await sandbox.next(path, { body: { status: true, data: { items: [] } } });
  // An hour in milliseconds. With the clock moved on, the click on the heading makes the page ask
  // for the forecast again, and that request is the one being held.
  await page.evaluate(moveClock, 3_600_000);
  await page.getByRole('heading', { name: 'Create Draft Purchase Orders' }).click();
  await letGo();
  // The empty forecast must not clear an order sheet that is open. It shows after Back, and the
  // selection goes with it.
  await expect(orders).toHaveCount(count);
  await expect(selected).toHaveText(before);
  await button(page, 'Back').last().click();
  await expect(page.getByText('No forecast items found.')).toBeVisible();
  await expect(selected).toHaveCount(0);
});

test('who only reads reports orders from the forecast, as far as the service allows', async ({
  page,
  sandbox,
  signedIn,
}) => {
  // The single right to read stock in hand also opens the forecaster, so exactly two links are
  // expected, in this order.
  const right = { key: 'report/storeReport/stockInHand', is_report: 1, read: 1 };
  await restrictTo(right, { page, sandbox, signedIn });
  await page.goto('/reports/store');
  await expect(page.getByRole('main').getByRole('link')).toHaveText([/In Hand/, /Forecaster/]);
  await page.getByRole('link', { name: 'Stock In Hand' }).click();
  await expect(rows(page).first()).toContainText('Modular Switch 6A');
  // The movements of a product are for readers of the register.
  await expect(page.getByText('Open ›')).toHaveCount(0);
  await page.goBack();
  await page.getByRole('link', { name: 'Stock Forecaster' }).click();
  await page.getByLabel('Select Junction Box 100 mm').uncheck();
  await button(page, 'Create Draft PO').click();
  const refusal = { status: 403, body: { status: false, message: 'Ask the owner.' } };
  // The order button is offered although the user merely reads reports. The service decides, and
  // its own message must reach the screen when it refuses.
  await sandbox.next('reports/stock-forecast/draft-po', refusal);
  await button(page, 'Submit Draft Purchase Orders').click();
  await expect(page.getByText('Ask the owner.')).toBeVisible();
});
