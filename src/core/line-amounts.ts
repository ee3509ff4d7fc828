import { type DecimalInput, toNumber, toScaled } from './decimal';
import {
  add,
  atLeastZero,
  hundred,
  isPositive,
  multiply,
  percentOf,
  round,
  type Scaled,
  smaller,
  subtract,
  toText,
} from './scaled';
import type { SlotRates } from './tax-rates';

/**
 * What a line costs and which taxes it bears. Every line goes by these two, typed, stored or taken from
 * another document, so that its figures are the same wherever they are worked out.
 */

/** What was agreed on. */
export interface LineFigures {
  qty?: DecimalInput;
  price?: DecimalInput;
  /** Wins over the amount when above 0. */
  disc_per?: DecimalInput;
  disc_amount?: DecimalInput;
}

/** The line before its taxes. A discount never exceeds what it is taken from. */
export function priced(line: LineFigures, places: number) {
  const qty = atLeastZero(toScaled(line.qty));
  const price = atLeastZero(toScaled(line.price));
  const gross = round(multiply(qty, price), places);
  const rate = smaller(atLeastZero(toScaled(line.disc_per)), hundred);
  const discount = isPositive(rate)
    ? percentOf(gross, rate, places)
    : smaller(atLeastZero(toScaled(line.disc_amount)), gross);
  return { gross, discount, charged: round(subtract(gross, discount), places) };
}

/** The taxes of an amount, each rounded for itself: that is how they are shown and filed. */
export function taxesOn(
  taxable: Scaled,
  rates: Partial<SlotRates<DecimalInput>>,
  places: number,
): { igst: Scaled; cgst: Scaled; sgst: Scaled; cess: Scaled } {
  const taxAt = (rate: DecimalInput) => percentOf(taxable, atLeastZero(toScaled(rate)), places);
  return {
    igst: taxAt(rates.tax_1_per),
    cgst: taxAt(rates.tax_2_per),
    sgst: taxAt(rates.tax_3_per),
    cess: taxAt(rates.tax_4_per),
  };
}

export function sumOfTaxes({ igst, cgst, sgst, cess }: ReturnType<typeof taxesOn>): Scaled {
  return add(add(igst, cgst), add(sgst, cess));
}

/** `priced` in numbers, under the names that a document's lines use. */
export function amountsBeforeTax(line: LineFigures, places: number) {
  const { gross, discount, charged } = priced(line, places);
  return {
    amount: toNumber(toText(gross)),
    disc_amount: toNumber(toText(round(discount, places))),
    taxable_amount: toNumber(toText(charged)),
  };
}

/** The whole tax of a line as a number. */
export function taxOn(taxable: number, rates: SlotRates, places: number): number {
  return toNumber(toText(sumOfTaxes(taxesOn(toScaled(taxable), rates, places))));
}
