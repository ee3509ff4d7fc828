export type Id = string | number;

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
  attrs?: { 'data-party-id'?: Id };
}

/** A scanned bill as the service has read it; each correction answers with the whole of it anew. */
export interface BillDraft {
  draftId: Id;
  supplierName?: string;
  supplierGstin?: string;
  supplierAddress?: string;
  supplierStateCode?: string;
  matchedPartyId?: Id | null;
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
  taxableValue?: Id;
  cgstTotal?: Id;
  sgstTotal?: Id;
  igstTotal?: Id;
  grandTotal?: Id;
}

export interface BillDraftLine {
  item_name: string;
  matched_item_id?: Id | null;
  matched_item_name?: string;
  hsn_code?: string;
  qty?: Id;
  rate?: Id;
  gst_per?: Id;
  taxable_amount?: Id;
  total_amount?: Id;
}

export interface SearchResults {
  results?: { id: Id; text: string }[];
}

export interface BankSuggestion {
  rowIndex: number;
  suggestedAccId: Id;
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
    discrepancyAmount?: Id;
  }[];
  [total: string]: unknown;
}
