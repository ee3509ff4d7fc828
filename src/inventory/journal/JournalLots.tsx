/*
 * Splits the quantity of a journal line into batches or serial numbers, with one face for goods
 * coming in and another for goods going out. The lots belong to the entry of the line editor;
 * nothing here keeps a copy of them. Both faces change them through one step function, which
 * writes back accepted lots and shows the warning that came with a result. The head compares the
 * sum of the lots with the quantity of the line and can set the quantity to that sum.
 */
import { type ReactNode, useMemo, useState } from 'react';
import { formatDate } from '@/core/dates';
import { formatQty, normalizeDecimal, roundToNumber } from '@/core/decimal';
import { finestPlaces } from '@/core/decimal-places';
import type { Location } from '@/core/lookups/locations';
import { stockEffect } from '@/core/stock-effect';
import { Badge } from '@/shared/Badge';
import { NumberInput } from '@/shared/form/controls';
import { FormSection } from '@/shared/form/FormFields';
import type { CustomFieldProps, Field } from '@/shared/form/fields';
import { LotList } from '@/shared/lots/LotList';
import { type LotChange, type NewBatch, unreadStock } from '@/shared/lots/lot-choice';
import { useLotLocation } from '@/shared/lots/lot-location';
import {
  type AvailableLot,
  lotQuantity,
  quantitiesDiffer,
  type StockLotEntry,
} from '@/shared/lots/lot-records';
import { type NewLotFields, NewLotForm } from '@/shared/lots/NewLotForm';
import { LotQuantity } from '@/shared/lots/OutwardBatches';
import rows from '@/shared/lots/StockLotEditor.module.css';
import { lotKey } from '../lots';
import { placeOptions } from '../places';
import type { LocationStock } from '../store-reads';
import styles from './JournalLots.module.css';
import type { LineEntry } from './journal-line-entry';
import { addInwardLot, setOutwardAllocation, takenFrom } from './journal-lots';

interface JournalLotsProps {
  entry: LineEntry;
  /**
   * Only the keys `lots` and `qty` are written from here.
   */
  change: CustomFieldProps<LineEntry>['change'];
  locations: readonly Location[];
  /** Decimal places of a quantity that is typed. */
  places: number;
  /**
   * Used for its loading and error state and for reading again; the rows on show come from `lots`.
   */
  stock: LocationStock;
  /** What the line may take from, where it takes goods out. */
  lots: readonly AvailableLot[];
}

/** Says which batches or serial numbers a line puts into the store, or takes out of it. */
export function JournalLots(props: JournalLotsProps) {
  const { entry, change, places, locations } = props;
  const isSerial = entry.stock_eff === stockEffect.serial;
  const sum = lotQuantity(entry.lots);
  // With lots of 3 and 4 against a quantity of 10, the sum of 7 differs and Sync Qty sets the
  // quantity to 7; the lots stay as they are. Without lots the button is hidden, so it cannot
  // overwrite the quantity with 0.
  const isBalanced = !quantitiesDiffer(sum, entry.qty);
  // The place stays when something else is moved there.
  const place = useLotLocation(locations);
  // The key on Lots joins product and direction. When either changes, React mounts it anew, which
  // drops a half-typed lot and an old warning that belonged to the former choice.
  return (
    <FormSection title={`${isSerial ? 'SERIAL' : 'BATCH'} & LOCATION DETAILS`}>
      <div data-field="lots">
        <div className={rows.head}>
          <Badge tone={isBalanced ? 'success' : 'warning'}>
            {`Allocated: ${formatQty(sum)} / ${formatQty(entry.qty)}`}
          </Badge>
          {sum > 0 && !isBalanced && (
            <button
              type="button"
              className="nv-button"
              onClick={() => change('qty', normalizeDecimal(roundToNumber(sum, places)))}
            >
              Sync Qty
            </button>
          )}
        </div>
        <Lots
          key={`${entry.item_id} ${entry.p_or_m}`}
          {...props}
          isSerial={isSerial}
          place={place}
        />
      </div>
    </FormSection>
  );
}

interface LotsProps extends JournalLotsProps {
  isSerial: boolean;
  place: ReturnType<typeof useLotLocation>;
}

interface FaceProps extends LotsProps {
  /**
   * Gives the result back as well, so that a face can tell whether its change was taken.
   */
  step: (by: (entries: readonly StockLotEntry[]) => LotChange) => LotChange;
  /** Why the last step was not taken. */
  warning: ReactNode;
}

function Lots(props: LotsProps) {
  const { entry, change } = props;
  const [warning, setWarning] = useState('');
  // Every step replaces the warning, so a step that brings none clears the last one. Removing the
  // last lot gives an empty array, which is still truthy and is therefore written back.
  const step: FaceProps['step'] = (by) => {
    const result = by(entry.lots);
    if (result.entries) change('lots', result.entries);
    setWarning(result.warning ?? '');
    return result;
  };
  // Both faces are declared at module level, so this choice is the same component on each render
  // and what is typed in it survives.
  const Face = entry.p_or_m < 0 ? OutwardLots : InwardLots;
  const told = warning && (
    <p role="alert" className={styles.warning}>
      {warning}
    </p>
  );
  return <Face {...props} step={step} warning={told} />;
}

/**
 * Serves as the start and as the reset after a lot was added. The location is missing on purpose
 * of the type: it is held in `place` and stays for the next lot.
 */
const blank: NewBatch = { batch_no: '', batch_qty: '', expiry_date: '' };

function InwardLots({ entry, locations, places, isSerial, place, step, warning }: FaceProps) {
  const [lot, setLot] = useState(blank);
  const fields = useMemo(
    () => lotFields(locations, isSerial, places),
    [locations, isSerial, places],
  );

  // A complaint of the form goes through the same step as a refusal by `addInwardLot`, so both
  // show in one place. The typed lot is cleared only once it was taken; after a refusal it stays
  // to be corrected.
  const add = (complaint: string | undefined) => {
    const result = step((lots) =>
      complaint
        ? { warning: complaint }
        : addInwardLot(lots, lot, place.location, Number(entry.stock_eff)),
    );
    if (result.entries) setLot(blank);
    return result;
  };

  return (
    <>
      <NewLotForm
        fields={fields}
        lot={lot}
        change={setLot}
        place={place}
        addLabel={isSerial ? 'Add Serial Entry' : 'Add Batch Entry'}
        add={add}
      />
      {warning}
      <LotList
        lots={entry.lots}
        title={({ batch_no }, position) =>
          `#${position} ${isSerial ? 'Serial' : 'Batch'}: ${batch_no}`
        }
        detail={({ location_name, expiry_date }) =>
          `Location: ${location_name || 'N/A'}${expiryText(expiry_date)}`
        }
        quantity={({ batch_qty }) => `Qty: ${formatQty(batch_qty)}`}
        removeLabel="Remove"
        change={step}
      />
    </>
  );
}

/**
 * The choice '0' stands for the store without a particular location. The number field takes its
 * label and placeholder from the same words, so a batch reads "Batch No" and "Batch No."
 */
function lotFields(
  locations: readonly Location[],
  isSerial: boolean,
  places: number,
): readonly Field<NewLotFields>[] {
  const number = isSerial ? 'Serial No' : 'Batch No';
  return [
    {
      kind: 'choice',
      key: 'location_id',
      label: 'Location',
      placeholder: 'Select Location',
      options: [{ value: '0', label: 'N/A (Store)' }, ...placeOptions(locations)],
      width: 'half',
    },
    { kind: 'text', key: 'batch_no', label: number, placeholder: `${number}.`, width: 'half' },
    {
      kind: 'custom',
      key: 'batch_qty',
      label: isSerial ? 'Qty (Locked 1)' : 'Batch Qty',
      width: 'half',
      // For a serial number the 1 is only displayed, and `batch_qty` keeps what it held. The stock
      // effect goes to `addInwardLot` beside the lot for that reason.
      render: ({ id, values, change }) => (
        <NumberInput
          id={id}
          places={places}
          disabled={isSerial}
          // Enter adds the batch here, and does not save the line.
          data-no-auto-zero="true"
          value={isSerial ? '1' : values.batch_qty}
          change={(text) => change('batch_qty', text)}
        />
      ),
    },
    {
      kind: 'date',
      key: 'expiry_date',
      label: 'Expiry Date',
      width: 'half',
      // Serial numbers are entered without an expiry date.
      shownWhen: () => !isSerial,
    },
  ];
}

/**
 * After a failed read the editor passes no lots, so the error check keeps the message about
 * missing stock from showing as well. During a new read the old error and the list are both
 * hidden. Quantities are typed with `finestPlaces` here, so `places` has no effect on this face.
 */
function OutwardLots({ entry, isSerial, stock, lots, step, warning }: FaceProps) {
  return (
    <>
      <div className={rows.tools}>
        <button
          type="button"
          className="nv-button"
          disabled={stock.isLoading}
          onClick={stock.again}
        >
          Refresh Stock
        </button>
        {stock.error && !stock.isLoading && (
          <span role="alert" className={styles.failed}>
            {unreadStock}
          </span>
        )}
      </div>
      {warning}
      {stock.isLoading && <p className={rows.state}>Loading available location stock...</p>}
      {!stock.isLoading && !stock.error && lots.length === 0 && (
        <p className={rows.state}>No positive stock available for this product.</p>
      )}
      {!stock.isLoading && lots.length > 0 && (
        <ul className={rows.list}>
          {lots.map((lot) => {
            // Read from the entry on every render, so refreshing the stock does not lose what was
            // already taken.
            const taken = takenFrom(entry.lots, lot);
            // Passes the whole quantity wanted from this lot, not a difference: ticking a serial
            // number passes 1 and unticking it passes 0.
            const take = (quantity: number) =>
              step((all) => setOutwardAllocation(all, lot, quantity));
            // As a label, the whole row ticks the box of a serial number. A batch row holds a
            // quantity field with a label of its own and stays a plain div.
            const Row = isSerial ? 'label' : 'div';
            return (
              <li key={lotKey(lot)}>
                <Row className={`${rows.row} ${rows.wraps}`} data-chosen={taken > 0 || undefined}>
                  {isSerial && (
                    <input
                      type="checkbox"
                      className="nv-tick"
                      checked={taken > 0}
                      onChange={({ currentTarget }) => take(currentTarget.checked ? 1 : 0)}
                    />
                  )}
                  <span className={rows.texts}>
                    <strong>{lot.batch_no}</strong>
                    <small>{lot.location_name + expiryText(lot.expiry_date)}</small>
                  </span>
                  <span className={rows.available}>Available: {normalizeDecimal(lot.qty)}</span>
                  {!isSerial && (
                    <LotQuantity
                      label={`Quantity from ${lot.batch_no}, ${lot.location_name}`}
                      quantity={taken}
                      places={finestPlaces}
                      onType={take}
                    />
                  )}
                </Row>
              </li>
            );
          })}
        </ul>
      )}
    </>
  );
}

/**
 * Brings its own separator, so callers can append it directly and a lot without a date leaves no
 * trailing dot.
 */
function expiryText(date: string | null): string {
  return date ? ` • Exp: ${formatDate(date)}` : '';
}
