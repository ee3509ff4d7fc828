/*
 * Draws the rows of the stock summary, a hundred at first and a hundred more each time the next
 * page is loaded. A row with lots is a button that shows or hides them beneath it. Which rows are
 * unfolded is kept by the parent and so outlasts this component, while the number of rows in sight
 * is local and starts again at a hundred when it is mounted anew.
 */
import { memo, useState } from 'react';
import { formatQty } from '@/core/decimal';
import { NextPage } from '@/shared/NextPage';
import { GoodsRow } from '../GoodsRow';
import rows from '../GoodsRow.module.css';
import styles from './StockRows.module.css';
import type { StockSummaryRow, SummaryLot } from './stock-summary';

interface StockRowsProps {
  rows: readonly StockSummaryRow[];
  /** The keys of the products whose lots are in sight. */
  unfolded: readonly string[];
  /**
   * Takes the whole new list of keys, not just the one that was pressed.
   */
  unfold: (keys: readonly string[]) => void;
}

const step = 100;

/**
 * The rows of the summary: the first ones, and more as they are reached. While the next search is being
 * typed they stay as they are.
 */
export const StockRows = memo(function StockRows(props: StockRowsProps) {
  // The memo holds only while all three props stay the same objects, so a caller must not build
  // the rows or the callback anew on each render.
  const { rows: all, unfolded, unfold } = props;
  // With 250 rows the count goes 100, 200, 300; at 300 it is no longer below the length, and the
  // loader for the next page goes away.
  const [count, setCount] = useState(step);
  return (
    <>
      <ul className={rows.list} aria-label="Stock">
        {all.slice(0, count).map((row) => {
          const isUnfolded = unfolded.includes(row.key);
          // Serves both ways: folding a row leaves the others, unfolding adds its key to them.
          const others = unfolded.filter((key) => key !== row.key);
          return (
            <li key={row.key}>
              {row.lots.length > 0 ? (
                <button
                  type="button"
                  className={styles.product}
                  aria-expanded={isUnfolded}
                  onClick={() => unfold(isUnfolded ? others : [...others, row.key])}
                >
                  <StockRow {...row} />
                </button>
              ) : (
                <StockRow {...row} />
              )}
              {isUnfolded && <Lots lots={row.lots} />}
            </li>
          );
        })}
      </ul>
      {count < all.length && (
        <NextPage
          load={async () => setCount(count + step)}
          loadingText="Loading more records..."
          warning="Rows of the stock summary:"
        />
      )}
    </>
  );
});

function StockRow({ name, code, unit, qty, lots, lot }: StockSummaryRow) {
  // Empty parts are filtered out below, so dots stand only between parts that exist: no code, unit
  // Kg and 3 lots give "Kg • 3 batch/loc". Place and batch of a single lot are written before
  // these.
  const details = lot
    ? [code]
    : [code && `Code: ${code}`, unit, lots.length > 0 && `${lots.length} batch/loc`];
  return (
    <GoodsRow name={name} end={<Quantity qty={qty} />}>
      {lot && (
        <>
          {`${lot.place} • Batch: `}
          <strong>{lot.batch}</strong>
          {code && ' • '}
        </>
      )}
      {details.filter(Boolean).join(' • ')}
    </GoodsRow>
  );
}

function Lots({ lots }: { lots: readonly SummaryLot[] }) {
  return (
    <ul className={styles.lots}>
      {lots.map(({ place, batch, qty }, at) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: the same batch may lie at one place twice.
        <li key={at}>
          <span>
            <strong>{place}</strong>
            {` • Batch: ${batch}`}
          </span>
          <Quantity qty={qty} />
        </li>
      ))}
    </ul>
  );
}

function Quantity({ qty }: { qty: number }) {
  // The sign is -1, 0 or 1, so a quantity of -3.5 is marked with -1.
  return (
    <span className={styles.quantity} data-sign={Math.sign(qty)}>
      {formatQty(qty)}
    </span>
  );
}
