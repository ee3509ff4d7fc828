/*
 * Prepares stored GST payments for showing, with a text in place of each detail that is missing. A
 * list row needs the payment's own fields alone, whereas shownChallan reads its lines and form
 * data, and paidAmounts adds up the columns of the resulting matrix. Nothing here is meant for
 * saving, since a line may be placed by its name.
 */
import { textOf } from '@/core/answers';
import { formatDate } from '@/core/dates';
import type { JsonRecord } from '@/core/json';
import { formatInr } from '@/core/rupees';
import { type GstChallanGrid, gstChallanHeads } from '@/shared/code-tables/tax-payments';
import type { ListRow } from '@/shared/list/list-description';
import type { AmountRow } from '@/shared/record-view/AmountList';
import {
  buildGstMatrix,
  cellOfLedger,
  cellOfName,
  challanLedgersIn,
  columnTotal,
  headTotal,
  lineAmount,
} from './challan-grid';
import { type GstPayment, gstLinesIn } from './gst-payment';

/** "CHL #26122400173205" */
export function challanLabel({ doc_no }: Pick<GstPayment, 'doc_no'> | JsonRecord): string {
  return textOf(doc_no) ? `CHL #${doc_no}` : 'GST Payment';
}

export function taxLedgerOf({ opp_acc_name }: Pick<GstPayment, 'opp_acc_name'> | JsonRecord) {
  return textOf(opp_acc_name) || 'GST Output Ledger';
}

/** A payment as its list shows it. */
export function gstPaymentRow(payment: GstPayment): ListRow {
  const title = textOf(payment.trans_number) || `GSTPV #${payment.id}`;
  const account = textOf(payment.vou_acc_name) || 'Bank/Cash Account';
  // Left undefined without a stored amount, so the row has none at its head while the details
  // below say ₹0.00.
  const amount = textOf(payment.net_amount) ? formatInr(payment.net_amount) : undefined;
  return {
    title,
    subtitle: account,
    badge: challanLabel(payment),
    badgeColor: 'primary',
    amount,
    date: formatDate(payment.trans_date, ''),
    details: [
      { label: 'Vou. No.', value: title },
      { label: 'Vou. Date', value: formatDate(payment.trans_date) },
      { label: 'Bank/Cash Account', value: account },
      { label: 'CHL. No.', value: textOf(payment.doc_no) || '-' },
      { label: 'CHL. Date', value: formatDate(payment.doc_date) },
      { label: 'Tax Ledger', value: taxLedgerOf(payment) },
      { label: 'Amount', value: amount ?? '₹0.00' },
      { label: 'Remark', value: textOf(payment.remark) || '-' },
    ],
  };
}

/** The challan of a stored payment, by the ledgers of its lines, else by what these are called. */
export function shownChallan(record: JsonRecord) {
  const lines = gstLinesIn(record) ?? [];
  // The view requests form_data along with the record; without it the built-in ledgers apply.
  const ledgers = challanLedgersIn(record.form_data);
  // The name is asked only when the ledger has no cell: a line on ledger 999 called "CGST
  // Interest" is shown as CGST interest.
  const cellOf = (line: JsonRecord) => cellOfLedger(line, ledgers) ?? cellOfName(line);
  const challan = buildGstMatrix(lines, cellOf);
  // Judged by the lines, not the cells: one line of 100 that fits no cell leaves the matrix at
  // zero, yet the challan is not empty.
  return { ...challan, isEmpty: !lines.some((line) => lineAmount(line) > 0) };
}

/** The parts of the amount, as far as there is a challan that tells them, and the whole of it. */
export function paidAmounts(
  { net_amount }: JsonRecord,
  challan: GstChallanGrid | undefined,
  inr: (amount: unknown) => string,
): AmountRow[] {
  const paid = { label: 'Total GST Paid', amount: inr(net_amount) };
  // With nothing in the cells, five rows of zero would say less than the total alone.
  if (!challan || gstChallanHeads.every((head) => headTotal(challan, head) === 0)) return [paid];
  // The parts can fall short of the total, as lines outside the cells are not in them: 2500.50 in
  // a cell and 100 outside give parts of 2500.50 beside 2600.50 paid.
  return [
    { label: 'Total GST', amount: inr(columnTotal(challan, 'amount')) },
    { label: 'Total Interest', amount: inr(columnTotal(challan, 'interest')) },
    { label: 'Total Penalty', amount: inr(columnTotal(challan, 'penalty')) },
    { label: 'Total Fees', amount: inr(columnTotal(challan, 'fees')) },
    { label: 'Total Other', amount: inr(columnTotal(challan, 'other')) },
    paid,
  ];
}
