import { useRef } from 'react';
import { FormFields } from '../form/FormFields';
import type { Field } from '../form/fields';
import { complainOfDateIn } from '../form/typed-date';
import type { LotChange, NewBatch } from './lot-choice';
import type { useLotLocation } from './lot-location';
import styles from './StockLotEditor.module.css';

export type NewLotFields = NewBatch & { location_id: string };

interface NewLotFormProps {
  fields: readonly Field<NewLotFields>[];
  lot: NewBatch;
  change: (by: (lot: NewBatch) => NewBatch) => void;
  place: ReturnType<typeof useLotLocation>;
  addLabel: string;
  /** Given a complaint about what was typed, it only tells it. */
  add: (complaint: string | undefined) => LotChange;
}

/** The fields of goods that come in under a number of their own. Enter adds them, and the next number follows. */
export function NewLotForm({ fields, lot, change, place, addLabel, add }: NewLotFormProps) {
  const form = useRef<HTMLFormElement>(null);
  return (
    <form
      ref={form}
      noValidate
      onSubmit={(event) => {
        event.preventDefault();
        if (!add(complainOfDateIn(form.current)).entries) return;
        form.current?.querySelector<HTMLElement>('[data-field="batch_no"] input')?.focus();
      }}
    >
      <FormFields
        fields={fields}
        values={{ ...lot, location_id: String(place.location.location_id) }}
        onChange={(key, value) => {
          if (key === 'location_id') place.choose(value);
          else change((current) => ({ ...current, [key]: value }));
        }}
      />
      <div className={styles.tools}>
        <button type="submit" className="nv-button">
          {addLabel}
        </button>
      </div>
    </form>
  );
}
