import { textOf } from '@/core/answers';
import { readCatalogue } from '@/core/catalogue';
import { type DocumentTerm, sameTitle, type TermEntry } from './document-terms';

/** A term just added to the firm's list, as it stands on the document: ticked. */
export function addedTerm({ id, title, conditions }: TermEntry): DocumentTerm {
  return {
    term_id: textOf(id) ? (id as DocumentTerm['term_id']) : `temp-${Date.now()}`,
    term_title: title || 'New Term',
    conditions,
    selected: true,
  };
}

/**
 * The id of an added term whose answer did not tell it, from the list. None when the list does not
 * hold the title either: another term's id would put a stranger's clause on the document.
 */
export async function findTermId(title: string): Promise<DocumentTerm['term_id'] | undefined> {
  try {
    const terms = await readCatalogue<TermEntry>('terms', {}, { strict: true });
    return terms.find((term) => sameTitle(term.title, title))?.id ?? undefined;
  } catch {
    return undefined;
  }
}
