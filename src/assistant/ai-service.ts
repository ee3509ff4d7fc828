/*
 * Gathers the assistant's requests into one object, so that callers pass typed arguments and need
 * not know paths or field names. Three small builders make most of the entries: one posts a ready
 * body as it stands, one builds the body from positional arguments, and one asks through askAi
 * with the long timeout. Each entry fixes its path and the type its answer is read as. Nothing
 * here checks that an answer has that type, and no state is kept between calls.
 */
import type { JsonRecord } from '@/core/json';
import type { RecordId } from '@/core/record-id';
import { askAi, getAi, postAi, scanBill } from './ai-client';
import type {
  AiAnswer,
  BankNarrationSuggestion,
  DiagnosticResult,
  DrcShieldResult,
  Gstr1AuditResult,
  InvoiceScanDraft,
  SearchResults,
} from './ai-types';

/** Questions and analyses, for which Corvel reads through the books. */
const analysis = 90_000;

/** An operation that posts the record it is given. */
const posts =
  <T = unknown>(path: string, timeout?: number) =>
  (body: JsonRecord) =>
    postAi<T>(path, body, timeout);

/** A question that is answered with what Corvel has found out, or not at all. */
const asks =
  <T>(path: string) =>
  (body: JsonRecord) =>
    askAi<T>(path, body, analysis);

/** An operation whose arguments become the named fields, in this order. */
const sends =
  <Arguments extends unknown[], T = unknown>(path: string, fields: string[], timeout?: number) =>
  (...values: Arguments) =>
    postAi<T>(path, Object.fromEntries(fields.map((name, at) => [name, values[at]])), timeout);

/**
 * The entries made by sends pair values with names by position alone: linkItem(7, 0, 12) posts {
 * draft_id: 7, item_index: 0, item_id: 12 }. The list of fields is plain strings, so the compiler
 * notices neither a missing name nor two in the wrong order; keep it in step with the argument
 * tuple.
 */
export const aiService = {
  askCopilot: asks<AiAnswer>('copilot/ask'),
  // Written out by hand, because the builders above go through postAi or askAi, while this one is
  // fetched by getAi with no body.
  getCopilotSuggestions: () => getAi<string[]>('copilot/getSuggestions'),
  remindDebtor: sends<[partyId: RecordId], { whatsappUrl?: string }>('copilot/remindDebtor', [
    'party_id',
  ]),

  // Takes the File itself instead of named fields, hence scanBill. The default type also applies
  // when a caller passes undefined.
  scanInvoice: (file: File, voucherType = 'PInv') => scanBill<InvoiceScanDraft>(file, voucherType),
  getDocumentDraft: sends<[draftId: RecordId], InvoiceScanDraft>('document/getDraft', ['draft_id']),
  discardDocumentDraft: sends<[draftId: RecordId]>('document/discardDraft', ['draft_id']),
  getPendingDrafts: sends<[voucherType: string]>('document/drafts', ['voucher_type']),
  searchSuppliers: sends<[text: string], SearchResults>('document/search-suppliers', ['q']),
  linkSupplier: sends<[draftId: RecordId, partyId: RecordId], InvoiceScanDraft>(
    'document/link-supplier',
    ['draft_id', 'party_id'],
  ),
  quickAddSupplier: posts<InvoiceScanDraft>('document/quick-add-supplier'),
  searchItems: sends<[text: string], SearchResults>('document/search-items', ['q']),
  linkItem: sends<[draftId: RecordId, itemIndex: number, itemId: RecordId], InvoiceScanDraft>(
    'document/link-item',
    ['draft_id', 'item_index', 'item_id'],
  ),
  quickAddItem: posts<InvoiceScanDraft>('document/quick-add-item'),
  quickAddAllItems: sends<[draftId: RecordId], InvoiceScanDraft>('document/quick-add-all-items', [
    'draft_id',
  ]),

  getForecastData: posts('stock-forecaster/forecast', analysis),
  getDemandAdvisory: sends<[criticalItems: unknown[]]>(
    'stock-forecaster/demand-advisory',
    ['critical_items'],
    analysis,
  ),
  createDraftPo: sends<[items: unknown[]]>('stock-forecaster/create-draft-po', ['items']),
  assignPreferredSupplier: sends<[itemId: RecordId, partyId: RecordId]>(
    'stock-forecaster/assign-supplier',
    ['item_id', 'party_id'],
  ),

  matchBankNarrations: posts<{ suggestions?: BankNarrationSuggestion[] }>(
    'bank/match-narrations',
    analysis,
  ),
  saveBankRule: sends<[keyword: string, accountId: RecordId]>('bank/save-rule', [
    'keyword',
    'acc_id',
  ]),

  runBsDiagnostic: asks<DiagnosticResult>('accounting/bs-diagnostic'),
  runTbDiagnostic: asks<DiagnosticResult>('accounting/tb-diagnostic'),
  runPnlDiagnostic: asks<DiagnosticResult>('accounting/pnl-diagnostic'),

  auditGstr1: asks<Gstr1AuditResult>('gst/audit-gstr1'),
  fuzzyMatchGstr2b: sends<[runId: RecordId], { suggestions?: JsonRecord[] }>(
    'gst/fuzzy-match',
    ['run_id'],
    analysis,
  ),
  linkGstr2bLines: posts('gst/link-lines'),
  runDrcShield: asks<DrcShieldResult>('gst/drc-shield'),
  vendorFollowupGstr2b: sends<[lineId: RecordId], JsonRecord>('gst/vendor-followup', ['line_id']),
};
