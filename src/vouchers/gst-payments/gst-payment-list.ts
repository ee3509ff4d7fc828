/*
 * Describes the list of GST payments and turns it into a screen with listScreen. The description
 * ties together the path for the rows, gstPaymentRow for their look, and the form and view that
 * open from them. The bank filter loads its own choices from the form data and offers them through
 * bankOption, as the form does.
 */
import { textOf } from '@/core/answers';
import { apiClient } from '@/core/api-client';
import { dateRange, type ListFilters } from '@/shared/list/filters/list-filters';
import { listScreen } from '@/shared/list/ListScreen';
import type { ListDescription, ListFilterValues } from '@/shared/list/list-description';
import { shownNumber, voucherPdfTexts } from '@/shared/list/list-texts';
import { pickerField } from '@/shared/picker/picker-field';
import { moneyLedgersIn } from '../payments/payment-voucher';
import { bankOption } from './bank-ledgers';
import { GstPaymentForm } from './GstPaymentForm';
import GstPaymentView from './GstPaymentView';
import { type GstPayment, gstPaymentCode, gstPaymentFormData, gstPaymentPath } from './gst-payment';
import { gstPaymentRow } from './shown-gst-payment';

const filters: ListFilters = {
  title: 'Filter GST Payments',
  lists: {
    // An answer in which moneyLedgersIn finds no ledgers gives an empty list of choices instead of
    // an error.
    banks: async () => {
      const answer = await apiClient.get(gstPaymentFormData, {}, { needsAnswer: true });
      return (moneyLedgersIn(answer) ?? []).map(bankOption);
    },
  },
  // The empty default lets the sections be built when no banks have been loaded; the picker then
  // has no account besides its entry for all.
  sections: ({ banks = [] }) => [
    {
      title: 'Search & Bank Filter',
      fields: [
        { kind: 'text', key: 'search', label: 'Search', placeholder: 'Vou. No. or CHL. No...' },
        pickerField<ListFilterValues>({
          key: 'bank_id',
          label: 'Bank / Cash Account',
          all: 'All Bank / Cash Accounts',
          options: banks,
        }),
      ],
    },
    dateRange,
  ],
};

const gstPaymentList: ListDescription<GstPayment> = {
  title: 'GST Payment',
  moduleCode: 'gst-payment',
  noun: 'GST payment',
  noticeDuration: 2500,
  searchPlaceholder: 'Search GST payments...',
  path: gstPaymentPath,
  permission: 'gstPayment',
  texts: {
    deleteQuestion: (payment) =>
      `Are you sure you want to delete GST Payment ${shownNumber(payment)}? This action cannot be undone.`,
    ...voucherPdfTexts,
    deleted: 'GST Payment voucher deleted successfully!',
    deleteFailed: 'Failed to delete GST Payment voucher.',
  },
  filters,
  row: gstPaymentRow,
  canDelete: () => true,
  form: GstPaymentForm,
  view: GstPaymentView,
  voucher: {
    // Same fallback as in the view, so that a row without vou_name_s has one voucher code in both
    // places.
    code: ({ vou_name_s }) => textOf(vou_name_s) || gstPaymentCode,
    title: 'GST Payment',
  },
};

const GstPaymentList = listScreen(gstPaymentList);
export default GstPaymentList;
