/*
 * Describes the list screen for TDS/TCS challans as data and passes it to listScreen, which makes
 * the component exported at the end. Filters, row, form and view are taken from their own modules;
 * what is settled here is when a challan may be changed and what an action does to the list.
 * Editing and deleting are offered by the record the list holds, while a delete is also judged by
 * a fresh reading of the challan.
 */
import { checkmarkDoneOutline } from 'ionicons/icons';
import { textOf } from '@/core/answers';
import { apiClient } from '@/core/api-client';
import { recordPath } from '@/core/record-id';
import { isBillSettled } from '@/shared/code-tables/tax-payments';
import { listScreen } from '@/shared/list/ListScreen';
import type { ListDescription } from '@/shared/list/list-description';
import { recordNumber, voucherPdfTexts } from '@/shared/list/list-texts';
import { challanPath, type TdsTcsChallan, voucherCodeOf } from './challan';
import { challanFilters } from './challan-filters';
import { challanRow, settledWarning } from './shown-challan';
import { TdsTcsPaymentForm } from './TdsTcsPaymentForm';
import TdsTcsPaymentView from './TdsTcsPaymentView';
import { VoucherSettlementModal } from './VoucherSettlementModal';

const tdsTcsPaymentList: ListDescription<TdsTcsChallan> = {
  title: 'TDS/TCS Payment',
  moduleCode: 'tds-tcs',
  noun: 'TDS/TCS payment',
  noticeDuration: 2500,
  searchPlaceholder: 'Search by voucher, challan, ledger, or bank...',
  path: challanPath,
  permission: 'tdsTcsPayment',
  texts: {
    deleteQuestion: (challan) =>
      `Are you sure you want to delete payment voucher #${recordNumber(challan)}?`,
    ...voucherPdfTexts,
  },
  filters: challanFilters,
  row: challanRow,
  canEdit: (challan) => !isBillSettled(challan),
  canDelete: (challan) => !isBillSettled(challan),
  removeRefusal: {
    // The listed record may be older than a settlement made elsewhere, so the challan is read
    // again by its id. A failed reading becomes undefined instead of rejecting here.
    async obstacle({ id }) {
      const read = apiClient.get(recordPath(challanPath, textOf(id)), {}, { strict: true });
      // Unread, it is left to the service.
      return settledWarning(await read.catch(() => undefined), 'delete');
    },
  },
  form: TdsTcsPaymentForm,
  view: TdsTcsPaymentView,
  voucher: {
    code: voucherCodeOf,
    title: 'TDS/TCS Payment',
  },
  actions: [
    {
      text: 'Voucher Settlement',
      icon: checkmarkDoneOutline,
      // canEdit and canDelete judge the listed record, so the list is reloaded after a settlement
      // changes; otherwise they would go by the old state.
      dialog: ({ isOpen, onClose, record, list }) => (
        <VoucherSettlementModal
          {...{ isOpen, onClose }}
          voucher={record}
          onSettlementChanged={list.reload}
        />
      ),
    },
  ],
};

const TdsTcsPaymentList = listScreen(tdsTcsPaymentList);
export default TdsTcsPaymentList;
