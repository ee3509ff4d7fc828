/*
 * Turns a product record into the entries of its form and back, and works out which entries change
 * along with another. formatFigure and productBody round to the same finestPlaces, so a figure
 * within that precision survives being opened and saved. Nothing is changed in place:
 * followProductChange returns only the fields that differ, for its caller to merge.
 */
import { firstFilled, textOf } from '@/core/answers';
import { type DecimalInput, roundToNumber, toNumber, wholeDecimal } from '@/core/decimal';
import { finestPlaces } from '@/core/decimal-places';
import { findHsn } from '@/core/hsn';
import { blankIfZeroId } from '@/core/lookups/form-values';
import { type HsnCode, type Item, isKit } from '@/core/product';
import type { RecordId } from '@/core/record-id';
import type { FirmPlaces, FirmSettingsSummary } from '@/core/settings';
import { stockEffect } from '@/core/stock-effect';

/** What the product form holds: a record's fields as they are typed and chosen. */
export interface ProductEntries {
  item_code: string;
  item_name: string;
  /**
   * Empty for no category; a stored 0 is blanked for the form, and productBody makes 0 of it
   * again.
   */
  category_id: RecordId;
  unit_id: RecordId;
  con_unit: number | string;
  /**
   * '1' for a kit and '0' for any other product when filled from a record; sent as a number.
   */
  is_kit: number | string;
  description: string;
  purchase_price: string;
  /**
   * One field for two of the record: productBody sends it as both sales_price and price.
   */
  sales_price: string;
  /**
   * The key is spelled as in the record that is read and sent, so respelling it here alone would
   * lose the discount.
   */
  defualt_disc: string;
  hsn_code: string;
  tax_1_per: string;
  tax_2_per: string;
  tax_3_per: string;
  tax_4_per: string;
  stock_eff: number | string;
  /**
   * The form shows it for serial goods only, but it is held and sent for other goods too.
   */
  preferred_supplier_id: RecordId;
  min_stock_qty: string;
  max_stock_qty: string;
}

/**
 * Taken from the table below, so a new figure cannot be used without naming the setting for its
 * decimals.
 */
export type ProductFigure = keyof typeof placesOf;

/** The setting that says how many decimals a figure has. */
const placesOf = {
  purchase_price: 'amount_decimal',
  sales_price: 'amount_decimal',
  defualt_disc: 'percentage_decimal',
  tax_1_per: 'percentage_decimal',
  tax_2_per: 'percentage_decimal',
  tax_3_per: 'percentage_decimal',
  tax_4_per: 'percentage_decimal',
  min_stock_qty: 'qty_decimal',
  max_stock_qty: 'qty_decimal',
} as const satisfies Record<string, keyof FirmPlaces>;

/**
 * These names are the same in an HSN row and in the entries, which lets followProductChange copy a
 * rate under its own key.
 */
const rates = ['tax_1_per', 'tax_2_per', 'tax_3_per', 'tax_4_per'] as const;

/**
 * `places` need not be the settings themselves: the product form also passes its typedPlaces, to
 * learn how finely a figure may be typed.
 */
export function decimalsOf(figure: ProductFigure, places: FirmPlaces): number {
  return places[placesOf[figure]];
}

/**
 * A figure as it stands in its field; empty for what is no number. One that is finer than the firm
 * writes, such as half of 0.25 %, is not cut: a new name must not change the price of a product.
 */
export function formatFigure(value: DecimalInput, places: number): string {
  // Has to come before toNumber, which makes 0 of an empty value, so that a field left empty would
  // read "0.00".
  if (Number.isNaN(Number.parseFloat(textOf(value)))) return '';
  // Rounding to finestPlaces takes off floating-point noise, and wholeDecimal then fills up to the
  // firm's decimals without cutting: with two places 16.369999999999997 gives 16.37, 0 gives 0.00
  // and 1.005 stays 1.005.
  return wholeDecimal(roundToNumber(toNumber(value), finestPlaces), places);
}

/**
 * Fields that the record lacks get the start values of a new product: empty texts, ids and
 * figures, '0' for kit and conversion unit, and stock kept by quantity.
 */
export function productEntries(item: Item, settings: FirmSettingsSummary): ProductEntries {
  // Takes the first field that is not empty. Zero counts as filled, so a sales_price of 0 is kept
  // even when price is 80.
  const text = (...fields: (keyof Item)[]) => firstFilled(item, fields);
  // The value defaults to the field of the same name; only the sales price passes its own, because
  // it can come from three fields.
  const figure = (name: ProductFigure, value: DecimalInput = item[name]) =>
    formatFigure(value, decimalsOf(name, settings));
  return {
    item_code: text('item_code'),
    item_name: text('item_name', 'name'),
    category_id: blankIfZeroId(item.category_id),
    unit_id: blankIfZeroId(item.unit_id),
    con_unit: text('con_unit') || '0',
    is_kit: isKit(item) ? '1' : '0',
    description: text('description'),
    purchase_price: figure('purchase_price'),
    sales_price: figure('sales_price', text('sales_price', 'price', 'rate')),
    defualt_disc: figure('defualt_disc'),
    hsn_code: text('hsn_code'),
    tax_1_per: figure('tax_1_per'),
    tax_2_per: figure('tax_2_per'),
    tax_3_per: figure('tax_3_per'),
    tax_4_per: figure('tax_4_per'),
    stock_eff: text('stock_eff') || String(stockEffect.quantity),
    preferred_supplier_id: blankIfZeroId(item.preferred_supplier_id),
    min_stock_qty: figure('min_stock_qty'),
    max_stock_qty: figure('max_stock_qty'),
  };
}

/**
 * Number is needed because stock_eff may be held as text or as a number.
 */
export function hasSerials({ stock_eff }: ProductEntries): boolean {
  return Number(stock_eff) === stockEffect.serial;
}

/** What changes along with a field. */
export function followProductChange(
  entries: ProductEntries,
  changed: keyof ProductEntries,
  before: ProductEntries,
  hsnCodes: readonly HsnCode[],
  settings: FirmSettingsSummary,
): Partial<ProductEntries> {
  // Judged by the entries before the change: going from serial to batch clears the supplier, while
  // going from quantity to batch leaves it.
  if (changed === 'stock_eff' && hasSerials(before)) return { preferred_supplier_id: '' };
  if (changed !== 'hsn_code') return {};
  // An emptied code clears all four rates, whereas a code that is not in the list leaves them as
  // they are.
  if (!entries.hsn_code) return { tax_1_per: '', tax_2_per: '', tax_3_per: '', tax_4_per: '' };
  const row = findHsn(hsnCodes, entries.hsn_code);
  // Rates that the row lacks are left out, so the form keeps its own. Without a row no rate is
  // known and the result is an empty object.
  const known = rates.filter((rate) => textOf(row?.[rate]) !== '');
  return Object.fromEntries(
    known.map((rate) => [rate, formatFigure(row?.[rate], decimalsOf(rate, settings))]),
  );
}

/** The record to send; `id` is empty for a new product. */
export function productBody(entries: ProductEntries, id: string) {
  // Rounds to the finest places and not to the firm's, so 0.0125 goes back unchanged where the
  // firm writes three decimals. An empty field becomes 0.
  const figure = (name: ProductFigure) => roundToNumber(toNumber(entries[name]), finestPlaces);
  return {
    ...(id && { id: Number(id) }),
    item_code: entries.item_code.trim(),
    item_name: entries.item_name.trim(),
    category_id: Number(entries.category_id),
    unit_id: Number(entries.unit_id),
    con_unit: Number(entries.con_unit) || 0,
    purchase_price: figure('purchase_price'),
    sales_price: figure('sales_price'),
    price: figure('sales_price'),
    defualt_disc: figure('defualt_disc'),
    description: entries.description.trim(),
    hsn_code: entries.hsn_code,
    tax_1_per: figure('tax_1_per'),
    tax_2_per: figure('tax_2_per'),
    tax_3_per: figure('tax_3_per'),
    tax_4_per: figure('tax_4_per'),
    stock_eff: Number(entries.stock_eff),
    is_kit: Number(entries.is_kit),
    // Goods without serial numbers get theirs where orders are planned, and keep it.
    preferred_supplier_id: Number(entries.preferred_supplier_id) || null,
    min_stock_qty: figure('min_stock_qty'),
    max_stock_qty: figure('max_stock_qty'),
  };
}
