// @vitest-environment happy-dom
import { expect, test } from 'vitest';
import { getFirmSettings } from '@/core/settings';
import { lineOf } from '@/shared/document-form/lines/entered-line';
import { changeEntry, chooseProduct, newEntry } from '@/shared/document-form/lines/line-entry';
import { readLookups } from '@/shared/document-form/lookups';
import { newDocument, storedDocument } from '@/shared/document-form/opening';
import { documentBody } from '@/shared/document-form/sending';
import { localTotals } from '@/shared/document-form/totals';
import { grnForm } from './grn-form';

const context = { form: grnForm, lookups: readLookups({}), settings: getFirmSettings() };
/**
 * The const assertion keeps the type at the literal 1 instead of widening it to number.
 */
const editing = { ...context, taxType: 1 as const };

test('a receipt knows no tax until its class or its supplier brings one', () =>
  expect(newDocument(context)).toMatchObject({ tax_type: '3', tax_class: 'PURTFACC' }));

test('goods come in by quantity, whatever a stored line says', () => {
  // The line is stored with a stock_eff of 3 and with batch details, neither of which may come
  // through. Its two halves of 9 % must come out as a gst_per of 18.
  const itemList = [
    {
      id: 3,
      item_id: 1,
      stock_eff: 3,
      stock_detail: '[{"batch_no":"S1"}]',
      tax_2_per: 9,
      tax_3_per: 9,
    },
  ];
  const record = { party_id: 28, tax_class_id: 1, tax_type: 1, doc_no: 881, itemList };
  const body = documentBody(storedDocument(record, '7', context), context);
  expect(body).toMatchObject({
    ...{ doc_no: '881', doc_date: null, ledger_eff: 0, p_or_m: 1, inv_type: 'PURCHASE' },
    itemData: [{ id: 3, stock_eff: 1, p_or_m: 1, gst_per: 18, tax_per: 18 }],
  });
  // toMatchObject lets additional keys pass, so the absence of these is checked on the whole body
  // as text.
  expect(JSON.stringify(body)).not.toMatch(/stock_detail|challan_no|delivery_date|due_date/);
});

test('a discount that was typed first is taken off the price of the goods', () => {
  // The 10 % are typed while the entry has no product and no price. Choosing the product brings
  // the price of 100, and only then can the 10 off and the 90 left be worked out.
  const discounted = changeEntry(newEntry(editing), 'disc_per', '10', editing);
  const line = lineOf(chooseProduct(discounted, { id: 1, purchase_price: 100 }, editing), editing);
  expect(line).toMatchObject({ disc_amount: 10, taxable_amount: 90 });
});

// An empty tax_amount is passed over for the 50 in the columns, and the missing net amount is made
// up as 1000 + 50. An answer without any figure gives undefined, not zeros.
test.each<[object, number[] | undefined]>([
  [
    { taxable_amount: 1000, total_tax: 180, round_off: 0.4, net_amount: 1180.4 },
    [1000, 180, 0.4, 1180.4],
  ],
  [{ summary: { sub_total: 1000, tax_amount: 180, net_amount: 1180 } }, [1000, 180, 0, 1180]],
  [{ taxable_amount: 1000, tax_amount: '', columns: { item_tax_amount: 50 } }, [1000, 50, 0, 1050]],
  [{ message: 'Busy' }, undefined],
])('the answer %o is saved as %o', (answer, told) => {
  const totals = grnForm.totals.calculation?.read({ data: answer }, 2, 0);
  expect(totals && [totals.taxable, totals.tax, totals.roundOff, totals.net]).toEqual(told);
});

test('without the service, a stored discount wins over its percentage', () => {
  // The percentage would take 50 off and leave 450; the stored amount takes 25 off, which leaves
  // 475.
  const itemList = [{ item_id: 1, qty: 1, price: 500, disc_per: 10, disc_amount: 25 }];
  const { lines } = storedDocument({ itemList }, '7', context);
  expect(localTotals(lines, context).taxable).toBe(475);
});
