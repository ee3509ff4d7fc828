import { useQuery } from '@tanstack/react-query';
import { useId } from 'react';
import {
  type Location,
  type LocationStockFilter,
  type LocationStockRow,
  loadLocationStock,
  readLocations,
} from '@/core/lookups/locations';
import { answerInTime } from '@/core/patience';
import { useFailureLog } from '@/shared/reads';

interface StoreAnswer<Row> {
  rows: readonly Row[];
  error: Error | null;
}

/** What the store tells. Until it is known, or when it could not be read, nothing is there: not even none. */
interface StoreRead<Row> extends StoreAnswer<Row> {
  isLoading: boolean;
  again: () => void;
  /** The same once it is known, for somebody who types faster than the service answers. */
  settled: () => Promise<StoreAnswer<Row>>;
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
  const known = { rows: error ? none : (data ?? none), error };
  return {
    ...known,
    isLoading: isFetching,
    again: () => void refetch(),
    async settled() {
      if (!isFetching) return known;
      try {
        // Joins the reading that is under way.
        const reading = refetch({ cancelRefetch: false, throwOnError: true });
        return { rows: (await answerInTime(reading)).data ?? none, error: null };
      } catch (failure) {
        return { rows: none, error: failure as Error };
      }
    },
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
