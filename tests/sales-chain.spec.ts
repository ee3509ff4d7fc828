import type { Page } from '@playwright/test';
import { type Body, button, cards, choose } from './harness/document-form';
import { expect, type SandboxControl, signedInTest as test } from './harness/test';

const save = (page: Page) => page.getByRole('button', { name: 'Save', exact: true });

/** Opens an empty form for a customer, and what is pending with them. */
async function begin(page: Page, path: string, customer: string, source: string) {
  await page.goto(path);
  await button(page, 'Add New').click();
  await choose(page, 'Select Customer', customer);
  await button(page, /^Load from/).click();
  await button(page, `Create Entry: ${source}`).click();
}

/** Takes one line of a document, and none of the others that are pending. */
async function take(page: Page, text: string) {
  await button(page, 'Unmark All').click();
  const line = page.getByRole('listitem').filter({ hasText: text }).first();
  await line.getByRole('checkbox').check();
  await button(page, 'Create (1)').click();
  await expect(cards(page)).toHaveCount(1);
}

/** Saves a new document, finds it in its list, and answers what was sent. */
async function saved(page: Page, sandbox: SandboxControl): Promise<Body> {
  await save(page).click();
  await expect(save(page)).toHaveCount(0);
  const [sent] = (await sandbox.requests()).flatMap(({ body }) => (body as Body) ?? []).slice(-1);
  const { trans_number: number } = sent;
  await expect(page.getByRole('option', { selected: true })).toContainText(number);
  return sent;
}

test('what a customer has accepted is ordered, delivered and billed', async ({ page, sandbox }) => {
  test.setTimeout(60_000);
  await begin(page, '/sales/order', 'Deccan', 'Sales Quotation');
  await take(page, 'Quot#');
  const order = await saved(page, sandbox);
  expect(order).toMatchObject({ from_vou_name_s: 'SQuot', inv_type: 'SALES' });

  await begin(page, '/sales/challan', 'Deccan', 'Sales Order');
  await take(page, order.trans_number);
  await expect(page.getByLabel('Ship To').locator(':checked')).toContainText('Main Store');
  await button(page, 'Show More').click();
  await page.getByLabel('Transport').selectOption({ index: 1 });
  const challan = await saved(page, sandbox);
  expect(challan).toMatchObject({ ship_to_id: 5, masterDetails: { i_col_1: 1 } });

  await begin(page, '/sales/invoice', 'Deccan', 'Delivery Challan');
  await take(page, challan.trans_number);
});

test('goods that were delivered without tax are billed with it', async ({ page }) => {
  await begin(page, '/sales/invoice', 'Asha', 'Delivery Challan');
  await button(page, /^Create \(/).click();
  await expect(cards(page).first()).toContainText('GST 18%');
});
