/*
 * Draws the first step of the wizard: the question whether the business has a GSTIN and, if so,
 * the field for it. It keeps no state; the answer and the number come from the draft and go back
 * through change, and the errors and the fetching flag are passed in as well.
 */
import { IonSpinner } from '@ionic/react';
import { FormFields, FormSection } from '@/shared/form/FormFields';
import type { CustomFieldProps, FieldErrors } from '@/shared/form/fields';
import type { AddFirmDraft } from './draft';
import { gstIdentification } from './firm-fields';
import styles from './GstinStep.module.css';

/**
 * The titles also serve as React keys, so they must differ from each other.
 */
const choices = [
  {
    hasGstin: true,
    title: 'Yes, I have a GSTIN',
    detail: 'Fetch business details automatically',
  },
  { hasGstin: false, title: 'No GSTIN', detail: 'Enter your business details manually' },
];

interface GstinStepProps {
  draft: AddFirmDraft;
  errors: FieldErrors<AddFirmDraft>;
  isFetching: boolean;
  /**
   * Borrowed from CustomFieldProps so that the one function fits both the radio buttons here and
   * FormFields, with each value typed by its key.
   */
  change: CustomFieldProps<AddFirmDraft>['change'];
}

/**
 * Choosing "No GSTIN" removes the field together with its spinner, but nothing here clears a
 * number already typed; it is changed only through the field itself.
 */
export function GstinStep({ draft, errors, isFetching, change }: GstinStepProps) {
  return (
    <>
      <fieldset className={styles.question}>
        <legend>Does your business have a GSTIN?</legend>
        <p>We'll use your GSTIN to fill in your registered business details.</p>
        {choices.map(({ hasGstin, title, detail }) => (
          <label key={title}>
            <input
              type="radio"
              className="nv-tick"
              name="has-gstin"
              checked={draft.hasGstin === hasGstin}
              onChange={() => change('hasGstin', hasGstin)}
            />
            <span>
              <strong>{title}</strong>
              {detail}
            </span>
          </label>
        ))}
      </fieldset>
      {draft.hasGstin && (
        <FormSection title={gstIdentification.title}>
          <div className={styles.gstin}>
            <FormFields
              fields={gstIdentification.fields}
              values={draft}
              onChange={change}
              errors={errors}
            />
            {isFetching && <IonSpinner name="circular" aria-label="Fetching GST details" />}
          </div>
          <p className={styles.note}>
            We'll fetch the business name, address and state from the GST portal. You can review and
            edit them in the next step.
          </p>
        </FormSection>
      )}
    </>
  );
}
