import { textOf } from '@/core/answers';
import { generalBatch } from '@/core/lookups/locations';
import type { StockLotEntry } from '@/shared/lots/lot-records';

export type LotName = Pick<StockLotEntry, 'unique_id' | 'location_id' | 'batch_no'>;

/** What makes a lot this one: the service's id alone may stand for several places and numbers. */
export function lotKey({ unique_id, location_id, batch_no }: LotName): string {
  return JSON.stringify([unique_id, location_id, batch_no].map(textOf));
}

/** The first lot under a number that was typed: in either letter case, and none for the general batch. */
export function lotNumbered<Lot extends { batch_no: string }>(
  batchNo: string,
  lots: readonly Lot[],
): Lot | undefined {
  const plain = (number: string) => (number.trim() || generalBatch).toLowerCase();
  return lots.find(({ batch_no }) => plain(batch_no) === plain(batchNo));
}
