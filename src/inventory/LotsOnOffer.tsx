/*
 * Shows a stock read in one of four states: loading, failed, empty, or a row of buttons, one for
 * each lot. It holds no choice of its own: the caller says through isChosen which lots are pressed
 * and learns through onChoose which one was taken.
 */
import { IonSpinner } from '@ionic/react';
import type { LocationStockRow } from '@/core/lookups/locations';
import { unreadStock } from '@/shared/lots/lot-choice';
import styles from './LotsOnOffer.module.css';
import { lotKey } from './lots';
import type { LocationStock } from './store-reads';

interface LotsOnOfferProps {
  stock: LocationStock;
  text: (lot: LocationStockRow) => string;
  isChosen: (lot: LocationStockRow) => boolean;
  onChoose: (lot: LocationStockRow) => void;
  loadingText?: string;
  /** Left out, nothing is said where nothing lies. */
  noneText?: string;
}

/** The lots of a product at one place, each a button that takes it. */
export function LotsOnOffer(props: LotsOnOfferProps) {
  const { stock, text, isChosen, onChoose, loadingText = 'Checking stock...', noneText } = props;
  // Loading and failure are ruled out before the rows are counted, as an empty list would
  // otherwise pass for a place without stock.
  if (stock.isLoading) {
    return (
      <p className={styles.state}>
        <IonSpinner name="circular" aria-hidden="true" />
        {loadingText}
      </p>
    );
  }
  if (stock.error) {
    return (
      <p role="alert" className={styles.failed}>
        {unreadStock}
        <button type="button" className="nv-button" onClick={stock.again}>
          Refresh Stock
        </button>
      </p>
    );
  }
  // Without noneText this gives undefined, which renders nothing.
  if (stock.rows.length === 0) return noneText && <p className={styles.state}>{noneText}</p>;
  return (
    <div className={styles.lots}>
      {stock.rows.map((lot) => (
        <button
          key={lotKey(lot)}
          type="button"
          className="nv-chip"
          aria-pressed={isChosen(lot)}
          onClick={() => onChoose(lot)}
        >
          {text(lot)}
        </button>
      ))}
    </div>
  );
}
