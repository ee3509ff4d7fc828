import { textOf } from '@/core/answers';
import { formatDate } from '@/core/dates';
import { formatInr } from '@/core/rupees';
import { listScreen } from '@/shared/list/ListScreen';
import { formOf, type ListDescription, viewOf } from '@/shared/list/list-description';
import { PaymentVoucherForm } from './PaymentVoucherForm';
import PaymentVoucherView from './PaymentVoucherView';
import { type PaymentVoucher, paymentTypeOf, receipt, typeLabel } from './payment-voucher';

export const paymentVoucherList: ListDescription<PaymentVoucher> = {
  title: 'Payment Voucher',
  moduleCode: 'payment',
  noun: 'payment voucher',
  noticeDuration: 2500,
  searchPlaceholder: 'Search payment vouchers...',
  path: 'payments',
  permission: 'paymentVoucher',
  texts: {
    deleteQuestion: ({ trans_number, id }) =>
      `Are you sure you want to delete Payment Voucher ${trans_number || `#${id}`}? This action cannot be undone.`,
    deleteFailed: 'Failed to delete Payment Voucher.',
    loadFailed: 'Failed to load payments:',
    log: (action) => (action === 'delete' ? 'Delete error:' : `PDF ${action} error:`),
  },
  row(voucher) {
    const type = paymentTypeOf(voucher.vou_name_s);
    const title = textOf(voucher.trans_number) || `PV #${voucher.id}`;
    const subtitle = partyNameOf(voucher);
    const amount = textOf(voucher.net_amount) ? formatInr(voucher.net_amount) : undefined;
    return {
      title,
      subtitle,
      badge: type.word,
      badgeColor: type === receipt ? 'success' : 'warning',
      amount,
      date: formatDate(voucher.trans_date, ''),
      details: [
        { label: 'Vou. No.', value: title },
        { label: 'Type', value: typeLabel(type) },
        { label: 'Vou. Date', value: formatDate(voucher.trans_date) },
        { label: 'Party Name', value: subtitle },
        { label: 'Bank/Cash Account', value: textOf(voucher.vou_acc_name) || 'Bank/Cash' },
        { label: 'Payment Mode', value: textOf(voucher.payment_mode) || '-' },
        { label: 'Ref. No.', value: textOf(voucher.doc_no) || '-' },
        { label: 'Ref. Date', value: formatDate(voucher.doc_date) },
        { label: 'Amount', value: amount ?? '₹0.00' },
        { label: 'Remark', value: textOf(voucher.remark) || '-' },
      ],
    };
  },
  canDelete: () => true,
  form: formOf(PaymentVoucherForm, 'voucherId'),
  view: viewOf(PaymentVoucherView, 'voucherId'),
  voucher: {
    code: ({ vou_name_s }) => textOf(vou_name_s) || receipt.code,
    title: 'Payment Voucher',
  },
};

function partyNameOf({ opp_acc_name, party_name, opp_acc_id, party_id }: PaymentVoucher): string {
  const id = textOf(opp_acc_id) || textOf(party_id);
  return textOf(opp_acc_name) || textOf(party_name) || (id ? `Party #${id}` : '-');
}

export default listScreen(paymentVoucherList);
