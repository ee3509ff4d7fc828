import { clampDecimals, toNumber, toScaled } from './decimal';
import {
  add,
  atLeastZero,
  divide,
  hundred,
  isPositive,
  multiply,
  one,
  percentOf,
  round,
  type Scaled,
  smaller,
  subtract,
  toText,
  zero,
} from './scaled';
import { getFirmSettings } from './settings';
import { readTaxType, type TaxClass, taxTypeOfClass } from './tax-class';
import { type LineRates, slotRates, wholeRates } from './tax-rates';
import {
  type ComputedLine,
  type Overlaid,
  overlay,
  type RetaxedLine,
  type RetaxedNumbers,
  setLineRates,
  type VoucherLine,
} from './voucher-line';

// Forms find everything about tax under this one name.
export * from './document-totals';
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

  const qty = atLeastZero(toScaled(line.qty));
  const price = atLeastZero(toScaled(line.price));
  const gross = round(multiply(qty, price), places);
  const discountRate = smaller(atLeastZero(toScaled(line.disc_per)), hundred);
  const discount = isPositive(discountRate)
    ? percentOf(gross, discountRate, places)
    : smaller(atLeastZero(toScaled(line.disc_amount)), gross);
  const charged = round(subtract(gross, discount), places);

  const taxType = readTaxType(line.taxType) ?? 1;
  const rates = ratesToCharge(line);
  const slots = slotRates(rates, taxType);
  const rate = taxType === 3 ? zero : toScaled(rates.gst);
  const taxable = line.tax_type === 'inclusive' ? withoutTax(charged, rate, places) : charged;

  const igst = chargeAt(taxable, slots.tax_1_per, places, ratePlaces);
  // CGST and SGST are one and the same half.
  const half = chargeAt(taxable, slots.tax_2_per, places, ratePlaces);
  const cess = chargeAt(taxable, slots.tax_4_per, places, ratePlaces);
  const tax = add(add(igst.amount, half.amount), add(half.amount, cess.amount));

  const rateText = toText(round(rate, ratePlaces));
  const taxableText = toText(taxable);
  const taxText = toText(tax);
  const computed: ComputedLine = {
    qty: toText(round(qty, countPlaces)),
    price: toText(round(price, places)),
    amount: toText(gross),
    disc_per: toText(round(discountRate, ratePlaces)),
    disc_amount: toText(round(discount, places)),
    item_taxable_amount: taxableText,
    taxable_amount: taxableText,
    tax_per: rateText,
    gst_per: rateText,
    tax_1_per: igst.shownRate,
    tax_2_per: half.shownRate,
    tax_3_per: half.shownRate,
    tax_4_per: cess.shownRate,
    tax_amount: taxText,
    item_tax_amount: taxText,
    net_amount: toText(add(taxable, tax)),
    box_qty: line.box_qty ?? '',
    total_box: boxesOf(line, qty, countPlaces),
    con_unit_name: line.con_unit_name || line.unit_name || '',
    taxDetails: {
      tax_1_per: igst.shownRate,
      tax_2_per: half.shownRate,
      tax_3_per: half.shownRate,
      tax_4_per: cess.shownRate,
      item_tax_1_amount: igst.text,
      item_tax_2_amount: half.text,
      item_tax_3_amount: half.text,
      item_tax_4_amount: cess.text,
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
    const kept = wholeRates(line);
    const isKnown = line.gstRate !== undefined || kept.gst > 0;
    const found = isKnown ? kept : ratesOf?.(line);
    const rated = setLineRates(line, found ?? kept, taxType);
    rated.qty ??= 1;
    const computed = computeLine(rated, amountPlaces, qtyPlaces, percentPlaces);
    const slots = slotRates(found ?? kept, taxType);
    const numbers: RetaxedNumbers = {
      qty: toNumber(computed.qty),
      price: toNumber(computed.price),
      amount: toNumber(computed.amount),
      disc_per: toNumber(computed.disc_per),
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

/** One slot of a line: its tax, and its rate as it is shown. */
function chargeAt(taxable: Scaled, rate: number, places: number, ratePlaces: number) {
  const exactRate = toScaled(rate);
  const amount = percentOf(taxable, exactRate, places);
  return { amount, text: toText(amount), shownRate: toText(round(exactRate, ratePlaces)) };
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
