import type { RouteRow } from '@/core/routes';

function exportList(name: keyof typeof import('./export-lists')) {
  return async () => ({ default: (await import('./export-lists'))[name] });
}

export const salesRoutes: readonly RouteRow[] = [
  { path: '/sales/enquiry' },
  {
    path: '/sales/enquiry/view/:id',
    guardPath: '/sales/enquiry',
    props: { voucherType: 'enquiry' },
  },
  { path: '/sales/quotation', load: () => import('./SalesQuotationList') },
  {
    path: '/sales/quotation/view/:id',
    guardPath: '/sales/quotation',
    props: { voucherType: 'quotation' },
  },
  { path: '/sales/order' },
  { path: '/sales/order/view/:id', guardPath: '/sales/order', props: { voucherType: 'order' } },
  { path: '/sales/challan' },
  {
    path: '/sales/challan/view/:id',
    guardPath: '/sales/challan',
    props: { voucherType: 'challan' },
  },
  { path: '/sales/invoice' },
  { path: '/sales/invoice/view/:id', guardPath: '/sales/invoice' },
  { path: '/export/container', load: exportList('ContainerBookingList') },
  { path: '/export/packing-list', load: exportList('PackingListList') },
  { path: '/export/commercial-invoice', load: exportList('CommercialInvoiceList') },
  { path: '/export/shipping-instruction', load: exportList('ShippingInstructionList') },
];
