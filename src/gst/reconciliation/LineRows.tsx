/*
 * Draws a long list of lines with tick boxes, as a table or as cards by the view mode, and keeps
 * only the rows near the visible part in the page. `LineTable` and `LineCards` both rely on
 * `useLinesInSight`, which tells them the rows to draw and the empty space to leave before and
 * after. The ticks belong to the caller: the boxes read `ticked` and report each change through
 * `tick`.
 */
import { useVirtualizer } from '@tanstack/react-virtual';
import { memo, type ReactNode, type RefObject, useLayoutEffect, useRef, useState } from 'react';
import { rowKey } from '@/core/record-id';
import { useReportViewMode } from '@/shared/report/view-mode';
import styles from './LineRows.module.css';
import type { ReconLine } from './records';
import type { TickedLines } from './use-run-lines';

export interface LineColumn {
  title: string;
  /** Its share of the table. */
  width: string;
  isNumeric?: boolean;
}

interface LineRowsProps extends Pick<TickedLines, 'ticked' | 'tick'> {
  lines: readonly ReconLine[];
  columns: readonly LineColumn[];
  /** One for each column. Keep both functions between drawings: they draw what comes into sight. */
  cells: (line: ReconLine) => ReactNode;
  card: (line: ReconLine) => ReactNode;
}

/** Lines to be ticked, as a table or as cards. Only those in sight are drawn: a run may have thousands. */
export const LineRows = memo(function LineRows(props: LineRowsProps) {
  const { isTableView } = useReportViewMode();
  return isTableView ? <LineTable {...props} /> : <LineCards {...props} />;
});

function LineTable({ lines, ticked, tick, columns, cells }: LineRowsProps) {
  const body = useRef<HTMLTableSectionElement>(null);
  // The 52 pixels are a first estimate. Drawn rows are measured through `measure`, which finds the
  // row by its `data-index`; that attribute must stay beside the ref.
  const { shown, before, after, measure } = useLinesInSight(body, lines.length, { height: 52 });
  return (
    <div className={styles.scroller}>
      <table className={styles.table} aria-rowcount={lines.length + 1}>
        <thead>
          <tr>
            <th scope="col">
              <TickAll {...{ lines, ticked, tick }} />
            </th>
            {columns.map(({ title, width, isNumeric }) => (
              <th key={title} scope="col" style={{ width }} data-numeric={isNumeric}>
                {title}
              </th>
            ))}
          </tr>
        </thead>
        <tbody ref={body}>
          <tr style={{ height: before }} />
          {shown.map((place) => {
            // `place` counts in the whole list, not among the drawn rows. For assistive technology
            // the heading is row 1, so place 0 is announced as row 2, and the total is one more
            // than the lines. A place without a line draws nothing.
            const line = lines[place];
            return (
              line && (
                <tr
                  key={rowKey(line.id, place)}
                  ref={measure}
                  data-index={place}
                  aria-rowindex={place + 2}
                  data-ticked={ticked.has(line.id) || undefined}
                >
                  <td>
                    <Tick {...{ line, ticked, tick }} />
                  </td>
                  {cells(line)}
                </tr>
              )
            );
          })}
          <tr style={{ height: after }} />
        </tbody>
      </table>
    </div>
  );
}

/** As the style says. */
const cardGap = 8;
const leastCard = 340;

function LineCards({ lines, ticked, tick, card }: LineRowsProps) {
  const list = useRef<HTMLUListElement>(null);
  const [beside, setBeside] = useState(1);
  const { shown, before, after, measure } = useLinesInSight(
    list,
    Math.ceil(lines.length / beside),
    { height: 170, gap: cardGap },
  );
  useLayoutEffect(() => {
    const width = list.current?.clientWidth ?? 0;
    // One gap is added to the width because the last card has none after it. A width of 1052 gives
    // 1060 / 348, so three cards; 1035 gives 1043 / 348, just under three, so two. A width of 0
    // still gives one, which keeps the division by `beside` valid.
    setBeside(Math.max(1, Math.floor((width + cardGap) / (leastCard + cardGap))));
  });
  return (
    <>
      <div className={styles.all}>
        <TickAll {...{ lines, ticked, tick }} />
        <span aria-hidden="true">Select all</span>
      </div>
      <ul
        ref={list}
        className={styles.cards}
        style={{
          gridTemplateColumns: `repeat(${beside}, minmax(0, 1fr))`,
          paddingTop: before,
          paddingBottom: after,
        }}
      >
        {shown.flatMap((row) =>
          lines.slice(row * beside, (row + 1) * beside).map((line, at) => (
            <li
              key={rowKey(line.id, row * beside + at)}
              // The cards of a row are all equally high.
              ref={at === 0 ? measure : undefined}
              data-index={row}
              data-ticked={ticked.has(line.id) || undefined}
            >
              <Tick {...{ line, ticked, tick }} />
              {card(line)}
            </li>
          )),
        )}
      </ul>
    </>
  );
}

/** Rows that scroll with the whole page. */
function useLinesInSight(
  rows: RefObject<HTMLElement | null>,
  count: number,
  { height, gap = 0 }: { height: number; gap?: number },
) {
  // What stands above the rows in the page.
  const [above, setAbove] = useState(0);
  // The page scrolls, not the list, so the scrolling element is looked up among the ancestors.
  // Without one, `above` stays as it was.
  const pageOf = () => rows.current?.closest('.ion-content-scroll-host') ?? null;
  const inSight = useVirtualizer({
    count,
    getScrollElement: pageOf,
    estimateSize: () => height,
    gap,
    scrollMargin: above,
    overscan: 8,
  });
  // Runs after each drawing, since anything above the rows may change its height. Adding
  // `scrollTop` makes the result independent of scrolling: a list at 300, a page at 50 and a
  // scroll of 400 give 650. An unchanged result leads to no further drawing.
  useLayoutEffect(() => {
    const page = pageOf();
    if (!page || !rows.current) return;
    const top = (element: Element) => element.getBoundingClientRect().top;
    setAbove(Math.round(top(rows.current) - top(page) + page.scrollTop));
  });
  const shown = inSight.getVirtualItems();
  // Positions of the virtualizer include `above`, its total size does not. With `above` 200 and
  // 100 rows of 52, rows 10 to 29 run from 720 to 1760. That leaves 520 before and 5200 + 200 -
  // 1760 = 3640 after, the height of the 70 rows below.
  const start = shown[0]?.start ?? above;
  const end = shown.at(-1)?.end ?? above;
  return {
    shown: shown.map(({ index }) => index),
    before: start - above,
    after: Math.max(0, inSight.getTotalSize() + above - end),
    measure: inSight.measureElement,
  };
}

type TickProps = Pick<LineRowsProps, 'ticked' | 'tick'>;

function Tick({ line, ticked, tick }: TickProps & { line: ReconLine }) {
  return (
    <input
      type="checkbox"
      className="nv-tick"
      aria-label={`Select ${line.invoice_no} of ${line.party_name}`}
      checked={ticked.has(line.id)}
      onChange={({ currentTarget: { checked } }) => tick([line.id], checked)}
    />
  );
}

function TickAll({ lines, ticked, tick }: TickProps & Pick<LineRowsProps, 'lines'>) {
  // `every` is true for an empty list, so the length is tested first. With only some lines ticked,
  // a click ticks them all; with all ticked, it unticks them. It covers every line handed in, also
  // those not drawn.
  const areAllTicked = lines.length > 0 && lines.every(({ id }) => ticked.has(id));
  return (
    <input
      type="checkbox"
      className="nv-tick"
      aria-label="Select all lines"
      checked={areAllTicked}
      onChange={() =>
        tick(
          lines.map(({ id }) => id),
          !areAllTicked,
        )
      }
    />
  );
}
