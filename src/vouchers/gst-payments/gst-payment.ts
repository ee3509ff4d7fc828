/*
 * Carries a GST payment between its stored shape, the entries of its form and the body that is
 * sent. New entries come from newGstPayment; for a stored payment wholeGstPayment first accepts
 * the answer, then storedGstPayment sorts its lines into matrix and unmappedRows. gstPaymentChecks
 * judge the entries before gstPaymentBody turns them into lines again. Reading and sending must
 * use the same ledgers, or an amount would come back on another ledger.
 */
import { textOf, unwrapData } from '@/core/answers';
import { today, toIsoDate } from '@/core/dates';
import { bookedAmount, type DecimalInput } from '@/core/decimal';
import { newVoucherDate } from '@/core/financial-years';
import { isRecord } from '@/core/json';
import { blankIfZeroId } from '@/core/lookups/form-values';
import type { OptionalId, RecordId } from '@/core/record-id';
import { emptyGstChallanGrid } from '@/shared/code-tables/tax-payments';
import { type Check, missing } from '@/shared/form/checks';
import {
  firstNumber,
  fullNumber,
  type NumberRule,
  numberCheck,
  readNumbering,
  usualPrefix,
  type VoucherNumber,
} from '@/shared/voucher-number/voucher-number';
import type { MoneyLedger } from '../payments/payment-voucher';
import { storedLines } from '../stored-lines';
import {
  buildGstMatrix,
  type ChallanLedgers,
  cellOfLedger,
  type GstPaymentLine,
  type GstPaymentMatrix,
  lineAmount,
  lineLedger,
  netTotal,
} from './challan-grid';

export const gstPaymentPath = 'tax-payments/gst';
export const gstPaymentFormData = 'form-data/gst-payment';
export const gstPaymentCode = 'BCGSTPmt';

/**
 * With these widths the first number is written without leading zeros, as in GSTPV/26-27/1.
 */
export const gstPaymentNumber: NumberRule = {
  letters: 'GSTPV',
  asksNext: true,
  startWidth: () => 1,
  digits: 1,
};

/** GST paid to the government with one challan, as the service keeps it. */
export interface GstPayment {
  id?: RecordId;
  vou_name_s?: string | null;
  trans_prefix?: string | null;
  trans_no?: RecordId | null;
  trans_number?: string | null;
  trans_date?: string | null;
  /** The bank or cash account that has paid. */
  vou_acc_id?: OptionalId;
  vou_acc_name?: string | null;
  opp_acc_name?: string | null;
  /** Number and date of the challan. */
  doc_no?: string | null;
  doc_date?: string | null;
  net_amount?: DecimalInput;
  payment_mode?: string | null;
  /** The code of the bank's branch, or another reference. */
  ref_by?: string | null;
  remark?: string | null;
}

export const gstPaymentModes = ['Bank', 'Cash', 'NEFT/RTGS', 'Online'] as const;
/**
 * The first mode is the default, for new payments and for stored ones without a mode, so the order
 * of the list matters.
 */
const [usualMode] = gstPaymentModes;

/** What the form of a payment holds. */
export interface GstPaymentEntries extends VoucherNumber, GstPaymentMatrix {
  trans_date: string;
  /**
   * An id as text, empty while no account is chosen.
   */
  vou_acc_id: string;
  doc_no: string;
  doc_date: string;
  payment_mode: string;
  ref_by: string;
  remark: string;
}

export function newGstPayment(
  formData: unknown,
  banks: readonly MoneyLedger[] = [],
): GstPaymentEntries {
  // ISO dates sort as text in order of time, so the first of the two below is the earlier. A
  // voucher dated 2027-04-01 and entered on 2026-07-20 gets 2026-07-20 as its challan date, which
  // the check against future dates accepts.
  const trans_date = newVoucherDate();
  // The challan is paid by now, also where its voucher goes into a year to come.
  const [doc_date = ''] = [trans_date, today()].sort();
  return {
    ...firstNumber(gstPaymentNumber, readNumbering(formData)),
    trans_date,
    vou_acc_id: textOf(banks[0]?.id),
    doc_no: '',
    doc_date,
    payment_mode: usualMode,
    ref_by: '',
    remark: '',
    matrix: emptyGstChallanGrid,
    unmappedRows: [],
  };
}

/** The lines of a payment; none where they cannot be read. */
export function gstLinesIn(payment: object): readonly GstPaymentLine[] | undefined {
  // Unreadable lines give undefined and not an empty list, because wholeGstPayment must tell the
  // two apart.
  return storedLines(payment, ['ledgerData', 'itemData', 'itemList']);
}

/** The payment in the answer to its read. Without its lines it is none: saved back, it would lose them. */
export function wholeGstPayment(answer: unknown): GstPayment | undefined {
  const payment = unwrapData<GstPayment>(answer);
  // The type given to unwrapData checks nothing at run time, so the shape is tested here.
  return isRecord(payment) && gstLinesIn(payment) ? payment : undefined;
}

/**
 * Lines are placed by ledger alone. One on an unknown ledger goes to unmappedRows and is sent back
 * on that same ledger, where a guess by name would move it.
 */
export function storedGstPayment(payment: GstPayment, ledgers: ChallanLedgers): GstPaymentEntries {
  return {
    trans_prefix: textOf(payment.trans_prefix) || usualPrefix(gstPaymentNumber),
    trans_no: payment.trans_no ?? '',
    trans_number: textOf(payment.trans_number),
    trans_date: toIsoDate(payment.trans_date, true),
    vou_acc_id: blankIfZeroId(payment.vou_acc_id),
    doc_no: textOf(payment.doc_no),
    doc_date: toIsoDate(payment.doc_date, true),
    payment_mode: textOf(payment.payment_mode) || usualMode,
    ref_by: textOf(payment.ref_by),
    remark: textOf(payment.remark),
    ...buildGstMatrix(gstLinesIn(payment) ?? [], (line) => cellOfLedger(line, ledgers)),
  };
}

/**
 * firstFailure reports one message, so the order here decides which one the user sees first.
 */
export const gstPaymentChecks: readonly Check<GstPaymentEntries>[] = [
  numberCheck,
  missing('trans_date', 'Voucher Date is required.'),
  missing('vou_acc_id', 'Please select a Bank / Cash Account.'),
  missing('doc_no', 'Challan Number (CHL. No.) is required.'),
  missing('doc_date', 'Challan Date (CHL. Date) is required.'),
  {
    key: 'doc_date',
    message: 'Challan Date (CHL. Date) cannot be in the future.',
    // Compared as text, which works for ISO dates; an empty date is never greater and is left to
    // the check above.
    fails: ({ doc_date }) => doc_date > today(),
  },
  {
    message: 'Total payment amount must be greater than zero. Please enter tax details.',
    // Lines outside the cells count too, so a payment made up of them alone can pass. The message
    // has no key, as it belongs to no single field.
    fails: (entries) => netTotal(entries) <= 0,
  },
];

/**
 * The total and the lines are both taken from matrix and unmappedRows, so they agree. An empty
 * account would become 0 here, which is why the checks have to run first.
 */
export function gstPaymentBody(entries: GstPaymentEntries, ledgers: ChallanLedgers) {
  return {
    trans_prefix: entries.trans_prefix,
    trans_no: entries.trans_no,
    trans_number: fullNumber(entries),
    trans_date: entries.trans_date,
    vou_name_s: gstPaymentCode,
    vou_acc_id: Number(entries.vou_acc_id),
    doc_no: entries.doc_no.trim(),
    doc_date: entries.doc_date,
    net_amount: netTotal(entries),
    payment_mode: entries.payment_mode,
    ref_by: entries.ref_by.trim(),
    remark: entries.remark.trim(),
    itemData: linesToSend(entries, ledgers),
  };
}

const noParts = { interest: 0, penalty: 0, fees: 0, other: 0 };

function linesToSend({ matrix, unmappedRows }: GstPaymentMatrix, ledgers: ChallanLedgers) {
  const entered = ledgers.flatMap(({ head, column, ledgerId }) => {
    const amount = bookedAmount(matrix[head][column]);
    // Outside the amount column the sum is repeated under the name of its column: fees of 0.2 give
    // amount 0.2 and fees 0.2, with the other parts 0.
    const part = column === 'amount' ? {} : { [column]: amount };
    return amount > 0 ? [{ acc_id: ledgerId, amount, ...noParts, ...part }] : [];
  });
  // The order of the spreads matters: parts that the stored line has replace the zeros, then
  // ledger and amount are written as numbers under the names that are sent. A line with vou_acc_id
  // 46 and amount "100.00" gets acc_id 46 and amount 100, and keeps its other members.
  const kept = unmappedRows.map((line) => ({
    ...noParts,
    ...line,
    acc_id: lineLedger(line),
    amount: lineAmount(line),
  }));
  return [...entered, ...kept];
}
