import { textOf } from '@/core/answers';
import { normalizeDecimal, roundDecimal, toNumber } from '@/core/decimal';
import { finestPlaces } from '@/core/decimal-places';
import { findHsn, type HsnRow } from '@/core/hsn';
import { blankIfZero, blankIfZeroId } from '@/core/lookups/form-values';
import { type Item, itemName } from '@/core/product';
import { getFirmSettings } from '@/core/settings';
import {
  computeLine,
  type LineRates,
  type TaxType,
  tellsRate,
  type VoucherLine,
  wholeRates,
} from '@/core/tax';
import type { Check } from '@/shared/form/checks';

/** A line as it was entered. What it comes to follows from that and the document's tax type. */
export interface QuickLine extends VoucherLine {
  /** Empty for goods that are not among the products. */
  item_id: string;
  item_name: string;
  hsn_code: string;
  unit_name: string;
  qty: string;
  price: string;
  disc_per: string;
  gstRate: number;
  cessRate: number;
}

const usualUnit = 'Pcs';
const usualRate = 18;

export const newLine: QuickLine = {
  item_id: '',
  item_name: '',
  hsn_code: '',
  unit_name: usualUnit,
  qty: '1',
  price: '0',
  disc_per: '0',
  disc_amount: 0,
  tax_type: 'exclusive',
  gstRate: usualRate,
  cessRate: 0,
};

/** For a firm that may not collect the tax, whatever its goods are taxed with. */
export function withoutTax(line: QuickLine): QuickLine {
  return { ...line, ...ratesOn({ gst: 0, cess: 0 }) };
}

/** A line of a document that the entry starts from. */
export function openedLine(line: VoucherLine): QuickLine {
  return {
    ...line,
    item_id: blankIfZeroId(line.item_id),
    item_name: textOf(line.item_name),
    hsn_code: textOf(line.hsn_code),
    unit_name: textOf(line.unit_name),
    qty: normalizeDecimal(line.qty),
    price: normalizeDecimal(line.price),
    disc_per: normalizeDecimal(line.disc_per),
    // It follows from the rate, and would stay behind when that is taken away.
    disc_amount: toNumber(line.disc_per) > 0 ? 0 : line.disc_amount,
    ...ratesOn(wholeRates(line)),
  };
}

/** The one way in which goods, HSN codes and the user tell a line its rates. */
function ratesOn({ gst, cess }: LineRates): Pick<QuickLine, 'gstRate' | 'cessRate'> {
  return { gstRate: gst, cessRate: cess };
}

/** The line before it got these goods: price and HSN code that came with them go, what was typed by hand stays. */
export function withoutGoods(line: QuickLine, goods: Item | undefined): QuickLine {
  if (!goods) return line;
  const { price, hsn_code } = newLine;
  return {
    ...line,
    ...(toNumber(line.price) === toNumber(priceOf(goods)) && { price }),
    ...(textOf(line.hsn_code) === textOf(goods.hsn_code) && { hsn_code }),
  };
}

export function chooseItem(line: QuickLine, item: Item): QuickLine {
  return withItem({ ...line, unit_name: usualUnit }, item, usualRate);
}

/** One that was created for this line leaves it what the product does not tell. */
export function takeCreatedItem(line: QuickLine, item: Item): QuickLine {
  return withItem(line, item, line.gstRate);
}

function withItem(line: QuickLine, item: Item, otherRate: number): QuickLine {
  return {
    ...line,
    item_id: textOf(item.id),
    item_name: itemName(item) || line.item_name,
    hsn_code: textOf(item.hsn_code) || line.hsn_code,
    unit_name: textOf(item.unit_name) || line.unit_name,
    price: priceOf(item) || line.price,
    ...ratesOn(ratesOfItem(item, otherRate)),
  };
}

/** Empty for a product without a price. */
export function priceOf({ sales_price, rate }: Item): string {
  return blankIfZero(sales_price) || blankIfZero(rate);
}

function ratesOfItem(item: Item, otherRate: number): LineRates {
  const { gst, cess } = wholeRates(item);
  if (textOf(item.tax_per)) return { gst: toNumber(item.tax_per), cess };
  return { gst: tellsRate(item) ? gst : otherRate, cess };
}

/**
 * Another HSN code brings its rates along. While it is being typed it passes through codes that mean
 * other goods: one that nobody knows leaves the rates that stood `before`.
 */
export function changeHsn(
  line: QuickLine,
  hsn_code: string,
  codes: readonly HsnRow[],
  before: LineRates,
): QuickLine {
  return { ...line, hsn_code, ...ratesOn(ratesOfHsn(hsn_code, codes) ?? before) };
}

function ratesOfHsn(code: string, codes: readonly HsnRow[]): LineRates | undefined {
  if (textOf(code).toLowerCase() === 'n/a') return { gst: 0, cess: 0 };
  const row = findHsn(codes, code);
  return row && tellsRate(row) ? wholeRates(row) : undefined;
}

export const lineChecks: readonly Check<QuickLine>[] = [
  {
    key: 'item_name',
    message: 'Product Name is required.',
    fails: ({ item_name, item_id }) => !item_name.trim() && !item_id,
  },
  {
    key: 'qty',
    message: 'Qty must be greater than zero.',
    fails: ({ qty }) => toNumber(qty) <= 0,
  },
];

/** "28% + 12% CESS" */
export function rateText({ gstRate, cessRate }: QuickLine): string {
  return cessRate > 0 ? `${gstRate}% + ${cessRate}% CESS` : `${gstRate}%`;
}

/** The line with its amounts. */
export function computedLine(line: QuickLine, taxType: TaxType) {
  return computeLine({ ...line, taxType });
}

/** The line as it is sent: figures that the firm's decimal places would cut short are sent whole. */
export function sentLine(line: QuickLine, taxType: TaxType) {
  const { amount_decimal, qty_decimal, percentage_decimal } = getFirmSettings();
  const { gstRate, cessRate, ...sent } = computeLine(
    { ...line, taxType },
    amount_decimal,
    placesFor([line.qty], qty_decimal),
    placesFor([line.disc_per, line.gstRate / 2, line.cessRate], percentage_decimal),
  );
  return {
    ...sent,
    item_id: line.item_id && Number(line.item_id),
    price: roundDecimal(line.price, placesFor([line.price], amount_decimal)),
  };
}

function placesFor(figures: readonly (string | number)[], usual: number): number {
  const isCut = figures.some(
    (figure) => toNumber(roundDecimal(figure, usual)) !== toNumber(figure),
  );
  return isCut ? finestPlaces : usual;
}
