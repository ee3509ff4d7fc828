import { firstFilled, isFilled, textOf, unwrapData } from '@/core/answers';
import { toIsoDate } from '@/core/dates';
import {
  type DecimalInput,
  divideDecimal,
  firstNotZero,
  multiplyDecimal,
  sumDecimals,
  toNumber,
} from '@/core/decimal';
import { finestPlaces } from '@/core/decimal-places';
import { newVoucherDate } from '@/core/financial-years';
import { isRecord, type JsonRecord } from '@/core/json';
import { blankIfZeroId } from '@/core/lookups/form-values';
import { generalBatch, type Location } from '@/core/lookups/locations';
import { type Item, itemCode, itemName, type Unit } from '@/core/product';
import { findById, type RecordId } from '@/core/record-id';
import type { FirmSettingsSummary } from '@/core/settings';
import { parseStockEffect, stockEffect } from '@/core/stock-effect';
import {
  lotQuantity,
  parseStockDetail,
  quantitiesDiffer,
  type StockLotEntry,
  tracksLots,
} from '@/shared/lots/lot-records';
import {
  firstNumber,
  type Numbering,
  type NumberRule,
  renumbered,
  usualPrefix,
  type VoucherNumber,
} from '@/shared/voucher-number/voucher-number';

/** A voucher that moves goods by hand, as the service sends it. */
export interface StockJournal {
  id?: RecordId;
  trans_prefix?: string | null;
  trans_no?: RecordId | null;
  trans_number?: string | null;
  trans_date?: string | null;
  remark?: string | null;
  total_amount?: DecimalInput;
  prepared_by?: string | null;
  created_by_name?: string | null;
  /** The lines stand under one of these. */
  itemList?: readonly JsonRecord[] | null;
  itemData?: readonly JsonRecord[] | null;
  items?: readonly JsonRecord[] | null;
}

export const journalCode = 'StJrnl';
export const journalNumber: NumberRule = {
  letters: 'STJV',
  asksNext: true,
  withoutYear: true,
  digits: 4,
  whenBlank: 'Auto',
  typedPrefix: true,
};

/** 1 takes goods into the store, -1 out of it. */
export type Direction = 1 | -1;

/** A line as the form holds it. */
export interface JournalLine {
  /** Empty for a new line, as are the other ids where there is none. */
  id: string;
  item_id: string;
  item_code: string;
  item_name: string;
  item_type: number;
  unit_id: string;
  unit_name: string;
  qty: number;
  price: number;
  /** For showing; with a save it is worked out anew. */
  amount: number;
  p_or_m: Direction;
  in_out_type: string;
  stock_eff: number;
  item_remark: string;
  /** Goods without batches have some only where another posting has told their place. */
  lots: readonly StockLotEntry[];
}

export interface JournalValues extends VoucherNumber {
  trans_date: string;
  remark: string;
  lines: readonly JournalLine[];
  /** As they are stored: what they have taken out of the store is there for this journal again. */
  savedLines: readonly JournalLine[];
}

/** What the entries of a journal are read against. */
export interface JournalContext {
  items: readonly Item[];
  units: readonly Unit[];
  locations: readonly Location[];
  settings: FirmSettingsSummary;
}

export const unnamedUnit = 'NOS';

export function linesOf(journal: StockJournal): readonly JsonRecord[] {
  return (lineList(journal) ?? []).filter(isRecord);
}

function lineList({ itemList, itemData, items }: StockJournal) {
  return [itemList, itemData, items].find((list) => Array.isArray(list));
}

/**
 * The voucher in the answer to its read. Where the answer holds none, the row of the list stands in, but
 * never one without lines: saved back, it would empty the voucher.
 */
export function wholeJournal(answer: unknown, row: StockJournal): StockJournal | undefined {
  const journal = unwrapData<StockJournal>(answer);
  if (isRecord(journal) && lineList(journal)) return journal;
  return linesOf(row).length > 0 ? row : undefined;
}

export function newJournal(numbering: Numbering): JournalValues {
  const number = firstNumber(journalNumber, numbering);
  return { ...number, trans_date: newVoucherDate(), remark: '', lines: [], savedLines: [] };
}

export function storedJournal(journal: StockJournal, context: JournalContext): JournalValues {
  const lines = linesOf(journal).map((line) => storedLine(line, context));
  return {
    ...storedNumber(journal),
    trans_date: toIsoDate(journal.trans_date, true),
    remark: textOf(journal.remark),
    lines,
    savedLines: lines,
  };
}

function storedNumber({ trans_prefix, trans_no, trans_number }: StockJournal): VoucherNumber {
  const number = {
    trans_prefix: textOf(trans_prefix) || usualPrefix(journalNumber),
    trans_no: textOf(trans_no),
    trans_number: textOf(trans_number),
  };
  return number.trans_number ? number : renumbered(number, {}, journalNumber, []);
}

const amountFields = ['item_taxable_amount', 'taxable_amount', 'amount'];

function storedLine(line: JsonRecord, { items, locations, settings }: JournalContext): JournalLine {
  const item_id = textOf(line.item_id);
  const item = findById(items, item_id);
  const places = settings.amount_decimal;
  const qty = toNumber(line.qty);
  const stored = toNumber(firstNotZero(line, amountFields));
  const price =
    toNumber(firstNotZero(line, ['price', 'purchase_price'])) ||
    // Finer than the firm's prices, or the amount would change with the next save.
    (qty > 0 && stored > 0 ? divideDecimal(stored, qty, finestPlaces) : 0);
  const p_or_m = textOf(line.p_or_m) === '-1' ? -1 : 1;
  const told = parseStockDetail(line.stock_detail, line.stock_trans, locations).map((lot) => ({
    ...lot,
    batch_no: lot.batch_no || generalBatch,
  }));
  const usualEffect = told.length > 0 ? stockEffect.batch : stockEffect.quantity;
  const effect = [line.stock_eff, item?.stock_eff, usualEffect].find(isFilled);
  const lots = parseStockEffect(effect) === stockEffect.none ? [] : told;
  return {
    id: textOf(line.id),
    item_id,
    item_code: textOf(line.item_code) || itemCode(item),
    item_name: textOf(line.item_name) || itemName(item) || `Product #${item_id}`,
    item_type: itemType(line.item_type, item),
    unit_id: blankIfZeroId(line.unit_id) || blankIfZeroId(item?.unit_id),
    unit_name: textOf(line.unit_name) || textOf(item?.unit_name) || unnamedUnit,
    qty,
    price,
    amount: toNumber(line.amount) || stored || multiplyDecimal(qty, price, places),
    p_or_m,
    in_out_type: textOf(line.in_out_type) || directionName(p_or_m),
    stock_eff: effectOf(effect),
    item_remark: firstFilled(line, ['item_remark', 'remark']),
    lots,
  };
}

export function itemType(own: unknown, item: Item | undefined): number {
  return toNumber(own) || toNumber(item?.item_type) || 1;
}

/** The stock effect of a line: what is in the store at all is counted at least. */
export function effectOf(value: unknown): number {
  return parseStockEffect(value) || stockEffect.quantity;
}

/** Whether goods that are kept in lots have none, as the parts of a kit at first, or not for all of them. */
export function lacksLots({
  stock_eff,
  lots,
  qty,
}: Pick<JournalLine, 'stock_eff' | 'lots' | 'qty'>) {
  return tracksLots(stock_eff) && (lots.length === 0 || quantitiesDiffer(lotQuantity(lots), qty));
}

export function directionName(direction: Direction): 'IN' | 'OUT' {
  return direction < 0 ? 'OUT' : 'IN';
}

export interface JournalTotals {
  inward: number;
  outward: number;
  amount: number;
}

export function journalTotals(
  lines: readonly JournalLine[],
  { amount_decimal, qty_decimal }: FirmSettingsSummary,
): JournalTotals {
  const moved = (direction: Direction) =>
    sumDecimals(
      lines.filter(({ p_or_m }) => p_or_m === direction).map(({ qty }) => qty),
      qty_decimal,
    );
  const amounts = lines.map(({ amount }) => amount);
  return { inward: moved(1), outward: moved(-1), amount: sumDecimals(amounts, amount_decimal) };
}

export function journalBody(values: JournalValues, settings: FirmSettingsSummary) {
  const { trans_prefix, trans_no, trans_number, trans_date, remark, lines } = values;
  const isLeftToService = trans_number === `${trans_prefix}${journalNumber.whenBlank}`;
  return {
    vou_name_s: journalCode,
    trans_prefix,
    ...(textOf(trans_no) && { trans_no: toNumber(trans_no) }),
    ...(!isLeftToService && { trans_number }),
    trans_date,
    remark: remark.trim(),
    itemData: lines.map((line) => lineBody(line, settings.amount_decimal)),
  };
}

function lineBody(line: JournalLine, places: number) {
  const { unit_id, qty, price, p_or_m, stock_eff } = line;
  return {
    id: line.id,
    item_id: Number(line.item_id),
    item_code: line.item_code,
    item_name: line.item_name,
    item_type: line.item_type,
    unit_id: unit_id && Number(unit_id),
    unit_name: line.unit_name,
    qty,
    price,
    taxable_amount: multiplyDecimal(qty, price, places),
    p_or_m,
    in_out_type: line.in_out_type,
    stock_eff,
    item_remark: line.item_remark,
    stock_detail: lotsBody(line.lots, p_or_m),
  };
}

/** Unlike documents, a journal sends its lots as a list, each with the name of its place. */
function lotsBody(lots: readonly StockLotEntry[], direction: Direction) {
  return lots
    .filter(({ batch_qty }) => batch_qty > 0)
    .map(({ location_id, location_name, batch_no, batch_qty, unique_id, expiry_date }) => ({
      location_id: Number(location_id),
      location_name,
      batch_no: batch_no || generalBatch,
      batch_qty,
      unique_id: direction < 0 ? textOf(unique_id) : '',
      expiry_date: expiry_date ?? '',
    }));
}
