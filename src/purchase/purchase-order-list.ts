/*
 * Sets up the list of purchase orders with its tabs, rows and the actions that move an order from
 * stage to stage. Editing and deleting both hang on isUndecided, while closing and reopening are
 * tied to tabs. The three actions share statusChange, and listScreen makes the screen from the
 * whole description.
 */
import { textOf } from '@/core/answers';
import { recordPath } from '@/core/record-id';
import { approve } from '@/shared/list/document-approval';
import { documentRow } from '@/shared/list/document-row';
import {
  isUndecided,
  type ListedDocument,
  reOpen,
  shortClose,
  stageTabs,
} from '@/shared/list/document-stage';
import { listScreen } from '@/shared/list/ListScreen';
import type { ListDescription } from '@/shared/list/list-description';
import { PurchaseOrderForm } from './purchase-document-forms';
import { PurchaseOrderView } from './purchase-document-views';

/**
 * Spread into each action below. Approving replaces the path with a plain 'purchase-orders', so
 * the function here serves short-closing and reopening.
 */
const statusChange = {
  document: 'Purchase Order',
  title: 'Purchase Order',
  short: 'order',
  // The status hangs behind the record's own path; for quotations it stands before the id instead.
  path: ({ id }: ListedDocument) => `${recordPath('purchase-orders', id)}/status`,
};

export const purchaseOrderList: ListDescription<ListedDocument> = {
  title: 'Purchase Order',
  moduleCode: 'purchase',
  noun: 'purchase order',
  noticeDuration: 2000,
  searchPlaceholder: 'Search by PO number, vendor, or amount...',
  path: 'purchase-orders',
  tabs: stageTabs(['pending', 'approved', 'completed', 'closed'], ['tab']),
  permission: 'purchaseOrder',
  // The subtitle follows the spread to replace the one from documentRow, so an order without a
  // supplier shows '-'.
  row: (order) => ({
    ...documentRow(order, { letters: 'PO', party: 'Vendor' }),
    subtitle: textOf(order.party_name) || '-',
  }),
  canEdit: isUndecided,
  canDelete: isUndecided,
  form: PurchaseOrderForm,
  view: PurchaseOrderView,
  voucher: { code: 'POrd', title: 'Purchase Order' },
  actions: [
    approve({ ...statusChange, path: 'purchase-orders', party: 'Vendor' }),
    shortClose({ ...statusChange, tabs: ['approved'] }),
    reOpen({ ...statusChange, tabs: ['completed', 'closed'] }),
  ],
};

const PurchaseOrderList = listScreen(purchaseOrderList);
export default PurchaseOrderList;
