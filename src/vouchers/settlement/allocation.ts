import { type DecimalInput, roundToNumber, subtractDecimal, sumDecimals } from '@/core/decimal';

/** Something that a part of an amount can be set against: an open bill, the tax of an invoice. */
export interface Candidate {
  id: string;
  /** The most that it takes. */
  open: number;
}

/**
 * What is chosen for each candidate, by its id. It tells nothing of their order: an object sorts ids that
 * are numbers.
 */
export type Allocation = Readonly<Record<string, DecimalInput>>;

/** Fills the candidates in the order in which they stand, until the amount is used up. */
export function allocateInOrder(
  amount: number,
  candidates: readonly Candidate[],
  places: number,
): Record<string, number> {
  let left = roundToNumber(amount, places);
  const chosen: Record<string, number> = {};
  for (const { id, open } of candidates) {
    const share = Math.min(roundToNumber(open, places), left);
    if (share <= 0) continue;
    chosen[id] = share;
    left = subtractDecimal(left, share);
  }
  return chosen;
}

export function allocatedTotal(allocation: Allocation, places: number): number {
  return sumDecimals(Object.values(allocation), places);
}

/** What the other candidates leave of the amount for this one. */
export function roomFor(
  id: string,
  amount: number,
  { [id]: _, ...others }: Allocation,
  places: number,
): number {
  return Math.max(0, subtractDecimal(amount, allocatedTotal(others, places), places));
}
