/*
 * Draws a long list of lines through a virtualizer that mounts only those near the viewport, as
 * table rows in a wide window and as cards otherwise. The virtual items give the index of each
 * mounted line in `rows`, and blank space before and after stands in for the lines left out.
 * Mounted lines hand their elements back to the virtualizer, so that real heights replace the
 * estimates.
 */
import { useVirtualizer } from '@tanstack/react-virtual';
import { type ReactNode, useRef } from 'react';
import { useIsWideWindow } from '@/shared/wide-window';
import type { BankStatementRow } from './bank-statement';
import { type LineControls, StatementLine } from './StatementLine';
import styles from './StatementLines.module.css';
import type { StatementMatching } from './use-statement-matching';

interface LineListProps extends Pick<StatementMatching, 'isMatchingAll' | 'matchedRow'> {
  /** What stands above them. On a phone it leaves the screen with them. */
  head: ReactNode;
  rows: readonly BankStatementRow[];
  controls: LineControls;
}

/** Lines as a table, on a phone as cards. Only those in sight are drawn: a month may have hundreds. */
export function LineList(props: LineListProps) {
  const { head, rows, controls, isMatchingAll, matchedRow } = props;
  const isWide = useIsWideWindow();
  const scroller = useRef<HTMLDivElement>(null);
  const inSight = useVirtualizer({
    count: rows.length,
    getScrollElement: () => scroller.current,
    // Keyed by sheet row, so that a measured height stays with its line; the position serves where
    // there is no such line.
    getItemKey: (at) => rows[at]?.row ?? at,
    estimateSize: () => (isWide ? 66 : 290),
    gap: isWide ? 0 : cardGap,
    // Also makes up for what stands above the cards.
    overscan: 6,
  });
  const shown = inSight.getVirtualItems();
  const before = shown[0]?.start ?? 0;
  // If the total is 6600 and the last mounted line ends at 1320, 5280 remains below. With nothing
  // mounted, the whole total does.
  const after = inSight.getTotalSize() - (shown.at(-1)?.end ?? 0);
  const lines = shown.map(({ index }) => {
    const line = rows[index];
    return (
      line && (
        <StatementLine
          key={line.row}
          line={line}
          place={index}
          measure={inSight.measureElement}
          controls={controls}
          isWide={isWide}
          isMatching={matchedRow === line.row}
          canMatch={!isMatchingAll}
        />
      )
    );
  });
  if (!isWide) {
    return (
      <div ref={scroller} className={styles.lines} data-lines tabIndex={-1}>
        {head}
        <ul className={styles.cards} style={{ paddingTop: before, paddingBottom: after }}>
          {lines}
        </ul>
      </div>
    );
  }
  // Only the table scrolls here, so the head stays in place. The row count is given outright, one
  // more for the headings, because the DOM holds just a part of the lines.
  return (
    <div className={styles.lines} data-wide>
      {head}
      <div ref={scroller} className={styles.scroller} data-lines tabIndex={-1}>
        <table className={styles.table} aria-rowcount={rows.length + 1}>
          <thead>
            <tr>
              {headings.map((heading) => (
                <th key={heading} scope="col">
                  {heading}
                </th>
              ))}
            </tr>
          </thead>
          <tbody>
            <tr style={{ height: before }} />
            {lines}
            <tr style={{ height: after }} />
          </tbody>
        </table>
      </div>
    </div>
  );
}

/** As the style of the cards says. */
const cardGap = 8;

const headings = [
  ...['#', 'Date / Row', 'Narration', 'Ref. No.', 'Debit', 'Credit'],
  ...['Ledger', 'Mode', 'Remember Match'],
];
