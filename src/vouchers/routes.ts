import type { RouteRow } from '@/core/routes';

export const vouchersRoutes: readonly RouteRow[] = [
  { path: '/accounting/debit-note', props: { noteType: 'debit' } },
  {
    path: '/accounting/debit-note/view/:id',
    guardPath: '/accounting/debit-note',
    props: { noteType: 'debit' },
  },
  { path: '/accounting/credit-note', props: { noteType: 'credit' } },
  {
    path: '/accounting/credit-note/view/:id',
    guardPath: '/accounting/credit-note',
    props: { noteType: 'credit' },
  },
  { path: '/accounting/gst-expense', props: { noteType: 'gst-expense' } },
  {
    path: '/accounting/gst-expense/view/:id',
    guardPath: '/accounting/gst-expense',
    props: { noteType: 'gst-expense' },
  },
  { path: '/accounting/gst-income', props: { noteType: 'gst-income' } },
  {
    path: '/accounting/gst-income/view/:id',
    guardPath: '/accounting/gst-income',
    props: { noteType: 'gst-income' },
  },
  { path: '/accounting/payment', load: () => import('./payments/payment-voucher-list') },
  {
    path: '/accounting/payment/view/:id',
    guardPath: '/accounting/payment',
    load: () => import('./payments/PaymentVoucherView'),
  },
  { path: '/accounting/journal-entry', load: () => import('./journals/journal-entry-list') },
  {
    path: '/accounting/journal-entry/view/:id',
    guardPath: '/accounting/journal-entry',
    load: () => import('./journals/JournalEntryView'),
  },
  { path: '/accounting/gst-payment' },
  { path: '/accounting/gst-payment/view/:id', guardPath: '/accounting/gst-payment' },
  { path: '/accounting/tds-tcs', load: () => import('./tds-payments/tds-tcs-payment-list') },
  {
    path: '/accounting/tds-tcs/view/:id',
    guardPath: '/accounting/tds-tcs',
    load: () => import('./tds-payments/TdsTcsPaymentView'),
  },
  { path: '/accounting/bill-settlement' },
  { path: '/accounting/stock-in-hand', load: () => import('./journals/stock-in-hand-list') },
];
