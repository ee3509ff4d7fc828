// @vitest-environment happy-dom
import { expect, test } from 'vitest';
import { getFirmSettings } from '@/core/settings';
import { chooseProduct, newEntry } from '@/shared/document-form/lines/line-entry';
import { readLookups } from '@/shared/document-form/lookups';
import { storedDocument } from '@/shared/document-form/opening';
import { purchaseQuotationForm } from './purchase-quotation-form';

/**
 * The supplier has a tax number in the lookups, so the first test can tell whether it slips into a
 * stored quotation that has none.
 */
const context = {
  form: purchaseQuotationForm,
  lookups: readLookups({}, { parties: [{ id: 28, party_name: 'Aravalli', tin_no: '24A' }] }),
  settings: getFirmSettings(),
};
const editing = { ...context, taxType: 1 as const };

// The three rates add up to 19, so 1000 bears 190 of tax and comes to 1190. The name is looked up
// by party_id, but the missing tax number stays empty. A line without rates gets no text, rather
// than one with 0 %.
test('the card of a stored line tells its taxes, CESS included; its supplier stays as quoted', () => {
  const line = { item_id: 1, taxable_amount: 1000, tax_2_per: 9, tax_3_per: 9, tax_4_per: 1 };
  const record = { party_id: 28, itemList: [line, { item_id: 2 }] };
  const { party_name, tin_no, lines } = storedDocument(record, '7', context);
  expect([party_name, tin_no]).toEqual(['Aravalli', '']);
  expect(lines[0]).toMatchObject({ tax_amount: 190, net_amount: 1190 });
  expect(lines.map(purchaseQuotationForm.lines.rateText ?? String)).toEqual(['(GST: 19%)', '']);
});

// The purchase price goes before the selling price, then comes the MRP, and last a plain 0 that
// overwrites even the typed 75. Rates of 0 are passed over, so tax_per 12 is used and halved into
// 6.
test.each([
  [{ purchase_price: 80, price: 100 }, '80'],
  [{ mrp: 120 }, '120'],
  [{}, '0'],
])('goods with %o are quoted at %s', (prices, price) => {
  const item = { id: 1, tax_1_per: 0, gst_per: 0, tax_per: 12, ...prices };
  const entry = { ...newEntry(editing), price: '75' };
  expect(chooseProduct(entry, item, editing)).toMatchObject({ price, tax_2_per: '6' });
});
