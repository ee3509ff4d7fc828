import { addDecimal, multiplyDecimal, toNumber } from '@/core/decimal';
import { nextId } from '../books';
import { type Desk, text } from '../desk';
import { refuse } from '../envelope';
import type { LotRow } from '../sample/masters';
import type { DocumentKind, DocumentLine } from './kinds';

interface LotOnLine {
  location_id?: unknown;
  batch_no?: unknown;
  batch_qty?: unknown;
  unique_id?: unknown;
  expiry_date?: string | null;
}

function lotsOf(line: DocumentLine): LotOnLine[] {
  if (!line.stock_detail) return [];
  try {
    const lots: unknown = JSON.parse(text(line.stock_detail));
    return Array.isArray(lots) ? lots : [];
  } catch {
    throw refuse(`The lots of ${text(line.item_name)} cannot be read.`);
  }
}

/**
 * Moves the lots of a document's lines: what the lines held before goes back first, so that an edited
 * document can keep what it has taken. Nothing changes when a lot holds too little.
 */
export function moveLots(
  desk: Desk,
  kind: DocumentKind,
  before: DocumentLine[],
  after: DocumentLine[],
): void {
  if (kind.stock === 0) return;
  const stock = desk.rows<LotRow>('lots');
  const moved = stock.map((lot) => ({ ...lot }));
  for (const line of before) book(moved, line, -kind.stock);
  for (const line of after) book(moved, line, kind.stock);
  const short = kind.stock < 0 && moved.find(({ qty }) => qty < 0);
  if (short) {
    const held = addDecimal(short.qty, takenFrom(short, after));
    throw refuse(`Lot ${short.batch_no} holds only ${held}.`);
  }
  stock.splice(0, stock.length, ...moved);
}

function book(stock: LotRow[], line: DocumentLine, direction: number): void {
  for (const lot of lotsOf(line)) {
    const quantity = multiplyDecimal(toNumber(lot.batch_qty), direction);
    const known = stock.find((row) => isSame(row, lot, line));
    if (known) {
      known.qty = addDecimal(known.qty, quantity);
    } else if (direction > 0) {
      const id = nextId(stock);
      stock.push({
        id,
        unique_id: id,
        item_id: Number(line.item_id),
        batch_no: text(lot.batch_no),
        location_id: Number(lot.location_id) || 0,
        expiry_date: lot.expiry_date || null,
        qty: quantity,
      });
    } else {
      throw refuse(`${text(line.item_name)} has no lot ${text(lot.batch_no)} in stock.`);
    }
  }
}

/** Outward lots name the lot in stock; inward ones are known by their number and place. */
function isSame(row: LotRow, lot: LotOnLine, line: DocumentLine): boolean {
  if (row.item_id !== Number(line.item_id)) return false;
  if (lot.unique_id) return text(row.unique_id) === text(lot.unique_id);
  return row.batch_no === text(lot.batch_no) && row.location_id === (Number(lot.location_id) || 0);
}

function takenFrom(row: LotRow, lines: DocumentLine[]): number {
  return lines
    .flatMap((line) => lotsOf(line).filter((lot) => isSame(row, lot, line)))
    .reduce((sum, { batch_qty }) => addDecimal(sum, toNumber(batch_qty)), 0);
}

/** The lots of a product that still hold something, named as the stock report names them. */
export function lotsInStock(desk: Desk, itemId: unknown) {
  const lots = desk
    .rows<LotRow>('lots')
    .filter((lot) => lot.qty > 0 && text(lot.item_id) === text(itemId))
    .map(({ id: _, ...lot }) => ({
      ...lot,
      location_name: desk.find('locations', lot.location_id)?.location_name ?? '',
    }));
  return {
    total_lots: lots.length,
    total_qty: lots.reduce((sum, { qty }) => addDecimal(sum, qty), 0),
    lots,
  };
}
