/*
 * Takes in one new batch at a time and shows those already entered below the form. The draft is
 * held here, while the entered lots belong to the parent: an add goes through `change`, which runs
 * `addBatch` on the newest list. The parent's new entries then come back as props and lower the
 * quantity proposed for the next batch.
 */
import { useMemo, useState } from 'react';
import { formatDate } from '@/core/dates';
import { NumberInput } from '../form/controls';
import type { Field } from '../form/fields';
import { LotList } from './LotList';
import { addBatch, type NewBatch, restText } from './lot-choice';
import { locationOptions, useLotLocation } from './lot-location';
import { lotQuantity } from './lot-records';
import { type NewLotFields, NewLotForm } from './NewLotForm';
import type { LotFaceProps } from './StockLotEditor';

/** Batches that come in with this line and are new to the stock. */
export function InwardBatches({ itemQty, qtyDec, locations, entries, change }: LotFaceProps) {
  const place = useLotLocation(locations);
  const rest = restText(itemQty, entries, qtyDec);
  const [batch, setBatch] = useState<NewBatch>({ batch_no: '', batch_qty: rest, expiry_date: '' });

  // The proposal follows the line and its lots, and gives way to what is typed in between.
  const basis = [itemQty, lotQuantity(entries), qtyDec].join(' ');
  const [proposedFor, setProposedFor] = useState(basis);
  // Setting state while rendering makes React run the component again before it draws, and the
  // second run finds the two equal, which ends the loop. With a line of 10, adding a batch of 4
  // turns the basis from "10 0 2" into "10 4 2" and the proposal into "6".
  if (basis !== proposedFor) {
    setProposedFor(basis);
    setBatch({ ...batch, batch_qty: rest });
  }

  const fields = useMemo<readonly Field<NewLotFields>[]>(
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
        // Reads the quantity from `values`, not from `batch`, so the memo need not depend on the
        // draft and typing does not rebuild the fields.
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

  // A complaint becomes a result without entries, so the lots stay as they are and the draft is
  // kept for correction.
  const add = (warning: string | undefined) => {
    const result = change((lots) =>
      warning ? { warning } : addBatch(lots, batch, place.location),
    );
    // The quantity is left out because the larger sum of the lots changes `basis`, and that sets
    // it.
    if (result.entries) setBatch((current) => ({ ...current, batch_no: '', expiry_date: '' }));
    return result;
  };

  return (
    <>
      <NewLotForm
        fields={fields}
        lot={batch}
        change={setBatch}
        place={place}
        addLabel="Add Batch"
        add={add}
      />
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
