import { subtractDecimal } from '@/core/decimal';
import type { Api } from '../desk';
import { bankLedgers } from '../parties';
import { credit, debit } from '../postings';
import { ledgerIds } from '../sample/ledgers';
import { type PaymentRow, paymentSeries } from '../sample/payments';
import { voucherFamily } from '../vouchers';

/** Money received and paid. What was let off counts for the party, and not for the bank. */
export default function payments(api: Api): void {
  voucherFamily<PaymentRow>(api, {
    path: 'payments',
    formData: 'payment-voucher',
    series: paymentSeries,
    search: ['trans_number', 'party_name', 'doc_no', 'net_amount', 'remark'],
    posts: ({ vou_name_s, party_id, vou_acc_id, net_amount, round_off_amount }) => {
      const [party, money] = vou_name_s === 'BCRct' ? [credit, debit] : [debit, credit];
      return [
        party(party_id, net_amount),
        money(vou_acc_id, subtractDecimal(net_amount, round_off_amount)),
        money(ledgerIds.roundOff, round_off_amount),
      ];
    },
    lookups: (desk) => ({ bank_ledgers: bankLedgers(desk) }),
  });
}
