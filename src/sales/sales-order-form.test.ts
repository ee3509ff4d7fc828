// @vitest-environment happy-dom
import { beforeEach, expect, test } from 'vitest';
import { getFirmSettings } from '@/core/settings';
import { takeLines } from '@/shared/document-form/lines/taken-lines';
import { readLookups } from '@/shared/document-form/lookups';
import { newDocument, storedDocument } from '@/shared/document-form/opening';
import { documentBody } from '@/shared/document-form/sending';
import { salesInvoiceForm } from './sales-invoice-form';
import { salesOrderForm } from './sales-order-form';

/**
 * Leaves parties and items out, so a test depends only on the form data it passes.
 */
const contextWith = (formData: object) => ({
  form: salesOrderForm,
  lookups: readLookups(formData, {}),
  settings: getFirmSettings(),
});

// The selected financial year is pinned, as forms take it from storage.
beforeEach(() => localStorage.setItem('nv_selected_fy', '2026-2027'));

// The marked entries stand second in both lists, so taking the first one would fail. The mark may
// be the text '1' or the number 1, and the width of 5 digits pads the number to 00001.
test('a new order takes the default series with its width, and the default class', () => {
  const formData = {
    series: [
      { vou_prefix: 'SO/A/', vou_no_digit: 4 },
      { vou_prefix: 'SO/B/', vou_no_digit: 5, is_default: '1' },
    ],
    lookups: { tax_classes: [{ id: 9 }, { id: 10, tax_type: 2, is_default: 1 }] },
  };
  expect(newDocument(contextWith(formData))).toMatchObject({
    trans_number: 'SO/B/00001',
    tax_class_id: '10',
  });
});

test('a stored order is sent with the rate of its halves, and without terms kept elsewhere', () => {
  const context = contextWith({});
  // The halves of 9 and 9 make a rate of 18 and leave the IGST slot at 0. The terms stand under
  // termsConditions, which this form does not read, and the due date is turned from day first to
  // year first.
  const record = {
    ...{ id: 12, party_id: 1, tax_class_id: 9, challan_no: 'PO 4', due_date: '04-07-2026' },
    termsConditions: [{ term_id: 1, term_title: 'Payment', conditions: '30 days' }],
    itemList: [{ id: 301, item_id: 1, qty: 10, price: 100, tax_2_per: 9, tax_3_per: 9 }],
  };
  const body = documentBody(storedDocument(record, '12', context), context);
  expect(body).toMatchObject({
    challan_no: 'PO 4',
    delivery_date: null,
    due_date: '2026-07-04',
    ...{ ledger_eff: 0, p_or_m: -1, inv_type: 'SALES' },
    itemData: [{ id: 301, gst_per: 18, tax_per: 18, tax_1_per: 0, tax_2_per: 9 }],
    termsData: [],
  });
});

// Makes one case for each document source of both forms, so a source added to either is covered
// without a change here.
test.each(
  [salesOrderForm, salesInvoiceForm].flatMap((form) =>
    (form.sources?.documents ?? []).map((source) => ({ form, source, from: source.label })),
  ),
)('what was taken from a $from without tax is taxed as its goods are', ({ form, source }) => {
  const taxClass = { id: 10, tax_class: 'SALESIGSTACC', tax_type: 2, is_default: 1 };
  // One rate of 18 and one of 0: the goods taxed at 0 show that a true zero is kept and not filled
  // from elsewhere.
  const hsn = [
    { hsn: '8504', tax_1_per: 18 },
    { hsn: '4901', tax_1_per: 0 },
  ];
  const context = { ...contextWith({ lookups: { tax_classes: [taxClass], hsn } }), form };
  const pending = hsn.map(({ hsn }, at) => ({
    ...{ key: `${at}`, docNo: 'SO/1', docDate: '', productName: hsn, pendingQty: 1 },
    ...{
      selected: true,
      raw: { id: at + 1, trans_main_id: 7, hsn_code: hsn, price: 9, tax_per: 0 },
    },
  }));
  // The default class has tax type 2, so the whole rate of the HSN row is expected in tax_1_per,
  // though the source line itself says 0.
  const { lines } = takeLines(pending, source, newDocument(context), context);
  expect(lines.map(({ tax_1_per }) => tax_1_per)).toEqual([18, 0]);
});
