/*
 * Turns each description of a taxed voucher into a view of its own, made once at module load.
 */
import { viewOfKind } from '@/shared/document-view/kind-view';
import { voucherDocuments } from './taxed-voucher-documents';

export const CreditNoteView = viewOfKind(voucherDocuments.credit);
export const DebitNoteView = viewOfKind(voucherDocuments.debit);
export const GstExpenseView = viewOfKind(voucherDocuments['gst-expense']);
export const GstIncomeView = viewOfKind(voucherDocuments['gst-income']);
