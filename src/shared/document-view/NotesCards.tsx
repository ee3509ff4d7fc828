/*
 * Renders the stored terms of a document as a numbered list and its remarks as a paragraph; each
 * card returns null when it has nothing to show.
 */
import { firstFilled } from '@/core/answers';
import { firstFilledList, isRecord } from '@/core/json';
import styles from '../record-view/cards.module.css';
import type { ShownDocument } from './document-description';

export function TermsCard({ record }: ShownDocument) {
  const stored = firstFilledList(record.termsData, record.terms, record.termsConditions);
  // Entries that are not records are dropped before the emptiness test, so a list of bare strings
  // gives no card.
  const terms = stored.filter(isRecord);
  if (terms.length === 0) return null;
  return (
    <section className={styles.card}>
      <h2>Terms &amp; Conditions</h2>
      <ol className={styles.terms}>
        {terms.map((term, place) => {
          const title = firstFilled(term, ['term_title']);
          return (
            // biome-ignore lint/suspicious/noArrayIndexKey: one term may stand there twice.
            <li key={place}>
              {title && <strong>{title}: </strong>}
              {firstFilled(term, ['conditions', 'term_condition', 'name'])}
            </li>
          );
        })}
      </ol>
    </section>
  );
}

export function RemarksCard({ document, record }: ShownDocument) {
  // The first filled field of the record wins, and the wording of the description steps in when
  // all three are empty.
  const remarks = firstFilled(record, ['remark', 'remarks', 'notes']) || document.noRemarks;
  if (!remarks) return null;
  return (
    <section className={styles.card}>
      <h2>Remarks / Notes</h2>
      <p className={styles.remarks}>{remarks}</p>
    </section>
  );
}
