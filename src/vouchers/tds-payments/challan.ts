import { firstFilled, textOf } from '@/core/answers';
import { readCatalogue } from '@/core/catalogue';
import { formatDate, toIsoDate } from '@/core/dates';
import { bookedAmount, type DecimalInput, normalizeDecimal } from '@/core/decimal';
import { newVoucherDate } from '@/core/financial-years';
import { type JsonRecord, recordOf } from '@/core/json';
import { blankIfZeroId } from '@/core/lookups/form-values';
import { findById, type OptionalId, type RecordId } from '@/core/record-id';
import { formatInr } from '@/core/rupees';
import type { Question } from '@/shared/feedback';
import { type Check, missing } from '@/shared/form/checks';
import { currentQuarter } from '@/shared/tds-quarters';
import type { TdsTcsPaymentLookups } from './tds-tcs-payment-lookups';

export const challanPath = 'tax-payments/tds';

/**
 * Deducted or collected tax that was paid to the government, as the service keeps it: in the fields that
 * every voucher has, put to uses of their own. Some answers call them by other names.
 */
export interface TdsTcsChallan {
  id?: RecordId;
  vou_name_s?: string | null;
  vou_name_l?: string | null;
  /** The quarter. */
  memo_type?: string | null;
  quarter?: string | null;
  /** The number of the challan. */
  trans_no?: string | null;
  challan_no?: string | null;
  trans_date?: string | null;
  /** The tax ledger. */
  opp_acc_id?: OptionalId;
  opp_acc_name?: string | null;
  tax_ledger_name?: string | null;
  party_id?: OptionalId;
  party_name?: string | null;
  /** The bank account that has paid. */
  vou_acc_id?: OptionalId;
  vou_acc_name?: string | null;
  bank_name?: string | null;
  /** The number of the bank's voucher. */
  trans_number?: string | null;
  /** Of the cheque or the demand draft. */
  doc_no?: string | null;
  doc_date?: string | null;
  /** The code of the bank's branch. */
  ref_by?: string | null;
  bsr_code?: string | null;
  /** The section of the law, or the code under which tax is collected. */
  order_type?: string | null;
  section_code?: string | null;
  net_amount?: DecimalInput;
  /** The interest that was paid along with the tax. */
  round_off_amount?: DecimalInput;
  payment_mode?: string | null;
  remark?: string | null;
  /** How much of it stands for the tax of invoices already. */
  settled_amount?: DecimalInput;
}

export interface ChallanType {
  code: 'TDSPmt' | 'TCSPmt';
  word: 'TDS' | 'TCS';
  name: string;
}

export const tcsPayment: ChallanType = { code: 'TCSPmt', word: 'TCS', name: 'TCS Payment' };
export const tdsPayment: ChallanType = { code: 'TDSPmt', word: 'TDS', name: 'TDS Payment' };

/** Collected tax, where a challan does not say. */
export function challanTypeOf(code: unknown): ChallanType {
  return ['', tcsPayment.code].includes(textOf(code)) ? tcsPayment : tdsPayment;
}

export function voucherCodeOf({ vou_name_s }: Pick<TdsTcsChallan, 'vou_name_s'>): string {
  return textOf(vou_name_s) || tcsPayment.code;
}

const namesOnReading = {
  quarter: ['quarter', 'memo_type'],
  number: ['challan_no', 'trans_no'],
  branch: ['bsr_code', 'ref_by'],
  section: ['section_code', 'order_type'],
  bank: ['bank_name', 'vou_acc_name'],
  taxLedger: ['tax_ledger_name', 'opp_acc_name'],
} satisfies Record<string, (keyof TdsTcsChallan)[]>;

/** A detail of a challan, whatever its answer calls it. */
export function challanText(challan: object, detail: keyof typeof namesOnReading): string {
  return firstFilled(challan, namesOnReading[detail]);
}

/** Older challans tell it as their party alone. */
export function taxLedgerName(challan: object): string {
  return challanText(challan, 'taxLedger') || textOf((challan as TdsTcsChallan).party_name);
}

/**
 * The record with each detail under all of its names, so that nothing older is taken in place of what it says
 * itself.
 */
export function withAllNames(challan: JsonRecord): JsonRecord {
  const details = Object.values(namesOnReading).flatMap((names) =>
    names.map((name) => [name, textOf(challan[name]) || firstFilled(challan, names)]),
  );
  return { ...challan, ...Object.fromEntries(details), tax_ledger_name: taxLedgerName(challan) };
}

/** There is no cash among them. */
export const challanModes = [
  'CHEQUE',
  'NEFT',
  'RTGS',
  'IMPS',
  'NEFT/RTGS/IMPS',
  'UPI',
  'CARD',
  'ONLINE',
] as const;
const [cheque] = challanModes;

/** What the form of a challan holds. */
export interface ChallanEntries {
  quarter: string;
  type: string;
  challanNumber: string;
  challanDate: string;
  taxLedger: { id: string; name: string };
  bankId: string;
  bankVoucherNumber: string;
  chequeNumber: string;
  branchCode: string;
  amount: string;
  interest: string;
  mode: string;
  remark: string;
  /** Kept for a challan that has one; nothing here changes it. */
  sectionCode: string;
}

const noLedger = { id: '', name: '' };

export function newChallan({ quarters, banks }: TdsTcsPaymentLookups): ChallanEntries {
  return {
    quarter: currentQuarter(quarters),
    type: tcsPayment.code,
    challanNumber: '',
    challanDate: newVoucherDate(),
    taxLedger: noLedger,
    bankId: textOf(banks[0]?.id),
    bankVoucherNumber: '',
    chequeNumber: '',
    branchCode: '',
    amount: '',
    interest: '',
    mode: cheque,
    remark: '',
    sectionCode: '',
  };
}

export function storedChallan(
  challan: TdsTcsChallan,
  { quarters, tdsLedgers = [], tcsLedgers = [] }: Partial<TdsTcsPaymentLookups>,
): ChallanEntries {
  const text = (...fields: (keyof TdsTcsChallan)[]) => firstFilled(recordOf(challan), fields);
  const taxLedger = findById([...tdsLedgers, ...tcsLedgers], challan.opp_acc_id);
  const mode = challan.payment_mode ?? '';
  return {
    quarter: text('memo_type', 'quarter') || currentQuarter(quarters),
    type: text('vou_name_s') || tcsPayment.code,
    challanNumber: text('trans_no', 'challan_no'),
    challanDate: toIsoDate(challan.trans_date, true),
    taxLedger: {
      id: blankIfZeroId(challan.opp_acc_id),
      name: text('party_name', 'tax_ledger_name', 'opp_acc_name') || textOf(taxLedger?.party_name),
    },
    bankId: blankIfZeroId(challan.vou_acc_id),
    bankVoucherNumber: text('trans_number'),
    chequeNumber: text('doc_no'),
    branchCode: text('ref_by', 'bsr_code'),
    amount: plainAmount(challan.net_amount),
    interest: plainAmount(challan.round_off_amount),
    mode: ['', 'CASH'].includes(mode.trim().toUpperCase()) ? cheque : mode,
    remark: text('remark'),
    sectionCode: text('order_type', 'section_code'),
  };
}

function plainAmount(amount: unknown): string {
  return textOf(amount) && normalizeDecimal(amount);
}

/** Deducted and collected tax lie on ledgers of their own. */
export function followChallanChange(
  _: ChallanEntries,
  changed: keyof ChallanEntries,
): Partial<ChallanEntries> {
  return changed === 'type' ? { taxLedger: noLedger } : {};
}

export const challanChecks: readonly Check<ChallanEntries>[] = [
  missing('quarter', 'Quarter is required.'),
  missing('challanNumber', 'CHL. No. is required.'),
  missing('challanDate', 'CHL. Date is required.'),
  {
    key: 'taxLedger',
    message: 'Tax Ledger Name is required.',
    fails: ({ taxLedger }) => !taxLedger.id,
  },
  missing('bankId', 'Bank Account is required.'),
  missing('bankVoucherNumber', 'Bank Vou. No. is required.'),
  missing('branchCode', 'BRS Code is required.'),
  {
    key: 'amount',
    message: 'Amount must be greater than zero.',
    fails: ({ amount }) => bookedAmount(amount) <= 0,
  },
];

/** The question about a challan that is entered already: branch, day and number are those of one payment alone. */
export async function enteredBefore(
  { challanNumber, challanDate, branchCode }: ChallanEntries,
  id: string,
): Promise<Question | undefined> {
  const day = { start_date: challanDate, end_date: challanDate };
  const challans = await readCatalogue<TdsTcsChallan>(challanPath, day, { strict: true });
  const earlier = challans.find(
    (challan) =>
      textOf(challan.id) !== id &&
      toIsoDate(challan.trans_date) === challanDate &&
      challanText(challan, 'number') === challanNumber.trim() &&
      challanText(challan, 'branch') === branchCode.trim(),
  );
  return (
    earlier && {
      title: 'Entered Before',
      message: `Challan ${challanNumber.trim()} of ${formatDate(challanDate)} is entered already: ${formatInr(earlier.net_amount)}. Save another one?`,
      action: 'Save Another',
      danger: true,
    }
  );
}

/** The field of the form behind each name of the record. */
export const challanFieldsByName: Readonly<Record<string, keyof ChallanEntries>> = {
  memo_type: 'quarter',
  vou_name_s: 'type',
  trans_no: 'challanNumber',
  trans_date: 'challanDate',
  opp_acc_id: 'taxLedger',
  vou_acc_id: 'bankId',
  trans_number: 'bankVoucherNumber',
  doc_no: 'chequeNumber',
  ref_by: 'branchCode',
  net_amount: 'amount',
  round_off_amount: 'interest',
  payment_mode: 'mode',
};

/** The record to send; `id` is empty for a new one. */
export function challanBody(entries: ChallanEntries, id: string): TdsTcsChallan {
  return {
    ...(id && { id: Number(id) }),
    memo_type: entries.quarter,
    vou_name_s: entries.type,
    trans_no: entries.challanNumber.trim(),
    trans_date: entries.challanDate,
    opp_acc_id: Number(entries.taxLedger.id),
    vou_acc_id: Number(entries.bankId),
    trans_number: entries.bankVoucherNumber.trim(),
    doc_no: entries.chequeNumber.trim(),
    ref_by: entries.branchCode.trim(),
    net_amount: bookedAmount(entries.amount),
    payment_mode: entries.mode,
    remark: entries.remark.trim(),
    party_name: entries.taxLedger.name,
    order_type: entries.sectionCode,
    round_off_amount: bookedAmount(entries.interest),
  };
}
