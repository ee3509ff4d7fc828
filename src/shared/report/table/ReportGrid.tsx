/*
 * Draws the lines of a report as a table in which only the rows near the visible part exist, each
 * moved to its offset inside a body as tall as all of them. The virtualizer picks the indexes from
 * the scroll position, and `worked`, set by focus and cleared by blur, adds the focused line to
 * them. A press goes from a memoized line through handlers that never change to the newest props.
 * Headings only report their column to `sortBy`; the lines are drawn in the order given.
 */
import { defaultRangeExtractor, useVirtualizer } from '@tanstack/react-virtual';
import {
  type CSSProperties,
  type FocusEvent,
  memo,
  useEffect,
  useId,
  useRef,
  useState,
} from 'react';
import type { GridLine, GridOrder, ReportColumn } from './grid-rows';
import styles from './ReportGrid.module.css';

export interface GridAction<Row> {
  title: string;
  label: string;
  run: (line: GridLine<Row>) => void;
}

export interface ReportGridProps<Row> {
  columns: readonly ReportColumn[];
  lines: readonly GridLine<Row>[];
  layout: CSSProperties;
  order: GridOrder | undefined;
  /**
   * Takes the index in `columns`, or undefined for the "#" column.
   */
  sortBy: (column: number | undefined) => void;
  /** Hears in which column the row was pressed. */
  openRow?: (line: GridLine<Row>, column?: string) => void;
  /** All lines lead somewhere when left out. */
  leadsOn?: (line: GridLine<Row>) => boolean;
  /** Stands in a last column of its own. */
  action?: GridAction<Row>;
  /** The line that has the focus when the grid appears. */
  startAt?: GridLine<Row> | undefined;
  emptyText: string;
  hasFooter: boolean;
}

/** As `--nv-grid-row` says. */
const rowHeight = 32;

/** The lines of a report. Only those in sight are drawn, so that any number of them scrolls well. */
export function ReportGrid<Row>({
  columns,
  lines,
  layout,
  order,
  sortBy,
  openRow,
  leadsOn,
  action,
  startAt,
  emptyText,
  hasFooter,
}: ReportGridProps<Row>) {
  const scroller = useRef<HTMLDivElement>(null);
  // `startAt` is looked up by identity, so it must be an object out of `lines`; a copy counts as
  // absent. It is read at the first drawing only, and a later change has no effect until the grid
  // is mounted anew.
  const [worked, setWorked] = useState(() => {
    const at = startAt ? lines.indexOf(startAt) : -1;
    return at < 0 ? undefined : at;
  });
  const inSight = useVirtualizer({
    count: lines.length,
    getScrollElement: () => scroller.current,
    // No row is measured, so the offsets hold only while each is drawn at exactly this height:
    // index 100 starts at 3,200 px.
    estimateSize: () => rowHeight,
    overscan: 10,
    // The line in which somebody works stays when the others are scrolled away, or the keys would be lost.
    rangeExtractor: (range) => {
      const indexes = defaultRangeExtractor(range);
      const isApart = worked !== undefined && worked < range.count && !indexes.includes(worked);
      return isApart ? [...indexes, worked].sort((a, b) => a - b) : indexes;
    },
  });
  // The virtualizer has no items before the scroller is mounted and measured, so the effect below
  // has to wait for the first ones.
  const isDrawn = inSight.getVirtualItems().length > 0;
  // biome-ignore lint/correctness/useExhaustiveDependencies: only the first drawing takes the focus.
  useEffect(() => {
    // Focus is taken only while no element holds it, so somebody typing in a search field is not
    // interrupted.
    if (!isDrawn || document.activeElement !== document.body) return;
    // Without a `worked` line the selector matches no row, and nothing is focused.
    const line = scroller.current?.querySelector(`[data-row-index="${worked}"]`);
    line?.querySelector('button')?.focus();
  }, [isDrawn]);
  // The lines keep the same handlers, or each scroll would draw all of them anew.
  const latest = useRef({ openRow, action });
  // Renewed at each drawing, so the lasting handlers call the current props and not those of the
  // first drawing.
  latest.current = { openRow, action };
  const handlers = useRef<LineHandlers>({
    open: (line, column) => latest.current.openRow?.(line as GridLine<Row>, column),
    act: (line) => latest.current.action?.run(line as GridLine<Row>),
  }).current;

  return (
    <div ref={scroller} className={styles.scroller}>
      <table className={styles.grid} style={layout} aria-rowcount={lines.length + 1}>
        <thead>
          <tr>
            <SortHeading title="#" column={undefined} {...{ order, sortBy }} />
            {columns.map(({ key, title, numeric, startsPart }, column) => (
              <SortHeading key={key} {...{ title, numeric, startsPart, column, order, sortBy }} />
            ))}
            {action && <th scope="col">{action.title}</th>}
          </tr>
        </thead>
        {lines.length === 0 ? (
          <tbody>
            <tr className={styles.empty}>
              <td>{emptyText}</td>
            </tr>
          </tbody>
        ) : (
          <tbody
            style={{ height: inSight.getTotalSize() }}
            onFocus={(event) => setWorked(lineOf(event))}
            onBlur={() => setWorked(undefined)}
          >
            {inSight.getVirtualItems().map(({ index, start }) => {
              const line = lines[index];
              if (!line) return null;
              const isOpener = leadsOn?.(line) ?? true;
              const opens = openRow !== undefined && isOpener;
              // Three cases: undefined draws no action cell, an empty text draws the cell without
              // a button to keep the columns aligned, and a label draws the button.
              const actionLabel = action && (isOpener ? action.label : '');
              return (
                <Line
                  key={line.number}
                  {...{ line, index, columns, start, opens, actionLabel, handlers }}
                />
              );
            })}
          </tbody>
        )}
        {hasFooter && (
          <tfoot>
            <tr>
              <td />
              {columns.map(({ key, footer, numeric, startsPart }) => (
                <td
                  key={key}
                  data-numeric={numeric || undefined}
                  data-part={startsPart || undefined}
                >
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

/**
 * Focus events bubble in React, so one listener on the body serves all lines. The index is read
 * back from `data-row-index`.
 */
function lineOf({ target }: FocusEvent): number | undefined {
  const { rowIndex } = target.closest('tr')?.dataset ?? {};
  return rowIndex === undefined ? undefined : Number(rowIndex);
}

interface SortHeadingProps extends Pick<ReportGridProps<never>, 'order' | 'sortBy'> {
  title: string;
  column: number | undefined;
  numeric?: boolean;
  startsPart?: boolean;
}

function SortHeading({ title, column, numeric, startsPart, order, sortBy }: SortHeadingProps) {
  const direction = order?.isDescending ? 'descending' : 'ascending';
  // Without the check of `order`, an unsorted grid would mark "#", whose column is undefined too.
  const sorted = order && order.column === column ? direction : undefined;
  return (
    <th
      scope="col"
      aria-sort={sorted}
      data-numeric={numeric || undefined}
      data-part={startsPart || undefined}
    >
      <button type="button" className={styles.sort} onClick={() => sortBy(column)}>
        {title}
      </button>
    </th>
  );
}

/**
 * Typed with `unknown` because the memoized `Line` cannot be generic; the grid casts each line
 * back to its own `Row`.
 */
interface LineHandlers {
  open: (line: GridLine<unknown>, column: string | undefined) => void;
  act: (line: GridLine<unknown>) => void;
}

interface LineProps {
  line: GridLine<unknown>;
  /**
   * Counted from 0. The heading is row 1 to assistive technology, so index 0 is announced as row
   * 2.
   */
  index: number;
  columns: readonly ReportColumn[];
  start: number;
  opens: boolean;
  /** Empty where this line has no action. */
  actionLabel: string | undefined;
  handlers: LineHandlers;
}

const Line = memo(function Line({
  line,
  index,
  columns,
  start,
  opens,
  actionLabel,
  handlers,
}: LineProps) {
  const nameId = useId();
  // The first clickable cell with a text describes the action button, whose label is the same in
  // many rows. With none it is -1, and no cell takes the id.
  const named = columns.findIndex(({ clickable }, column) => clickable && line.cells[column]);
  return (
    <tr
      style={{ transform: `translateY(${start}px)` }}
      aria-rowindex={index + 2}
      data-row-index={index}
      data-heading={line.isHeading || undefined}
      data-opens={opens || undefined}
      onClick={({ target }) => {
        const cell = (target as Element).closest('td');
        // A figure that was picked to be copied is no click on its row.
        if (!opens || String(window.getSelection()) !== '') return;
        // Cell 0 holds the number, so cell 3 belongs to `columns[2]`. A press on the number gives
        // index -1 and thus no column.
        handlers.open(line, columns[(cell?.cellIndex ?? 0) - 1]?.key);
      }}
    >
      <td>{line.number}</td>
      {columns.map(({ key, numeric, clickable, isUrgent, isStrong, startsPart }, column) => (
        <td
          key={key}
          id={column === named ? nameId : undefined}
          title={line.cells[column]}
          data-numeric={numeric || undefined}
          data-link={clickable || undefined}
          data-urgent={isUrgent?.(line.cells[column] ?? '') || undefined}
          data-strong={isStrong?.(line.record as object) || undefined}
          data-part={startsPart || undefined}
        >
          {line.cells[column]}
        </td>
      ))}
      {actionLabel !== undefined && (
        <td>
          {actionLabel && (
            <button
              type="button"
              className={styles.action}
              aria-describedby={nameId}
              onClick={(event) => {
                // Otherwise the click would go on to the row and open it as well.
                event.stopPropagation();
                handlers.act(line);
              }}
            >
              {actionLabel}
            </button>
          )}
        </td>
      )}
    </tr>
  );
});
