import { textOf, unwrapData } from '@/core/answers';
import { formatDate, toIsoDate } from '@/core/dates';
import { type DecimalInput, formatAmount } from '@/core/decimal';
import { newVoucherDate } from '@/core/financial-years';
import { isRecord } from '@/core/json';
import type { OptionalId, RecordId } from '@/core/record-id';
import { type Check, missing } from '@/shared/form/checks';
import {
  firstNumberUnder,
  type Numbering,
  numberCheck,
  usualPrefix,
  type VoucherNumber,
} from '@/shared/voucher-number/voucher-number';
import { type EntryMode, type GstSetOff, seriesOfMode } from './entry-modes';
import {
  evenTolerance,
  type LedgerLine,
  linesIn,
  signedAmount,
  signOf,
  storedLine,
  totalsOf,
} from './ledger-lines';

export const journalCode = 'Jrnl';

/** An entry on any accounts, as the service sends it. Its lines come under several names. */
export interface JournalEntry {
  id?: RecordId;
  vou_name_s?: string | null;
  trans_prefix?: string | null;
  trans_no?: RecordId | null;
  trans_number?: string | null;
  trans_date?: string | null;
  /** Which posting of the service it is; empty for an entry written by hand. */
  order_type?: string | null;
  remark?: string | null;
  /** The account of its first line. */
  party_id?: OptionalId;
  party_name?: string | null;
  net_amount?: DecimalInput;
  prepared_by?: string | null;
}

export interface JournalValues extends VoucherNumber {
  trans_date: string;
  remark: string;
  lines: readonly LedgerLine[];
  /** The day of the GST closing balances among the lines. */
  balances_of: string;
}

export function newJournalEntry(mode: EntryMode, { series, next }: Numbering): JournalValues {
  const prefix = textOf(seriesOfMode(mode, series)?.vou_prefix) || usualPrefix(mode.number);
  return {
    ...firstNumberUnder(prefix, mode.number, next),
    trans_date: newVoucherDate(),
    remark: '',
    lines: [],
    balances_of: '',
  };
}

/** The entry in the answer to its read. Without its lines it is none: saved back, it would lose them. */
export function wholeEntry(answer: unknown): JournalEntry | undefined {
  const entry = unwrapData<JournalEntry>(answer);
  return isRecord(entry) && linesIn(entry) ? entry : undefined;
}

export function storedJournalEntry(entry: JournalEntry): JournalValues {
  return {
    trans_prefix: textOf(entry.trans_prefix),
    trans_no: entry.trans_no ?? '',
    trans_number: textOf(entry.trans_number),
    trans_date: toIsoDate(entry.trans_date, true),
    remark: textOf(entry.remark),
    lines: (linesIn(entry) ?? []).map(storedLine),
    balances_of: '',
  };
}

const dateCheck = missing<JournalValues>('trans_date', 'JV. Date is required.');

/** Of an entry that is sent with all its lines. */
export function evenChecks(places: number): readonly Check<JournalValues>[] {
  const amount = (value: number) => formatAmount(value, places);
  return [
    dateCheck,
    {
      message: 'Journal Entry requires at least two ledger lines (one Debit and one Credit).',
      fails: ({ lines }) => lines.length < 2,
    },
    {
      message({ lines }) {
        const { debit, credit, difference } = totalsOf(lines);
        return `The difference amount must be zero. Total DR: ${amount(debit)}, Total CR: ${amount(credit)}, Diff: ${signedAmount(difference, places)}`;
      },
      fails: ({ lines }) => Math.abs(totalsOf(lines).difference) > evenTolerance,
    },
    numberCheck,
  ];
}

/** Of an entry whose opposite lines the service adds. */
export const setOffChecks: readonly Check<JournalValues>[] = [
  dateCheck,
  {
    message: 'Please load or add at least one ledger line.',
    fails: ({ lines }) => lines.length === 0,
  },
];

/** Asked before balances of one day are set off on another. */
export function otherDayQuestion({ balances_of, trans_date, lines }: JournalValues): string {
  const isOtherDay = balances_of !== trans_date && lines.some(({ lockedAcc }) => lockedAcc);
  if (!isOtherDay) return '';
  return `The GST closing balances are those of ${formatDate(balances_of)}. Save all the same?`;
}

export function entryBody(values: JournalValues) {
  const { trans_prefix, trans_no, trans_number, trans_date, remark, lines } = values;
  return {
    vou_name_s: journalCode,
    trans_prefix,
    trans_no,
    trans_number,
    trans_date,
    remark,
    itemData: lines.map(({ system_code, lockedAcc, ...line }, row_index) => ({
      ...line,
      row_index,
      p_or_m: signOf(line.c_or_d),
    })),
  };
}

/** The ledgers' own lines alone, and no number: the service gives it. */
export function setOffBody(
  { trans_prefix, trans_date, remark, lines }: JournalValues,
  gst: GstSetOff,
) {
  return {
    vou_name_s: journalCode,
    trans_date,
    trans_prefix: trans_prefix || `${gst.order_type}/`,
    order_type: gst.order_type,
    remark,
    itemData: lines.map(({ id, lockedAcc, ...line }) => ({
      ...line,
      p_or_m: signOf(line.c_or_d),
      remark: line.remark || gst.remark,
    })),
  };
}
