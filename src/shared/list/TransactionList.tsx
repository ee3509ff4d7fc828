import { type ReactNode, useDeferredValue, useLayoutEffect, useMemo, useState } from 'react';
import type { JsonRecord } from '@/core/json';
import type { RecordId } from '@/core/record-id';
import { WindowTitle } from '../page-header/WindowTitle';
import { useIsWideWindow } from '../wide-window';
import { FullList } from './FullList';
import type { TransactionListItem } from './row';
import type { RowActions } from './row-menu';
import { searchRows } from './row-search';
import { SplitList } from './SplitList';

export interface TransactionListProps<R extends object = JsonRecord> extends RowActions<R> {
  title: string;
  windowTitle?: string;
  /** Names the stored view mode, and the quick action that Add opens when there is no `onAdd`. */
  moduleCode: string;
  items: readonly TransactionListItem<R>[];
  /** The rows are on their way: until they are here, nobody knows that there are none. */
  isLoading?: boolean;
  /** Why they could not be read, which is said in place of "there are none", or over those from before. */
  error?: Error | null;
  onRefresh?: () => Promise<unknown>;
  /** Reads again what is there, behind it. */
  onRenew?: () => Promise<unknown>;
  /** Told whether the page is for a search, which looks through all of them. */
  onLoadMore?: (isSearching: boolean) => Promise<unknown>;
  hasMore?: boolean;
  totalCount?: number;
  onAdd?: () => void;
  /** No hides the add button, for a user without the right. */
  canAdd?: boolean;
  addText?: string;
  /** Tabs, filters and buttons above the rows. */
  topActions?: ReactNode;
  /** Buttons beside the add button. */
  floating?: ReactNode;
  searchPlaceholder?: string;
  /** Takes the search over: the rows are shown as they come. */
  onSearch?: (text: string) => void;
  emptyText?: string;
  enableViewToggle?: boolean;
  /** The rows as a table, which the header then offers in place of the compact view. */
  table?: (search: SearchText) => ReactNode;
  /** The record beside the list; its presence splits a wide window. */
  tabletDetail?: ReactNode;
  /** Null while none is selected: the first row becomes it. A record without an id has none to tell. */
  selectedItemId?: RecordId | null;
  onSelectItem?: (row: TransactionListItem<R>) => void;
  onBack?: () => void;
  hideBack?: boolean;
}

export interface SearchText {
  search: string;
  changeSearch: (text: string) => void;
}

/** What both layouts draw: the rows that pass the search, and the search itself. */
export interface ListLayoutProps<R extends object> extends TransactionListProps<R>, SearchText {
  shown: readonly TransactionListItem<R>[];
  /** The text that they pass. While somebody types, it follows the one in the field. */
  searched: string;
  /** The rows are searched here, so that further pages may hold more. */
  isSearching: boolean;
  /** So many of them were searched that the user decides about the others. */
  isSearchLong: boolean;
}

/** Rows drawn at a time: a search may leave thousands in hand. */
const step = 100;

/** Records that are searched unasked. A mistyped number would have all of a large firm's invoices read. */
const searchedUnasked = 2000;

/** A page with the rows of one list. It shows, searches and dispatches; the caller loads and acts. */
export function TransactionList<R extends object = JsonRecord>(props: TransactionListProps<R>) {
  const { items, isLoading, tabletDetail, selectedItemId, onSelectItem, onSearch } = props;
  const [search, setSearch] = useState('');
  const [drawn, setDrawn] = useState(step);
  const searched = useDeferredValue(search);
  const isSearching = !onSearch && searched.trim() !== '';
  const found = useMemo(
    () => (isSearching ? searchRows(items, searched) : items),
    [isSearching, items, searched],
  );
  const shown = useMemo(() => found.slice(0, drawn), [found, drawn]);
  const isSplit = useIsWideWindow() && tabletDetail !== undefined;

  const first = shown[0];
  const isNothingSelected = selectedItemId === null;
  useLayoutEffect(() => {
    if (isSplit && isNothingSelected && !isLoading && first) onSelectItem?.(first);
  }, [isSplit, isNothingSelected, isLoading, first, onSelectItem]);

  const layout: ListLayoutProps<R> = {
    ...props,
    // While the rows are on their way, there is nothing to select yet.
    tabletDetail: isLoading && isNothingSelected && !first ? null : tabletDetail,
    shown,
    search,
    searched,
    isSearching,
    isSearchLong: isSearching && items.length >= searchedUnasked,
    changeSearch(text) {
      setSearch(text);
      setDrawn(step);
      onSearch?.(text);
    },
    ...(found.length > drawn && {
      hasMore: true,
      isSearchLong: false,
      onLoadMore: async () => setDrawn(drawn + step),
    }),
  };
  return (
    <>
      <WindowTitle screen={props.windowTitle ?? props.title} />
      {isSplit ? <SplitList {...layout} /> : <FullList {...layout} />}
    </>
  );
}
