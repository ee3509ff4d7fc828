/*
 * Turns the movements of goods into a stock list, with a row for each product or, when group_by is
 * "batch", for each lot. The lots are worked out first and narrowed to a location, then gathered
 * under their products, searched by text and last filtered by quantity. Both forms share these
 * steps and differ only in what the quantity filter and the total look at.
 */
import { sumDecimals } from '@/core/decimal';
import { type Desk, text } from '../desk';
import type { ItemRow } from '../sample/products';
import { isVirtualKit, lotsAfter, movements } from './stock';

type Query = Record<string, string>;

/**
 * Keyed by the text of stock_type. Without one, no test is found and every quantity passes.
 */
const ofStock: Record<string, (qty: number) => boolean> = {
  1: (qty) => qty > 0,
  2: (qty) => qty === 0,
  3: (qty) => qty < 0,
};

/** What lies in the store now, in a row for each product or for each of its lots. */
export function stockSummary(desk: Desk, query: Query) {
  const { group_by, stock_type = '', location_id, search = '' } = query;
  const isWanted = ofStock[stock_type] ?? (() => true);
  const places = new Map(desk.read('locations').map((row) => [row.id, text(row.location_name)]));
  const units = new Map(desk.read('units').map((row) => [row.id, text(row.unit_name)]));
  // The location is applied before anything is added up, so total_qty counts that location alone.
  const lots = lotsAfter(movements(desk))
    .filter((lot) => !location_id || text(lot.location_id) === location_id)
    .map((lot) => ({ ...lot, location_name: places.get(lot.location_id) }));

  const items = desk
    .read<ItemRow>('items')
    .filter((item) => item.stock_eff !== 0 && !isVirtualKit(item))
    .map(({ id, item_name, item_code, unit_id }) => {
      const batches = lots.filter(({ item_id }) => item_id === id);
      const total_qty = sumDecimals(batches.map(({ qty }) => qty));
      return {
        item_id: id,
        item_name,
        item_code,
        unit_name: units.get(unit_id),
        total_qty,
        batches,
      };
    })
    .filter(({ item_name, item_code, batches }) => {
      const texts = batches.flatMap(({ batch_no, location_name }) => [batch_no, location_name]);
      return [item_name, item_code, ...texts].some((each) =>
        each?.toLowerCase().includes(search.toLowerCase()),
      );
    });

  if (group_by !== 'batch') {
    // Lots of 5 and -5 make a total of 0, so stock_type 2 keeps the product and shows both lots;
    // only lots that are themselves at 0 drop out.
    const rows = items
      .filter(({ total_qty }) => isWanted(total_qty))
      .map((item) => ({ ...item, batches: item.batches.filter(({ qty }) => qty !== 0) }));
    const total_stock_qty = sumDecimals(rows.map(({ total_qty }) => total_qty));
    return { items: rows, total_items: rows.length, total_stock_qty };
  }
  const rows = items
    .flatMap(({ batches, ...item }) => batches.map((lot) => ({ ...item, ...lot })))
    .filter(({ qty }) => isWanted(qty));
  // Adds qty, since total_qty is repeated on each lot's row: lots of 40, 120 and 25 would count
  // 185 three times.
  const total_stock_qty = sumDecimals(rows.map(({ qty }) => qty));
  return { rows, total_items: rows.length, total_stock_qty };
}
