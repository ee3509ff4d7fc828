/*
 * Sets up GST payments as a voucher family. On saving, the sent lines are matched with ledgers; on
 * posting they are debited against the bank, and the form gets the ledgers to choose from.
 */
import { gstChallanHeads } from '@/shared/code-tables/tax-payments';
import { type Api, type Desk, text } from '../desk';
import {
  type GstPaymentRow,
  gstPaymentPath,
  gstPaymentSeries,
  linesOnLedgers,
} from '../gst/gst-payments';
import { bankLedgers } from '../parties';
import type { PartyRow } from '../sample/parties';
import { credit, debit } from '../vouchers/postings';
import { voucherFamily } from '../vouchers/vouchers';

/** GST paid to the government, by challan. */
export default function gstPayments(api: Api): void {
  voucherFamily<GstPaymentRow>(api, {
    path: gstPaymentPath,
    formData: 'gst-payment',
    series: gstPaymentSeries,
    search: ['trans_number', 'doc_no'],
    filters: { bank_id: ({ vou_acc_id }, id) => text(vou_acc_id) === id },
    // The raw itemData is taken out and what linesOnLedgers makes of it is stored instead.
    // Anything but a list counts as no lines.
    save: ({ itemData, ...sent }, _, desk) => ({
      ...sent,
      ...linesOnLedgers(Array.isArray(itemData) ? itemData : [], desk.read<PartyRow>('parties')),
    }),
    // Two lines of 60 and 40 with a net amount of 100 post two debits and one credit of 100 to the
    // bank.
    posts: ({ vou_acc_id, net_amount, ledgerData }) => [
      ...ledgerData.map((line) => debit(line.vou_acc_id, line.amount)),
      credit(vou_acc_id, net_amount),
    ],
    lookups: (desk) => ({
      bank_ledgers: bankLedgers(desk),
      ...Object.fromEntries(
        gstChallanHeads.map((head) => [`${head}_ledgers`, challanLedgers(desk, head)]),
      ),
    }),
  });
}

const codeBeginnings = { igst: 'CLIGST', cgst: 'CLCGST', sgst: 'CLSGST', cess: 'CLGSTCESS' };

/**
 * The code is turned into text before the filter, because startsWith needs a string.
 */
function challanLedgers(desk: Desk, head: keyof typeof codeBeginnings) {
  return desk
    .read<PartyRow>('parties')
    .map(({ id, party_name, system_code }) => ({ id, party_name, system_code: text(system_code) }))
    .filter(({ system_code }) => system_code.startsWith(codeBeginnings[head]));
}
