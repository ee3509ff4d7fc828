/*
 * Lists the batches in stock and lets a line take from them by typing, by filling from one batch
 * or by spreading the whole quantity. What is taken is read from `entries`, and each action sends
 * a step through `change`, so the limits set in `lot-choice` hold for all three ways. The parent's
 * answer comes back as new entries, from which the rows are drawn again.
 */
import { useState } from 'react';
import { formatDate } from '@/core/dates';
import { formatQty, normalizeDecimal, toNumber } from '@/core/decimal';
import { NumberInput } from '../form/controls';
import { allocate, fillFromLot, lotId, takeFromLot, takenFrom, unreadStock } from './lot-choice';
import type { LotFaceProps } from './StockLotEditor';
import styles from './StockLotEditor.module.css';

/** Spreads the line quantity over the batches in stock, by hand or at once. */
export function OutwardBatches({
  itemQty,
  qtyDec,
  entries,
  availableLots,
  isLoadingLots,
  areLotsUnknown,
  onRefreshLots,
  change,
}: LotFaceProps) {
  // Ignores the list it is given, so whatever was chosen by hand is replaced. A quantity of 8 over
  // lots of 5, 2 and 4 becomes 5, 2 and 1.
  const spread = () => change(() => allocate(availableLots, itemQty, qtyDec));
  return (
    <div className={styles.outward}>
      <div className={styles.tools}>
        {onRefreshLots && (
          <button
            type="button"
            className="nv-button"
            disabled={isLoadingLots}
            onClick={onRefreshLots}
          >
            Refresh Stock
          </button>
        )}
        {availableLots.length > 0 && itemQty > 0 && (
          <button type="button" className="nv-button" disabled={isLoadingLots} onClick={spread}>
            Auto Allocate
          </button>
        )}
      </div>
      {isLoadingLots && <p className={styles.state}>Loading available batches...</p>}
      {!isLoadingLots && availableLots.length === 0 && (
        <p className={styles.state}>
          {areLotsUnknown ? unreadStock : 'No available batch stock found for this item.'}
        </p>
      )}
      {!isLoadingLots && availableLots.length > 0 && (
        <ul className={styles.list}>
          {availableLots.map((lot) => {
            // Summed from the entries on each draw, 0 where the line takes nothing from this lot.
            // It is part of `lot.qty`, not on top of it: the steps below hold the line's whole
            // take to that figure.
            const quantity = takenFrom(entries, lot);
            return (
              <li
                key={lotId(lot)}
                className={`${styles.row} ${styles.wraps}`}
                data-chosen={quantity > 0 || undefined}
              >
                <span className={styles.texts}>
                  <strong>{lot.batch_no}</strong>
                  <small>
                    {lot.location_name}
                    {lot.expiry_date && (
                      <>
                        {' • '}
                        <span className={styles.expiry}>Exp: {formatDate(lot.expiry_date)}</span>
                      </>
                    )}
                  </small>
                </span>
                <span className={styles.available}>{`Available: ${formatQty(lot.qty)}`}</span>
                <LotQuantity
                  label={`Quantity from ${lot.batch_no}, ${lot.location_name}`}
                  quantity={quantity}
                  places={qtyDec}
                  onType={(typed) => change((lots) => takeFromLot(lots, lot, typed, qtyDec))}
                />
                <button
                  type="button"
                  className="nv-button"
                  aria-label={`Fill from ${lot.batch_no}, ${lot.location_name}`}
                  onClick={() => change((lots) => fillFromLot(lots, lot, itemQty, qtyDec))}
                >
                  Fill
                </button>
              </li>
            );
          })}
        </ul>
      )}
    </div>
  );
}

interface LotQuantityProps {
  label: string;
  quantity: number;
  places: number;
  /**
   * Gets the number typed, which may be more than the lot holds; what was really taken comes back
   * as `quantity`.
   */
  onType: (quantity: number) => void;
}

/** Keeps the text as it is typed, "2." on the way to 2.5, for as long as it says what is taken. */
export function LotQuantity({ label, quantity, places, onType }: LotQuantityProps) {
  // Undefined while nobody is typing; the field then shows `held`.
  const [typed, setTyped] = useState<string>();
  // Zero is shown as an empty field. It also replaces typed text that no longer matches: 11 typed
  // for a lot of 10 is cut to 10, the two numbers differ, and the field reads "10".
  const held = quantity > 0 ? normalizeDecimal(quantity) : '';
  return (
    <NumberInput
      aria-label={label}
      placeholder="0"
      places={places}
      data-stays-empty
      value={typed !== undefined && toNumber(typed) === quantity ? typed : held}
      change={(text) => {
        // The raw text must be kept beside the number, since "2." and "2" give the same quantity
        // and the point would vanish while typing.
        setTyped(text);
        onType(toNumber(text));
      }}
      onBlur={() => setTyped(undefined)}
    />
  );
}
