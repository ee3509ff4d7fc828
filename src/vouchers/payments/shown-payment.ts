/*
 * Turns a voucher record into the text that screens show: a list row with its details, the label
 * of its entry type, and the lines of its amounts. The wording of a type comes from paymentTypeOf,
 * which picks it by vou_name_s. Many fields may be blank, so most of the work is choosing what
 * stands in for them.
 */
import { textOf } from '@/core/answers';
import { formatDate } from '@/core/dates';
import { subtractDecimal, toNumber } from '@/core/decimal';
import type { JsonRecord } from '@/core/json';
import { blankIfZeroId } from '@/core/lookups/form-values';
import { formatInr } from '@/core/rupees';
import type { ListRow } from '@/shared/list/list-description';
import type { AmountRow } from '@/shared/record-view/AmountList';
import { type PaymentVoucher, paymentTypeOf, receipt, typeLabel } from './payment-voucher';

/** A voucher as its list shows it. */
export function paymentRow(voucher: PaymentVoucher): ListRow {
  const type = paymentTypeOf(voucher.vou_name_s);
  const title = textOf(voucher.trans_number) || `PV #${voucher.id}`;
  const partyId = partyIdOf(voucher);
  // The first name that is not blank wins, then the party's id, then a dash, so the subtitle is
  // not left empty.
  const party =
    textOf(voucher.opp_acc_name) ||
    textOf(voucher.party_name) ||
    (partyId ? `Party #${partyId}` : '-');
  // Stays undefined when net_amount is blank, so the row carries no amount, while the details
  // below put ₹0.00 in its place.
  const amount = textOf(voucher.net_amount) ? formatInr(voucher.net_amount) : undefined;
  return {
    title,
    subtitle: party,
    badge: type.word,
    badgeColor: type === receipt ? 'success' : 'warning',
    amount,
    date: formatDate(voucher.trans_date, ''),
    details: [
      { label: 'Vou. No.', value: title },
      { label: 'Type', value: typeLabel(type) },
      { label: 'Vou. Date', value: formatDate(voucher.trans_date) },
      { label: 'Party Name', value: party },
      { label: 'Bank/Cash Account', value: textOf(voucher.vou_acc_name) || 'Bank/Cash' },
      { label: 'Payment Mode', value: textOf(voucher.payment_mode) || '-' },
      { label: 'Ref. No.', value: textOf(voucher.doc_no) || '-' },
      { label: 'Ref. Date', value: formatDate(voucher.doc_date) },
      { label: 'Amount', value: amount ?? '₹0.00' },
      { label: 'Remark', value: textOf(voucher.remark) || '-' },
    ],
  };
}

export function partyIdOf({
  opp_acc_id,
  party_id,
}: Pick<PaymentVoucher, 'opp_acc_id' | 'party_id'>): string {
  // The opposite account comes first; party_id counts only when blankIfZeroId leaves nothing of
  // opp_acc_id. An empty result means no party, which paymentRow relies on.
  return blankIfZeroId(opp_acc_id) || blankIfZeroId(party_id);
}

/** "Bank/Cash Received (BCRct)" */
export function entryTypeOf({ vou_name_s, vou_name_l }: JsonRecord): string {
  const type = paymentTypeOf(vou_name_s);
  // Each half falls back by itself, so a record with a short name but no long one still keeps its
  // own short name in the brackets.
  return `${textOf(vou_name_l) || type.name} (${textOf(vou_name_s) || type.code})`;
}

/** The amounts of a voucher. What was let off counts for the party, and was never paid. */
export function amountRows(record: JsonRecord, inr: (amount: unknown) => string): AmountRow[] {
  const net = toNumber(record.net_amount);
  const kasar = toNumber(record.round_off_amount);
  const parts: [label: string, amount: number][] = [
    ['Discount', toNumber(record.disc_amount)],
    ['Tax Amount', toNumber(record.tax_amount)],
    ['Kasar / ROP', toNumber(record.rop_amount)],
    ['Kasar / Round Off', kasar],
  ];
  // Parts of zero are dropped; a negative one stays.
  const rows = parts.filter(([, amount]) => amount !== 0);
  // The base is worth a line only beside other parts. With a net of 1000 and a round-off of 5 the
  // rows are base 995, round-off 5 and net 1000; without any part the net stands alone.
  if (rows.length > 0) rows.unshift(['Base Amount', subtractDecimal(net, kasar)]);
  rows.push([`Net ${paymentTypeOf(record.vou_name_s).done} Amount`, net]);
  return rows.map(([label, amount]) => ({ label, amount: inr(amount) }));
}
