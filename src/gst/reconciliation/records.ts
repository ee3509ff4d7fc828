import { sumDecimals } from '@/core/decimal';
import type { RecordId } from '@/core/record-id';
import type { BadgeTone } from '@/shared/Badge';
import { gstChallanHeads as taxes } from '@/shared/code-tables/tax-payments';
import type { Cell } from '@/shared/spreadsheet';

/**
 * The purchase books laid beside the GSTR-2B statement, in which the portal tells what the suppliers have
 * filed. The service finds what belongs together; here stands what it answers and what it is told.
 */

/** One comparison of the two, kept until it is deleted. */
export interface ReconRun {
  id: string;
  /** In either form, see `return-periods`. */
  return_period: string;
  source: string;
  /** "-" where the statement came from the portal. */
  file_name: string;
  created_at: string;
}

interface RunBasis {
  /** YYYY-MM */
  period: string;
  from_date: string;
  /** As typed. */
  tolerance: string;
}

/** What makes a run: the portal's statement, or that of a file. */
export type ReconRunRequest =
  | RunBasis
  | (RunBasis & { file_name: string; gstr2b: unknown })
  | (RunBasis & { file_name: string; sheets: Readonly<Record<string, readonly Cell[][]>> });

interface ReconStyle {
  label: string;
  tone: BadgeTone;
}

const notInBooks: ReconStyle = { label: 'Not in books (missing entry)', tone: 'medium' };

export const reconStatuses: Readonly<Record<string, ReconStyle>> = {
  MATCHED: { label: 'Matched', tone: 'success' },
  MISMATCH: { label: 'Value / tax mismatch', tone: 'danger' },
  DATE_DIFF: { label: 'Date mismatch', tone: 'warning' },
  FLAG_DIFF: { label: 'ITC / reverse charge flag differs', tone: 'warning' },
  NEAR_MATCH: { label: 'Invoice no. differs (near match)', tone: 'primary' },
  GSTIN_DIFF: { label: 'GSTIN differs', tone: 'warning' },
  NOT_IN_2B: { label: 'Not in GSTR-2B (ITC at risk)', tone: 'danger' },
  NOT_IN_BOOKS: notInBooks,
};

/** What has been done with a line; one without an action is open. */
export const reconActions: Readonly<Record<string, ReconStyle>> = {
  ACCEPTED: { label: 'ACCEPTED', tone: 'success' },
  LINKED: { label: 'LINKED', tone: 'primary' },
  IGNORED: { label: 'IGNORED', tone: 'medium' },
};

export const lineTexts = [
  'ctin',
  'section',
  'note_type',
  'status',
  'action',
  'erp_inum',
  'erp_date',
  'portal_inum',
  'portal_date',
  'diff_text',
  'portal_reason',
  'remark',
] as const;

export const lineAmounts = [
  'erp_taxable',
  'erp_igst',
  'erp_cgst',
  'erp_sgst',
  'erp_cess',
  'portal_taxable',
  'portal_igst',
  'portal_cgst',
  'portal_sgst',
  'portal_cess',
  'diff_tax',
] as const;

type Texts<Name extends string> = Record<Name, string>;
type Amounts<Name extends string> = Record<Name, number>;

/** What a line tells of the books (`erp_`) and of the statement (`portal_`). */
export interface ReconLineSides
  extends Texts<(typeof lineTexts)[number]>,
    Amounts<(typeof lineAmounts)[number]> {
  id: RecordId;
  erp_id: number;
}

/**
 * A document of the books, one of the statement, or a pair of them. Texts that are missing are empty,
 * amounts 0.
 */
export interface ReconLine extends ReconLineSides {
  party_name: string;
  /** In brief, whichever sides the line has. */
  gstin: string;
  invoice_no: string;
  invoice_date: string;
  books_amount: number;
  portal_amount: number;
}

export interface ReconLineFilter {
  status?: string;
  section?: string;
  /** `OPEN` for lines without one. */
  action?: string;
  search?: string;
}

export interface ReconStatusCount {
  count: number;
  /** The service's own name of the status. */
  label: string;
}

export const supplierFigures = [
  'line_count',
  'matched_count',
  'other_count',
  'not_in_2b_count',
  'not_in_books_count',
  'itc_at_risk',
  'itc_unclaimed',
  'diff_tax',
] as const;

export type ReconSupplierSummary = Texts<'party_name' | 'ctin'> &
  Amounts<(typeof supplierFigures)[number]>;

export interface ReconLinesResult {
  lines: readonly ReconLine[];
  /** By status, of the whole run. */
  summary: Readonly<Record<string, ReconStatusCount>>;
  supplierSummary: readonly ReconSupplierSummary[];
}

export type ReconLineOp =
  | { op: 'accept' | 'unaccept' | 'restore'; ids: readonly RecordId[] }
  | { op: 'ignore'; ids: readonly RecordId[]; remark?: string }
  | { op: 'acceptMatched' }
  | { op: 'link'; portal_line_id: RecordId; books_line_id: RecordId };

/** The credit that was claimed in the filed return of a month. */
export type ItcClaimed = Amounts<(typeof taxes)[number]> & { remark: string };

export type MonthlyItcRow = Texts<'key' | 'label'> & Amounts<(typeof taxes)[number] | 'total'>;

export interface MonthlyItc {
  rows: readonly MonthlyItcRow[];
  ignored_count: number;
  claimed?: ItcClaimed;
}

/** Two lines that Corvel takes for one invoice. */
export interface FuzzyMatchSuggestion
  extends Texts<
      | 'supplier_name'
      | 'supplier_gstin'
      | 'erp_inum'
      | 'erp_date'
      | 'portal_inum'
      | 'portal_date'
      | 'rationale'
    >,
    Amounts<'erp_tax' | 'portal_tax'> {
  books_line_id: RecordId;
  portal_line_id: RecordId;
  /** In per cent. */
  confidence: number;
}

/** A message to the supplier of a line, and where it can be sent. */
export interface VendorFollowup
  extends Texts<
    | 'supplier_name'
    | 'supplier_gstin'
    | 'supplier_mobile'
    | 'clean_phone'
    | 'invoice_no'
    | 'invoice_date'
    | 'message_text'
    | 'whatsapp_url'
  > {
  tax_amount: number;
}

export function hasBooksSide({ erp_id, status }: ReconLineSides): boolean {
  return erp_id > 0 || status === 'NOT_IN_2B';
}

export function hasPortalSide({ portal_inum }: ReconLineSides): boolean {
  return portal_inum !== '';
}

export function booksTax(line: ReconLineSides): number {
  return sumDecimals(taxes.map((tax) => line[`erp_${tax}`]));
}

export function portalTax(line: ReconLineSides): number {
  return sumDecimals(taxes.map((tax) => line[`portal_${tax}`]));
}

/** The two kinds of line that can be linked by hand, also under their older names. */
export function isBooksOnly({ status }: ReconLineSides): boolean {
  return status === 'NOT_IN_2B' || status.toLowerCase().includes('missing_in_portal');
}

export function isPortalOnly({ status }: ReconLineSides): boolean {
  return status === 'NOT_IN_BOOKS' || status.toLowerCase().includes('missing_in_books');
}

export function statusStyle(status: string): ReconStyle {
  return reconStatuses[status] ?? notInBooks;
}

/** In the service's own words, if it has any, where the status is not known here. */
export function statusLabel(status: string, ownLabel = ''): string {
  return reconStatuses[status]?.label ?? (ownLabel || status);
}

/** None for an open line. */
export function actionStyle(action: string): ReconStyle | undefined {
  return reconActions[action];
}
