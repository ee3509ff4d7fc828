/*
 * Lets the user tick, reword and add the terms of one document. The list belongs to the parent:
 * each change builds a new list and hands it over, and the next render brings it back. An added
 * term comes from the form nested in the sheet and may stand under a temporary id until the real
 * one has been looked up. A ref holds the newest list for that lookup, which outlives the render
 * that began it.
 */
import { IonIcon } from '@ionic/react';
import { addOutline } from 'ionicons/icons';
import { useContext, useRef, useState } from 'react';
import { textOf } from '@/core/answers';
import { FormSheet } from '../form/FormSheet';
import { SheetSavingContext } from '../form/SaveButton';
import { IconButton } from '../IconButton';
import { addedTerm, findTermId } from './added-term';
import { type DocumentTerm, type TermEntry, type TermSide, withTerm } from './document-terms';
import styles from './TermsPicker.module.css';
import { TermFormModal } from './term-form';

export interface TermsPickerProps {
  isOpen: boolean;
  onClose: () => void;
  /**
   * Holds the unticked terms too, whatever its name says: each term tells by its own `selected`
   * whether it is ticked.
   */
  selectedTerms: readonly DocumentTerm[];
  /** Receives the whole list after each change. */
  onChangeTerms: (terms: DocumentTerm[]) => void;
  /** What a term added here is for. */
  defaultTermType?: TermSide;
}

/** The terms of one document: ticked, reworded for it alone, or added to the firm's list. */
export function TermsPicker({
  isOpen,
  onClose,
  selectedTerms,
  onChangeTerms,
  defaultTermType = 'Sales',
}: TermsPickerProps) {
  const [isAdding, setAdding] = useState(false);
  const { noteEntry } = useContext(SheetSavingContext);
  // Set anew on each render, so that code going on after a wait sees the present list and not the
  // one that it began with.
  const latest = useRef(selectedTerms);
  latest.current = selectedTerms;

  const openForm = () => setAdding(true);
  // Goes by the place and not by the id, because a temporary id may be replaced while the user
  // types. The other terms are passed on as the same objects.
  const change = (position: number, changes: Partial<DocumentTerm>) =>
    onChangeTerms(
      selectedTerms.map((term, at) => (at === position ? { ...term, ...changes } : term)),
    );

  // Puts the term on the document at once and completes its id afterwards, so the user need not
  // wait for the lookup.
  const add = async (saved: TermEntry) => {
    const added = addedTerm(saved);
    noteEntry();
    // The list may answer before this is drawn.
    const terms = withTerm(latest.current, added);
    // Written by hand, because the ref otherwise follows only with the next render. If the lookup
    // ended before that, the new term would not be found below.
    latest.current = terms;
    onChangeTerms(terms);
    if (textOf(saved.id)) return;
    // Gives nothing where the lookup fails or no title matches; the term then keeps its temporary
    // id.
    const term_id = await findTermId(saved.title);
    // Meanwhile the user may have gone on, even to another document.
    const place = latest.current.findIndex((term) => term.term_id === added.term_id);
    // The place is -1 when the term is gone, and there is no entry at -1. The check below needs
    // that: `with(-1, …)` would overwrite the last term. Spreading the present entry keeps words
    // that were changed during the wait.
    const current = latest.current[place];
    if (term_id && current) onChangeTerms(latest.current.with(place, { ...current, term_id }));
  };

  return (
    <FormSheet
      isOpen={isOpen}
      title="Terms & Conditions"
      onClose={onClose}
      actions={
        <>
          <IconButton icon={addOutline} label="Add New Term" onClick={openForm} />
          <button type="button" className="nv-button nv-primary" onClick={onClose}>
            Done
          </button>
        </>
      }
    >
      <button type="button" className={`nv-button ${styles.add}`} onClick={openForm}>
        <IonIcon icon={addOutline} aria-hidden="true" />
        Add New Term
      </button>
      {selectedTerms.length === 0 && (
        <p className={styles.empty}>
          No terms & conditions available. Tap “Add New Term” to create one.
        </p>
      )}
      {selectedTerms.map((term, position) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: terms keep their places, while an id may still come.
        <div key={position} className={styles.term}>
          <label className={styles.title}>
            <input
              type="checkbox"
              className="nv-tick"
              checked={term.selected}
              onChange={({ currentTarget }) =>
                change(position, { selected: currentTarget.checked })
              }
            />
            {term.term_title}
          </label>
          <textarea
            className="nv-input"
            rows={2}
            aria-label={`Conditions of ${term.term_title}`}
            placeholder="Condition details..."
            value={term.conditions}
            onChange={({ currentTarget }) => change(position, { conditions: currentTarget.value })}
          />
        </div>
      ))}
      <TermFormModal
        isOpen={isAdding}
        onClose={() => setAdding(false)}
        initialData={{ title: '', conditions: '', type: defaultTermType, is_default: 0 }}
        onSaved={(saved) => void add(saved)}
      />
    </FormSheet>
  );
}
