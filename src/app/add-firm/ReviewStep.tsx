/*
 * Shows the draft read-only in three sections; nothing here checks or changes it, and the one
 * button only calls onEdit. The values become pairs of label and text, which Facts lists. Some
 * fields get a fallback text such as '-', so that their absence is seen, while email and address
 * are passed as they are and lose their row when empty.
 */
import { IonIcon } from '@ionic/react';
import { createOutline } from 'ionicons/icons';
import { firmWizardStates } from '@/core/lookups/states';
import { FormSection } from '@/shared/form/FormFields';
import type { AddFirmDraft } from './draft';
import styles from './ReviewStep.module.css';

/** All that matters once more, before the firm is made. */
export function ReviewStep({ draft, onEdit }: { draft: AddFirmDraft; onEdit: () => void }) {
  // Trimmed so that a name of blanks counts as none: the badge then shows F and the title
  // 'Untitled Firm'.
  const name = draft.firmName.trim();
  // The draft keeps the id as text, hence the String. An id that is not in the list gives
  // undefined, and the row then reads 'Selected State, India'.
  const state = firmWizardStates.find(({ id }) => String(id) === draft.stateId);
  // Stays empty without a number, so that the bank name stands alone; 'Bank of Surat' with 123
  // gives 'Bank of Surat (123)'. A number without a bank name is not shown.
  const account = draft.accNo && ` (${draft.accNo})`;
  return (
    <div data-field="review">
      {/* The focus comes here with the step, not to a button. */}
      <div className={styles.review} tabIndex={-1}>
        <FormSection title="Business Overview">
          <div className={styles.firm}>
            <span className={styles.badge} aria-hidden="true">
              {(name[0] ?? 'F').toUpperCase()}
            </span>
            <div>
              <strong>{name || 'Untitled Firm'}</strong>
              <p>
                {draft.firmCode || 'CODE'} •{' '}
                {draft.hasGstin && draft.tinNo ? `GSTIN: ${draft.tinNo}` : 'No GSTIN'}
              </p>
            </div>
            <button type="button" className="nv-button" onClick={onEdit}>
              <IonIcon icon={createOutline} aria-hidden="true" /> Edit
            </button>
          </div>
          <Facts
            facts={[
              ['Contact Person', draft.contactPerson || '-'],
              ['Mobile Number', draft.mobileNo || '-'],
              ['Books Start', draft.fyStartDate || '-'],
              ['Email ID', draft.firmEmail],
            ]}
          />
        </FormSection>
        <FormSection title="Registered Address">
          <Facts
            facts={[
              ['State & Country', `${state?.name ?? 'Selected State'}, India`],
              ['Address', draft.address],
            ]}
          />
        </FormSection>
        <FormSection title="Advanced Details">
          <Facts
            facts={[
              ['PAN', draft.panNo || 'Not specified'],
              ['Bank Details', draft.bankName ? draft.bankName + account : 'Not specified'],
              [
                'Delivery Address',
                draft.sameDelivery ? 'Same as business address' : 'Custom delivery address',
              ],
            ]}
          />
        </FormSection>
      </div>
    </div>
  );
}

/** Facts without a value are left out. */
function Facts({ facts }: { facts: readonly (readonly [label: string, value: string])[] }) {
  return (
    <dl className={styles.facts}>
      {facts
        .filter(([, value]) => value)
        .map(([label, value]) => (
          <div key={label}>
            <dt>{label}</dt>
            <dd>{value}</dd>
          </div>
        ))}
    </dl>
  );
}
