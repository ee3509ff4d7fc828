/*
 * Lets the user check and complete the supplier's details read from the bill, then creates the
 * supplier and links the outcome to the draft being corrected. The form starts from the draft but
 * keeps its own copy of the texts. Saving posts the fields that were filled in, and the answer
 * goes to the caller as the new bill.
 */
import { useState } from 'react';
import { textOf } from '@/core/answers';
import { notify } from '@/shared/feedback';
import { FormFields } from '@/shared/form/FormFields';
import { FormSheet } from '@/shared/form/FormSheet';
import type { Field } from '@/shared/form/fields';
import { SaveButton } from '@/shared/form/SaveButton';
import { aiService } from '../ai-service';
import styles from './bill-scanner.module.css';
import {
  addedToMasters,
  type CorrectionProps,
  noticeDuration,
  useCorrectionGuard,
} from './correction';

/**
 * The keys double as the field names of the request, so renaming one changes what is posted.
 */
interface Supplier {
  party_name: string;
  tin_no: string;
  party_address: string;
  state_code: string;
}

const fields: readonly Field<Supplier>[] = [
  { kind: 'text', key: 'party_name', label: 'Supplier Name', required: true, width: 'full' },
  { kind: 'text', key: 'tin_no', label: 'GSTIN', width: 'full' },
  { kind: 'text', key: 'party_address', label: 'Address', width: 'full' },
  { kind: 'text', key: 'state_code', label: 'State Code', width: 'full' },
];

/** Adds the supplier as the bill names him, once the user has looked at it. */
export function AddSupplierSheet({ isOpen, onClose, draft, onCorrected }: CorrectionProps) {
  const { draftId } = draft;
  const [supplier, setSupplier] = useState<Supplier>({
    party_name: textOf(draft.supplierName),
    tin_no: textOf(draft.supplierGstin),
    party_address: textOf(draft.supplierAddress),
    state_code: textOf(draft.supplierStateCode),
  });
  const guard = useCorrectionGuard(isOpen, 'Failed to add supplier.');

  const save = async () => {
    // Blank fields are left out instead of being sent empty: a name of " Asha " with no GSTIN
    // gives a party_name of "Asha" and no tin_no at all.
    const told = Object.entries(supplier)
      .map(([field, text]): [string, string] => [field, text.trim()])
      .filter(([, text]) => text !== '');
    // The name is checked again here, trimmed, since spaces alone would be dropped above and the
    // request would go out without a party_name.
    if (!textOf(draftId) || !supplier.party_name.trim()) {
      notify('Supplier name is required.', { tone: 'danger', duration: noticeDuration });
      return undefined;
    }
    const body = { draft_id: draftId, ...Object.fromEntries(told) };
    const bill = await addedToMasters(aiService.quickAddSupplier(body));
    // Reached only once the request has succeeded; the new bill is handed over before the sheet
    // closes.
    return () => {
      onCorrected(bill);
      onClose();
    };
  };
  return (
    <FormSheet isOpen={isOpen} title="Add Supplier to Masters" onClose={onClose} guard={guard}>
      <div className={styles.correction}>
        <FormFields
          fields={fields}
          values={supplier}
          onChange={(key, value) => setSupplier((current) => ({ ...current, [key]: value }))}
        />
        <SaveButton onSave={save}>Save Supplier</SaveButton>
      </div>
    </FormSheet>
  );
}
