/*
 * Draws the filters for the entries of a party and checks typed dates before a load. The question
 * itself belongs to the parent: an edit goes up through change as a whole new question and comes
 * back as a prop. Submitting the form calls load, but only if no date field gives cause for
 * complaint. The form's own state is limited to whether the date fields are in sight.
 */
import { useState } from 'react';
import { notify } from '@/shared/feedback';
import { FormFields, FormSection } from '@/shared/form/FormFields';
import type { Field } from '@/shared/form/fields';
import { complainOfDateIn } from '@/shared/form/typed-date';
import styles from './BillSettlementScreen.module.css';
import type { BillQuestion } from './use-party-bills';

const mainFields: readonly Field<BillQuestion>[] = [
  {
    kind: 'choice',
    key: 'status',
    label: 'Status',
    width: 'quarter',
    options: [
      { value: 'pending', label: 'Pending' },
      { value: 'settled', label: 'Settled' },
    ],
  },
  {
    kind: 'text',
    key: 'search',
    label: 'Voucher No.',
    width: 'quarter',
    placeholder: 'Tap to Enter',
    autoComplete: 'off',
  },
];

const dateFields: readonly Field<BillQuestion>[] = [
  { kind: 'date', key: 'from_date', label: 'From Date', width: 'quarter' },
  { kind: 'date', key: 'to_date', label: 'To Date', width: 'quarter' },
];

interface BillFilterFormProps {
  question: BillQuestion;
  change: (question: BillQuestion) => void;
  load: () => void;
  canLoad: boolean;
  isLoading: boolean;
}

/** Which entries of the party are wanted. But for the status, that counts from the next load on. */
export function BillFilterForm({
  question,
  change,
  load,
  canLoad,
  isLoading,
}: BillFilterFormProps) {
  // Folding the date fields away only hides them; from_date and to_date keep their values in the
  // question.
  const [hasDates, setHasDates] = useState(false);
  const fields = {
    values: question,
    // Copies the question and replaces one key, so the parent gets a new object and can compare it
    // with the one it still holds.
    onChange: (key: string, value: unknown) => change({ ...question, [key]: value }),
  };
  return (
    <form
      noValidate
      onSubmit={(event) => {
        // Without this the browser would submit the form itself and load the page anew.
        event.preventDefault();
        const complaint = complainOfDateIn(event.currentTarget);
        if (complaint) notify(complaint, { tone: 'danger' });
        else load();
      }}
    >
      <FormSection title="Filter Details">
        <FormFields fields={mainFields} {...fields} />
        {hasDates && <FormFields fields={dateFields} {...fields} />}
        <div className={styles.buttons}>
          <button type="submit" className="nv-button nv-primary" disabled={!canLoad || isLoading}>
            {isLoading ? 'Loading...' : 'Load / Refresh'}
          </button>
          <button
            type="button"
            className="nv-button"
            aria-expanded={hasDates}
            onClick={() => setHasDates(!hasDates)}
          >
            {hasDates ? 'Show Less' : 'Date Range Filters'}
          </button>
        </div>
      </FormSection>
    </form>
  );
}
