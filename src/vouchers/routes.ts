/*
 * Maps the accounting paths of the vouchers to functions that import their screens on demand.
 * Building the table imports no screen; that happens when the load function of a row is called.
 * Where several screens share one module, a helper picks the named export and hands it over as
 * default. The other rows pass on the imported module as it is.
 */
import type { RouteRow } from '@/core/routes';

/**
 * Calling this only makes the loader, and the import waits inside it. Both lists come from one
 * module, so the name tells which of them becomes the default.
 */
function noteList(name: 'CreditNoteList' | 'DebitNoteList') {
  return async () => ({ default: (await import('./notes/note-lists'))[name] });
}

function gstVoucherList(name: 'GstExpenseList' | 'GstIncomeList') {
  return async () => ({ default: (await import('./gst-vouchers/gst-voucher-lists'))[name] });
}

/**
 * The import in the parameter type is erased when compiled and loads nothing. It ties the name to
 * the real exports, so a renamed view fails the type check here.
 */
function view(name: keyof typeof import('./taxed-voucher-views')) {
  return async () => ({ default: (await import('./taxed-voucher-views'))[name] });
}

export const vouchersRoutes: readonly RouteRow[] = [
  { path: '/accounting/debit-note', load: noteList('DebitNoteList') },
  { path: '/accounting/debit-note/view/:id', load: view('DebitNoteView') },
  { path: '/accounting/credit-note', load: noteList('CreditNoteList') },
  { path: '/accounting/credit-note/view/:id', load: view('CreditNoteView') },
  { path: '/accounting/gst-expense', load: gstVoucherList('GstExpenseList') },
  { path: '/accounting/gst-expense/view/:id', load: view('GstExpenseView') },
  { path: '/accounting/gst-income', load: gstVoucherList('GstIncomeList') },
  { path: '/accounting/gst-income/view/:id', load: view('GstIncomeView') },
  { path: '/accounting/payment', load: () => import('./payments/payment-voucher-list') },
  { path: '/accounting/payment/view/:id', load: () => import('./payments/PaymentVoucherView') },
  { path: '/accounting/journal-entry', load: () => import('./journals/journal-entry-list') },
  { path: '/accounting/journal-entry/view/:id', load: () => import('./journals/JournalEntryView') },
  { path: '/accounting/gst-payment', load: () => import('./gst-payments/gst-payment-list') },
  { path: '/accounting/gst-payment/view/:id', load: () => import('./gst-payments/GstPaymentView') },
  { path: '/accounting/tds-tcs', load: () => import('./tds-payments/tds-tcs-payment-list') },
  { path: '/accounting/tds-tcs/view/:id', load: () => import('./tds-payments/TdsTcsPaymentView') },
  { path: '/accounting/bill-settlement', load: () => import('./settlement/BillSettlementScreen') },
  { path: '/accounting/stock-in-hand', load: () => import('./journals/stock-in-hand-list') },
];
