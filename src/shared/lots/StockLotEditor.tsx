import { useContext, useLayoutEffect, useRef } from 'react';
import { roundToNumber } from '@/core/decimal';
import type { Location } from '@/core/lookups/locations';
import { stockEffect } from '@/core/stock-effect';
import { Badge } from '../Badge';
import { notify } from '../feedback';
import { SheetSavingContext } from '../form/SaveButton';
import { InwardBatches } from './InwardBatches';
import { InwardSerials } from './InwardSerials';
import type { LotChange } from './lot-choice';
import {
  type AvailableLot,
  type LotMode,
  lotQuantity,
  quantitiesDiffer,
  type StockLotEntry,
} from './lot-records';
import { OutwardBatches } from './OutwardBatches';
import { OutwardSerials } from './OutwardSerials';
import styles from './StockLotEditor.module.css';

export interface StockLotEditorProps {
  mode: LotMode;
  stockEff: number;
  /** The line quantity as it stands in its field. */
  itemQty: number;
  qtyDec: number;
  locations: readonly Location[];
  /** The line's lots, which the form keeps. */
  entries: readonly StockLotEntry[];
  /** Takes the whole new list after every change. */
  onChangeEntries: (entries: StockLotEntry[]) => void;
  /** Left out, the line quantity cannot be set from here. */
  onSyncItemQty?: (quantity: number) => void;
  /** For lines going out, with the loading and refreshing beside them: see `useLineLots`. */
  availableLots?: readonly AvailableLot[];
  isLoadingLots?: boolean;
  areLotsUnknown?: boolean;
  onRefreshLots?: () => void;
  onWarning?: (message: string) => void;
}

/** What each of the four faces is given. */
export interface LotFaceProps
  extends Omit<StockLotEditorProps, 'onChangeEntries' | 'availableLots'> {
  availableLots: readonly AvailableLot[];
  /** Works on the newest lots: two codes may be scanned before the form draws the first. */
  change: (step: (entries: readonly StockLotEntry[]) => LotChange) => LotChange;
}

const faces = {
  purchase: {
    [stockEffect.batch]: { title: 'Add Batches', Face: InwardBatches },
    [stockEffect.serial]: { title: 'Add Serial Numbers', Face: InwardSerials },
  },
  sales: {
    [stockEffect.batch]: { title: 'Select Available Batches', Face: OutwardBatches },
    [stockEffect.serial]: { title: 'Select Serial Numbers', Face: OutwardSerials },
  },
};

const noLots: readonly AvailableLot[] = [];

/** Says which lots a line of a batch-wise or serial-wise product moves; nothing for other products. */
export function StockLotEditor({ availableLots = noLots, ...props }: StockLotEditorProps) {
  const { mode, stockEff, entries, onChangeEntries, onWarning } = props;
  const { noteEntry } = useContext(SheetSavingContext);
  const newest = useRef(entries);
  useLayoutEffect(() => {
    newest.current = entries;
  }, [entries]);

  if (stockEff !== stockEffect.batch && stockEff !== stockEffect.serial) return null;
  const { title, Face } = faces[mode][stockEff];
  const change: LotFaceProps['change'] = (step) => {
    const result = step(newest.current);
    if (result.entries) {
      noteEntry();
      newest.current = result.entries;
      onChangeEntries(result.entries);
    }
    if (result.warning) onWarning?.(result.warning);
    if (result.notice) notify(result.notice, { tone: 'warning' });
    return result;
  };
  return (
    <section className={styles.editor} aria-label={title} data-face={`${mode}-${stockEff}`}>
      <header className={styles.head}>
        <h2>{title}</h2>
        <Balance {...props} />
      </header>
      <Face key={mode} {...props} availableLots={availableLots} change={change} />
    </section>
  );
}

/** How much of the quantity has its lots, and the way to make the quantity follow them. */
function Balance({ stockEff, itemQty, qtyDec, entries, onSyncItemQty }: StockLotEditorProps) {
  const exact = lotQuantity(entries);
  const sum = roundToNumber(exact, qtyDec);
  const isBalanced = !quantitiesDiffer(exact, itemQty);
  return (
    <>
      <Badge tone={isBalanced ? 'success' : 'warning'}>
        {stockEff === stockEffect.serial
          ? `Serials: ${entries.length} / ${itemQty}`
          : `Allocated: ${sum} / ${itemQty}`}
      </Badge>
      {onSyncItemQty && exact > 0 && !isBalanced && (
        <button type="button" className="nv-button" onClick={() => onSyncItemQty(sum)}>
          {`Set Qty = ${sum}`}
        </button>
      )}
    </>
  );
}
