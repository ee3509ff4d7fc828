import { isFilled, textOf } from '@/core/answers';
import { multiplyDecimal, normalizeDecimal, roundDecimal, toNumber } from '@/core/decimal';
import { blankIfZeroId } from '@/core/lookups/form-values';
import { type Item, itemCode, itemName, type Unit } from '@/core/product';
import { findById } from '@/core/record-id';
import { stockEffect } from '@/core/stock-effect';
import { type Check, missing } from '@/shared/form/checks';
import {
  type AvailableLot,
  lotQuantity,
  quantitiesDiffer,
  type StockLotEntry,
} from '@/shared/lots/lot-records';
import { stockPrice } from '../products';
import { overdrawnLot } from './journal-lots';
import {
  type Direction,
  directionName,
  effectOf,
  itemType,
  type JournalContext,
  type JournalLine,
  lacksLots,
  unnamedUnit,
} from './stock-journal';

/** A line while it is in the editor: figures are the texts that stand in the fields. */
export interface LineEntry {
  item_id: string;
  item_code: string;
  item_name: string;
  item_type: number;
  p_or_m: Direction;
  qty: string;
  unit_id: string;
  unit_name: string;
  price: string;
  item_remark: string;
  /** Unknown while the product list does not tell it and the product has not been read. */
  stock_eff: number | undefined;
  lots: readonly StockLotEntry[];
}

export function newEntry({ units }: JournalContext): LineEntry {
  return {
    item_id: '',
    item_code: '',
    item_name: '',
    item_type: 1,
    p_or_m: 1,
    qty: '1',
    ...usualUnit(units),
    price: '',
    item_remark: '',
    stock_eff: stockEffect.quantity,
    lots: [],
  };
}

/** What a line is counted in until somebody says otherwise. */
function usualUnit([first]: readonly Unit[]) {
  return { unit_id: textOf(first?.id), unit_name: textOf(first?.unit_name) || unnamedUnit };
}

/** For a line that tells its unit by name alone, as parts of a kit may: it is counted in no other. */
function unitNamed(name: string, units: readonly Unit[]) {
  const named = units.filter(({ unit_name }) => textOf(unit_name) === name);
  if (named.length > 0) return usualUnit(named);
  return name === unnamedUnit ? usualUnit(units) : {};
}

export function entryOf(line: JournalLine, { units }: JournalContext): LineEntry {
  const { id, amount, in_out_type, ...entry } = line;
  return {
    ...entry,
    ...(!entry.unit_id && unitNamed(entry.unit_name, units)),
    qty: normalizeDecimal(line.qty),
    price: normalizeDecimal(line.price),
    lots: line.lots.filter(({ batch_qty }) => batch_qty > 0),
  };
}

/** One field as the user left it, and what follows from it. */
export function changeEntry<Key extends keyof LineEntry>(
  entry: LineEntry,
  key: Key,
  value: LineEntry[Key],
  { units }: JournalContext,
): LineEntry {
  const changed = { ...entry, [key]: value };
  // Goods that come in make new lots, and those that go out leave old ones.
  if (key === 'p_or_m') return entry.p_or_m === value ? entry : { ...changed, lots: [] };
  if (key !== 'unit_id') return changed;
  return { ...changed, unit_name: textOf(findById(units, value)?.unit_name) || unnamedUnit };
}

export function selectJournalProduct(
  entry: LineEntry,
  item: Item,
  { units }: JournalContext,
): LineEntry {
  const unit_id = blankIfZeroId(item.unit_id);
  return {
    ...entry,
    item_id: textOf(item.id),
    item_code: itemCode(item),
    item_name: itemName(item) || `Product #${item.id}`,
    item_type: itemType(undefined, item),
    price: stockPrice(item),
    ...(unit_id ? { unit_id, unit_name: textOf(item.unit_name) || unnamedUnit } : usualUnit(units)),
    stock_eff: isFilled(item.stock_eff) ? effectOf(item.stock_eff) : undefined,
    lots: [],
  };
}

/** In the order in which the user is told; `lots` is what an outward line may take from. */
export function entryChecks(lots: readonly AvailableLot[]): readonly Check<LineEntry>[] {
  const isTracked = ({ stock_eff = 0 }: LineEntry) => stock_eff > stockEffect.quantity;
  const overdrawn = (entry: LineEntry) =>
    isTracked(entry) && entry.p_or_m < 0 ? overdrawnLot(entry.lots, lots) : undefined;
  return [
    missing('item_id', 'Please select a product.'),
    {
      key: 'qty',
      message: 'Qty must be greater than 0.',
      fails: ({ qty }) => !(toNumber(qty) > 0),
    },
    {
      key: 'price',
      message: 'Price must be greater than 0.',
      fails: ({ price }) => !(toNumber(price) > 0),
    },
    {
      message: ({ item_name }) =>
        `The stock type of "${item_name}" could not be read. Please try again.`,
      fails: ({ stock_eff }) => stock_eff === undefined,
    },
    {
      key: 'lots',
      message: (entry) => {
        const lot = overdrawn(entry);
        return `Invalid Qty: "${lot?.batch_no}" exceeds available stock (${lot?.qty}).`;
      },
      fails: (entry) => overdrawn(entry) !== undefined,
    },
    {
      key: 'lots',
      message: 'Stock Detail mismatch with Qty.',
      fails: ({ stock_eff = stockEffect.quantity, lots, qty }) =>
        lacksLots({ stock_eff, lots, qty: toNumber(qty) }),
    },
  ];
}

/** Quantity × price, as the editor shows it. */
export function amountText({ qty, price }: LineEntry, places: number): string {
  return roundDecimal(multiplyDecimal(toNumber(qty), toNumber(price)), places);
}

/** The line that the entries make, in the place of the one that was opened. */
export function lineOf(
  { stock_eff = stockEffect.quantity, ...entry }: LineEntry,
  opened: JournalLine | undefined,
  { settings }: JournalContext,
): JournalLine {
  const qty = toNumber(entry.qty);
  const price = toNumber(entry.price);
  return {
    ...entry,
    id: opened?.id ?? '',
    qty,
    price,
    amount: multiplyDecimal(qty, price, settings.amount_decimal),
    in_out_type: directionName(entry.p_or_m),
    stock_eff,
    item_remark: entry.item_remark.trim(),
    lots: stock_eff > stockEffect.quantity ? entry.lots : keptPlaces(entry.lots, qty),
  };
}

/** Goods without batches stay where they were moved: nobody is asked for their place here. */
function keptPlaces(lots: readonly StockLotEntry[], qty: number): readonly StockLotEntry[] {
  const [only, ...others] = lots;
  if (only && others.length === 0) return [{ ...only, batch_qty: qty }];
  return quantitiesDiffer(lotQuantity(lots), qty) ? [] : lots;
}
