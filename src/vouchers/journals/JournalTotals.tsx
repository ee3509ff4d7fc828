/*
 * Shows the running debit and credit totals of the lines in a form. What follows them depends on
 * `isEven`: an entry whose sides must be equal shows its difference, coloured by whether it lies
 * within the tolerance, and any other shows a note about the opposite lines that are added on
 * saving.
 */
import { plainInr } from '@/core/rupees';
import { FormSection } from '@/shared/form/FormFields';
import summary from '@/shared/form/SummaryCard.module.css';
import styles from './JournalEntryForm.module.css';
import {
  evenTolerance,
  type LedgerLine,
  type LineRules,
  signedAmount,
  totalsOf,
} from './ledger-lines';

interface JournalTotalsProps {
  lines: readonly LedgerLine[];
  rules: LineRules;
}

/** Both sides of an entry, and what lies between them. */
export function JournalTotals({ lines, rules: { isEven, places } }: JournalTotalsProps) {
  // The difference is debit less credit, so 100 against 90 gives 10 and a larger credit gives a
  // negative figure. It is compared unrounded, and by its size alone, so that an excess on either
  // side counts.
  const { debit, credit, difference } = totalsOf(lines);
  return (
    <FormSection title="Summary Totals">
      <dl className={summary.card}>
        <div>
          <dt>Total Debit (DR)</dt>
          <dd>{plainInr(debit, places)}</dd>
        </div>
        <div>
          <dt>Total Credit (CR)</dt>
          <dd>{plainInr(credit, places)}</dd>
        </div>
        {isEven && (
          <div
            className={`${summary.total} ${Math.abs(difference) < evenTolerance ? styles.even : styles.uneven}`}
          >
            <dt>Difference Amount</dt>
            <dd>{signedAmount(difference, places, '₹')}</dd>
          </div>
        )}
      </dl>
      {!isEven && (
        <p className={styles.note}>
          ✓ Corresponding opposite contra entries (CGST/SGST/IGST) will be automatically generated
          upon saving.
        </p>
      )}
    </FormSection>
  );
}
