/*
 * Shows a small form, filled from an unmatched bill line, and creates a catalog item from what the
 * user leaves in it. The form's state is separate from the draft, so edits touch nothing until
 * saving. Saving posts the item together with the draft's id and the line's index, and the bill
 * that comes back replaces the caller's draft through onCorrected.
 */
import { useState } from 'react';
import { textOf } from '@/core/answers';
import { toNumber } from '@/core/decimal';
import { FormFields } from '@/shared/form/FormFields';
import { FormSheet } from '@/shared/form/FormSheet';
import type { Field } from '@/shared/form/fields';
import { SaveButton } from '@/shared/form/SaveButton';
import { aiService } from '../ai-service';
import styles from './bill-scanner.module.css';
import { addedToMasters, type CorrectionProps, useCorrectionGuard } from './correction';

interface NewItem {
  item_name: string;
  hsn_code: string;
  gst_per: string;
  price: string;
}

const fields: readonly Field<NewItem>[] = [
  { kind: 'text', key: 'item_name', label: 'Item Name', required: true, width: 'full' },
  { kind: 'text', key: 'hsn_code', label: 'HSN Code', width: 'third' },
  { kind: 'number', key: 'gst_per', label: 'GST %', width: 'third' },
  { kind: 'number', key: 'price', label: 'Rate', width: 'third' },
];

/** Adds a product as the bill names it, once the user has looked at it. */
export function AddItemSheet({ isOpen, onClose, draft, line, onCorrected }: CorrectionProps) {
  const { draftId } = draft;
  // Runs on the first render only, so a later change of line does not overwrite what the user has
  // typed.
  const [item, setItem] = useState<NewItem>(() => {
    // A correction may come without a line; spreading undefined gives an empty object, and the
    // fields start blank or at "0".
    const { item_name, hsn_code, gst_per, rate } = { ...line };
    return {
      item_name: textOf(item_name),
      hsn_code: textOf(hsn_code),
      gst_per: textOf(gst_per) || '0',
      price: textOf(rate) || '0',
    };
  });
  const guard = useCorrectionGuard(isOpen, 'Failed to add item.');

  const save = async () => {
    const item_name = item.item_name.trim();
    const hsn_code = item.hsn_code.trim();
    // A name of spaces only counts as missing, and nothing is posted.
    if (!textOf(draftId) || !item_name) return undefined;
    const body = {
      draft_id: draftId,
      item_index: line?.item_index,
      item_name,
      ...(hsn_code && { hsn_code }),
      gst_per: toNumber(item.gst_per),
      price: toNumber(item.price),
    };
    const bill = await addedToMasters(aiService.quickAddItem(body));
    // If the request fails, the await above throws, so the draft stays as it was and the sheet is
    // not closed from here.
    return () => {
      onCorrected(bill);
      onClose();
    };
  };
  return (
    <FormSheet isOpen={isOpen} title="Quick Add Item" onClose={onClose} guard={guard}>
      <div className={styles.correction}>
        <FormFields
          fields={fields}
          values={item}
          onChange={(key, value) => setItem((current) => ({ ...current, [key]: value }))}
        />
        <SaveButton onSave={save}>Save Item</SaveButton>
      </div>
    </FormSheet>
  );
}
