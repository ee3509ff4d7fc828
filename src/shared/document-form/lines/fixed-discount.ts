import { divideDecimal, multiplyDecimal } from '@/core/decimal';
import type { DocumentLine } from '../document-values';

/** What a part of the goods has of an amount that was agreed on for the whole line. */
export function partOf(whole: number, qty: number, wholeQty: number, places: number): number {
  return wholeQty <= qty ? whole : divideDecimal(multiplyDecimal(whole, qty), wholeQty, places);
}

/** The discount that was agreed on, and for how much, whatever part of that the line has by now. */
export function agreedDiscount({ discounted, qty, disc_amount }: DocumentLine) {
  return discounted ?? { qty, disc_amount };
}
