import { type ReactNode, useEffect, useMemo, useState } from 'react';
import type { JsonRecord } from '@/core/json';
import type { RecordId } from '@/core/record-id';
import { useIsWideWindow } from '../wide-window';
import { FullList } from './FullList';
import type { TransactionListItem } from './row';
import type { RowActions } from './row-menu';
import { searchRows } from './row-search';
import { SplitList } from './SplitList';

export interface TransactionListProps<R extends object = JsonRecord> extends RowActions<R> {
  title: string;
  /** Names the stored view mode, and the quick action that Add opens when there is no `onAdd`. */
  moduleCode: string;
  items: readonly TransactionListItem<R>[];
  /** The rows are on their way: until they are here, nobody knows that there are none. */
  isLoading?: boolean;
  /** They could not be read, which is said in place of "there are none". */
  hasFailed?: boolean;
  onRefresh?: () => Promise<unknown>;
  onLoadMore?: () => Promise<unknown>;
  hasMore?: boolean;
  totalCount?: number;
  onAdd?: () => void;
  /** No hides the add button, for a user without the right. */
  canAdd?: boolean;
  /** Tabs, filters and buttons above the rows. */
  topActions?: ReactNode;
  searchPlaceholder?: string;
  enableViewToggle?: boolean;
  /** The record beside the list; its presence splits a wide window. */
  tabletDetail?: ReactNode;
  selectedItemId?: RecordId | null;
  onSelectItem?: (row: TransactionListItem<R>) => void;
  onBack?: () => void;
  hideBack?: boolean;
}

/** What both layouts draw: the rows that pass the search, and the search itself. */
export interface ListLayoutProps<R extends object> extends TransactionListProps<R> {
  shown: readonly TransactionListItem<R>[];
  search: string;
  changeSearch: (text: string) => void;
}

/** A page with the rows of one list. It shows, searches and dispatches; the caller loads and acts. */
export function TransactionList<R extends object = JsonRecord>(props: TransactionListProps<R>) {
  const { items, tabletDetail, selectedItemId, onSelectItem } = props;
  const [search, changeSearch] = useState('');
  const shown = useMemo(() => searchRows(items, search), [items, search]);
  const isSplit = useIsWideWindow() && tabletDetail !== undefined;

  const first = shown[0];
  const isNothingSelected = selectedItemId === undefined || selectedItemId === null;
  useEffect(() => {
    if (isSplit && isNothingSelected && first) onSelectItem?.(first);
  }, [isSplit, isNothingSelected, first, onSelectItem]);

  const layout = { ...props, shown, search, changeSearch };
  return isSplit ? <SplitList {...layout} /> : <FullList {...layout} />;
}
