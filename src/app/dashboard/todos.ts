import type { QueryParams } from '@/core/api-types';

/** What may wait for a user. */
export interface Todo {
  text: string;
  path: string;
  /** Whose right to approve it needs. */
  approves?: string;
  /** Another screen whose right it needs. */
  needs?: string;
  /** What the list there asks for on its tab "Pending". The list itself would bring its form along. */
  pending?: { path: string; params: QueryParams };
}

export const todos = {
  salesQuotations: {
    text: 'Sales quotations to approve',
    path: '/sales/quotation',
    approves: 'salesQuotation',
    pending: { path: 'sales-quotations', params: { tab: 'pending', status: 'pending' } },
  },
  salesOrders: {
    text: 'Sales orders to approve',
    path: '/sales/order',
    approves: 'salesOrder',
    pending: { path: 'sales-orders', params: { tab: 'pending', status: 'pending' } },
  },
  purchaseQuotations: {
    text: 'Purchase quotations to approve',
    path: '/purchase/quotation',
    approves: 'purchaseQuotation',
    pending: { path: 'purchase-quotations', params: { tab: 'pending' } },
  },
  purchaseOrders: {
    text: 'Purchase orders to approve',
    path: '/purchase/order',
    approves: 'purchaseOrder',
    pending: { path: 'purchase-orders', params: { tab: 'pending' } },
  },
  salesEnquiries: {
    text: 'Sales enquiries to answer',
    path: '/sales/enquiry',
    pending: { path: 'sales-enquiries', params: { tab: 'pending' } },
  },
  runningOut: {
    text: 'Products running out',
    path: '/reports/store/stock-forecast',
    needs: '/reports/store/stock-in-hand',
  },
} satisfies Record<string, Todo>;

export type TodoName = keyof typeof todos;

export const isTodo = (name: string): name is TodoName => name in todos;
