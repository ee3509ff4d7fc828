import type { Row } from '../books';
import { text } from '../desk';
import { refuseFields } from '../envelope';
import type { PartyRow } from '../sample/parties';
import type { Series } from '../vouchers/voucher-types';
import type { VoucherRow } from '../vouchers/vouchers';

export const gstPaymentPath = 'tax-payments/gst';

export const gstPaymentSeries: readonly Series[] = [
  { code: 'BCGSTPmt', title: 'GST Payment', prefix: 'GSTPV' },
];

/** GST paid to the government: one line for each ledger that takes a part of the amount. */
export interface GstPaymentRow extends VoucherRow {
  /** The bank account that has paid. */
  vou_acc_id: number;
  net_amount: number;
  ledgerData: GstPaymentLine[];
}

interface GstPaymentLine extends Row {
  vou_acc_id: number;
  acc_name: string;
  amount: number;
}

/** What follows from the sent lines, which name no more than ledger and amount. */
export function linesOnLedgers(
  sent: readonly { acc_id?: unknown; amount?: unknown }[],
  parties: readonly Readonly<PartyRow>[],
): Pick<GstPaymentRow, 'ledgerData' | 'opp_acc_id'> {
  const ledgerData = sent.map((line, at): GstPaymentLine => {
    const vou_acc_id = Number(line.acc_id);
    const amount = Number(line.amount);
    if (!(amount > 0)) throw refuseFields({ itemData: 'Each amount must be greater than 0.' });
    const ledger = parties.find(({ id }) => id === vou_acc_id);
    return { id: at + 1, vou_acc_id, acc_name: text(ledger?.party_name), amount };
  });
  return { ledgerData, opp_acc_id: ledgerData[0]?.vou_acc_id };
}
