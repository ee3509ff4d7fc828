/*
 * Sets up one list screen for receipts and payments together. The description ties the row maker,
 * form, view and import dialog to the 'payments' path and its permission, and listScreen builds
 * the exported component from it.
 */
import { cloudUploadOutline } from 'ionicons/icons';
import { textOf } from '@/core/answers';
import { listScreen } from '@/shared/list/ListScreen';
import type { ListDescription } from '@/shared/list/list-description';
import { voucherPdfTexts } from '@/shared/list/list-texts';
import { BankStatementImportModal } from '../statement-import/BankStatementImportModal';
import { PaymentVoucherForm } from './PaymentVoucherForm';
import PaymentVoucherView from './PaymentVoucherView';
import { type PaymentVoucher, receipt } from './payment-voucher';
import { paymentRow } from './shown-payment';

export const paymentVoucherList: ListDescription<PaymentVoucher> = {
  title: 'Payment Voucher',
  moduleCode: 'payment',
  noun: 'payment voucher',
  noticeDuration: 2500,
  searchPlaceholder: 'Search payment vouchers...',
  path: 'payments',
  permission: 'paymentVoucher',
  texts: {
    // A voucher with a blank number is named by its id, such as "#5".
    deleteQuestion: ({ trans_number, id }) =>
      `Are you sure you want to delete Payment Voucher ${trans_number || `#${id}`}? This action cannot be undone.`,
    deleteFailed: 'Failed to delete Payment Voucher.',
    loadFailed: 'Failed to load payments:',
    ...voucherPdfTexts,
  },
  row: paymentRow,
  // Nothing in a row's content keeps it from being deleted.
  canDelete: () => true,
  form: PaymentVoucherForm,
  view: PaymentVoucherView,
  voucher: {
    // A blank code counts as a receipt, the same fallback as in the view.
    code: ({ vou_name_s }) => textOf(vou_name_s) || receipt.code,
    title: 'Payment Voucher',
  },
  topActions: [
    {
      text: 'Import Statement',
      icon: cloudUploadOutline,
      right: 'write',
      dialog: BankStatementImportModal,
    },
  ],
};

const PaymentVoucherList = listScreen(paymentVoucherList);
export default PaymentVoucherList;
