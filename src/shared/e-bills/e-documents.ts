import { firstFilled, textOf } from '@/core/answers';
import { isRecord, type JsonRecord } from '@/core/json';
import type { RecordId } from '@/core/record-id';

/** What a sales invoice or a note tells of its e-way bill and its e-invoice (IRN). */
export interface EBillStatusFields {
  ewb_status?: number | string | null;
  eway_bill_no?: number | string | null;
  /** 1 while the IRN is active; any other set value means cancelled. */
  e_inv_status?: number | string | boolean | null;
  e_inv_no?: number | string | null;
  e_inv_irn?: number | string | null;
}

/** The record itself, or the one that a list row keeps under `raw`. */
function recordOf(document: unknown): EBillStatusFields {
  if (!isRecord(document)) return {};
  return isRecord(document.raw) ? document.raw : document;
}

function isFilled(number: unknown): boolean {
  return Boolean(number) && !['', 'null'].includes(textOf(number).toLowerCase());
}

function isOne(status: unknown): boolean {
  return status === 1 || status === '1';
}

function isSet(status: unknown): boolean {
  return Boolean(status) && status !== '0';
}

export function hasEwayBill(document?: unknown): boolean {
  const { ewb_status, eway_bill_no } = recordOf(document);
  return isOne(ewb_status) || isFilled(eway_bill_no);
}

export function hasActiveEInvoice(document?: unknown): boolean {
  const { e_inv_status, e_inv_no, e_inv_irn } = recordOf(document);
  if (isOne(e_inv_status)) return true;
  return Number(e_inv_status ?? 0) === 0 && (isFilled(e_inv_no) || isFilled(e_inv_irn));
}

export function isEInvoiceCancelled(document?: unknown): boolean {
  const { e_inv_status } = recordOf(document);
  return isSet(e_inv_status) && !isOne(e_inv_status);
}

/** A registered note is no longer the firm's to change, not even after its IRN was cancelled. */
export function isEInvoiceLocked(document?: unknown): boolean {
  const { e_inv_status } = recordOf(document);
  return isSet(e_inv_status) && Number(e_inv_status) !== 0;
}

/** Where a value of an e-bill may stand in a record, the first filled field counting. */
const eBillFields = {
  partyGstin: ['gstin', 'party_gstin'],
  ewayBillNumber: ['eway_bill_no', 'ewb_no'],
  acknowledgement: ['e_inv_no'],
  registeredIrn: ['e_inv_irn'],
  /** Under which the service finds the PDF of an e-invoice. */
  eInvoiceKey: ['e_inv_no', 'e_inv_irn', 'irn', 'ack_no'],
  /** The IRN that a cancellation names. */
  irn: ['e_inv_irn', 'irn', 'e_inv_no'],
} as const;

export function eBillValue(document: unknown, value: keyof typeof eBillFields): string {
  const record: JsonRecord = { ...recordOf(document) };
  return textOf(eBillFields[value].map((field) => record[field]).find(isFilled));
}

/** The document that an e-bill request is about; nothing where the record names none. */
export function eBillDocumentId(document: unknown): number | undefined {
  const record: JsonRecord = { ...recordOf(document) };
  return Number('id' in record ? record.id : record.ref_id) || undefined;
}

export function eBillPartyId(document: unknown): RecordId | undefined {
  const { party_id, party_details, party }: JsonRecord = { ...recordOf(document) };
  const ids = [party_id, ...[party_details, party].map((each) => isRecord(each) && each.id)];
  return ids.find((id) => typeof id !== 'boolean' && isFilled(id)) as RecordId | undefined;
}

/** The portals know documents by codes of their own: invoice, credit note, debit note. */
export function eBillDocumentType(document: unknown): string {
  const record: JsonRecord = { ...recordOf(document) };
  const given = firstFilled(record, ['doc_type', 'document_type']);
  if (given) return given;
  // A firm may number its invoices CN/12 too, so that a number tells only what no code does.
  const kind = firstFilled(record, ['vou_name_s', 'trans_number']).toUpperCase();
  const isNote = (letters: string) =>
    record.vou_name_s ? kind === letters : kind.startsWith(letters);
  return isNote('CN') ? 'CRN' : isNote('DN') ? 'DBN' : 'INV';
}
