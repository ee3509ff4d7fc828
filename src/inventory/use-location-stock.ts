import { useQuery } from '@tanstack/react-query';
import { useEffect, useId } from 'react';
import {
  type LocationStockFilter,
  type LocationStockRow,
  loadLocationStock,
} from '@/core/lookups/locations';

export interface LocationStock {
  rows: readonly LocationStockRow[];
  isLoading: boolean;
  /** The stock is unknown then, which is another thing than none. */
  error: Error | null;
  again: () => void;
}

const none: readonly LocationStockRow[] = [];

/**
 * What lies in the store, for a line that takes from it; nothing is read without a filter. Each line reads
 * anew: a remembered figure offers what has gone.
 */
export function useLocationStock(filter: LocationStockFilter | undefined): LocationStock {
  const reader = useId();
  const { data, error, isFetching, refetch } = useQuery({
    queryKey: ['location stock', reader, filter],
    queryFn: () => loadLocationStock(filter ?? {}),
    enabled: filter !== undefined,
    gcTime: 0,
    staleTime: Number.POSITIVE_INFINITY,
  });
  useEffect(() => {
    if (error) console.warn('Failed to read location stock:', error);
  }, [error]);
  return {
    rows: error ? none : (data ?? none),
    isLoading: isFetching,
    error,
    again: () => void refetch(),
  };
}
