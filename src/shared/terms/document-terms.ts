import { textOf } from '@/core/answers';
import { isRecord, type JsonRecord, recordOf } from '@/core/json';
import type { RecordId } from '@/core/record-id';

export type TermSide = 'Sales' | 'Purchase';

/** A term of the firm's own list. */
export interface TermEntry {
  id?: number | string | null;
  title: string;
  conditions: string;
  /** The sides that it is for, joined by commas; some answers bring a list. */
  type: string | readonly string[];
  /** 1 for a term that new documents start with. */
  is_default: number | string;
  created_at?: string | null;
}

/** A term on a document. Its words may differ from those of the firm's list. */
export interface DocumentTerm {
  /** In the firm's list; a text beginning with "temp-" while nobody has told it. */
  term_id: RecordId;
  term_title: string;
  conditions: string;
  selected: boolean;
}

/** The choice of a new document: the terms that its form data brings, default ones ticked. */
export function termsOfNewDocument(lookups: unknown): DocumentTerm[] {
  const terms = isRecord(lookups) ? lookups.terms : undefined;
  return rowsOf(terms).map((term) => documentTerm(term, textOf(term.is_default) === '1'));
}

/** Exactly the terms with which a document was saved; none when it has none. */
export function termsOfStoredDocument(record: unknown): DocumentTerm[] {
  const { termsConditions, termsData } = recordOf(record);
  return rowsOf(termsConditions ?? termsData).map((term) => documentTerm(term, true));
}

/** The `termsData` of a save. */
export function termsToSend(terms: readonly DocumentTerm[]): Omit<DocumentTerm, 'selected'>[] {
  return terms.filter(({ selected }) => selected).map(({ selected, ...term }) => term);
}

/** A term that was added meanwhile takes the place of the one with its id or title. */
export function withTerm(terms: readonly DocumentTerm[], added: DocumentTerm): DocumentTerm[] {
  const place = terms.findIndex(
    (term) =>
      textOf(term.term_id) === textOf(added.term_id) ||
      sameTitle(term.term_title, added.term_title),
  );
  return place < 0 ? [...terms, added] : terms.with(place, added);
}

export function sameTitle(a: unknown, b: unknown): boolean {
  return textOf(a).toLowerCase() === textOf(b).toLowerCase();
}

function rowsOf(value: unknown): JsonRecord[] {
  return Array.isArray(value) ? value.filter(isRecord) : [];
}

function documentTerm(term: JsonRecord, selected: boolean): DocumentTerm {
  return {
    term_id: (term.term_id ?? term.id ?? '') as DocumentTerm['term_id'],
    term_title: textOf(term.term_title ?? term.title),
    conditions: String(term.conditions ?? ''),
    selected,
  };
}
