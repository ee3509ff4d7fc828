// @vitest-environment happy-dom
import { expect, test } from 'vitest';
import { numberOf, pdfTitleOf } from '@/shared/document-view/document-description';
import { purchaseDocTypes } from './purchase-document-types';

const { invoice, grn, order, quotation } = purchaseDocTypes;

/** The firm's number and the supplier's, which change places from kind to kind. */
test.each([
  ['invoice', invoice, { doc_no: 'V-12', trans_number: 'INV-7' }, 'V-12', 'INV-7'],
  ['invoice without a number of its own', invoice, { trans_number: 'INV-7' }, 'INV-7', 'INV-7'],
  ['older invoice', invoice, { doc_no: 'V-9', supplier_inv_no: 'SUP-9' }, 'V-9', 'SUP-9'],
  ['goods receipt', grn, { trans_number: 'GRN-3', doc_no: 881 }, 'GRN-3', '881'],
  ['order', order, { trans_number: 'PO-5', bill_no: 'B-1' }, 'PO-5', 'B-1'],
  ['nameless order', order, { id: 5 }, 'POrd #5', ''],
  ['nothing', order, {}, '-', ''],
])('%s', (_, document, record, number, supplierBill) => {
  expect(numberOf(document, record)).toBe(number);
  // Takes the supplier's number by position, so it has to stay the first fact of each kind. An
  // invoice with nothing but "INV-7" shows it in both places, since both lists of names contain
  // trans_number.
  const [bill] = document.facts;
  expect(bill?.value(record, document)).toBe(supplierBill);
});

test('a PDF without a number is named by its code', () =>
  expect(pdfTitleOf(order, { id: 5 })).toBe('POrd #5'));

test.each([
  [quotation, 'Ref No'],
  [order, 'Ref No'],
  [invoice, 'PO No'],
])('the reference on %o', (document, label) => {
  // Only challan_no is filled, so the filter finds whichever facts read it. Exactly one may do so:
  // the PO and the reference stand side by side in each document and would otherwise show the same
  // number twice.
  const told = document.facts.filter(
    (fact) => fact.value({ challan_no: 'R-9' }, document) === 'R-9',
  );
  expect(told.map((fact) => fact.label)).toEqual([label]);
});
