import { isFilled, textOf } from '@/core/answers';
import { addDecimal, firstNotZero, roundToNumber, toNumber, wholeDecimal } from '@/core/decimal';
import { finestPlaces } from '@/core/decimal-places';
import { findHsn } from '@/core/hsn';
import { blankIfZeroId } from '@/core/lookups/form-values';
import { type Item, itemCode, itemName } from '@/core/product';
import { findById } from '@/core/record-id';
import { parseStockEffect, stockEffect } from '@/core/stock-effect';
import { knownRates, type LineRates, type SlotRates, slotRates, type TaxType } from '@/core/tax';
import type { StockLotEntry } from '../../lots/lot-records';
import type { PriceFields } from '../document-form';
import type { DocumentLine } from '../document-values';
import type { DocumentContext } from '../lookups';
import { agreedDiscount } from './fixed-discount';
import { hsnRates, ratesOfGoods } from './goods-rates';
import { isLedgerLine, productOf } from './ledger-lines';
import { lotsFollowing } from './line-lots';

/** A line while it is in the editor: figures are the texts that stand in the fields. */
export interface LineEntry {
  /** An account in place of a product. */
  isLedger: boolean;
  item_id: string;
  item_name: string;
  item_code: string;
  qty: string;
  unit_id: string;
  unit_name: string;
  price: string;
  disc_per: string;
  /** A fixed discount; it counts while there is no percentage. */
  disc_amount: string;
  hsn_code: string;
  tax_1_per: string;
  tax_2_per: string;
  tax_3_per: string;
  tax_4_per: string;
  item_remark: string;
  /** Unknown while the product list does not tell it and the product has not been read. */
  stock_eff: number | undefined;
  stock_detail: readonly StockLotEntry[];
  /** The rates of the goods, whatever the tax class makes of them; unknown for some stored lines. */
  gstRate: number | undefined;
  cessRate: number | undefined;
  /** The line under the entries. What the editor does not show stays as it is there. */
  under: DocumentLine | undefined;
  /** The line that was opened. A product chosen by mistake must not cost it its source for good. */
  opened: DocumentLine | undefined;
}

/** The editor works for one document, whose class splits the rates. */
export interface LineContext extends DocumentContext {
  taxType: TaxType;
}

const blank: LineEntry = {
  isLedger: false,
  item_id: '',
  item_name: '',
  item_code: '',
  qty: '1',
  unit_id: '',
  unit_name: '',
  price: '0',
  disc_per: '0',
  disc_amount: '0',
  hsn_code: '',
  tax_1_per: '0',
  tax_2_per: '0',
  tax_3_per: '0',
  tax_4_per: '0',
  item_remark: '',
  stock_eff: stockEffect.quantity,
  stock_detail: [],
  gstRate: undefined,
  cessRate: undefined,
  under: undefined,
  opened: undefined,
};

export const figurePlaces = {
  qty: 'qty_decimal',
  price: 'amount_decimal',
  disc_per: 'percentage_decimal',
  tax_1_per: 'percentage_decimal',
  tax_2_per: 'percentage_decimal',
  tax_3_per: 'percentage_decimal',
  tax_4_per: 'percentage_decimal',
} as const;

/** A figure as it stands in its field; the amounts come from the very same figure. */
export function figureText(
  key: keyof typeof figurePlaces,
  figure: string,
  { form, settings }: DocumentContext,
): string {
  return form.lines.fillsFigures ? wholeDecimal(figure, settings[figurePlaces[key]]) : figure;
}

/** The values of a new line. */
export function newEntry(context: LineContext): LineEntry {
  const { form, lookups } = context;
  const unit = form.lines.startsWith.includes('unit') ? lookups.units[0] : undefined;
  const row = form.lines.startsWith.includes('hsn') ? lookups.hsn[0] : undefined;
  const figure = (key: keyof typeof figurePlaces) => figureText(key, blank[key], context);
  return {
    ...blank,
    ...(form.lines.ledgers && { isLedger: true, stock_eff: stockEffect.none }),
    qty: figure('qty'),
    price: figure('price'),
    disc_per: figure('disc_per'),
    unit_id: textOf(unit?.id),
    unit_name: textOf(unit?.unit_name),
    hsn_code: textOf(row?.hsn) || textOf(row?.hsn_code),
    ...slotTexts(slotRates({ gst: 0, cess: 0 }, context.taxType), context),
    ...(row && rateFields(hsnRates(row, context), context)),
  };
}

/** A line as the editor shows it. */
export function entryOf(line: DocumentLine, context: LineContext): LineEntry {
  const { lookups, taxType } = context;
  const known = knownRates(line);
  const item = productOf(line, lookups);
  // Some stored lines tell their rate and leave the slots empty.
  const split = slotRates({ gst: line.gst_per, cess: line.tax_4_per }, taxType);
  const figure = (key: keyof typeof figurePlaces) =>
    figureText(key, String(roundToNumber(line[key], finestPlaces)), context);
  return {
    isLedger: isLedgerLine(line),
    item_id: blankIfZeroId(line.item_id),
    item_name: line.item_name,
    item_code: line.item_code,
    qty: figure('qty'),
    ...wholeUnit(line, context),
    price: figure('price'),
    disc_per: figure('disc_per'),
    disc_amount: String(agreedDiscount(line).disc_amount),
    hsn_code: textOf(line.hsn_code),
    ...slotTexts(line.tax_1_per || line.tax_2_per || line.tax_3_per ? line : split, context),
    item_remark: line.item_remark,
    stock_eff: parseStockEffect(line.stock_eff ?? item?.stock_eff),
    stock_detail: line.stock_detail ?? [],
    gstRate: known?.gst,
    cessRate: known?.cess,
    under: line,
    opened: line,
  };
}

export const slots = ['tax_1_per', 'tax_2_per', 'tax_3_per', 'tax_4_per'] as const;

/** One field as the user left it, and what follows from it. */
export function changeEntry<Key extends keyof LineEntry>(
  entry: LineEntry,
  key: Key,
  value: LineEntry[Key],
  context: LineContext,
): LineEntry {
  const changed = { ...entry, [key]: value };
  // A field that is merely walked through loses its zero and gets it back: nothing was changed.
  const isOtherFigure = toNumber(value) !== toNumber(entry[key]);
  if (key === 'qty')
    return { ...changed, stock_detail: lotsFollowing(entry, changed.qty, context) };
  if (key === 'disc_per') return isOtherFigure ? { ...changed, disc_amount: '0' } : changed;
  if (key === 'unit_id') return { ...changed, ...unitFields(textOf(value), undefined, context) };
  if (key === 'hsn_code') return chooseHsn(changed, context);
  if (key === 'tax_4_per') return isOtherFigure ? withOwnRates(changed) : changed;
  if (slots.some((slot) => slot === key)) {
    return isOtherFigure ? withOwnRates(changed, chargedRate(changed)) : changed;
  }
  return changed;
}

/** Rates that were typed stay in their slots, and the line's own rates follow them. */
function withOwnRates(entry: LineEntry, gstRate = entry.gstRate ?? chargedRate(entry)): LineEntry {
  return { ...entry, gstRate, cessRate: toNumber(entry.tax_4_per) };
}

/** The GST rate in the slots: IGST, or its two halves. */
export function chargedRate({ tax_1_per, tax_2_per, tax_3_per }: LineEntry): number {
  return toNumber(tax_1_per) || addDecimal(toNumber(tax_2_per), toNumber(tax_3_per));
}

function chooseHsn(entry: LineEntry, context: LineContext): LineEntry {
  const row = findHsn(context.lookups.hsn, entry.hsn_code);
  if (row) return { ...entry, ...rateFields(hsnRates(row, context), context) };
  const hasNone = ['', 'N/A'].includes(entry.hsn_code.toUpperCase());
  return hasNone ? { ...entry, ...rateFields({ gst: 0, cess: 0 }, context) } : entry;
}

/** The unit of a line, which may be stored with its id or its name alone. */
function wholeUnit({ unit_id, unit_name }: DocumentLine, { lookups }: LineContext) {
  const id = textOf(unit_id);
  const name = unit_name.toLowerCase();
  const unit = id
    ? findById(lookups.units, id)
    : lookups.units.find((each) => name && textOf(each.unit_name).toLowerCase() === name);
  return { unit_id: id || textOf(unit?.id), unit_name: unit_name || textOf(unit?.unit_name) };
}

/** Another unit by its id, with its name; a product may name a unit that the list lacks. */
function unitFields(unit_id: string, ownName: string | undefined, { lookups }: LineContext) {
  const unit = findById(lookups.units, unit_id);
  return { unit_id, unit_name: textOf(unit?.unit_name) || textOf(ownName) };
}

function rateFields(rates: LineRates, context: LineContext) {
  const texts = slotTexts(slotRates(rates, context.taxType), context);
  return { ...texts, gstRate: rates.gst, cessRate: rates.cess };
}

function slotTexts(rates: SlotRates, context: DocumentContext) {
  const text = (slot: keyof SlotRates) => figureText(slot, String(rates[slot]), context);
  return {
    tax_1_per: text('tax_1_per'),
    tax_2_per: text('tax_2_per'),
    tax_3_per: text('tax_3_per'),
    tax_4_per: text('tax_4_per'),
  };
}

/**
 * The product of a line. Another one starts from the values of a new line, so that no price, rate,
 * lot or source reference of the former product stays; what was asked for and remarked does. The one that
 * the line was opened with comes back as it was agreed on.
 */
export function chooseProduct(
  entry: LineEntry,
  item: Item,
  context: LineContext,
  price: PriceFields = context.form.product?.price ?? [],
): LineEntry {
  const item_id = textOf(item.id);
  const isOther = entry.item_id !== '' && entry.item_id !== item_id;
  const { qty, disc_per, item_remark, opened } = entry;
  if (isOther && opened && textOf(opened.item_id) === item_id) {
    return { ...changeEntry(entryOf(opened, context), 'qty', qty, context), item_remark };
  }
  const start = isOther ? { ...newEntry(context), qty, disc_per, item_remark, opened } : entry;
  const found = firstNotZero(
    item,
    price.filter((field) => field !== 0),
  );
  const hasPrice = found !== '' || price.includes(0);
  const rates = ratesOfGoods(item.hsn_code, item, context);
  const hsn_code = textOf(item.hsn_code) || textOf(context.form.product?.withoutHsn);
  return {
    ...start,
    isLedger: false,
    item_id,
    item_name: itemName(item),
    item_code: itemCode(item),
    ...(hasPrice && { price: figureText('price', found || '0', context) }),
    ...(blankIfZeroId(item.unit_id) &&
      unitFields(textOf(item.unit_id), textOf(item.unit_name), context)),
    // The code of a new line belongs to other goods: it serves while the product tells nothing itself.
    ...((hsn_code || rates) && { hsn_code }),
    ...(rates && rateFields(rates, context)),
    stock_eff: isFilled(item.stock_eff) ? parseStockEffect(item.stock_eff) : undefined,
    ...chargedWithoutProduct(entry),
  };
}

/** A line that came without a product, as from a scanned bill: what was charged stays, whatever it was for. */
function chargedWithoutProduct(entry: LineEntry): Partial<LineEntry> {
  const { opened, price, disc_amount, hsn_code, gstRate, cessRate } = entry;
  if (!opened || blankIfZeroId(opened.item_id)) return {};
  const { tax_1_per, tax_2_per, tax_3_per, tax_4_per } = entry;
  const rates = { tax_1_per, tax_2_per, tax_3_per, tax_4_per, gstRate, cessRate };
  return {
    price,
    disc_amount,
    under: opened,
    ...(opened.hsn_code && { hsn_code }),
    ...(opened.gstRate !== undefined && rates),
  };
}

/**
 * A later answer about the chosen product. It fills what nobody has touched since the choice, and
 * changes nothing that was typed meanwhile.
 */
export function withLaterAnswer<Entry extends { item_id: string }>(
  asChosen: Entry,
  current: Entry,
  answered: Entry,
): Entry {
  if (current.item_id !== asChosen.item_id) return current;
  const untouched = (Object.keys(answered) as (keyof Entry)[]).filter(
    (key) => current[key] === asChosen[key],
  );
  return { ...current, ...Object.fromEntries(untouched.map((key) => [key, answered[key]])) };
}
