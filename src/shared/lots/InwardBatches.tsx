import { useMemo, useRef, useState } from 'react';
import { formatDate } from '@/core/dates';
import { NumberInput } from '../form/controls';
import { FormFields } from '../form/FormFields';
import type { Field } from '../form/fields';
import { complainOfDateIn } from '../form/typed-date';
import { LotList } from './LotList';
import { addBatch, type NewBatch, restText } from './lot-choice';
import { locationOptions, useLotLocation } from './lot-location';
import { lotQuantity } from './lot-records';
import type { LotFaceProps } from './StockLotEditor';
import styles from './StockLotEditor.module.css';

type BatchFields = NewBatch & { location_id: string };

/** Batches that come in with this line and are new to the stock. */
export function InwardBatches({ itemQty, qtyDec, locations, entries, change }: LotFaceProps) {
  const { location, choose } = useLotLocation(locations);
  const form = useRef<HTMLFormElement>(null);
  const rest = restText(itemQty, entries, qtyDec);
  const [batch, setBatch] = useState<NewBatch>({ batch_no: '', batch_qty: rest, expiry_date: '' });

  // The proposal follows the line and its lots, and gives way to what is typed in between.
  const basis = [itemQty, lotQuantity(entries), qtyDec].join(' ');
  const [proposedFor, setProposedFor] = useState(basis);
  if (basis !== proposedFor) {
    setProposedFor(basis);
    setBatch({ ...batch, batch_qty: rest });
  }

  const fields = useMemo<readonly Field<BatchFields>[]>(
    () => [
      {
        kind: 'choice',
        key: 'location_id',
        label: 'Location',
        required: true,
        options: locationOptions(locations),
        placeholder: 'Select Location',
        width: 'half',
      },
      {
        kind: 'text',
        key: 'batch_no',
        label: 'Batch No',
        required: true,
        placeholder: 'e.g. BAT-2026-01',
        width: 'half',
      },
      {
        kind: 'custom',
        key: 'batch_qty',
        label: 'Batch Qty',
        required: true,
        width: 'half',
        render: ({ id, values, change: set }) => (
          <NumberInput
            id={id}
            placeholder="0"
            places={qtyDec}
            // Empty says that nothing is left to share out.
            data-no-auto-zero="true"
            value={values.batch_qty}
            change={(text) => set('batch_qty', text)}
          />
        ),
      },
      { kind: 'date', key: 'expiry_date', label: 'Expiry Date', width: 'half' },
    ],
    [locations, qtyDec],
  );

  const add = () => {
    const warning = complainOfDateIn(form.current);
    if (warning) {
      change(() => ({ warning }));
      return;
    }
    const { entries: added } = change((lots) => addBatch(lots, batch, location));
    if (!added) return;
    setBatch((current) => ({ ...current, batch_no: '', expiry_date: '' }));
    form.current?.querySelector<HTMLElement>('[data-field="batch_no"] input')?.focus();
  };

  return (
    <>
      <form
        ref={form}
        noValidate
        onSubmit={(event) => {
          event.preventDefault();
          add();
        }}
      >
        <FormFields
          fields={fields}
          values={{ ...batch, location_id: String(location.location_id) }}
          onChange={(key, value) => {
            if (key === 'location_id') choose(value);
            else setBatch((current) => ({ ...current, [key]: value }));
          }}
        />
        <div className={styles.tools}>
          <button type="submit" className="nv-button">
            Add Batch
          </button>
        </div>
      </form>
      <LotList
        lots={entries}
        title={({ batch_no }) => batch_no}
        detail={({ location_name, expiry_date }) =>
          expiry_date ? `${location_name} • Exp: ${formatDate(expiry_date)}` : location_name
        }
        quantity={({ batch_qty }) => batch_qty}
        removeLabel="Remove batch"
        change={change}
      />
    </>
  );
}
