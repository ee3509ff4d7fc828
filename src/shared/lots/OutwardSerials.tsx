/*
 * Lets a line pick serial numbers from stock by tick, by scan or by typing a full number into the
 * search and pressing Enter. Scan and Enter share `choose`, which looks the code up in all
 * available lots, whereas a tick already knows its lot. The ticks are drawn from `entries`, so the
 * parent's list alone decides what counts as chosen. Rows are virtual: just those near the visible
 * part are in the page.
 */
import { IonIcon } from '@ionic/react';
import { useVirtualizer } from '@tanstack/react-virtual';
import { scanOutline } from 'ionicons/icons';
import { useMemo, useRef, useState } from 'react';
import { isSameText } from '@/core/typed-text';
import { onEnter } from '../form/on-enter';
import { BarcodeScannerModal } from '../scanner/BarcodeScannerModal';
import { useOnceReady } from '../use-once-ready';
import { chooseScanned, chooseSerial, lotId, searchLots, unreadStock } from './lot-choice';
import type { LotFaceProps } from './StockLotEditor';
import styles from './StockLotEditor.module.css';

/**
 * Used both for the estimate and for the row's style. Rows are not measured, so the two must agree
 * or they would overlap or leave gaps.
 */
const rowHeight = 44;

/** Serial numbers from stock: ticked, searched or scanned. */
export function OutwardSerials({
  entries,
  availableLots,
  isLoadingLots,
  areLotsUnknown,
  onRefreshLots,
  change,
}: LotFaceProps) {
  const [search, setSearch] = useState('');
  const [isScanning, setScanning] = useState(false);
  const shown = useMemo(() => searchLots(availableLots, search), [availableLots, search]);
  // A set of ids spares each drawn row a walk through all entries.
  const chosen = useMemo(() => new Set(entries.map(lotId)), [entries]);
  // A scanner is quicker than the stock that its codes are looked up in.
  const choose = useOnceReady(!isLoadingLots, (code: string) => {
    // Where the stock could not be read, a failed lookup would wrongly say that the number is not
    // in stock, so this is told instead.
    change((lots) =>
      areLotsUnknown ? { notice: unreadStock } : chooseScanned(lots, availableLots, code),
    );
  });
  const list = useRef<HTMLDivElement>(null);
  const rows = useVirtualizer({
    count: shown.length,
    // Asked for through a function, as the element does not exist on the first draw, nor while a
    // message stands in place of the list.
    getScrollElement: () => list.current,
    estimateSize: () => rowHeight,
    overscan: 8,
  });
  // The order matters: an empty list means "none in stock" only once loading is over and the stock
  // was read. The last case gives `false` when there are rows to show.
  const state = isLoadingLots
    ? 'Loading available serial numbers...'
    : areLotsUnknown
      ? unreadStock
      : availableLots.length === 0
        ? 'No available serial numbers in stock for this item.'
        : shown.length === 0 && 'No matching serial numbers found.';

  return (
    <>
      <div className={styles.tools}>
        <input
          type="search"
          className={`nv-input ${styles.search}`}
          aria-label="Search serial numbers"
          placeholder="Search serial or location..."
          autoComplete="off"
          value={search}
          onChange={(event) => setSearch(event.currentTarget.value)}
          onKeyDown={onEnter(() => {
            // Enter chooses a full number only. With "UPS21-1004" in stock, "UPS21" goes on
            // filtering and stays in the field.
            if (!shown.some(({ batch_no }) => isSameText(batch_no, search))) return;
            choose(search);
            setSearch('');
          })}
        />
        <button type="button" className="nv-button" onClick={() => setScanning(true)}>
          <IonIcon icon={scanOutline} aria-hidden="true" />
          Scan
        </button>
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
      </div>
      {state ? (
        <p className={styles.state}>{state}</p>
      ) : (
        <div ref={list} className={styles.serialList}>
          <ul style={{ height: rows.getTotalSize() }}>
            {rows.getVirtualItems().map(({ index, start }) => {
              const lot = shown[index];
              // An index beyond the filtered list draws nothing.
              if (!lot) return null;
              const isChosen = chosen.has(lotId(lot));
              return (
                <li
                  key={index}
                  aria-posinset={index + 1}
                  aria-setsize={shown.length}
                  style={{ top: start, height: rowHeight }}
                >
                  <label className={styles.row} data-chosen={isChosen || undefined}>
                    <input
                      type="checkbox"
                      className="nv-tick"
                      checked={isChosen}
                      onChange={({ currentTarget: { checked } }) =>
                        change((lots) => chooseSerial(lots, lot, checked))
                      }
                    />
                    <span className={styles.texts}>
                      <strong>{lot.batch_no}</strong>
                      <small>{lot.location_name}</small>
                    </span>
                    <span className={styles.available}>Qty: 1</span>
                  </label>
                </li>
              );
            })}
          </ul>
        </div>
      )}
      <BarcodeScannerModal
        isOpen={isScanning}
        onDismiss={() => setScanning(false)}
        title="Scan Serial Number (Outward)"
        onScan={choose}
      />
    </>
  );
}
