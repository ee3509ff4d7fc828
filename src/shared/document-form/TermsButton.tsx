/*
 * Draws a button with the number of selected terms and the picker that it opens. The terms live in
 * the document's values: the picker gets them from there, and its changes replace the whole list
 * through document.change.
 */
import { useState } from 'react';
import { TermsPicker } from '../terms/TermsPicker';
import styles from './document-form.module.css';
import type { DocumentValues } from './document-values';
import type { DocumentWork } from './use-document';

interface TermsButtonProps {
  document: DocumentWork;
  values: DocumentValues;
}

/** Says how many terms the document has, and opens their choice; nothing where it can have none. */
export function TermsButton({ document, values }: TermsButtonProps) {
  const [isOpen, setOpen] = useState(false);
  const { terms } = document.context.form;
  // Has to stay below useState, since hooks must run in the same order on each draw.
  if (!terms) return null;
  // The list also holds terms that are not selected, so its length would count too many: three
  // terms with one selected give 1.
  const selected = values.terms.filter((term) => term.selected).length;
  return (
    <>
      <button type="button" className={`nv-button ${styles.terms}`} onClick={() => setOpen(true)}>
        Terms & Conditions ({selected} selected)
      </button>
      <TermsPicker
        isOpen={isOpen}
        onClose={() => setOpen(false)}
        selectedTerms={values.terms}
        onChangeTerms={(terms) => document.change((current) => ({ ...current, terms }))}
        defaultTermType={terms.side}
      />
    </>
  );
}
