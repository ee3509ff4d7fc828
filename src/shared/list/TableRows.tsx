/*
 * Reads a list page by page from the service and shows it in the report table, which gets its
 * search, paging and export from here. The query comes from the state shared with the cards, while
 * page number and page size are kept locally. Rows already read stay on screen while others are
 * fetched or when a refresh fails. The export reads all pages separately, past the cached one.
 */
import { keepPreviousData, skipToken, useQuery } from '@tanstack/react-query';
import { useId, useMemo, useRef, useState } from 'react';
import { textOf } from '@/core/answers';
import { FailedRead, NotRefreshed } from '../FailedRead';
import { ReportDataTable } from '../report/table/ReportDataTable';
import { openRow } from './CardRows';
import type { ListDescription, ListTable } from './list-description';
import { readPage } from './list-query';
import { type ListState, longPage, pageSize } from './list-state';
import type { TransactionListItem } from './row';
import { type RowActions, rowButtons } from './row-menu';
import { openRowSheet } from './row-sheet';
import styles from './TableRows.module.css';
import type { SearchText } from './TransactionList';

interface TableRowsProps<R extends object> extends SearchText {
  list: ListDescription<R>;
  table: ListTable<R>;
  /** Of the cards: tells what is asked for, and when it has changed. */
  state: ListState<R>;
  actions: RowActions<R>;
}

/** The records of a list as a table, with pages of its own. Whatever the user has read anew leads to page 1. */
export function TableRows<R extends object>({
  list,
  table,
  state: { load, query },
  actions,
  search,
  changeSearch,
}: TableRowsProps<R>) {
  // Part of the query key, so that two tables on screen never share a cached page.
  const reader = useId();
  const [perPage, setPerPage] = useState(pageSize);
  const [place, setPlace] = useState({ query, page: 1 });
  // The page counts just for the query it was opened under. On page 4, a new query object makes
  // this 1 in the same render, with no effect to reset it and no request for page 4 of the new
  // result.
  const page = place.query === query ? place.page : 1;
  const openPage = (next: number) => setPlace({ query, page: next });

  const { data, error, isFetching, refetch } = useQuery({
    queryKey: ['table', reader, load, page, perPage],
    // What is on screen can be exported.
    queryFn: query
      ? async () => ({
          ...{ query, page, perPage },
          ...(await readPage(list, query, { page, size: perPage }, { strict: true })),
        })
      : skipToken,
    placeholderData: keepPreviousData,
    staleTime: Number.POSITIVE_INFINITY,
    gcTime: 0,
  });
  const again = () => void refetch();
  // After a failed read of another page, data is undefined. The last answer is kept here so that
  // there is still something to compare and show.
  const last = useRef(data);
  last.current = data ?? last.current;
  const { current: shown } = last;
  const cellsOf = useMemo(() => writtenCells(table), [table]);
  const readAll = async () => {
    if (!query) return [];
    const read = (page: number) => readPage(list, query, { page, size: longPage }, allPages);
    // Page 1 goes first because it tells how many there are. With a last_page of 4 the array has 3
    // entries, which read pages 2, 3 and 4 at once; without a last_page it is empty.
    const first = await read(1);
    const further = Array.from({ length: (first.meta?.last_page ?? 1) - 1 }, (_, at) =>
      read(at + 2),
    );
    // Promise.all keeps the order of the pages, whichever arrives first, and one failed page fails
    // the whole export.
    return [first, ...(await Promise.all(further))].flatMap(({ rows }) => rows);
  };

  const rows = shown?.rows ?? none;
  const leadsOn = rows.length === 0 || rows.some((row) => rowButtons(row, actions).length > 0);

  // Tells whether the rows in hand are the ones asked for. If so, an error is a notice above them;
  // if not, it takes their place, since old rows would pass for the new page.
  const isSamePage = shown?.query === query && shown?.page === page && shown.perPage === perPage;
  if (error && !isSamePage) {
    return (
      <FailedRead error={error} again={again}>
        The records could not be read.
      </FailedRead>
    );
  }
  return (
    <div className={styles.table} aria-busy={isFetching}>
      {error && <NotRefreshed error={error} again={again} />}
      <ReportDataTable<TransactionListItem<R>>
        reportId={table.id}
        reportTitle={table.title}
        columns={table.columns}
        rows={rows}
        cellsOf={cellsOf}
        isRefreshing={isFetching}
        onRefresh={again}
        readAll={readAll}
        {...(leadsOn && {
          onRowClick: (row) => openRow(row, actions),
          onViewActionClick: (row) => openRowSheet(row, actions),
        })}
        serverSide={{
          // The number that belongs to the rows, also while the next ones are on their way.
          page: shown?.page ?? page,
          perPage,
          total: shown?.meta?.total ?? rows.length,
          lastPage: shown?.meta?.last_page ?? 1,
          search,
          onPageChange: openPage,
          onPerPageChange(next) {
            setPerPage(next);
            openPage(1);
          },
          onSearchChange: changeSearch,
        }}
      />
    </div>
  );
}

const none: readonly [] = [];

/** A page that is missing would go unseen in a file. */
const allPages = { strict: true, isInPassing: true };

function writtenCells<R extends object>({ columns, cells }: ListTable<R>) {
  return ({ raw }: TransactionListItem<R>) => {
    const values = raw ? cells(raw) : {};
    // The value itself is passed on, not its text; just what reads as empty becomes a dash. A row
    // without raw gets dashes throughout.
    const cellOf = (key: string) => (textOf(values[key]) === '' ? '-' : values[key]);
    return Object.fromEntries(columns.map(({ key }) => [key, cellOf(key)]));
  };
}
