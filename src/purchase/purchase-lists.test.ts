/*
 * Checks the list descriptions of enquiries, orders, receipts and invoices without rendering a
 * screen. Small records go straight into row, or through the shared helpers queryOf, rowsOf,
 * tabAfterSave and textsOf, and the resulting texts and badges are compared. The tables hold the
 * edge cases: missing names, numbers stored as numbers, unknown states and empty quantities.
 */
import { expect, test } from 'vitest';
import { queryOf, rowsOf, tabAfterSave } from '@/shared/list/list-query';
import { textsOf } from '@/shared/list/list-texts';
import { grnList } from './grn-list';
import { purchaseEnquiryList } from './purchase-enquiry-list';
import { purchaseInvoiceList } from './purchase-invoice-list';
import { purchaseOrderList } from './purchase-order-list';

// The tab 'all' must send no parameters, so its undefined is compared as an empty object.
test.each([
  ['all', undefined],
  ['pending', { tab: 'pending', status: '0' }],
  ['closed', { tab: 'closed', status: '3' }],
])('the enquiries under %s are asked for by %o', (tab, params) =>
  expect(queryOf(purchaseEnquiryList, tab, {}).params).toEqual(params ?? {}),
);

// A new enquiry would not appear under 'closed', so saving there leads to 'all', while 'pending'
// stays where it is.
test.each([
  ['closed', 'all'],
  ['all', 'all'],
  ['pending', 'pending'],
])('an enquiry added under %s shows under %s', (tab, shown) =>
  expect(tabAfterSave(purchaseEnquiryList.tabs, tab, true)).toBe(shown),
);

// The status may come as a number or as text, as '1' shows. An approver alone does not confirm an
// enquiry: without a trans_status, or with an unknown one such as 9, it stays Pending. Nor does
// item_status stand in for trans_status.
test.each([
  [{ trans_status: 0, approve_by: 7 }, 'Confirmed', 'primary'],
  [{ approve_by: 7, item_status: 1 }, 'Pending', 'warning'],
  [{ trans_status: '1' }, 'Completed', 'success'],
  [{ trans_status: 3, approve_by: 7 }, 'Closed', 'medium'],
  [{ trans_status: 9, approve_by: 7 }, 'Pending', 'warning'],
])('the enquiry %o is badged %s', (state, badge, badgeColor) => {
  const row = purchaseEnquiryList.row({ id: 4, ...state }, 1, []);
  expect(row).toMatchObject({ title: 'ENQ #4', subtitle: 'Vendor', badge, badgeColor });
  expect(row.amount).toBeUndefined();
});

// The dash is the order list's own choice; the enquiries above say 'Vendor' in the same place.
test('an order without a supplier says so', () =>
  expect(purchaseOrderList.row({ id: 4 }, 1, [])).toMatchObject({ title: 'PO #4', subtitle: '-' }));

// Without a quantity the unit is dropped as well, so the cell reads '-' and not '- Pcs'.
test.each([
  [{ qty: 5, unit_name: 'Pcs' }, '5 Pcs'],
  [{ qty: 5 }, '5'],
  [{ qty: null, unit_name: 'Pcs' }, '-'],
])('a receipt with %o tells the quantity %s', (goods, quantity) => {
  // The 50 counts the rows before this one, so the first row here must be numbered 51.
  const [row] = rowsOf([{ id: 4, item_name: 'Cable', approve_by: 7, ...goods }], grnList, 50);
  expect(row).toMatchObject({ title: 'GRN #4', amount: 'Cable', badge: 'Pending' });
  expect(row?.details).toContainEqual({ label: '#', value: '51' });
  expect(row?.details).toContainEqual({ label: 'Qty.', value: quantity });
});

// The stored number is numeric, and toBe tells 118 from '118', so a title left unconverted would
// fail.
test.each([
  ['an enquiry', purchaseEnquiryList.row({ id: 4, trans_number: 118 }, 1, [])],
  ['an order', purchaseOrderList.row({ id: 4, trans_number: 118 }, 1, [])],
  ['a receipt', grnList.row({ id: 4, trans_number: 118 }, 1, [])],
])('the number of %s is a text to search in, also without letters', (_, { title }) =>
  expect(title).toBe('118'),
);

// The letters GRN must keep their capitals wherever they stand in a sentence, and take a plain s
// in the plural.
test('a receipt is called by its letters', () => {
  const { deleted, deleteQuestion, loadFailed, log } = textsOf(grnList);
  expect([deleted, deleteQuestion({ id: 4 }), loadFailed, log('print')]).toEqual([
    'GRN deleted successfully!',
    'Are you sure you want to delete GRN #4?',
    'Failed to load GRNs:',
    'Print GRN error:',
  ]);
});

// The third case has just supplier_inv_no, which names the bill in the details but is not among
// the fields for the title, so the title falls back on the id.
test.each([
  [{ doc_no: 'PI/7', trans_number: 'SUP-118' }, 'PI/7', 'SUP-118'],
  [{ doc_no: '', trans_number: 'SUP-118' }, 'SUP-118', 'SUP-118'],
  [{ supplier_inv_no: 'SUP-9' }, 'PURINV #17', 'SUP-9'],
])('an invoice with %o is titled %s and names the bill %s', (numbers, title, bill) => {
  const invoice = { id: 17, ...numbers, doc_date: '2025-06-30', net_amount: 1234.5 };
  const row = purchaseInvoiceList.row(invoice, 1, []);
  // There is no trans_date, so the card must show the voucher date, while the detail for the
  // invoice date stays '-'.
  expect(row).toMatchObject({ title, date: '30-06-2025', amount: '₹1,234.50', badge: 'Invoice' });
  // An array must match in length too, so the empty objects pin the number of details at eight
  // without saying what the rest hold.
  expect(row.details).toMatchObject([{ value: bill }, { value: '-' }, {}, {}, {}, {}, {}, {}]);
  // Without a number the title reads 'PURINV #17', but the delete question uses '#17' alone.
  const called = title.startsWith('PURINV') ? '#17' : title;
  expect(textsOf(purchaseInvoiceList).deleteQuestion(invoice)).toBe(
    `Are you sure you want to delete purchase invoice ${called}? This action cannot be undone.`,
  );
});
