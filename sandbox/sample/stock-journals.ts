/*
 * Spreads a fixed number of stock journals evenly from the start of the firm's first listed
 * financial year to the given day. The occasions take turns; linesOf turns the goods of each into
 * lines, with lots from stockToday, and journalLines completes them. The rows are made in date
 * order, because each voucher number is drawn from the rows before it.
 */
import { sumDecimals } from '@/core/decimal';
import type { Firm } from '../books';
import { addDays, firstDay } from '../calendar';
import { journalLines, type StockJournalRow, stockJournalType } from '../stock/stock-journal';
import { nextNumber } from '../vouchers/voucher-types';
import { items, units } from './products';
import { stockToday } from './stock';

/** Goods taken out are below zero. */
type Occasion = [remark: string, ...moved: [itemId: number, qty: number][]];

/**
 * The numbers are product ids. Two Hand Tool Kits (62) coming in take two each of their components
 * 26, 28 and 29 out.
 */
const occasions: readonly Occasion[] = [
  ['Broken while unloading', [12, -6]],
  ['Sample for Deccan Facility Services', [1, -2], [3, -2]],
  ['Found while tidying the racks', [56, 4]],
  ['Hand tool kits put together', [62, 2], [26, -2], [28, -2], [29, -2]],
  ['Leaked in the godown', [37, -1]],
  ['Bags torn, the rest filled anew', [34, -2], [35, -1], [36, 12]],
  ['', [54, -5]],
];
const count = 34;

/** Two pages for the year that is open; the latest but one was saved before anything was entered. */
export function sampleStockJournals(firm: Firm, day: string): StockJournalRow[] {
  const year = String(firm.financial_years[0]?.financial_year);
  const first = firstDay(year);
  const days = (Date.parse(day) - Date.parse(first)) / 86_400_000;
  const rows: StockJournalRow[] = [];
  for (let at = 0; at < count; at += 1) {
    const [remark, ...moved] = occasions[at % occasions.length] as Occasion;
    // Because of at + 1 the last journal falls on the day itself: with 340 days gone by, the first
    // comes 10 days after the start and the last 340.
    const trans_date = addDays(first, Math.floor((days * (at + 1)) / count));
    const itemList = at === count - 2 ? [] : linesOf(moved, day);
    rows.push({
      id: at + 1,
      vou_name_s: 'StJrnl',
      ...nextNumber(stockJournalType, rows, year),
      trans_date,
      remark: itemList.length > 0 ? remark : '',
      itemList,
      total_amount: sumDecimals(itemList.map(({ taxable_amount }) => taxable_amount)),
      prepared_by: at % 3 === 0 ? 'Kiran Patel' : 'Meera Shah',
      created_at: `${trans_date} 13:25:00`,
      updated_at: `${trans_date} 13:25:00`,
    });
  }
  return rows;
}

function linesOf(moved: [itemId: number, qty: number][], day: string) {
  const lots = stockToday(day);
  const lines = moved.map(([item_id, qty]) => {
    const isTracked = Number(items[item_id - 1]?.stock_eff) > 1;
    // Products kept by batch or serial number take the first lot found, for product 37 the batch
    // B037-1. For others this is false, which spreads to nothing below.
    const lot = isTracked && lots.find((each) => each.item_id === item_id);
    // The sign moves into p_or_m: -6 becomes a qty of 6 and a p_or_m of -1.
    return {
      item_id,
      qty: Math.abs(qty),
      p_or_m: Math.sign(qty),
      ...(lot && { stock_detail: [{ ...lot, batch_qty: Math.abs(qty) }] }),
    };
  });
  return journalLines(lines, {
    item: (id) => items[Number(id) - 1],
    unit: (id) => units[Number(id) - 1],
  });
}
