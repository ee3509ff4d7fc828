/*
 * Carries goods through the sales documents, each made from the one before. The first test saves
 * an order from a quotation and a challan from that order, finds each again by its trans_number,
 * and ends once the challan is taken into an invoice. The second bills a challan without tax.
 */
import { begin, openPending, saved, take } from './harness/document-chain';
import { button, cards } from './harness/document-form';
import { expect, signedInTest as test } from './harness/test';

test('what a customer has accepted is ordered, delivered and billed', async ({ page, sandbox }) => {
  test.setTimeout(60_000);
  await begin(page, '/sales/order', 'Select Customer', 'Deccan');
  await openPending(page, 'Sales Quotation');
  await take(page, 'Quot#');
  const order = await saved(page, sandbox);
  expect(order).toMatchObject({ from_vou_name_s: 'SQuot', inv_type: 'SALES' });

  await begin(page, '/sales/challan', 'Select Customer', 'Deccan');
  await openPending(page, 'Sales Order');
  await take(page, order.trans_number);
  await expect(page.getByLabel('Ship To').locator(':checked')).toContainText('Main Store');
  await button(page, 'Show More').click();
  // Index 1 is the second entry of the list; the saved challan must carry it as 1 in i_col_1.
  await page.getByLabel('Transport').selectOption({ index: 1 });
  const challan = await saved(page, sandbox);
  expect(challan).toMatchObject({ ship_to_id: 5, masterDetails: { i_col_1: 1 } });

  await begin(page, '/sales/invoice', 'Select Customer', 'Deccan');
  await openPending(page, 'Delivery Challan');
  await take(page, challan.trans_number);
});

test('goods that were delivered without tax are billed with it', async ({ page }) => {
  await begin(page, '/sales/invoice', 'Select Customer', 'Asha');
  await openPending(page, 'Delivery Challan');
  await button(page, /^Create \(/).click();
  await expect(cards(page).first()).toContainText('GST 18%');
});
