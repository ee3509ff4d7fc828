import { isRecord, recordOf } from '@/core/json';
import { type RecordId, sameId } from '@/core/record-id';
import type { BankNarrationSuggestion } from './ai-types';

/** A line of a bank's statement, as far as it matters who stands behind it. */
export interface NarratedLine {
  acc_id?: RecordId | null | undefined;
  /** Where its ledger came from. A choice by hand changes it, also one of the same ledger. */
  source: string;
  /** It has become a voucher. */
  imported?: boolean;
}

/** Lines of one reading of a file. Row numbers mean nothing beyond it. */
export interface NarratedLines<Line> {
  /** Another object for each reading. */
  reading: unknown;
  lines: readonly Line[];
}

/** Corvel also answers about narrations of which it makes nothing. */
export function namesLedger(suggestion: unknown): boolean {
  return Boolean(Number(recordOf(suggestion).suggestedAccId));
}

/**
 * The suggestions that lines take over from Corvel's answer, by their rows. Only what was asked about,
 * in this very reading, takes one; a line that has been booked meanwhile, or whose ledger somebody has
 * chosen, keeps what it has.
 */
export function narrationMatches<Line extends NarratedLine>(
  now: NarratedLines<Line>,
  asked: NarratedLines<Line>,
  suggestions: unknown,
  rowOf: (line: Line) => number,
): ReadonlyMap<number, BankNarrationSuggestion> {
  const matches = new Map<number, BankNarrationSuggestion>();
  if (now.reading !== asked.reading || !Array.isArray(suggestions)) return matches;
  const standing = new Map(now.lines.map((line) => [rowOf(line), line]));
  for (const before of asked.lines) {
    const row = rowOf(before);
    const line = standing.get(row);
    const isTouched = line?.acc_id !== before.acc_id || line?.source !== before.source;
    if (!line || line.imported || isTouched) continue;
    const suggestion = suggestions.find((each) => isRecord(each) && sameId(each.rowIndex, row));
    if (namesLedger(suggestion)) matches.set(row, suggestion as BankNarrationSuggestion);
  }
  return matches;
}
