/*
 * Shows the terms picker on a page of its own, with three ways to fill it: from the form data of a
 * new quotation, from a stored quotation, or with nothing. The list below the buttons shows what a
 * save would send, so it follows each tick and each changed word.
 */
import { useState } from 'react';
import { useRecord } from '../reads';
import {
  type DocumentTerm,
  termsOfNewDocument,
  termsOfStoredDocument,
  termsToSend,
} from './document-terms';
import { TermsPicker } from './TermsPicker';

export default function TermsSpecimen() {
  // Nothing is there until the answer has come; the button that needs it stays disabled till then,
  // as does the one for the stored quotation.
  const { data: formData } = useRecord<{ lookups: unknown }>('form-data/sales-quotation');
  const { data: quotation } = useRecord('sales-quotations/1');
  const [terms, setTerms] = useState<DocumentTerm[]>([]);
  const [isOpen, setOpen] = useState(false);
  // Replaces the whole list, so changes made under one button do not carry over to the next.
  const open = (next: DocumentTerm[]) => {
    setTerms(next);
    setOpen(true);
  };
  return (
    <main style={{ padding: 16 }}>
      <button
        type="button"
        className="nv-button"
        disabled={!formData}
        onClick={() => open(termsOfNewDocument(formData?.lookups))}
      >
        New quotation
      </button>{' '}
      <button
        type="button"
        className="nv-button"
        disabled={!quotation}
        onClick={() => open(termsOfStoredDocument(quotation))}
      >
        Stored quotation
      </button>{' '}
      <button type="button" className="nv-button" onClick={() => open(termsOfStoredDocument({}))}>
        Quotation without terms
      </button>
      <ul aria-label="Saved with the quotation">
        {termsToSend(terms).map((term) => (
          <li key={term.term_id}>{`${term.term_id} ${term.term_title}: ${term.conditions}`}</li>
        ))}
      </ul>
      <TermsPicker
        isOpen={isOpen}
        onClose={() => setOpen(false)}
        selectedTerms={terms}
        onChangeTerms={setTerms}
      />
    </main>
  );
}
