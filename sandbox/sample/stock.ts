import { addDecimal, multiplyDecimal, subtractDecimal } from '@/core/decimal';
import { type Firm, openingDay, type Tables } from '../books';
import { addDays } from '../calendar';
import { type Lot, type LotRow, movements, type OpeningStockRow } from '../stock/stock';
import { type ItemRow, items } from './products';

const serialsInStock = 20;
const serialsSold = 14;

type SampleLot = Omit<Lot, 'unique_id'>;

/** Each batch product lies at two locations, its older batch close to its expiry date. */
function batches({ id, item_code }: ItemRow, day: string): SampleLot[] {
  const batch = (number: number, location_id: number, daysLeft: number, qty: number) => ({
    item_id: id,
    batch_no: `B${item_code.slice(1)}-${number}`,
    location_id,
    expiry_date: addDays(day, daysLeft),
    qty,
  });
  return [batch(1, 1, 18, 40), batch(2, 1, 240, 120), batch(3, 2, 300, 25)];
}

/** The numbers after those in stock have been sold with the sample invoices. */
function serials(item: ItemRow): SampleLot[] {
  const stem = item.item_name.replace(/[^A-Z0-9]/g, '').slice(0, 3);
  return Array.from({ length: serialsInStock + serialsSold }, (_, at) => ({
    item_id: item.id,
    batch_no: `${stem}${item.id}${String(at + 1001)}`,
    location_id: at % 4 === 3 ? 2 : 1,
    expiry_date: null,
    qty: at < serialsInStock ? 1 : 0,
  }));
}

/** Sold before their purchase was entered; out of stock; kits that have been put together. */
const unusual: Record<string, number> = {
  'Junction Box 100 mm': -4,
  'Street Light 50 W': 0,
  'Hand Tool Kit': 12,
  'Power Backup Kit': 3,
};

/** A product without batches lies in the general batch. */
function general({ id, item_name }: ItemRow): SampleLot {
  const qty = unusual[item_name] ?? 40 + ((id * 37) % 160);
  return { item_id: id, batch_no: 'GB', location_id: 1, expiry_date: null, qty };
}

/** What lies in the store today. */
export function stockToday(day: string): Lot[] {
  const tracked = (effect: number) => items.filter(({ stock_eff }) => stock_eff === effect);
  const lots = [
    ...tracked(2).flatMap((item) => batches(item, day)),
    ...tracked(3).flatMap(serials),
    ...tracked(1)
      .filter(({ kit_stock_mode }) => kit_stock_mode !== 1)
      .map(general),
  ];
  return lots.map((lot, at) => ({ ...lot, unique_id: at + 1 }));
}

export const sampleLots = (day: string): LotRow[] =>
  stockToday(day).map(({ unique_id: id, item_id, location_id, batch_no }) => ({
    id,
    item_id,
    location_id,
    batch_no,
  }));

/**
 * What must have lain there when the books began: today's stock without all that the sample vouchers have
 * moved, and never less than they have taken.
 */
export function openingStock(firm: Firm, day: string, others: Tables): OpeningStockRow[] {
  const withoutOpening: Tables = {
    ...others,
    read: (table) => (table === 'opening-stock' ? [] : others.read(table)),
  };
  const moved = movements(withoutOpening);
  return stockToday(day)
    .map(({ unique_id: id, qty: left, ...lot }) => {
      let sum = 0;
      let least = 0;
      for (const { qty, p_or_m } of moved.filter(({ unique_id }) => unique_id === id)) {
        sum = addDecimal(sum, multiplyDecimal(qty, p_or_m));
        if (left > 0) least = Math.min(least, sum);
      }
      const qty = Math.max(subtractDecimal(left, sum), -least);
      const price = items.find((item) => item.id === lot.item_id)?.purchase_price;
      const ref_date = openingDay(firm);
      return { ...lot, id, qty, amount: multiplyDecimal(qty, price), ref_date };
    })
    .filter(({ qty }) => qty > 0);
}
