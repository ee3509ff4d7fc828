import { useMemo, useState } from 'react';
import { type GridLine, type GridOrder, type GridRow, inOrder, searchGridRows } from './grid-rows';

/** Where a grid stands in its rows, and how it gets elsewhere; rows in hand are paged the same way. */
export interface ServerPaging {
  /** From 1. */
  page: number;
  perPage: number;
  /** Rows on all pages. */
  total: number;
  lastPage: number;
  search: string;
  onPageChange: (page: number) => void;
  onPerPageChange: (perPage: number) => void;
  onSearchChange: (search: string) => void;
}

export interface GridPages<Row> {
  paging: ServerPaging;
  /** As searched and sorted, all pages; of a list that the service pages, the loaded one. */
  arranged: GridLine<Row>[];
  /** The lines on screen. */
  shown: GridLine<Row>[];
  order: GridOrder | undefined;
  sortBy: (column: number | undefined) => void;
}

interface Place {
  grid: string;
  page: number;
  order?: GridOrder;
}

/**
 * Searches, sorts and pages the rows, or only sorts them where the service does the rest. Page and
 * order belong to one grid: another one starts on its first page, in its natural order.
 */
export function useGridPages<Row>(
  rows: GridRow<Row>[],
  grid: string,
  serverSide: ServerPaging | undefined,
  /** Of the line to begin with, if there is one. */
  startAt = -1,
): GridPages<Row> {
  const [search, setSearch] = useState('');
  const [perPage, setPerPage] = useState(25);
  const [last, setPlace] = useState<Place>({
    grid,
    page: Math.floor(Math.max(0, startAt) / perPage) + 1,
  });
  const place: Place = last.grid === grid ? last : { grid, page: 1 };
  const { order } = place;

  const ownSearch = serverSide ? '' : search;
  const found = useMemo(() => searchGridRows(rows, ownSearch), [rows, ownSearch]);
  const arranged = useMemo(() => inOrder(found, order), [found, order]);

  const openPage = (page: number) => setPlace({ ...place, page });
  const lastPage = Math.max(1, Math.ceil(arranged.length / perPage));
  const paging: ServerPaging = serverSide ?? {
    // New rows may be fewer than those before.
    page: Math.min(place.page, lastPage),
    perPage,
    total: arranged.length,
    lastPage,
    search,
    onPageChange: openPage,
    onPerPageChange(next) {
      setPerPage(next);
      openPage(1);
    },
    onSearchChange(next) {
      setSearch(next);
      openPage(1);
    },
  };
  const start = serverSide || paging.page === 1 ? 0 : (paging.page - 1) * perPage;
  return {
    paging,
    arranged,
    shown: serverSide ? arranged : arranged.slice(start, start + perPage),
    order,
    sortBy(column) {
      const isAgain = order !== undefined && order.column === column;
      setPlace({ ...place, order: { column, isDescending: isAgain && !order.isDescending } });
    },
  };
}
