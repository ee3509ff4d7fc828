import { useQuery } from '@tanstack/react-query';
import { useEffect, useId, useMemo, useRef } from 'react';
import { apiErrorText } from '@/core/failure-text';
import type { RecordId } from '@/core/record-id';
import { notify } from '../feedback';
import { lotsForLine } from './lot-choice';
import {
  type AvailableLot,
  fetchBatchSerialLots,
  type StockLotEntry,
  tracksLots,
} from './lot-records';

export interface LineLotsOptions {
  /** The product of the line; nothing is read before one is chosen. */
  itemId: RecordId;
  stockEff: number;
  /** The line's lots as they stand in the form. */
  entries: readonly StockLotEntry[];
  /**
   * The lots of this line as it was last saved, not as edited since. None for a line that was never
   * saved, or that has another product by now.
   */
  stored?: readonly StockLotEntry[];
  /** The lots of the product that other lines of the same document take. */
  elsewhere?: readonly StockLotEntry[];
}

export interface LineLots {
  availableLots: readonly AvailableLot[];
  isLoadingLots: boolean;
  /** The lots could not be read: whether there are any, nobody knows. */
  areLotsUnknown: boolean;
  onRefreshLots: () => void;
}

const none: readonly AvailableLot[] = [];

/** The lots that an outward line may take from, under the names by which the lot editor knows them. */
export function useLineLots(options: LineLotsOptions): LineLots {
  const { itemId, stockEff, entries, stored, elsewhere } = options;
  const reader = useId();
  const latest = useRef(entries);
  latest.current = entries;
  const { data, error, isFetching, refetch } = useQuery({
    queryKey: ['lots in stock', reader, String(itemId)],
    queryFn: async () => {
      const { lots } = await fetchBatchSerialLots(itemId);
      return { lots, current: latest.current };
    },
    enabled: String(itemId) !== '' && tracksLots(stockEff),
    gcTime: 0,
    staleTime: Number.POSITIVE_INFINITY,
  });

  useEffect(() => {
    if (!error) return;
    console.warn('Failed to fetch available lots:', error);
    notify(apiErrorText(error, 'Failed to load available stock lots.'), { tone: 'danger' });
  }, [error]);

  const availableLots = useMemo(
    () =>
      data && !error
        ? lotsForLine(itemId, data.lots, { stored, current: data.current, elsewhere })
        : none,
    [data, error, itemId, stored, elsewhere],
  );
  return {
    availableLots,
    isLoadingLots: isFetching,
    areLotsUnknown: error !== null,
    onRefreshLots: () => void refetch(),
  };
}
