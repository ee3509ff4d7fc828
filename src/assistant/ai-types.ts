import type { DecimalInput } from '@/core/decimal';
import type { RecordId } from '@/core/record-id';

/** What Corvel answers to a question about the books. */
export interface AiAnswer {
  answer?: string;
  isClarification?: boolean;
  clarificationQuestion?: string;
  clarificationOptions?: string[];
  keyMetrics?: { label: string; value: string | number }[];
  tableHeaders?: string[];
  tableRows?: (unknown[] | Record<string, unknown>)[];
  actionButtons?: AiActionButton[];
  drillDownUrl?: string;
  drillDownText?: string;
}

export interface AiActionButton {
  label: string;
  url?: string;
  attrs?: { 'data-party-id'?: RecordId };
}

/** A scanned bill as the service has read it; each correction answers with the whole of it anew. */
export interface BillDraft {
  draftId: RecordId;
  supplierName?: string;
  supplierGstin?: string;
  supplierAddress?: string;
  supplierStateCode?: string;
  matchedPartyId?: RecordId | null;
  matchedPartyName?: string;
  partyMatchMethod?: string;
  invoiceNo?: string;
  invoiceDate?: string;
  placeOfSupply?: string;
  /** In per cent. */
  confidence?: number;
  isInterState?: boolean;
  originalFileName?: string;
  items: BillDraftLine[];
  taxableValue?: DecimalInput;
  cgstTotal?: DecimalInput;
  sgstTotal?: DecimalInput;
  igstTotal?: DecimalInput;
  grandTotal?: DecimalInput;
}

export interface BillDraftLine {
  item_name: string;
  matched_item_id?: RecordId | null;
  matched_item_name?: string;
  hsn_code?: string;
  qty?: DecimalInput;
  rate?: DecimalInput;
  gst_per?: DecimalInput;
  taxable_amount?: DecimalInput;
  total_amount?: DecimalInput;
}

export interface SearchResults {
  results?: { id: RecordId; text: string }[];
}

export interface BankSuggestion {
  rowIndex: number;
  suggestedAccId: RecordId;
  suggestedAccName: string;
  suggestedMode?: string;
  keyword?: string;
  confidence?: number;
  rationale?: string;
}

export interface Diagnostic {
  primarySuspect?: unknown;
  checks?: {
    checkCode: string;
    title: string;
    severity: string;
    status: string;
    details?: unknown;
    discrepancyAmount?: DecimalInput;
  }[];
  [total: string]: unknown;
}
