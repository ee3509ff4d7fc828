import { useVirtualizer } from '@tanstack/react-virtual';
import { type CSSProperties, memo, useRef } from 'react';
import type { GridOrder, GridRow, ReportColumn } from './grid-rows';
import styles from './ReportGrid.module.css';

export interface GridAction<Row> {
  title: string;
  label: string;
  run: (row: GridRow<Row>) => void;
}

export interface ReportGridProps<Row> {
  columns: readonly ReportColumn[];
  rows: readonly GridRow<Row>[];
  layout: CSSProperties;
  order: GridOrder | undefined;
  sortBy: (column: number | undefined) => void;
  openRow?: (row: GridRow<Row>) => void;
  /** Stands in a last column of its own. */
  action?: GridAction<Row>;
  emptyText: string;
}

/** As `--nv-grid-row` says. */
const rowHeight = 32;

/** The lines of a report. Only those in sight are drawn, so that any number of them scrolls well. */
export function ReportGrid<Row>({
  columns,
  rows,
  layout,
  order,
  sortBy,
  openRow,
  action,
  emptyText,
}: ReportGridProps<Row>) {
  const scroller = useRef<HTMLDivElement>(null);
  const lines = useVirtualizer({
    count: rows.length,
    getScrollElement: () => scroller.current,
    estimateSize: () => rowHeight,
    overscan: 10,
  });
  // The lines keep the same handlers, or each scroll would draw all of them anew.
  const latest = useRef({ openRow, action });
  latest.current = { openRow, action };
  const handlers = useRef<LineHandlers>({
    open: (row) => latest.current.openRow?.(row as GridRow<Row>),
    act: (row) => latest.current.action?.run(row as GridRow<Row>),
  }).current;
  const hasFooter = columns.some(({ footer }) => footer !== undefined);

  return (
    <div ref={scroller} className={styles.scroller}>
      <table className={styles.grid} style={layout} data-clickable={openRow ? true : undefined}>
        <thead>
          <tr>
            <SortHeading title="#" column={undefined} {...{ order, sortBy }} />
            {columns.map(({ key, title, numeric }, column) => (
              <SortHeading key={key} {...{ title, numeric, column, order, sortBy }} />
            ))}
            {action && <th scope="col">{action.title}</th>}
          </tr>
        </thead>
        {rows.length === 0 ? (
          <tbody>
            <tr className={styles.empty}>
              <td>{emptyText}</td>
            </tr>
          </tbody>
        ) : (
          <tbody style={{ height: lines.getTotalSize() }}>
            {lines.getVirtualItems().map(({ index, start }) => {
              const row = rows[index];
              const actionLabel = action?.label;
              return (
                row && (
                  <Line key={row.position} {...{ row, columns, start, actionLabel, handlers }} />
                )
              );
            })}
          </tbody>
        )}
        {hasFooter && (
          <tfoot>
            <tr>
              <td />
              {columns.map(({ key, footer, numeric }) => (
                <td key={key} data-numeric={numeric || undefined}>
                  {footer}
                </td>
              ))}
              {action && <td />}
            </tr>
          </tfoot>
        )}
      </table>
    </div>
  );
}

interface SortHeadingProps extends Pick<ReportGridProps<never>, 'order' | 'sortBy'> {
  title: string;
  column: number | undefined;
  numeric?: boolean;
}

function SortHeading({ title, column, numeric, order, sortBy }: SortHeadingProps) {
  const direction = order?.isDescending ? 'descending' : 'ascending';
  const sorted = order && order.column === column ? direction : undefined;
  return (
    <th scope="col" aria-sort={sorted} data-numeric={numeric || undefined}>
      <button type="button" className={styles.sort} onClick={() => sortBy(column)}>
        {title}
      </button>
    </th>
  );
}

interface LineHandlers {
  open: (row: GridRow<unknown>) => void;
  act: (row: GridRow<unknown>) => void;
}

interface LineProps {
  row: GridRow<unknown>;
  columns: readonly ReportColumn[];
  start: number;
  actionLabel: string | undefined;
  handlers: LineHandlers;
}

const Line = memo(function Line({ row, columns, start, actionLabel, handlers }: LineProps) {
  return (
    <tr
      style={{ transform: `translateY(${start}px)` }}
      onClick={() => {
        // A figure that was picked to be copied is no click on its row.
        if (String(window.getSelection()) === '') handlers.open(row);
      }}
    >
      <td>{row.number}</td>
      {columns.map(({ key, numeric, clickable }, column) => (
        <td
          key={key}
          title={row.cells[column]}
          data-numeric={numeric || undefined}
          data-link={clickable || undefined}
        >
          {row.cells[column]}
        </td>
      ))}
      {actionLabel !== undefined && (
        <td>
          <button
            type="button"
            className={styles.action}
            onClick={(event) => {
              event.stopPropagation();
              handlers.act(row);
            }}
          >
            {actionLabel}
          </button>
        </td>
      )}
    </tr>
  );
});
