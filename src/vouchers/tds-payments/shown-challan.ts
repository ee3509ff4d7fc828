/*
 * Turns challan records into what lists and record views show. List records go straight into a
 * row, while the answer to a single read first passes through wholeChallan, which evens out field
 * names and finds the references and the settled amount. The reference rows and the amounts are
 * then built from that record. The formatter for rupees is handed in by the caller for these two.
 */
import { firstFilled, textOf, unwrapData } from '@/core/answers';
import { formatDate } from '@/core/dates';
import { addDecimal, subtractDecimal, sumDecimals, toNumber } from '@/core/decimal';
import { isRecord, type JsonRecord, recordOf } from '@/core/json';
import { formatInr, plainInr } from '@/core/rupees';
import { pickVoucherRecord } from '@/core/saved-voucher';
import { isBillSettled } from '@/shared/code-tables/tax-payments';
import type { ListRow } from '@/shared/list/list-description';
import type { Amounts } from '@/shared/record-view/AmountList';
import type { CardRow } from '@/shared/record-view/RowList';
import {
  challanText,
  challanTypeOf,
  type TdsTcsChallan,
  tcsPayment,
  withAllNames,
} from './challan';

/** A challan as its list shows it. */
export function challanRow(challan: TdsTcsChallan): ListRow {
  // A blank code counts as TCS, and a code other than TCSPmt as TDS.
  const type = challanTypeOf(challan.vou_name_s);
  // Q1 is a fallback for display alone; the form takes the current quarter instead.
  const quarter = challanText(challan, 'quarter') || 'Q1';
  const number = challanText(challan, 'number');
  const bank = challanText(challan, 'bank') || 'Bank';
  const taxLedger = challanText(challan, 'taxLedger');
  // The order of the keys is the order in which the details appear; empty values become a dash
  // below.
  const details: Record<string, string> = {
    Quarter: quarter,
    'CHL. No.': number,
    'Section/Collection Code': firstFilled(recordOf(challan), ['order_type', 'section_code']),
    'Bank Vou. No.': textOf(challan.trans_number),
    'CHL. Date': formatDate(challan.trans_date),
    'Entry Type': type.name,
    'Tax Ledger': taxLedger,
    Bank: bank,
    'Cheque/DD No.': textOf(challan.doc_no),
    'BSR Code': challanText(challan, 'branch'),
    'Interest Amount': plainInr(challan.round_off_amount, 2),
    'Settled Amount': formatInr(challan.settled_amount),
    'Payment Mode': textOf(challan.payment_mode),
    Remark: textOf(challan.remark),
  };
  // The colour compares objects, which works because challanTypeOf returns one of two shared
  // constants and never a copy. A blank net amount leaves the amount out.
  return {
    title: taxLedger || type.name,
    subtitle: [bank, number && `CHL: ${number}`].filter(Boolean).join(' • '),
    badge: `${type.word} (${quarter})`,
    badgeColor: type === tcsPayment ? 'secondary' : 'warning',
    amount: textOf(challan.net_amount) ? formatInr(challan.net_amount) : undefined,
    date: formatDate(challan.trans_date, ''),
    details: Object.entries(details).map(([label, value]) => ({ label, value: value || '-' })),
  };
}

/** "TCS Payment (TCSPmt)" */
export function entryTypeOf({ vou_name_s, vou_name_l }: JsonRecord): string {
  // The record's own name and code come first, and the type fills in what is blank: without
  // either, the text is "TCS Payment (TCSPmt)".
  const { code, name } = challanTypeOf(vou_name_s);
  return `${textOf(vou_name_l) || name} (${textOf(vou_name_s) || code})`;
}

/**
 * A challan out of the answer to a single read, which may tell what is settled by the references alone, and
 * those beside the record.
 */
export function wholeChallan(answer: unknown): JsonRecord | null {
  const record = pickVoucherRecord(answer);
  if (!record) return null;
  // The references may lie in the record, beside it in the unwrapped data or at the top of the
  // answer. The first array found is taken, even an empty one.
  const lists = [record, recordOf(unwrapData(answer)), recordOf(answer)].map(
    ({ ref_detail }) => ref_detail,
  );
  const ref_detail: unknown[] = lists.find(Array.isArray) ?? [];
  const settled = sumDecimals(ref_detail.filter(isRecord).map(settledOf));
  // A told amount stands, even 0; only null or a missing one is replaced by the sum. Without
  // references it stays undefined, so that "not told" does not turn into a settled 0.
  const settled_amount = record.settled_amount ?? (ref_detail.length > 0 ? settled : undefined);
  // The last two fields must follow the spread, or the record's own values would overwrite them.
  return { ...withAllNames(record), ref_detail, settled_amount };
}

/** The warning before a challan is edited or deleted that was settled since its row was read. */
export function settledWarning(challan: unknown, action: 'edit' | 'delete'): string | undefined {
  // Takes the raw answer of a fresh read, because wholeChallan can tell from the references that
  // something is settled when the record does not say so.
  if (!isBillSettled(wholeChallan(challan))) return undefined;
  return `Cannot ${action} a voucher with active settlements. Remove settlements first.`;
}

/**
 * A settled amount of 0 counts as 0; the plain amount is used only where the other is null or
 * missing. The sum and the rows share this rule and so agree.
 */
function settledOf({ settled_amount, amount }: JsonRecord): number {
  return toNumber(settled_amount ?? amount);
}

/** The invoices that a challan is settled with. */
export function referenceRows(
  { ref_detail }: JsonRecord,
  inr: (amount: unknown) => string,
): CardRow[] {
  // Entries that are not records are dropped before counting, so the numbers have no gaps.
  const references = Array.isArray(ref_detail) ? ref_detail.filter(isRecord) : [];
  return references.map((reference, at) => {
    const party = textOf(reference.party_name);
    const date = textOf(reference.trans_date);
    const id = textOf(reference.id) || String(at + 1);
    // The position serves as the row's id, which keeps rows apart even if two references carry the
    // same id; the reference's own id only appears in the fallback name.
    return {
      id: at,
      name: firstFilled(reference, ['trans_number', 'party_name']) || `Ref #${id}`,
      amount: inr(settledOf(reference)),
      texts: party || date ? [party || '-', formatDate(date)] : [],
    };
  });
}

/**
 * Expects a record from wholeChallan, since a settled amount that is missing would be shown as 0
 * here.
 */
export function challanAmounts(record: JsonRecord, inr: (amount: unknown) => string): Amounts {
  const paid = toNumber(record.net_amount);
  const interest = toNumber(record.round_off_amount);
  const settled = toNumber(record.settled_amount);
  // Interest is paid on top and settles no invoice: with 1000 paid, 150 interest and 600 settled,
  // 400 is pending and 1150 is the total. Settling more than was paid shows 0 pending. A zero
  // interest gets no line.
  const amounts: [label: string, amount: number][] = [
    ['Challan Amount', paid],
    ...(interest === 0 ? [] : [['Interest Amount', interest] as [string, number]]),
    ['Settled Amount', settled],
    ['Pending Settlement', Math.max(0, subtractDecimal(paid, settled))],
    ['Total Paid', addDecimal(paid, interest)],
  ];
  // Amounts are formatted only now, after the sums are done on numbers.
  return {
    rows: amounts.map(([label, amount]) => ({ label, amount: inr(amount) })),
    ...(isBillSettled(record) && {
      note: 'Edit & Delete are disabled because this challan has settled invoices. Remove settlements first to modify or delete.',
    }),
  };
}
