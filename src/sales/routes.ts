/*
 * Maps the addresses of the sales and export screens to functions that load them. Each import runs
 * inside its function, so a screen's code is fetched when its route first asks for it.
 */
import type { RouteRow } from '@/core/routes';

/**
 * A route expects its screen as the default export, but these modules export several by name, so
 * the chosen one is wrapped as default. The name is typed by the module's own exports, and a
 * misspelt one fails to compile.
 */
function exportList(name: keyof typeof import('./export-lists')) {
  return async () => ({ default: (await import('./export-lists'))[name] });
}

function view(name: keyof typeof import('./sales-document-views')) {
  return async () => ({ default: (await import('./sales-document-views'))[name] });
}

export const salesRoutes: readonly RouteRow[] = [
  { path: '/sales/enquiry', load: () => import('./sales-enquiry-list') },
  { path: '/sales/enquiry/view/:id', load: view('SalesEnquiryView') },
  { path: '/sales/quotation', load: () => import('./sales-quotation-list') },
  { path: '/sales/quotation/view/:id', load: view('SalesQuotationView') },
  { path: '/sales/order', load: () => import('./sales-order-list') },
  { path: '/sales/order/view/:id', load: view('SalesOrderView') },
  { path: '/sales/challan', load: () => import('./delivery-challan-list') },
  { path: '/sales/challan/view/:id', load: view('DeliveryChallanView') },
  { path: '/sales/invoice', load: () => import('./sales-invoice-list') },
  { path: '/sales/invoice/view/:id', load: () => import('./SalesInvoiceView') },
  { path: '/export/container', load: exportList('ContainerBookingList') },
  { path: '/export/packing-list', load: exportList('PackingListList') },
  { path: '/export/commercial-invoice', load: exportList('CommercialInvoiceList') },
  { path: '/export/shipping-instruction', load: exportList('ShippingInstructionList') },
];
