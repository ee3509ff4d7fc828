import type { ReactNode } from 'react';
import type { Item } from '@/core/product';
import { type Check, firstFailure } from '@/shared/form/checks';
import { FormFields, focusField } from '@/shared/form/FormFields';
import type { CustomFieldProps, Field } from '@/shared/form/fields';
import { refuse } from '@/shared/form/refuse';
import { dropSecondPress } from '@/shared/keys/second-press';
import { tracksLots } from '@/shared/lots/lot-records';
import type { RecordRead } from '@/shared/reads';
import { GoodsPicker } from '../GoodsPicker';
import styles from './PhysicalAuditModal.module.css';

interface EntryFormProps<Entry> {
  entry: Entry;
  fields: readonly Field<Entry>[];
  products: RecordRead<Item[]>;
  checks: readonly Check<Entry>[];
  onChange: CustomFieldProps<Entry>['change'];
  onChoose: (item: Item) => void;
  onAdd: () => void;
  addLabel: string;
  /** Stands between the fields and the button. */
  children?: ReactNode;
}

/** Takes one line after the other within a sheet: Enter adds it, and leads on to the next product. */
export function EntryForm<Entry extends { item_id: string; stock_eff: number }>({
  entry,
  fields,
  products,
  checks,
  onChange,
  onChoose,
  onAdd,
  addLabel,
  children,
}: EntryFormProps<Entry>) {
  return (
    <form
      noValidate
      className={styles.stack}
      onSubmit={(event) => {
        event.preventDefault();
        const failed = firstFailure(checks, entry);
        if (failed) {
          void refuse(failed, 'Validation');
          return;
        }
        onAdd();
        // Otherwise a double click would ask for the next product at once.
        dropSecondPress();
        focusField('item_id');
      }}
    >
      <GoodsPicker
        products={products}
        value={entry.item_id}
        onChoose={onChoose}
        // Nobody but the user knows the number of a batch.
        leadsTo={tracksLots(entry.stock_eff) ? 'batch_no' : 'qty'}
      />
      <FormFields fields={fields} values={entry} onChange={onChange} />
      {children}
      <button type="submit" className="nv-button">
        {addLabel}
      </button>
    </form>
  );
}
