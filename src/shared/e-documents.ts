import { isRecord, textOf } from '@/core/answers';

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
