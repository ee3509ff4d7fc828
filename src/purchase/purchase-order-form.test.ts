// @vitest-environment happy-dom
import { expect, test } from 'vitest';
import { getFirmSettings } from '@/core/settings';
import { chooseProduct, newEntry } from '@/shared/document-form/lines/line-entry';
import { readLookups } from '@/shared/document-form/lookups';
import { newDocument, storedDocument } from '@/shared/document-form/opening';
import { documentBody } from '@/shared/document-form/sending';
import { purchaseOrderForm } from './purchase-order-form';

/**
 * The defaults stand second on purpose: code that simply took the first series or the first tax
 * class would fail the test below.
 */
const formData = {
  series: [{ vou_prefix: 'PO/' }, { vou_prefix: 'PO/B/', vou_no_digit: 5, is_default: '1' }],
  lookups: { tax_classes: [{ id: 1 }, { id: 2, tax_type: 2, is_default: '1' }] },
};
const context = {
  form: purchaseOrderForm,
  lookups: readLookups(formData),
  settings: getFirmSettings(),
};

// Five digits from the default series turn the first number into 00001 behind the prefix PO/B/.
test('a new order takes the default series with its width, and the default class', () =>
  expect(newDocument(context)).toMatchObject({ trans_number: 'PO/B/00001', tax_class_id: '2' }));

// The rate of 12 in tax_1_per goes before the 18 in gst_per and is split into 6 and 6; the 18
// would have given 9 and 9. The goods have no price, so the typed 75 must survive.
test('goods without an HSN row bring their own rate; without a price they leave the typed one', () => {
  const editing = { ...context, taxType: 1 as const };
  const entry = { ...newEntry(editing), price: '75' };
  expect(chooseProduct(entry, { id: 1, tax_1_per: 12, gst_per: 18 }, editing)).toMatchObject({
    ...{ price: '75', tax_1_per: '0', tax_2_per: '6', tax_3_per: '6' },
  });
});

// The record goes through opening and sending in one pass. Its due date is read day first, so
// 04-07-2026 leaves as 2026-07-04, and the absent delivery date leaves as null. The stored
// termsConditions are not picked up, since the order's form names termsData alone. A rate of 0
// must not be taken for a missing one.
test('an order says that it books nothing, and keeps a line that was set to 0 %', () => {
  const itemList = [{ id: 3, item_id: 1, qty: 1, price: 10, gst_per: 0 }];
  const record = { party_id: 28, challan_no: 'R 4', due_date: '04-07-2026', itemList };
  const stored = storedDocument({ ...record, termsConditions: [{ term_id: 1 }] }, '12', context);
  expect(documentBody(stored, context)).toMatchObject({
    ...{ challan_no: 'R 4', delivery_date: null, due_date: '2026-07-04', termsData: [] },
    ...{ ledger_eff: 0, p_or_m: 1, inv_type: 'PURCHASE' },
    itemData: [{ id: 3, gst_per: 0, tax_amount: 0 }],
  });
});
