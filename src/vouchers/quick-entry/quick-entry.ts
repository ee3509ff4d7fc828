/*
 * Holds the rules of the quick voucher form apart from its drawing: how an entry starts, what
 * follows from a change, what must be filled in, and what is shown and sent. An entry begins
 * either from a given document, whose differing field names are evened out, or from defaults.
 * Totals are never stored in it; they are worked out afresh from lines, tax type and freight, by
 * the same function for the summary and for the body. The tax type is stored, and follows the
 * party.
 */
import { firstFilled, textOf } from '@/core/answers';
import { financialYearOf, toIsoDate } from '@/core/dates';
import { normalizeDecimal, toNumber } from '@/core/decimal';
import { fyBounds, newVoucherDate } from '@/core/financial-years';
import { isRecord, type JsonRecord } from '@/core/json';
import { blankIfZeroId } from '@/core/lookups/form-values';
import { type Party, partyText } from '@/core/party';
import { findById } from '@/core/record-id';
import type { Session } from '@/core/session';
import {
  computeTotals,
  type DocumentTotals,
  isInterState,
  readTaxType,
  tradeType,
  type VoucherLine,
} from '@/core/tax';
import type { Check } from '@/shared/form/checks';
import type { SummaryRow } from '@/shared/form/SummaryCard';
import { computedLine, openedLine, type QuickLine, sentLine } from './quick-line';

/** What the form of a document holds. */
export interface QuickEntry {
  doc_no: string;
  trans_date: string;
  /**
   * Undefined until one is chosen. One opened from a document has only an id and perhaps a name,
   * until the list supplies the rest.
   */
  party: Party | undefined;
  /** 1 within the state, 2 between states; an entry without tax is not made here. */
  tax_type: 1 | 2;
  memo_type: string;
  challan_no: string;
  remarks: string;
  /**
   * Text as typed, and possibly negative; it becomes a number only when totals are made.
   */
  freight: string;
  lines: readonly QuickLine[];
}

/** Whose document it is. */
export function partySide(voucherType: string): 'customer' | 'supplier' {
  // A match anywhere in the type is enough, so "debit-note" is a supplier's; whatever matches
  // nothing belongs to a customer.
  return /purchase|debit|grn/.test(voucherType) ? 'supplier' : 'customer';
}

/** The first that the voucher type contains. */
const voucherCodes = [
  ['purchase-invoice', 'PurInv'],
  ['purchase-order', 'POrd'],
  ['purchase-quotation', 'PQuot'],
  ['purchase-enquiry', 'PurEnq'],
  ['sales-order', 'SOrd'],
  ['sales-quotation', 'SQuot'],
  ['sales-enquiry', 'SEnq'],
  ['grn', 'Grn'],
  ['challan', 'Dchl'],
  ['debit', 'DN'],
  ['credit', 'CN'],
  ['purchase', 'PurInv'],
] as const;

export function voucherCode(voucherType: string): string {
  // The order of the list decides: "purchase-order" must meet its own row before the bare
  // "purchase" at the end, or it would come out as PurInv. "sales-invoice" matches no row and
  // becomes Sale.
  return voucherCodes.find(([part]) => voucherType.includes(part))?.[1] ?? 'Sale';
}

/** The entry that the form opens with: new, or from a document that its opener hands over. */
export function startingEntry(given: unknown, voucherType: string, session: Session): QuickEntry {
  // Unwraps one level only, and only when `data` is itself a record.
  const document = isRecord(given) && isRecord(given.data) ? given.data : given;
  return isRecord(document) && tellsDocument(document)
    ? openedEntry(document)
    : newEntry(voucherType, session);
}

function newEntry(voucherType: string, session: Session): QuickEntry {
  const prefix = voucherType.includes('purchase') ? 'PINV' : 'INV';
  // The number takes its year from the start of the chosen financial year, not from today:
  // 2027-2028 gives 2027. The digits after it run from 1000 to 9999.
  const { fyStart } = fyBounds(session.firms, session.firmId, session.financialYear);
  const year = financialYearOf(fyStart).slice(0, 4);
  return {
    doc_no: `${prefix}-${year}-${1000 + Math.floor(Math.random() * 9000)}`,
    trans_date: newVoucherDate(),
    party: undefined,
    tax_type: 1,
    memo_type: 'Credit',
    challan_no: '',
    remarks: '',
    freight: '0',
    lines: [],
  };
}

/**
 * In order of preference, used both to recognise a document and to find its lines.
 */
const lineFields = ['itemData', 'itemList', 'items'];

function tellsDocument(record: JsonRecord): boolean {
  // Only undefined counts as absent. A record with none of these fields starts a new entry.
  return ['id', 'party_id', ...lineFields].some((field) => record[field] !== undefined);
}

function openedEntry(document: JsonRecord): QuickEntry {
  // An absent or zero id comes through as empty text, which Number turns into 0, and so no party
  // is set below.
  const id = Number(blankIfZeroId(firstFilled(document, ['party_id', 'opp_acc_id'])));
  const name = firstFilled(document, ['party_name', 'opp_acc_name']);
  // The first of the fields that holds a list wins; one that is present but not a list is passed
  // over.
  const lines = lineFields.map((field) => document[field]).find(Array.isArray) ?? [];
  return {
    doc_no: firstFilled(document, ['doc_no', 'trans_number']),
    trans_date: toIsoDate(firstFilled(document, ['trans_date', 'doc_date']), true),
    party: id ? { id, ...(name && { name, party_name: name }) } : undefined,
    tax_type: readTaxType(document.tax_type) === 2 ? 2 : 1,
    memo_type: textOf(document.memo_type) || 'Credit',
    challan_no: textOf(document.challan_no),
    remarks: firstFilled(document, ['remarks', 'remark']),
    freight: normalizeDecimal(firstFilled(document, ['expense_amount', 'freight_amount'])),
    lines: (lines as VoucherLine[]).map(openedLine),
  };
}

/** What else changes with a field: every line is taxed by where the party sits. */
export function followEntryChange(
  { party }: QuickEntry,
  changed: keyof QuickEntry,
): Partial<QuickEntry> {
  // Clearing the party or changing another field returns an empty change, so the tax type stands.
  return changed === 'party' && party ? { tax_type: isInterState(party) ? 2 : 1 } : {};
}

/** With the party as its list tells it, once that is there: one that has moved meanwhile is taxed where it sits. */
export function withListedParty(entry: QuickEntry, parties: readonly Party[]): QuickEntry {
  // Until the list is there, or when the party is not in it, the entry goes back untouched.
  const party = findById(parties, entry.party?.id);
  if (!party) return entry;
  const listed = { ...entry, party };
  // Read from the party in the entry, before the listed one takes its place. The spread turns a
  // missing party into an empty record.
  const before = tradeType({ ...entry.party });
  // An opened party usually has no state, so `before` is undefined and the document keeps its own
  // tax type. Only a known trade type that differs from the listed one sets it anew.
  const hasMoved = before !== undefined && before !== tradeType(party);
  return hasMoved ? { ...listed, ...followEntryChange(listed, 'party') } : listed;
}

/**
 * The second check names no field, since a missing line belongs to none.
 */
export const entryChecks: readonly Check<QuickEntry>[] = [
  { key: 'party', message: 'Please select a Party.', fails: ({ party }) => !party },
  {
    message: 'Please add at least one line item.',
    fails: ({ lines }) => lines.length === 0,
  },
];

/**
 * Used for the totals and also sent as `apply_round`, so the two cannot differ.
 */
const toTheRupee = 1;

/**
 * Rests on the tax type in the entry, so callers pass the entry through withListedParty first.
 */
function entryTotals({ lines, tax_type, freight }: QuickEntry): DocumentTotals {
  return computeTotals({
    items: lines.map((line) => computedLine(line, tax_type)),
    expenseAmount: toNumber(freight),
    applyRound: toTheRupee,
  });
}

export function summaryRows(entry: QuickEntry): SummaryRow[] {
  const totals = entryTotals(entry);
  const row = (label: string, amount: string, kind?: SummaryRow['kind']) => ({
    label,
    amount: toNumber(amount),
    kind,
  });
  // Returns a list of one row or none, which the spread below can take in place.
  const whereNotZero = (...[label, amount]: [string, string]) =>
    toNumber(amount) === 0 ? [] : [row(label, amount)];
  return [
    row('Taxable Amount', totals.taxableAmount, 'head'),
    row('Total Tax', totals.totalTaxAmount, 'head'),
    ...(entry.tax_type === 2
      ? [row('IGST', totals.igstAmount)]
      : [row('CGST', totals.cgstAmount), row('SGST', totals.sgstAmount)]),
    ...whereNotZero('CESS', totals.cessAmount),
    ...whereNotZero('Freight / Charges', totals.expenseAmount),
    row('Round Off', totals.roundOff),
    row('Grand Total', totals.netAmount, 'total'),
  ];
}

/**
 * Expects a party, as entryChecks demands: without one, `party_id` would be NaN. CESS has no field
 * of its own among the totals and is part of `tax_amount`.
 */
export function entryBody(entry: QuickEntry, voucherType: string) {
  const { party, tax_type, lines } = entry;
  const totals = entryTotals(entry);
  return {
    vou_name_s: voucherCode(voucherType),
    doc_no: entry.doc_no,
    trans_date: entry.trans_date,
    party_id: Number(party?.id),
    party_name: partyText(party, 'name') || undefined,
    tax_type,
    apply_round: toTheRupee,
    memo_type: entry.memo_type,
    challan_no: entry.challan_no,
    remarks: entry.remarks,
    taxable_amount: toNumber(totals.taxableAmount),
    tax_amount: toNumber(totals.totalTaxAmount),
    net_amount: toNumber(totals.netAmount),
    cgst_amount: toNumber(totals.cgstAmount),
    sgst_amount: toNumber(totals.sgstAmount),
    igst_amount: toNumber(totals.igstAmount),
    round_off: toNumber(totals.roundOff),
    expense_amount: toNumber(totals.expenseAmount),
    itemData: lines.map((line) => sentLine(line, tax_type)),
  };
}
