import { isFilled, textOf } from '@/core/answers';
import { toNumber } from '@/core/decimal';
import type { JsonRecord } from '@/core/json';
import type { Item } from '@/core/product';
import { parseStockEffect, stockEffect } from '@/core/stock-effect';
import {
  isLotOfStock,
  type LotMode,
  parseStockDetail,
  type StockLotEntry,
  serializeStockDetail,
  tracksLots,
  validateStockDetail,
} from '../../lots/lot-records';
import type { DocumentForm } from '../document-form';
import type { DocumentLine, DocumentValues } from '../document-values';
import type { DocumentContext } from '../lookups';
import { isLedgerLine } from './ledger-lines';

/** Whether the lines bring goods into the stock or take them out. */
export function lotMode({ lines, side }: DocumentForm): LotMode {
  return lines.lots?.mode ?? side;
}

type LotFields = Pick<DocumentLine, 'stock_eff' | 'stock_detail'>;

/** What a stored line says about its stock, in a document that moves lots. */
export function storedLots(
  entry: JsonRecord,
  item: Item | undefined,
  { form, lookups }: DocumentContext,
): LotFields {
  if (!form.lines.lots) return {};
  if (isLedgerLine(entry)) return { stock_eff: stockEffect.none };
  const stock_eff = parseStockEffect([entry.stock_eff, item?.stock_eff].find(isFilled));
  const told = entry.stock_detail || entry.stockDetail;
  const stock_detail = tracksLots(stock_eff)
    ? parseStockDetail(told, entry.stock_trans, lookups.locations)
    : [];
  return { stock_eff, stock_detail };
}

/**
 * The lots that a line brings from another document, of which it may take a part. Goods go out of lots in
 * stock alone: what came in with a purchase names none, and is chosen again.
 */
export function lotsTaken(
  { stock_detail = [] }: LotFields,
  { qty, sourceQty }: { qty: number; sourceQty: number },
  { form }: DocumentContext,
): StockLotEntry[] {
  const [lot, ...others] = stock_detail;
  const isFromOne = lot?.batch_qty === sourceQty && others.length === 0;
  // A part of what lay in one batch does too, and nobody has to type the batch anew.
  const lots = lot && isFromOne && qty < sourceQty ? [{ ...lot, batch_qty: qty }] : stock_detail;
  return lotMode(form) === 'sales' ? lots.filter(({ unique_id }) => isLotOfStock(unique_id)) : lots;
}

interface EnteredLots {
  qty: string;
  stock_eff: number | undefined;
  stock_detail: readonly StockLotEntry[];
  opened: DocumentLine | undefined;
}

/**
 * The lots of a line whose quantity changes. Where goods of one batch come in again, and only some of them,
 * nobody should have to type the batch anew: it follows as long as it agreed with the quantity.
 */
export function lotsFollowing(
  { qty, stock_eff, stock_detail, opened }: EnteredLots,
  newQty: string,
  { form }: DocumentContext,
): readonly StockLotEntry[] {
  const [lot, ...others] = stock_detail;
  const isTaken = isFilled(opened?.from_vou_name_s);
  const follows =
    lot !== undefined &&
    others.length === 0 &&
    isTaken &&
    stock_eff === stockEffect.batch &&
    lotMode(form) === 'purchase' &&
    lot.batch_qty === toNumber(qty);
  return follows ? [{ ...lot, batch_qty: toNumber(newQty) }] : stock_detail;
}

/** The lots of a product that a document took when it was last saved, and takes now in other lines. */
export function lotsBeside(
  { lines, savedLines }: Pick<DocumentValues, 'lines' | 'savedLines'>,
  position: number | undefined,
  itemId: string,
) {
  const lotsOf = (all: readonly DocumentLine[]) =>
    all
      .filter(({ item_id }) => textOf(item_id) === itemId)
      .flatMap(({ stock_detail = [] }) => stock_detail);
  return {
    stored: lotsOf(savedLines),
    elsewhere: lotsOf(lines.filter((_, at) => at !== position)),
  };
}

/** The same as it is sent, where the lots are one text. */
export function lotsToSend(line: DocumentLine, { form }: DocumentContext) {
  if (!form.lines.lots) return {};
  const stock_eff = parseStockEffect(line.stock_eff);
  const stock_detail = serializeStockDetail(line.stock_detail, stock_eff, lotMode(form));
  return { stock_eff, ...(stock_detail !== undefined && { stock_detail }) };
}

/** The same piece neither comes nor goes twice, whichever lines name it. */
export function repeatedSerial(lines: readonly DocumentLine[]): string | undefined {
  const seen = new Set<string>();
  for (const { item_id, item_name, stock_eff, stock_detail = [] } of lines) {
    if (parseStockEffect(stock_eff) !== stockEffect.serial) continue;
    for (const { batch_no } of stock_detail) {
      const piece = `${item_id} ${batch_no.trim().toLowerCase()}`;
      if (seen.has(piece)) return `Duplicate Serial Number "${batch_no}" found for "${item_name}".`;
      seen.add(piece);
    }
  }
  return undefined;
}

interface LineWithLots {
  item_name: string;
  qty: number | string;
  stock_eff?: number | undefined;
  stock_detail?: readonly StockLotEntry[];
}

/** Why the lots of a line do not fit it, in words; nothing when they do. */
export function lotFault(line: LineWithLots, mode: LotMode): string | undefined {
  const { stock_eff, stock_detail = [], qty, item_name } = line;
  return validateStockDetail(
    parseStockEffect(stock_eff),
    toNumber(qty),
    stock_detail,
    mode,
    item_name,
  );
}
