import type { RouteRow } from '@/core/routes';

export const salesRoutes: readonly RouteRow[] = [
  { path: '/sales/enquiry' },
  {
    path: '/sales/enquiry/view/:id',
    guardPath: '/sales/enquiry',
    props: { voucherType: 'enquiry' },
  },
  { path: '/sales/quotation' },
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
  {
    path: '/export/container',
    props: { title: 'Container Booking', moduleCode: 'container' },
  },
  {
    path: '/export/packing-list',
    props: { title: 'Packing List', moduleCode: 'packing-list' },
  },
  {
    path: '/export/commercial-invoice',
    props: { title: 'Commercial Invoice', moduleCode: 'commercial-invoice' },
  },
  {
    path: '/export/shipping-instruction',
    props: { title: 'Shipping Instruction', moduleCode: 'shipping-instruction' },
  },
];
