import { firstFilled, textOf, unwrapData } from '@/core/answers';
import { toIsoDate } from '@/core/dates';
import { bookedAmount, type DecimalInput, normalizeDecimal, toNumber } from '@/core/decimal';
import { newVoucherDate } from '@/core/financial-years';
import { type JsonRecord, recordOf } from '@/core/json';
import { blankIfZeroId } from '@/core/lookups/form-values';
import { findById, type OptionalId, type RecordId } from '@/core/record-id';
import {
  firstNumberUnder,
  type NumberRule,
  readNumbering,
  usualPrefix,
  usualSeries,
  type VoucherNumber,
  type VoucherSeries,
} from '@/shared/voucher-number/voucher-number';

/** Money received from a party or paid to it, through one bank or cash account. */
export interface PaymentVoucher {
  id?: RecordId;
  vou_name_s?: string | null;
  vou_name_l?: string | null;
  trans_prefix?: string | null;
  trans_no?: RecordId | null;
  trans_number?: string | null;
  trans_date?: string | null;
  /** The party, under both names. */
  opp_acc_id?: OptionalId;
  party_id?: OptionalId;
  party_name?: string | null;
  opp_acc_name?: string | null;
  opp_acc_balance?: string | null;
  /** The bank or cash account. */
  vou_acc_id?: OptionalId;
  vou_acc_name?: string | null;
  net_amount?: DecimalInput;
  /** What was let off. */
  round_off_amount?: DecimalInput;
  payment_mode?: string | null;
  doc_no?: string | null;
  doc_date?: string | null;
  /** The invoice that is paid with it, and the code of that invoice's type. */
  ref_id?: OptionalId;
  from_vou_name_s?: string | null;
  remark?: string | null;
}

export interface PaymentType {
  code: 'BCRct' | 'BCPmt';
  word: string;
  /** What has become of the money: "Amount Received". */
  done: string;
  name: string;
  number: NumberRule;
  /** What is paid with it. */
  invoices: { type: 'sales' | 'purchase'; title: string; code: string };
}

const numberRule = (letters: string): NumberRule => ({
  letters,
  asksNext: true,
  // Only the number of a firm that has no vouchers yet is filled with zeros here.
  startWidth: (_, next) => (Object.keys(next).length > 0 ? 1 : 4),
  digits: 1,
});

export const receipt: PaymentType = {
  code: 'BCRct',
  word: 'Receive',
  done: 'Received',
  name: 'Bank/Cash Received',
  number: numberRule('RV'),
  invoices: { type: 'sales', title: 'Pending Sales Invoices', code: 'Sale' },
};

export const payment: PaymentType = {
  code: 'BCPmt',
  word: 'Paid',
  done: 'Paid',
  name: 'Bank/Cash Paid',
  number: numberRule('PV'),
  invoices: { type: 'purchase', title: 'Pending Purchase Invoices', code: 'PurInv' },
};

/** Money that has come in, where a voucher does not say. */
export function paymentTypeOf(code: unknown): PaymentType {
  return (textOf(code) || receipt.code) === receipt.code ? receipt : payment;
}

/** "Receive (BCRct)" */
export function typeLabel({ word, code }: PaymentType): string {
  return `${word} (${code})`;
}

/** As the service stores them, the blank at the end of one included. */
export const paymentModes = ['CASH', 'CHEQUE', 'NEFT/RTGS/IMPS ', 'CARD', 'UPI'] as const;
const [cash, , bankTransfer] = paymentModes;

/** An account that money is received in and paid from. */
export interface MoneyLedger {
  id: RecordId;
  party_name?: string | null;
  name?: string | null;
  balance?: string | null;
  cl_balance?: DecimalInput;
  op_balance?: DecimalInput;
  party_code?: string | null;
  group_code?: string | null;
}

export function isCashAccount(ledgerId: unknown, ledgers: readonly MoneyLedger[]): boolean {
  const ledger = findById(ledgers, ledgerId);
  return ledger?.group_code === 'CS' || ledger?.party_code === 'L042';
}

/** Told where an account can only be chosen: a new firm has its cash box alone. */
export const noBankAccount =
  'No bank account yet. Create one under Accounts, Ledger, in the group "Bank Account".';

/** What a list of accounts lacks, below what is known of the chosen one. */
export function accountHint(balance: string, ledgers: readonly MoneyLedger[]): string {
  const hasBank = ledgers.some(({ id }) => !isCashAccount(id, ledgers));
  const lack = ledgers.length > 0 && !hasBank ? noBankAccount : '';
  return [balance && `Bal: ${balance}`, lack].filter(Boolean).join(' • ');
}

function storedMode(stored: unknown): string {
  const mode = textOf(stored);
  const isSame = (each: string) => each.trim().toLowerCase() === mode.toLowerCase();
  return paymentModes.find(isSame) ?? mode;
}

/** What is known of a party or an account before the service has been asked for it. */
export interface KnownAccount {
  /** Empty while none is chosen. */
  id: string;
  name: string;
  balance: string;
}

/** What the form of a voucher holds. */
export interface PaymentEntries extends VoucherNumber {
  vou_name_s: string;
  trans_date: string;
  party: KnownAccount;
  vou_acc_id: string;
  net_amount: string;
  round_off_amount: string;
  payment_mode: string;
  doc_no: string;
  doc_date: string;
  ref_id: string;
  from_vou_name_s: string;
  /** What kind of voucher pays the linked invoice: while it is another one, the link rests. */
  linkedAs: string;
  remark: string;
}

const noLink = { ref_id: '', from_vou_name_s: '', linkedAs: '' };

/** The accounts to choose from; none when the answer does not speak of them. */
export function moneyLedgersIn(formData: unknown): readonly MoneyLedger[] | undefined {
  const { bank_ledgers } = recordOf(recordOf(unwrapData(formData)).lookups);
  return Array.isArray(bank_ledgers) ? bank_ledgers : undefined;
}

export function knownLedger(id: string, ledgers: readonly MoneyLedger[]): KnownAccount {
  const ledger = findById(ledgers, id);
  const name = textOf(ledger?.party_name) || textOf(ledger?.name);
  return { id, name, balance: textOf(ledger?.balance) || '0' };
}

export function newPayment(formData: unknown, ledgers: readonly MoneyLedger[]): PaymentEntries {
  const { series, next } = readNumbering(formData);
  const own = textOf(usualSeries(receipt.code, series)?.vou_prefix);
  return {
    vou_name_s: receipt.code,
    ...firstNumberUnder(own || textOf(next.trans_prefix), receipt.number, next),
    trans_date: newVoucherDate(),
    party: { id: '', name: '', balance: '0' },
    vou_acc_id: textOf(ledgers[0]?.id),
    net_amount: '',
    round_off_amount: '',
    payment_mode: cash,
    doc_no: '',
    doc_date: newVoucherDate(),
    ...noLink,
    remark: '',
  };
}

export function storedPayment(voucher: PaymentVoucher): PaymentEntries {
  const vou_name_s = voucher.vou_name_s === payment.code ? payment.code : receipt.code;
  return {
    vou_name_s,
    trans_prefix: textOf(voucher.trans_prefix),
    trans_no: voucher.trans_no ?? '',
    trans_number: textOf(voucher.trans_number),
    trans_date: toIsoDate(voucher.trans_date, true),
    party: {
      id: blankIfZeroId(voucher.opp_acc_id) || blankIfZeroId(voucher.party_id),
      name: textOf(voucher.party_name) || textOf(voucher.opp_acc_name),
      balance: textOf(voucher.opp_acc_balance) || '0',
    },
    vou_acc_id: blankIfZeroId(voucher.vou_acc_id),
    net_amount: plainAmount(voucher.net_amount),
    round_off_amount: plainAmount(voucher.round_off_amount),
    payment_mode: storedMode(voucher.payment_mode),
    doc_no: textOf(voucher.doc_no),
    doc_date: toIsoDate(voucher.doc_date, true),
    ref_id: blankIfZeroId(voucher.ref_id),
    from_vou_name_s: textOf(voucher.from_vou_name_s),
    linkedAs: vou_name_s,
    remark: textOf(voucher.remark),
  };
}

/** 1500.00 as 1500. */
function plainAmount(amount: unknown): string {
  return textOf(amount) && normalizeDecimal(toNumber(amount));
}

/** The prefix under which vouchers of a type are counted. */
export function prefixFor(type: PaymentType, series: readonly VoucherSeries[]): string {
  const prefixes = series.map(({ vou_prefix }) => textOf(vou_prefix));
  const own =
    textOf(usualSeries(type.code, series)?.vou_prefix) ||
    prefixes.find((prefix) => prefix.startsWith(type.number.letters));
  return own || (type === receipt && prefixes[0]) || usualPrefix(type.number);
}

/** What else changes with a field. */
export function followPaymentChange(
  { payment_mode, vou_acc_id }: PaymentEntries,
  changed: keyof PaymentEntries,
  ledgers: readonly MoneyLedger[],
): Partial<PaymentEntries> {
  // Another party owes other invoices. What the link had filled in stays.
  if (changed === 'party') return noLink;
  if (changed !== 'vou_acc_id' || !findById(ledgers, vou_acc_id)) return {};
  if (isCashAccount(vou_acc_id, ledgers)) return { payment_mode: cash };
  return { payment_mode: payment_mode === cash ? bankTransfer : payment_mode || bankTransfer };
}

/** An invoice that is still to be paid, as the party's list of them tells it. */
export interface PendingInvoice {
  id: string;
  number: string;
  /** The code of its type, if the list says it. */
  code: string;
  date: string;
  amount: string;
}

export function pendingInvoiceOf(row: JsonRecord): PendingInvoice {
  const id = firstFilled(row, ['id', 'trans_main_id']);
  return {
    id,
    number: firstFilled(row, ['trans_number', 'doc_no']) || `#${id}`,
    code: textOf(row.vou_name_s),
    date: firstFilled(row, ['trans_date', 'doc_date']),
    amount: firstFilled(row, ['pending_amount', 'unsettled_amount', 'net_amount']),
  };
}

/** The voucher pays this invoice. */
export function linkBill(
  { vou_name_s }: PaymentEntries,
  { id, number, code, date, amount }: PendingInvoice,
): Partial<PaymentEntries> {
  return {
    doc_no: number,
    ...(date && { doc_date: toIsoDate(date, true) }),
    ref_id: id,
    from_vou_name_s: code || paymentTypeOf(vou_name_s).invoices.code,
    linkedAs: vou_name_s,
    ...(toNumber(amount) > 0 && { net_amount: plainAmount(amount) }),
  };
}

export function paymentBody(
  entries: PaymentEntries,
  ledgers: readonly MoneyLedger[],
): PaymentVoucher {
  const { vou_name_s, party, vou_acc_id, ref_id, from_vou_name_s, linkedAs } = entries;
  const usualMode = isCashAccount(vou_acc_id, ledgers) ? cash : bankTransfer;
  return {
    vou_name_s,
    vou_name_l: paymentTypeOf(vou_name_s).name,
    trans_prefix: entries.trans_prefix,
    trans_no: entries.trans_no,
    trans_number: entries.trans_number,
    trans_date: entries.trans_date,
    opp_acc_id: party.id,
    party_id: party.id,
    party_name: party.name,
    vou_acc_id,
    net_amount: bookedAmount(entries.net_amount),
    round_off_amount: bookedAmount(entries.round_off_amount),
    payment_mode: entries.payment_mode || usualMode,
    doc_no: entries.doc_no || null,
    doc_date: entries.doc_date || null,
    ...(ref_id && linkedAs === vou_name_s && { ref_id, from_vou_name_s }),
    remark: entries.remark,
  };
}
