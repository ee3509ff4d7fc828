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
export interface InvoiceScanDraft {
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
  items: InvoiceScanLine[];
  taxableValue?: DecimalInput;
  cgstTotal?: DecimalInput;
  sgstTotal?: DecimalInput;
  igstTotal?: DecimalInput;
  grandTotal?: DecimalInput;
}

export interface InvoiceScanLine {
  /** Its place in the bill, by which the service knows it. */
  item_index: number;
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

export interface BankNarrationSuggestion {
  rowIndex: number;
  suggestedAccId: RecordId;
  suggestedAccName: string;
  suggestedMode?: string;
  keyword?: string;
  confidence?: number | null;
  rationale?: string;
}

/** What Corvel finds out about one statement of the books. Each kind of statement has headline figures of its own. */
export interface DiagnosticResult {
  findings?: DiagnosticFinding[];
  /** What to do about them, in this order. */
  actionPlan?: string[];
  aiSummary?: string;
  /** False where the rules of the service have judged instead of Corvel. */
  isAiGenerated?: boolean;
  primarySuspect?: string;

  imbalanceSide?: string;
  totalDiffAmount?: DecimalInput;
  totalAssets?: DecimalInput;
  totalLiabilities?: DecimalInput;

  status?: string;
  netVariance?: DecimalInput;
  totalDebit?: DecimalInput;
  totalCredit?: DecimalInput;

  financialHealth?: string;
  grossMarginPct?: DecimalInput;
  grossProfit?: DecimalInput;
  netMarginPct?: DecimalInput;
  netProfit?: DecimalInput;
}

/** One of its checks. */
export interface DiagnosticFinding {
  checkCode?: string;
  title?: string;
  /** "CLEAN" where nothing was found. */
  status?: string;
  severity?: string;
  discrepancyAmount?: DecimalInput;
  details?: string;
}

/** What Corvel finds out about a GSTR-1 return. Its figures come under either of two names. */
export interface Gstr1AuditResult {
  totalVouchers?: DecimalInput;
  total_vouchers?: DecimalInput;
  cleanCount?: DecimalInput;
  clean_count?: DecimalInput;
  warningCount?: DecimalInput;
  warning_count?: DecimalInput;
  criticalCount?: DecimalInput;
  critical_count?: DecimalInput;
  /** In per cent. */
  complianceScore?: DecimalInput;
  compliance_score?: DecimalInput;
  summary?: string;
  recommendations?: string[];
  discrepancies?: Gstr1AuditDiscrepancy[];
}

export interface Gstr1AuditDiscrepancy {
  voucherNo?: string;
  partyName?: string;
  /** "CRITICAL", or something milder. */
  severity?: string;
  gstin?: string;
  issueType?: string;
  finding?: string;
  suggestion?: string;
}

/** Whether GSTR-3B differs from the statements beside it so much that the tax office will ask. */
export interface DrcShieldResult {
  /** DRC-01B: the tax on sales. */
  drc01bHazard?: unknown;
  outwardTaxGstr1?: DecimalInput;
  outwardTaxGstr3b?: DecimalInput;
  outwardVariance?: DecimalInput;
  /** DRC-01C: the credit for purchases. */
  drc01cHazard?: unknown;
  itcGstr3b?: DecimalInput;
  itcGstr2b?: DecimalInput;
  itcVariance?: DecimalInput;
  complianceAdvice?: string;
  /** A draft to answer the notice with. */
  aiLegalExplanation?: string;
}
