import { useQuery } from '@tanstack/react-query';
import { useId } from 'react';
import {
  type Location,
  type LocationStockFilter,
  type LocationStockRow,
  loadLocationStock,
  readLocations,
} from '@/core/lookups/locations';
import { useFailureLog } from '@/shared/reads';

/** What the store tells. Until it is known, or when it could not be read, nothing is there: not even none. */
interface StoreRead<Row> {
  rows: readonly Row[];
  isLoading: boolean;
  error: Error | null;
  again: () => void;
}

export type LocationStock = StoreRead<LocationStockRow>;

const none: readonly never[] = [];

/**
 * Each sheet and each line reads anew: a remembered figure offers what has gone. Nor is it read again
 * behind the user's back, who may have chosen from it.
 */
function useStoreRead<Row>(
  what: string,
  filter: object | undefined,
  load: () => Promise<readonly Row[]>,
): StoreRead<Row> {
  const reader = useId();
  const { data, error, isFetching, refetch } = useQuery({
    queryKey: [what, reader, filter],
    queryFn: load,
    enabled: filter !== undefined,
    gcTime: 0,
    staleTime: Number.POSITIVE_INFINITY,
  });
  return {
    rows: error ? none : (data ?? none),
    isLoading: isFetching,
    error,
    again: () => void refetch(),
  };
}

/** What lies in the store, for a line that takes from it; nothing is read without a filter. */
export function useLocationStock(filter: LocationStockFilter | undefined): LocationStock {
  const stock = useStoreRead('location stock', filter, () => loadLocationStock(filter ?? {}));
  useFailureLog('Failed to read location stock:', stock.error);
  return stock;
}

const all = {};

/** The places of the store, for a sheet in which they are chosen. */
export function useLocations(): StoreRead<Location> {
  return useStoreRead('store locations', all, () => readLocations({ strict: true }));
}
