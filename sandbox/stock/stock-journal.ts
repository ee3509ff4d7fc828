import { multiplyDecimal, sumDecimals, toNumber } from '@/core/decimal';
import type { Row } from '../books';
import { type Desk, stampOf, text } from '../desk';
import { refuse } from '../envelope';
import type { ItemRow } from '../sample/products';
import { fileVouchers, requireFreeNumber, type VoucherType } from '../vouchers/voucher-types';
import { type VoucherRow, withNumber } from '../vouchers/vouchers';
import { lotsTold, requireStock, type StockVoucher } from './stock';

type Fields = Record<string, unknown>;

/** Goods moved by hand, some into the store and some out of it. */
export interface StockJournalRow extends VoucherRow, StockVoucher {
  remark: string;
  itemList: StockJournalLine[];
  total_amount: number;
}

type StockJournalLine = StockVoucher['itemList'][number] & Row & { taxable_amount: number };

/** What the lines of a journal are read against. */
export interface StockMasters {
  item(id: unknown): ItemRow | undefined;
  unit(id: unknown): Row | undefined;
}

export const stockJournalType: VoucherType<StockJournalRow> = {
  table: 'stock-journal',
  series: [
    { code: 'StJrnl', title: 'Stock Journal', prefix: 'STJV' },
    { code: 'StJrnl', title: 'Breakage and Samples', prefix: 'BRK' },
  ],
  numberField: 'trans_number',
  dateField: 'trans_date',
};
fileVouchers(stockJournalType);

/**
 * The journal to keep, from the body of a save or from any other posting that moves goods: its number is
 * free, its lines are whole, and its lots hold what it takes, unless it asks not to look.
 */
export function stockJournalFrom(
  { itemData, skip_stock_check, ...sent }: Fields & { id: number },
  old: StockJournalRow | undefined,
  desk: Desk,
): StockJournalRow {
  const lines = Array.isArray(itemData) ? itemData : (old?.itemList ?? []);
  const itemList = journalLines(lines, {
    item: (id) => desk.read<ItemRow>('items').find((item) => text(item.id) === text(id)),
    unit: (id) => desk.read('units').find((unit) => text(unit.id) === text(id)),
  });
  const row = withNumber(
    {
      ...(sent as unknown as StockJournalRow),
      ...stampOf(old, desk),
      itemList,
      total_amount: sumDecimals(itemList.map(({ taxable_amount }) => taxable_amount)),
    },
    stockJournalType,
    desk,
  );
  requireFreeNumber(stockJournalType, row, desk.read('stock-journal'));
  requireLots(itemList);
  if (!skip_stock_check) requireStock(desk, row, old);
  return row;
}

/** Refuses goods that are kept in lots where their lines do not name the lots of all of them. */
function requireLots(lines: readonly StockJournalLine[]): void {
  const lacking = lines.filter(({ stock_eff, stock_detail, qty }) => {
    const named = sumDecimals(lotsTold(stock_detail).map(({ batch_qty }) => batch_qty));
    return Number(stock_eff) > 1 && named !== qty;
  });
  if (lacking.length === 0) return;
  const names = lacking.map(({ item_name }) => `"${item_name}"`).join(', ');
  throw refuse(`Batches or serial numbers are missing: ${names}.`);
}

/** What a line does not say follows from its product. */
export function journalLines(lines: readonly Fields[], masters: StockMasters): StockJournalLine[] {
  return lines.map((line, at) => {
    const item = masters.item(line.item_id);
    const unit_id = line.unit_id || item?.unit_id;
    const price = toNumber(line.price ?? item?.purchase_price);
    const p_or_m = Number(line.p_or_m) < 0 ? -1 : 1;
    return {
      item_code: item?.item_code,
      item_name: item?.item_name,
      stock_eff: item?.stock_eff,
      stock_detail: [],
      ...line,
      id: at + 1,
      item_id: Number(line.item_id),
      unit_id,
      unit_name: line.unit_name || masters.unit(unit_id)?.unit_name,
      qty: toNumber(line.qty),
      price,
      taxable_amount: multiplyDecimal(line.qty, price, 2),
      p_or_m,
      in_out_type: p_or_m < 0 ? 'OUT' : 'IN',
    };
  });
}
