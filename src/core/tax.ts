import { clampDecimals, toNumber, toScaled } from './decimal';
import { priced, sumOfTaxes, taxesOn } from './line-amounts';
import {
  add,
  atLeastZero,
  divide,
  hundred,
  isPositive,
  one,
  round,
  type Scaled,
  smaller,
  toText,
  zero,
} from './scaled';
import { getFirmSettings } from './settings';
import { readTaxType, type TaxClass, taxTypeOfClass } from './tax-class';
import { type LineRates, slotRates, wholeRates } from './tax-rates';
import {
  type ComputedLine,
  knownRates,
  type Overlaid,
  overlay,
  type RetaxedLine,
  type RetaxedNumbers,
  setLineRates,
  type VoucherLine,
} from './voucher-line';

// Forms find everything about tax under this one name.
export * from './document-totals';
export { amountsBeforeTax, taxOn } from './line-amounts';
export * from './tax-class';
export * from './tax-rates';
export * from './voucher-line';

/**
 * Works a line out from its quantity, price, discount and rates. The rates are shown rounded to the
 * firm's percentage places; the amounts come from the exact ones.
 */
export function computeLine<Line extends VoucherLine>(
  line: Line,
  amountPlaces?: number,
  qtyPlaces?: number,
  percentPlaces?: number,
): Overlaid<Line, ComputedLine> {
  const places = clampDecimals(amountPlaces ?? getFirmSettings().amount_decimal);
  const countPlaces = clampDecimals(qtyPlaces ?? getFirmSettings().qty_decimal);
  const ratePlaces = clampDecimals(percentPlaces ?? getFirmSettings().percentage_decimal);

  const { gross, discount, charged } = priced(line, places);
  const taxType = readTaxType(line.taxType) ?? 1;
  const rates = ratesToCharge(line);
  const slots = slotRates(rates, taxType);
  const rate = taxType === 3 ? zero : toScaled(rates.gst);
  const taxable = line.tax_type === 'inclusive' ? withoutTax(charged, rate, places) : charged;
  const taxes = taxesOn(taxable, slots, places);
  const tax = sumOfTaxes(taxes);

  const shown = (each: Scaled) => toText(round(each, ratePlaces));
  const igstRate = shown(toScaled(slots.tax_1_per));
  // CGST and SGST are one and the same half.
  const halfRate = shown(toScaled(slots.tax_2_per));
  const cessRate = shown(toScaled(slots.tax_4_per));
  const qty = atLeastZero(toScaled(line.qty));
  const rateText = shown(rate);
  const taxableText = toText(taxable);
  const taxText = toText(tax);
  const computed: ComputedLine = {
    qty: toText(round(qty, countPlaces)),
    price: toText(round(atLeastZero(toScaled(line.price)), places)),
    amount: toText(gross),
    disc_per: shown(smaller(atLeastZero(toScaled(line.disc_per)), hundred)),
    disc_amount: toText(round(discount, places)),
    item_taxable_amount: taxableText,
    taxable_amount: taxableText,
    tax_per: rateText,
    gst_per: rateText,
    tax_1_per: igstRate,
    tax_2_per: halfRate,
    tax_3_per: halfRate,
    tax_4_per: cessRate,
    tax_amount: taxText,
    item_tax_amount: taxText,
    net_amount: toText(add(taxable, tax)),
    box_qty: line.box_qty ?? '',
    total_box: boxesOf(line, qty, countPlaces),
    con_unit_name: line.con_unit_name || line.unit_name || '',
    taxDetails: {
      tax_1_per: igstRate,
      tax_2_per: halfRate,
      tax_3_per: halfRate,
      tax_4_per: cessRate,
      item_tax_1_amount: toText(taxes.igst),
      item_tax_2_amount: toText(taxes.cgst),
      item_tax_3_amount: toText(taxes.sgst),
      item_tax_4_amount: toText(taxes.cess),
    },
  };
  return overlay(line, computed);
}

/**
 * The lines of a document whose tax class has changed. Every line starts from the rates of its goods,
 * not from what the last class made of them. `ratesOf` is asked for a line that has no rate left at
 * all, such as one read back from a document without tax.
 */
export function retaxLines<Line extends VoucherLine>(
  lines: readonly Line[] | null | undefined,
  taxClass: TaxClass | null | undefined,
  amountPlaces?: number,
  qtyPlaces?: number,
  percentPlaces?: number,
  ratesOf?: (line: Line) => LineRates | null | undefined,
): RetaxedLine<Line>[] {
  const taxType = taxTypeOfClass(taxClass);
  return (lines ?? []).map((line) => {
    const found = knownRates(line) ?? ratesOf?.(line);
    const rates = found ?? wholeRates(line);
    const rated = setLineRates(line, rates, taxType);
    rated.qty ??= 1;
    const computed = computeLine(rated, amountPlaces, qtyPlaces, percentPlaces);
    const slots = slotRates(rates, taxType);
    const numbers: RetaxedNumbers = {
      // Agreed on, perhaps with more decimals than the firm writes.
      qty: toNumber(rated.qty),
      price: toNumber(rated.price),
      disc_per: toNumber(rated.disc_per),
      amount: toNumber(computed.amount),
      disc_amount: toNumber(computed.disc_amount),
      taxable_amount: toNumber(computed.taxable_amount),
      tax_amount: toNumber(computed.tax_amount),
      net_amount: toNumber(computed.net_amount),
      tax_per: rated.tax_per,
      gst_per: rated.gst_per,
      tax_1_per: slots.tax_1_per,
      tax_2_per: slots.tax_2_per,
      tax_3_per: slots.tax_3_per,
      tax_4_per: slots.tax_4_per,
      taxDetails: overlay(computed.taxDetails, slots),
      // A rate that nobody could tell yet is asked for again, not taken for an exempt one.
      gstRate: found ? rated.gstRate : undefined,
      cessRate: found ? rated.cessRate : undefined,
    };
    return Object.assign(computed, numbers) as unknown as RetaxedLine<Line>;
  });
}

/** The line's own rates; a line that has none yet is charged by `tax_per` before anything else. */
function ratesToCharge(line: VoucherLine): LineRates {
  const rates = wholeRates(line);
  const typed = line.gstRate === undefined ? toNumber(line.tax_per) : 0;
  return typed > 0 ? { ...rates, gst: typed } : rates;
}

function withoutTax(charged: Scaled, rate: Scaled, places: number): Scaled {
  return divide(charged, add(one, divide(rate, hundred, 8)), places);
}

function boxesOf(line: VoucherLine, qty: Scaled, places: number): string | number {
  if (isPositive(toScaled(line.total_box))) return line.total_box ?? '';
  const perBox = toScaled(line.box_qty);
  return isPositive(perBox) ? toText(divide(qty, perBox, places)) : '';
}
