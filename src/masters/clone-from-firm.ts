import { messageOf } from '@/core/answer-signals';
import { firstFilled, listRows, textOf } from '@/core/answers';
import { apiClient } from '@/core/api-client';
import { ApiError, type ApiResponse } from '@/core/api-types';
import { apiErrorText, flattenFieldErrors, saveFailureText } from '@/core/failure-text';
import { isRecord, type JsonRecord, recordOf } from '@/core/json';
import { plainInr } from '@/core/rupees';
import type { FirmEntry } from '@/core/session';
import { finding } from '@/core/typed-text';
import { partyCategoryLabels } from '@/shared/code-tables/parties';

/** A record of another firm, and whether the open one has it already. */
export interface CloneCandidate extends JsonRecord {
  id: number | string;
  already_exists?: unknown;
}

/** What of another firm is copied: where it is asked for, and how it is shown and found. */
export interface CloneKind {
  title: string;
  path: string;
  /** Sent with the question and with the request. */
  params: { party_category?: number };
  idsMember: 'party_ids' | 'item_ids';
  /** What changes on the way. */
  hint: string;
  searchPlaceholder: string;
  name: string;
  searched: readonly string[];
  lines: (text: (field: string) => string) => readonly string[];
  /** The lists that have changed afterwards. */
  changes: readonly string[];
}

const itemKind: CloneKind = {
  title: 'Clone Items from Firm',
  path: 'items/clone',
  params: {},
  idsMember: 'item_ids',
  hint: 'Missing categories and custom units will be auto-created in this firm. Stock is not cloned.',
  searchPlaceholder: 'Search by product name, code, category, HSN...',
  name: 'item_name',
  searched: ['item_name', 'item_code', 'category_name', 'hsn_code', 'unit_name'],
  lines: (text) => [
    `Code: ${text('item_code')} · Category: ${text('category_name')} · Unit: ${text('unit_name')}`,
    `HSN: ${text('hsn_code')} · Sales Price: ${plainInr(text('sales_price'), 2)}`,
  ],
  changes: ['items', 'categories', 'units'],
};

const partyKind = (party_category: number): CloneKind => ({
  title: `Clone ${partyCategoryLabels[party_category]} from Firm`,
  path: 'parties/clone',
  params: { party_category },
  idsMember: 'party_ids',
  hint: 'System records are excluded automatically. Opening balances will be set to 0.',
  searchPlaceholder: 'Search by name, code, GSTIN, mobile...',
  name: 'party_name',
  searched: ['party_name', 'party_code', 'tin_no', 'party_mobile', 'state_name'],
  lines: (text) => [
    `Code: ${text('party_code')} · GSTIN: ${text('tin_no')}`,
    `Mobile: ${text('party_mobile')} · State: ${text('state_name')}`,
  ],
  changes: ['parties'],
});

/** None for what cannot be copied, such as ledger accounts. */
export function cloneKindOf(mode: 'party' | 'item', partyCategory: number): CloneKind | undefined {
  if (mode === 'item') return itemKind;
  return partyCategoryLabels[partyCategory] ? partyKind(partyCategory) : undefined;
}

export interface SourceFirm {
  id: number;
  firm_name: string;
}

/** The user's other firms. Those known since the sign-in stand in for an answer without any. */
export async function loadSourceFirms(
  openFirmId: number,
  known: readonly FirmEntry[],
): Promise<SourceFirm[]> {
  const answer = await apiClient.getMe().catch(() => undefined);
  const data = recordOf(answer?.data);
  const firms = [data.firms, recordOf(data.user).firms].find(Array.isArray) ?? known;
  return firms
    .filter(isRecord)
    .map((firm) => ({
      id: Number(firm.id),
      firm_name: firstFilled(firm, ['firm_name', 'name']) || `Firm #${textOf(firm.id)}`,
    }))
    .filter(({ id }) => id !== openFirmId);
}

export function isCloneable({ already_exists }: CloneCandidate): boolean {
  return already_exists !== true && textOf(already_exists) !== '1';
}

export function searchCandidates(
  candidates: readonly CloneCandidate[],
  search: string,
  { searched }: Pick<CloneKind, 'searched'>,
): readonly CloneCandidate[] {
  const isFound = finding(search);
  return candidates.filter((candidate) =>
    isFound(searched.map((field) => textOf(candidate[field]))),
  );
}

/** The chosen ids after these were ticked or unticked. Whatever else is chosen stays. */
export function chosenAfter(
  chosen: readonly number[],
  ids: readonly number[],
  isTicked: boolean,
): readonly number[] {
  if (isTicked) return [...new Set([...chosen, ...ids])];
  const unticked = new Set(ids);
  return chosen.filter((id) => !unticked.has(id));
}

/** The chosen ids without those of records that have come into the open firm since. */
export function stillNew(chosen: readonly number[], candidates: unknown): readonly number[] {
  const known = listRows<CloneCandidate>(candidates).filter((each) => !isCloneable(each));
  return chosenAfter(
    chosen,
    known.map(({ id }) => Number(id)),
    false,
  );
}

/** How many records were copied and left out. An answer that does not tell has copied all of them. */
export function cloneCounts({ data }: ApiResponse, sent: number) {
  const { cloned_count, skipped_count } = recordOf(data);
  return { cloned: Number(cloned_count ?? sent), skipped: Number(skipped_count ?? 0) };
}

const refusals: Partial<Record<number, string>> = {
  401: 'Session expired or unauthorized (401). Please log in again.',
  403: 'You do not have permission to clone from this firm (403).',
  503: 'Service temporarily unavailable (503). Please try again shortly.',
};

/** Why the records of another firm cannot be offered. */
export function candidatesFailureText(failure: unknown): string {
  return (
    refusalText(failure, messageOf) ?? apiErrorText(failure, 'Failed to load cloneable records.')
  );
}

/** Why they were not copied: what is wrong with the records comes first. */
export function cloneFailureText(failure: unknown): string {
  const reasonOf = (answer: ApiResponse | undefined) =>
    Object.values(flattenFieldErrors(answer?.errors)).join(' ') || messageOf(answer);
  return (
    refusalText(failure, reasonOf) ?? saveFailureText(failure, 'Failed to clone selected records.')
  );
}

/** None where the service has not answered. */
function refusalText(
  failure: unknown,
  reasonOf: (answer: ApiResponse | undefined) => string,
): string | undefined {
  const status = failure instanceof ApiError ? statusOf(failure) : undefined;
  if (!status) return undefined;
  const told = refusals[status] ?? reasonOf((failure as ApiError).response);
  if (told) return told;
  return status === 422
    ? 'Validation failed for the selected records (422).'
    : `Request failed (HTTP ${status}).`;
}

/** What a gateway refuses on its way to the service has its status in the message alone. */
function statusOf({ status, message }: ApiError): number | undefined {
  return status ?? Number(/^HTTP error (\d+)$/.exec(message)?.[1]);
}
