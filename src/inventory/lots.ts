import { textOf } from '@/core/answers';
import { generalBatch } from '@/core/lookups/locations';
import { stockEffect } from '@/core/stock-effect';
import { isSameText } from '@/core/typed-text';
import type { LotName } from '@/shared/lots/lot-choice';
import { tracksLots } from '@/shared/lots/lot-records';

/** Names a lot at its place, which counts here: a lot that lies in two places is moved out of one of them. */
export function lotKey({ unique_id, location_id, batch_no }: LotName): string {
  return JSON.stringify([unique_id, location_id, batch_no].map(textOf));
}

/**
 * The number under which goods are moved: what was typed, else the general batch. For goods that are kept
 * in lots somebody has to name one, or they would lie in the store twice.
 */
export function numberOf(typed: string, effect: number): string {
  return typed.trim() || (tracksLots(effect) ? '' : generalBatch);
}

export function numberMissing(effect: number): string {
  return `${effect === stockEffect.serial ? 'Serial' : 'Batch'} No. is required.`;
}

/** The first lot under a number that was typed, in either letter case. */
export function lotNumbered<Lot extends { batch_no: string }>(
  batchNo: string,
  lots: readonly Lot[],
): Lot | undefined {
  return lots.find(({ batch_no }) => isSameText(batch_no, batchNo));
}
