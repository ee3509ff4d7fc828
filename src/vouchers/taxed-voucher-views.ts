import { viewOfKind } from '@/shared/document-view/kind-view';
import { voucherDocuments } from './taxed-voucher-documents';

export const CreditNoteView = viewOfKind(voucherDocuments.credit, 'noteId');
export const DebitNoteView = viewOfKind(voucherDocuments.debit, 'noteId');
export const GstExpenseView = viewOfKind(voucherDocuments['gst-expense'], 'expenseId');
export const GstIncomeView = viewOfKind(voucherDocuments['gst-income'], 'incomeId');
