/*
 * Builds the receipts and payments that answer the sample invoices, and the settlements that tie
 * the two together. Sales invoices give receipts and purchase bills give payments; both go into
 * one list sorted by date, and paymentOf turns each into a row numbered after the rows before it.
 * A receipt on account, tied to no invoice, closes the list. sampleSettlements then works from the
 * finished rows alone and finds the invoice of each through ref_id.
 */
import type { Firm } from '../books';
import { addDays, financialYearOf } from '../calendar';
import { text } from '../desk';
import type { DocumentRow } from '../documents/kinds';
import { postingId } from '../vouchers/postings';
import type { SettlementRow } from '../vouchers/settlements';
import { nextNumber, type Series } from '../vouchers/voucher-types';
import type { VoucherRow } from '../vouchers/vouchers';
import { hasBeenPaid, sampleDocuments } from './documents';
import { currentAccount, ledgerIds } from './ledgers';

export const paymentSeries: readonly Series[] = [
  { code: 'BCRct', title: 'Bank/Cash Received', prefix: 'RV' },
  { code: 'BCPmt', title: 'Bank/Cash Paid', prefix: 'PV' },
];

/** Money that has come from a party or gone to it, through a bank account or the cash box. */
export interface PaymentRow extends VoucherRow {
  party_id: number;
  vou_acc_id: number;
  net_amount: number;
  /** The part of the amount that was let off. */
  round_off_amount: number;
}

const bankModes = ['NEFT/RTGS/IMPS ', 'CHEQUE', 'UPI'];
const smallAmount = 1000;

/** This customer pays round sums, whatever the invoices say: the latest three of them are open. */
export const paysOnAccount = 12;

/** One for each paid invoice; small amounts go through the cash box. */
export function samplePayments(firm: Firm, day: string): PaymentRow[] {
  const documents = sampleDocuments(firm, day);
  const sales = documents.get('Sale') ?? [];
  const onAccount = sales.filter(({ party_id }) => party_id === paysOnAccount).slice(-3);
  // The position handed to hasBeenPaid is the one in the full list of sales; taking the customer's
  // open invoices out beforehand would shift it.
  const invoices = sales.filter((row, at) => hasBeenPaid(row, at, day) && !onAccount.includes(row));
  // Bills fall due 30 days after their date, so one from more than 45 days back was paid at least
  // 16 days ago.
  const bills = (documents.get('PurInv') ?? []).filter(
    ({ doc_date }) => text(doc_date) < addDays(day, -45),
  );
  const payments = [
    ...invoices.map((invoice) => ({ invoice, code: 'BCRct', due: text(invoice.due_date) })),
    ...bills.map((invoice) => ({
      invoice,
      code: 'BCPmt',
      due: addDays(text(invoice.doc_date), 30),
    })),
  ]
    .map(({ due, ...payment }) => ({ ...payment, date: due < day ? due : day }))
    .sort((a, b) => a.date.localeCompare(b.date));

  const rows: PaymentRow[] = [];
  // The rows so far are handed on because the id and the voucher number follow from them; the sort
  // by date therefore has to come first.
  for (const { invoice, code, date } of payments) rows.push(paymentOf(invoice, code, date, rows));
  for (const invoice of onAccount.slice(0, 1)) {
    // Without ref_id the receipt is passed over by sampleSettlements, so its amount stays
    // unsettled.
    const { ref_id, from_vou_name_s, ...receipt } = paymentOf(invoice, 'BCRct', day, rows);
    rows.push({ ...receipt, net_amount: 10_000, doc_no: '', doc_date: null, remark: 'On account' });
  }
  return rows;
}

function paymentOf(
  invoice: DocumentRow,
  vou_name_s: string,
  trans_date: string,
  earlier: PaymentRow[],
): PaymentRow {
  const id = earlier.length + 1;
  const series = paymentSeries.filter(({ code }) => code === vou_name_s);
  const net_amount = Number(invoice.net_amount);
  // 999.99 goes through the cash box, 1000 through the bank.
  const isCash = net_amount < smallAmount;
  const isReceipt = vou_name_s === 'BCRct';
  // The bank modes take turns by id: 1 gives CHEQUE, 2 gives UPI and 3 the first of the list. A
  // receipt quotes the invoice's own voucher number, a payment the document number that the bill
  // carries.
  return {
    id,
    vou_name_s,
    vou_name_l: series[0]?.title,
    ...nextNumber({ series }, earlier, financialYearOf(trans_date)),
    trans_date,
    opp_acc_id: invoice.party_id,
    party_id: invoice.party_id,
    party_name: invoice.party_name,
    vou_acc_id: isCash ? ledgerIds.cash : currentAccount,
    net_amount,
    round_off_amount: 0,
    payment_mode: isCash ? 'CASH' : bankModes[id % bankModes.length],
    doc_no: isReceipt ? invoice.trans_number : invoice.doc_no,
    doc_date: isReceipt ? invoice.trans_date : invoice.doc_date,
    ref_id: invoice.id,
    from_vou_name_s: invoice.vou_name_s,
    remark: '',
    prepared_by: 'Meera Shah',
    created_at: `${trans_date} 16:30:00`,
    updated_at: `${trans_date} 16:30:00`,
  };
}

/** Each payment settles the invoice that it names. */
export function sampleSettlements(payments: readonly PaymentRow[]): SettlementRow[] {
  const named = payments.filter(({ ref_id }) => ref_id);
  return named.map(({ id, vou_name_s, ref_id, net_amount, created_at, prepared_by }) => {
    const payment = postingId('payments', id);
    const isReceipt = vou_name_s === 'BCRct';
    const invoice = postingId(isReceipt ? 'sales-invoices' : 'purchase-invoices', Number(ref_id));
    // A sales invoice is the debit that its receipt credits; for a purchase the two change sides.
    // The settlement takes over the id of its payment.
    return {
      id,
      debit_id: isReceipt ? invoice : payment,
      credit_id: isReceipt ? payment : invoice,
      amount: net_amount,
      created_at: text(created_at),
      created_by_name: text(prepared_by),
    };
  });
}
