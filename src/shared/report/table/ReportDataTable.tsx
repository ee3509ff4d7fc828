import { IonIcon } from '@ionic/react';
import { downloadOutline, refreshOutline } from 'ionicons/icons';
import { useMemo, useState } from 'react';
import { useFirmSettings } from '@/core/settings';
import type { CsvTable } from '../csv';
import { exportCsv } from '../export-csv';
import { columnHeading } from './column-headings';
import { gridLayout } from './grid-layout';
import { type ServerPaging, useGridPages } from './grid-pages';
import {
  foundColumns,
  type GridLine,
  gridRows,
  inOrder,
  lineCells,
  type ReportColumn,
} from './grid-rows';
import { useLongestTexts } from './longest-texts';
import { useOpenedLine } from './opened-line';
import styles from './ReportDataTable.module.css';
import { ReportGrid } from './ReportGrid';

export interface ReportDataTableProps<Row extends object> {
  /** Another report starts on its first page, in its natural order. */
  reportId: string;
  /** Names the exported file. */
  reportTitle: string;
  /** A band above the grid. */
  bannerTitle?: string;
  /** Each is made into texts once: keep the records, `cellsOf` and `linesOf` between drawings. */
  rows: readonly Row[];
  /** The cells of a row by the keys of the columns; the row itself when left out. */
  cellsOf?: ((row: Row) => object) | undefined;
  /** In its place where rows take several lines: the cells of each. The lines of a row stay together. */
  linesOf?: ((row: Row) => readonly object[]) | undefined;
  /** Found from the rows when left out. */
  columns?: readonly ReportColumn[];
  /** Names to show for the ids of categories, products and parties. */
  namesMap?: Readonly<Record<string, string>>;
  /** They come as they are to be read; others are written by the names of their fields. */
  hasReadyCells?: boolean;
  onRefresh: () => void;
  isRefreshing?: boolean;
  summaryBadges?: readonly string[];
  /** Given the caller's record, its position in `rows`, and the column in which it was pressed. */
  onRowClick?: (row: Row, position: number, column?: string) => void;
  /** Rows that lead nowhere are drawn so; all lead somewhere when left out. */
  leadsOn?: (row: Row) => boolean;
  onViewActionClick?: (row: Row, position: number) => void;
  viewActionLabel?: string;
  /** One page at a time from the service. */
  serverSide?: ServerPaging;
  /** Reads the rows of all pages for the file, where the service pages them. */
  readAll?: (() => Promise<readonly Row[]>) | undefined;
  /** Of a row that no search may number anew; the rows on screen are counted when left out. */
  numberOf?: ((row: Row) => number) | undefined;
}

/** The table of every report, with its search, its pages and its export. It fills its parent. */
export function ReportDataTable<Row extends object>({
  reportId,
  reportTitle,
  bannerTitle,
  rows,
  cellsOf,
  linesOf,
  columns: ownColumns,
  namesMap,
  hasReadyCells,
  onRefresh,
  isRefreshing = false,
  summaryBadges = [],
  onRowClick,
  leadsOn,
  onViewActionClick,
  viewActionLabel,
  serverSide,
  readAll,
  numberOf,
}: ReportDataTableProps<Row>) {
  const settings = useFirmSettings();
  const linesOfRow = useMemo(
    () => linesOf ?? ((row: Row) => [cellsOf?.(row) ?? row]),
    [cellsOf, linesOf],
  );
  const columns = useMemo(
    () => ownColumns ?? foundColumns(rows.flatMap(linesOfRow)),
    [ownColumns, rows, linesOfRow],
  );
  // As one text, which stays the same while the totals change.
  const keys = columns.map(({ key }) => key).join('\n');
  const textsOf = useMemo(
    () => lineCells(keys.split('\n'), { settings, namesMap, hasReadyCells }, linesOfRow),
    [keys, settings, namesMap, hasReadyCells, linesOfRow],
  );
  const rowsBefore = serverSide ? (serverSide.page - 1) * serverSide.perPage : 0;
  const takeSeveralLines = linesOf !== undefined;
  const all = useMemo(
    () => gridRows(rows, textsOf, { rowsBefore, numberOf, takeSeveralLines }),
    [rows, textsOf, rowsBefore, numberOf, takeSeveralLines],
  );
  const lines = useMemo(() => all.flat(), [all]);
  const open = onRowClick ?? onViewActionClick;
  const hasAction = open !== undefined;
  const grid = JSON.stringify([reportId, keys, hasAction, serverSide !== undefined]);
  const longest = useLongestTexts(lines, grid);
  const layout = useMemo(
    () => gridLayout(columns, longest, hasAction),
    [columns, longest, hasAction],
  );
  const opened = useOpenedLine(lines);
  const { paging, arranged, shown, order, sortBy } = useGridPages(all, grid, serverSide, opened.at);

  const leadTo =
    (lead: NonNullable<typeof onRowClick>) =>
    (line: GridLine<Row>, column?: string): void => {
      opened.keep(line);
      lead(line.record, line.position, column);
    };
  const action = open && {
    title: onViewActionClick ? 'Action' : 'View',
    label: viewActionLabel ?? (onViewActionClick ? '•••' : 'Open ›'),
    run: leadTo(onViewActionClick ?? open),
  };
  const openRow = onRowClick && leadTo(onRowClick);

  const isNarrowed = paging.search.trim() !== '' && paging.total < lines.length;
  // Totals of all rows would pass for those of the ones that were found.
  const hasFooter = !isNarrowed && columns.some(({ footer }) => footer !== undefined);

  const tableFile = async (): Promise<CsvTable> => {
    const whole = readAll && gridRows(await readAll(), textsOf, { takeSeveralLines });
    const exported = whole ? inOrder(whole, order) : arranged;
    const texts = exported.map(({ number, cells }) => [number, ...cells]);
    const footer = ['', ...columns.map((column) => column.footer ?? '')];
    return {
      title: reportTitle,
      headers: ['#', ...columns.map(({ key, title }) => title || columnHeading(key))],
      rows: hasFooter ? [...texts, footer] : texts,
    };
  };
  const [isExporting, setExporting] = useState(false);
  const exportRows = async () => {
    setExporting(true);
    await exportCsv(tableFile());
    setExporting(false);
  };

  return (
    <section className={styles.table} aria-label={reportTitle}>
      <div className={styles.toolbar}>
        <select
          className="nv-input"
          aria-label="Rows per page"
          value={paging.perPage}
          onChange={(event) => paging.onPerPageChange(Number(event.currentTarget.value))}
        >
          {pageLengths.map((length) => (
            <option key={length} value={length}>{`Show ${length} rows`}</option>
          ))}
          {!serverSide && <option value={everything}>Show All</option>}
        </select>
        <button type="button" className="nv-button" disabled={isExporting} onClick={exportRows}>
          <IonIcon icon={downloadOutline} aria-hidden="true" />
          Excel
        </button>
        <button type="button" className="nv-button" disabled={isRefreshing} onClick={onRefresh}>
          <IonIcon icon={refreshOutline} aria-hidden="true" />
          Refresh
        </button>
        {summaryBadges.map((badge) => (
          <span key={badge} className={styles.chip}>
            {badge}
          </span>
        ))}
        <input
          type="search"
          className={`nv-input ${styles.search}`}
          placeholder="Search...."
          aria-label="Search report rows"
          autoComplete="off"
          value={paging.search}
          onChange={(event) => paging.onSearchChange(event.currentTarget.value)}
        />
      </div>
      {bannerTitle && <h2 className={styles.banner}>{bannerTitle}</h2>}
      <ReportGrid
        // Another page begins at its top.
        key={`${grid} ${paging.page}`}
        columns={columns}
        lines={shown}
        layout={layout}
        order={order}
        sortBy={sortBy}
        openRow={openRow}
        leadsOn={leadsOn && ((line: GridLine<Row>) => leadsOn(line.record))}
        action={action}
        startAt={lines[opened.at]}
        emptyText={lines.length === 0 ? 'No data available in table' : 'No matching records found'}
        hasFooter={hasFooter}
      />
      <GridPager paging={paging} shown={shown.length} all={isNarrowed ? lines.length : undefined} />
    </section>
  );
}

const pageLengths = [10, 25, 50, 100];
const everything = Number.POSITIVE_INFINITY;

interface GridPagerProps {
  paging: ServerPaging;
  shown: number;
  /** Rows without the search that leaves out some of them. */
  all: number | undefined;
}

function GridPager({ paging, shown, all }: GridPagerProps) {
  const { page, perPage, total, onPageChange } = paging;
  const lastPage = Math.max(1, paging.lastPage);
  const before = page > 1 ? (page - 1) * perPage : 0;
  const from = total === 0 ? 0 : before + 1;
  const to = Math.min(total, before + shown);
  return (
    <div className={styles.pager}>
      <span role="status">
        {`Showing ${from} to ${to} of ${total} entries`}
        {all !== undefined && ` (filtered from ${all} total entries)`}
      </span>
      <button
        type="button"
        className="nv-button"
        disabled={page <= 1}
        onClick={() => onPageChange(page - 1)}
      >
        Previous
      </button>
      <span>{`${page} / ${lastPage}`}</span>
      <button
        type="button"
        className="nv-button"
        disabled={page >= lastPage}
        onClick={() => onPageChange(page + 1)}
      >
        Next
      </button>
    </div>
  );
}
