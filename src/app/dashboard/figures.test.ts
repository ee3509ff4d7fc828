/*
 * Checks which figures a user sees for given rights and day, and that the to-do counts ask the
 * same question as the lists they lead to. The rights run through the real permission functions,
 * so the cases also cover how screen paths match permission keys.
 */
import { expect, test } from 'vitest';
import { checkPermission, hasPathPermission, type PermissionMap } from '@/core/rights';
import { purchaseOrderList } from '@/purchase/purchase-order-list';
import { purchaseQuotationList } from '@/purchase/purchase-quotation-list';
import { salesEnquiryList } from '@/sales/sales-enquiry-list';
import { salesOrderList } from '@/sales/sales-order-list';
import { salesQuotationList } from '@/sales/sales-quotation-list';
import type { ListedDocument } from '@/shared/list/document-stage';
import { queryOf } from '@/shared/list/list-query';
import { figuresInSight } from './figures';
import { todos } from './todos';

test.each([
  ['salesQuotations', salesQuotationList],
  ['salesOrders', salesOrderList],
  ['purchaseQuotations', purchaseQuotationList],
  ['purchaseOrders', purchaseOrderList],
  ['salesEnquiries', salesEnquiryList],
] as const)('%s are counted as their list counts them', (name, list) => {
  // If the two queries differed, the dashboard would tell another number than the list shows when
  // it is opened.
  expect(todos[name].pending).toEqual(queryOf<ListedDocument>(list, 'pending', {}));
});

const accounting = 'report/accountingReport';
const stock = 'report/storeReport/stockInHand';

// Receivable and payable share one report path, so a single right brings both. Orders need two
// rights: reading opens the list, approving makes them wait for this user, and either one alone
// shows nothing.
test.each<[string, Record<string, object> | null, string[]]>([
  ['not known yet', null, []],
  ['of sales invoices alone', { salesInvoice: { read: 1 } }, []],
  ['to the cash book alone', { [`${accounting}/cashBook`]: { read: 1 } }, ['cash']],
  ['to due payments', { [`${accounting}/duePayments`]: { read: 1 } }, ['receivable', 'payable']],
  ['to the stock in hand', { [stock]: { read: 1 } }, ['runningOut']],
  ['to another report of the store', { 'report/storeReport/expiryStock': { read: 1 } }, []],
  ['to read orders, not to approve them', { salesOrder: { read: 1 } }, []],
  ['to approve orders', { salesOrder: { read: 1, approve: 1 } }, ['salesOrders']],
  ['to approve what cannot be read', { salesOrder: { approve: 1 } }, []],
  ['to enquiries', { salesEnquiry: { read: 1 } }, ['salesEnquiries']],
])('rights %s show what they lead to', (_, rights, names) => {
  const map = rights as PermissionMap | null;
  const app = {
    canOpen: (path: string) => hasPathPermission(map, path),
    hasPermission: (key: string, action?: 'approve') => checkPermission(map, key, action),
  };
  // The names come in the order of reading, so the order is compared as well.
  expect(figuresInSight(app as never, { isToday: true })).toEqual(names);
});

test('nothing waits for anybody in a year that is over, and the stock is read last', () => {
  const owner = { canOpen: () => true, hasPermission: () => true };
  expect(figuresInSight(owner, { isToday: true }).at(-1)).toBe('runningOut');
  // With every right granted, the day alone removes the to-dos and the stock count; these six
  // remain in their order.
  const money = ['receivable', 'payable', 'bank', 'cash', 'sales', 'purchase'];
  expect(figuresInSight(owner, { isToday: false })).toEqual(money);
});
