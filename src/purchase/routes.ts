/*
 * Pairs each purchase path with a loader that imports its screen on demand. A list brings its own
 * module, while the views by :id all come out of one shared module.
 */
import type { RouteRow } from '@/core/routes';

function view(name: keyof typeof import('./purchase-document-views')) {
  // Those views are named exports, so the chosen one is handed on as default, like a list's own
  // module.
  return async () => ({ default: (await import('./purchase-document-views'))[name] });
}

export const purchaseRoutes: readonly RouteRow[] = [
  { path: '/purchase/enquiry', load: () => import('./purchase-enquiry-list') },
  { path: '/purchase/enquiry/view/:id', load: view('PurchaseEnquiryView') },
  { path: '/purchase/quotation', load: () => import('./purchase-quotation-list') },
  { path: '/purchase/quotation/view/:id', load: view('PurchaseQuotationView') },
  { path: '/purchase/order', load: () => import('./purchase-order-list') },
  { path: '/purchase/order/view/:id', load: view('PurchaseOrderView') },
  { path: '/purchase/grn', load: () => import('./grn-list') },
  { path: '/purchase/grn/view/:id', load: view('GrnView') },
  { path: '/purchase/invoice', load: () => import('./purchase-invoice-list') },
  { path: '/purchase/invoice/view/:id', load: view('PurchaseInvoiceView') },
];
