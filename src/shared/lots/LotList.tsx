/*
 * Shows a line's lots as rows, worded by functions that the caller passes in, and removes one
 * through `change`. It keeps no state of its own, so a removed row goes once the parent passes the
 * shorter list.
 */
import { closeOutline } from 'ionicons/icons';
import { useId } from 'react';
import { IconButton } from '../IconButton';
import { onDelete } from '../lines/on-delete';
import type { StockLotEntry } from './lot-records';
import type { LotFaceProps } from './StockLotEditor';
import styles from './StockLotEditor.module.css';

interface LotListProps {
  /**
   * Removal compares objects, not fields, so of two lots alike in everything just the clicked one
   * goes. The parent must therefore hand `change` the same objects that are drawn here.
   */
  lots: readonly StockLotEntry[];
  title: (lot: StockLotEntry, position: number) => string;
  detail: (lot: StockLotEntry) => string;
  /**
   * Left out, the row has no quantity cell.
   */
  quantity?: (lot: StockLotEntry) => number | string;
  removeLabel: string;
  change: LotFaceProps['change'];
}

/** The lots that come in with a line, in the order in which they were entered. */
export function LotList({ lots, title, detail, quantity, removeLabel, change }: LotListProps) {
  const id = useId();
  if (lots.length === 0) return null;
  return (
    <ul className={styles.list}>
      {lots.map((lot, at) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: two lots of a line may be alike in everything.
        <li key={at} className={styles.row}>
          <span className={styles.texts}>
            <strong id={`${id}${at}`}>{title(lot, at + 1)}</strong>
            <small>{detail(lot)}</small>
          </span>
          {quantity && <span className={styles.quantity}>{quantity(lot)}</span>}
          <IconButton
            icon={closeOutline}
            label={removeLabel}
            aria-describedby={`${id}${at}`}
            onClick={onDelete(() =>
              change((all) => ({ entries: all.filter((each) => each !== lot) })),
            )}
          />
        </li>
      ))}
    </ul>
  );
}
