import { useMemo, useRef, useState } from 'react';
import type { QueryParams } from '@/core/api-types';
import type { Party } from '@/core/party';
import type { SearchableSelectOption } from '@/shared/picker/options';
import type { SearchableSelectProps } from '@/shared/picker/SearchableSelect';
import { useFailureLog, useRows } from '@/shared/reads';

export interface PartyOption extends SearchableSelectOption {
  party: Party;
}

type SearchedPicker = Required<
  Pick<
    SearchableSelectProps<PartyOption>,
    | 'options'
    | 'read'
    | 'onSearchChange'
    | 'isSearching'
    | 'onLoadMore'
    | 'hasMore'
    | 'isLoadingMore'
    | 'totalCount'
  >
>;

/**
 * Parties for a `SearchableSelect`, searched by the service and read page by page, since a firm may have
 * thousands. `filter` says which ones there are to choose from.
 */
export function usePartySearch(
  optionOf: (party: Party) => SearchableSelectOption,
  filter: QueryParams = {},
): SearchedPicker {
  const [search, setSearch] = useState('');
  // Strict: a party that is missing from an old copy would be created a second time.
  const found = useRows<Party>(
    'parties',
    { ...filter, search: search.trim() || undefined },
    { strict: true },
  );
  useFailureLog('Failed to search parties:', found.error);

  // Those found before stay in sight until the next ones are there.
  const shown = useRef(found);
  if (!found.isLoading) shown.current = found;
  const { rows, total } = shown.current;
  const options = useMemo(
    () => rows.map((party) => ({ ...optionOf(party), party })),
    [rows, optionOf],
  );
  return {
    options,
    read: { isLoading: found.isLoading, error: found.error, again: () => void found.again() },
    onSearchChange: setSearch,
    isSearching: found.isLoading,
    onLoadMore: found.loadMore,
    hasMore: found.hasMore,
    isLoadingMore: found.isLoadingMore,
    totalCount: total,
  };
}
