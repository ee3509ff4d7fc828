import type { RouteRow } from '@/core/routes';

export const purchaseRoutes: readonly RouteRow[] = [
  { path: '/purchase/enquiry' },
  {
    path: '/purchase/enquiry/view/:id',
    guardPath: '/purchase/enquiry',
    props: { voucherType: 'enquiry' },
  },
  { path: '/purchase/quotation' },
  {
    path: '/purchase/quotation/view/:id',
    guardPath: '/purchase/quotation',
    props: { voucherType: 'quotation' },
  },
  { path: '/purchase/order' },
  {
    path: '/purchase/order/view/:id',
    guardPath: '/purchase/order',
    props: { voucherType: 'order' },
  },
  { path: '/purchase/grn' },
  { path: '/purchase/grn/view/:id', guardPath: '/purchase/grn', props: { voucherType: 'grn' } },
  { path: '/purchase/invoice' },
  {
    path: '/purchase/invoice/view/:id',
    guardPath: '/purchase/invoice',
    props: { voucherType: 'invoice' },
  },
];
