/*
 * Describes the list of sales orders and the steps an order can go through from it. The tabs sort
 * the orders by stage, and the actions approve, short-close or re-open them, sharing one set of
 * texts.
 */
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
import { SalesOrderForm } from './sales-document-forms';
import { SalesOrderView } from './sales-document-views';

/**
 * Spread into all three actions. Approving overrides the path with a fixed one, while the other
 * two call the function for the status address of the single order.
 */
const statusChange = {
  document: 'Sales Order',
  title: 'Sales Order',
  short: 'order',
  path: ({ id }: ListedDocument) => `${recordPath('sales-orders', id)}/status`,
};

export const salesOrderList: ListDescription<ListedDocument> = {
  title: 'Sales Order',
  moduleCode: 'sale',
  noun: 'sales order',
  noticeDuration: 2000,
  searchPlaceholder: 'Search by SO number, customer, or amount...',
  path: 'sales-orders',
  tabs: stageTabs(['pending', 'approved', 'completed', 'closed']),
  permission: 'salesOrder',
  // An order can be edited or deleted only as long as isUndecided holds for it.
  row: (order) => documentRow(order, { letters: 'SO', party: 'Customer' }),
  canEdit: isUndecided,
  canDelete: isUndecided,
  form: SalesOrderForm,
  view: SalesOrderView,
  voucher: { code: 'SOrd', title: 'Sales Order' },
  actions: [
    approve({ ...statusChange, path: 'sales-orders', party: 'Customer / Party' }),
    shortClose({ ...statusChange, tabs: ['approved'] }),
    reOpen({ ...statusChange, tabs: ['completed', 'closed'] }),
  ],
};

const SalesOrderList = listScreen(salesOrderList);
export default SalesOrderList;
