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
  type RetaxedMembers,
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
  const firm = getFirmSettings();
  const places = clampDecimals(amountPlaces, firm.amount_decimal);
  const wholePlaces = clampDecimals(qtyPlaces, firm.qty_decimal);
  const ratePlaces = clampDecimals(percentPlaces, firm.percentage_decimal);
  const amount = (value: Scaled) => toText(round(value, places));
  const percent = (value: Scaled) => toText(round(value, ratePlaces));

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

  // CGST and SGST are one and the same half.
  const igst = percentOf(taxable, toScaled(slots.tax_1_per), places);
  const half = percentOf(taxable, toScaled(slots.tax_2_per), places);
  const cess = percentOf(taxable, toScaled(slots.tax_4_per), places);
  const tax = add(add(igst, half), add(half, cess));

  const shownSlots = {
    tax_1_per: percent(toScaled(slots.tax_1_per)),
    tax_2_per: percent(toScaled(slots.tax_2_per)),
    tax_3_per: percent(toScaled(slots.tax_3_per)),
    tax_4_per: percent(toScaled(slots.tax_4_per)),
  };
  const computed: ComputedLine = {
    ...shownSlots,
    qty: toText(round(qty, wholePlaces)),
    price: amount(price),
    amount: amount(gross),
    disc_per: percent(discountRate),
    disc_amount: amount(discount),
    item_taxable_amount: amount(taxable),
    taxable_amount: amount(taxable),
    tax_per: percent(rate),
    gst_per: percent(rate),
    tax_amount: amount(tax),
    item_tax_amount: amount(tax),
    net_amount: amount(add(taxable, tax)),
    box_qty: line.box_qty ?? '',
    total_box: boxesOf(line, qty, wholePlaces),
    con_unit_name: line.con_unit_name || line.unit_name || '',
    taxDetails: {
      ...shownSlots,
      item_tax_1_amount: amount(igst),
      item_tax_2_amount: amount(half),
      item_tax_3_amount: amount(half),
      item_tax_4_amount: amount(cess),
    },
  };
  return { ...line, ...computed } as Overlaid<Line, ComputedLine>;
}

/**
 * The lines of a document whose tax class has changed. Every line starts from the rates of its goods,
 * not from what the last class made of them. `ratesOf` is asked for a line that has no rate left at
 * all, such as one read back from a document without tax.
 */
export function retaxLines<Line extends VoucherLine>(
  lines: readonly Line[],
  taxClass: TaxClass | null | undefined,
  amountPlaces?: number,
  qtyPlaces?: number,
  percentPlaces?: number,
  ratesOf?: (line: Line) => LineRates | null | undefined,
): Overlaid<Line, RetaxedMembers>[] {
  const taxType = taxTypeOfClass(taxClass);
  return lines.map((line) => {
    const kept = wholeRates(line);
    const isKnown = line.gstRate !== undefined || kept.gst > 0;
    const found = isKnown ? kept : ratesOf?.(line);
    const rated = setLineRates(line, found ?? kept, taxType);
    const { tax_per, gst_per, tax_1_per, tax_2_per, tax_3_per, tax_4_per } = rated;
    const slots = { tax_1_per, tax_2_per, tax_3_per, tax_4_per };
    const computed = computeLine(
      { ...rated, qty: line.qty ?? 1 },
      amountPlaces,
      qtyPlaces,
      percentPlaces,
    );
    return {
      ...computed,
      ...slots,
      tax_per,
      gst_per,
      // A rate that nobody could tell yet is asked for again, not taken for an exempt one.
      gstRate: found ? rated.gstRate : undefined,
      cessRate: found ? rated.cessRate : undefined,
      taxDetails: { ...computed.taxDetails, ...slots },
      qty: toNumber(computed.qty),
      price: toNumber(computed.price),
      amount: toNumber(computed.amount),
      disc_per: toNumber(computed.disc_per),
      disc_amount: toNumber(computed.disc_amount),
      taxable_amount: toNumber(computed.taxable_amount),
      tax_amount: toNumber(computed.tax_amount),
      net_amount: toNumber(computed.net_amount),
    } as unknown as Overlaid<Line, RetaxedMembers>;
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
