/*
 * Keeps lists that belong to a product, with one set of routes made by addRecords for both price
 * changes and opening stock. A kind of record supplies its name, which is path and table at once,
 * and functions to show, save and remove a row. Saving may reach beyond the row: a price in force
 * is copied onto the product, and opening stock feeds the stock movements that later checks read.
 */
import { toNumber } from '@/core/decimal';
import { nextId, openingDay, type Row, removeRow } from '../books';
import { listAnswer } from '../collection';
import { type Api, bodyOf, type Desk, deskOf, type Request, text } from '../desk';
import { ok, refuse, refuseFields } from '../envelope';
import type { PriceEffectRow } from '../sample/price-effects';
import type { ItemRow } from '../sample/products';
import { batchKey, lotsAfter, movements, type OpeningStockRow, requireStock } from '../stock/stock';
import { itemOf } from './products';

interface ProductRecordRow extends Row {
  item_id: number;
}

/** What is kept for one product in a list of its own. */
interface ProductRecords<T extends ProductRecordRow> {
  /** Below the product, and the table. */
  name: string;
  /**
   * Shapes a row for the answer; what it adds is not stored.
   */
  show: (row: T, desk: Desk) => object;
  /**
   * Gets the fields with id and item_id already settled, and returns the row to keep. It may throw
   * to refuse, or change the item.
   */
  save: (sent: Record<string, unknown> & ProductRecordRow, item: ItemRow, desk: Desk) => T;
  /**
   * Throws if the row must stay; it does not take the row out itself.
   */
  remove?: (row: T, desk: Desk) => void;
}

/** The prices of a product from certain days on, and what the firm held of it at first. */
export default function productRecords(api: Api): void {
  addRecords<PriceEffectRow>(api, {
    name: 'price-effects',
    // The time is added for the answer alone; the table keeps the bare date, which the comparisons
    // below need.
    show: (row) => ({ ...row, effect_date: `${row.effect_date} 00:00:00` }),
    save({ id, item_id, effect_date, purchase_price, sales_price }, item, desk) {
      const prices = {
        purchase_price: toNumber(purchase_price),
        sales_price: toNumber(sales_price),
      };
      const date = text(effect_date);
      // True if another price of this product, already in force, starts later than this one. The
      // record's own earlier state is left out, or moving its date back would block itself.
      const isOutdated = desk
        .read<PriceEffectRow>('price-effects')
        .filter((row) => row.item_id === item_id && row.id !== id && row.effect_date <= desk.day)
        .some((row) => row.effect_date > date);
      // Dates are compared as text, which works for year-month-day. On 10 May a price from 1 April
      // is kept but not applied if one from 1 May exists; a price from 2 May is applied.
      if (date <= desk.day && !isOutdated) {
        Object.assign(item, prices, { price: prices.sales_price });
      }
      return { id, item_id, effect_date: date, ...prices };
    },
  });
  addRecords<OpeningStockRow>(api, {
    name: 'opening-stock',
    show: (row, desk) => ({
      ...row,
      item_name: desk.find('items', row.item_id)?.item_name ?? '',
      location_name: desk.find('locations', row.location_id)?.location_name ?? '',
    }),
    save: openingEntryFrom,
    remove: ({ item_id, qty, location_id, batch_no }, desk) => {
      // Tries the removal as an issue of the whole quantity today, with p_or_m -1, from the same
      // place and batch. If part of it is sold, requireStock is to refuse and the row stays.
      const stock_detail = [{ location_id, batch_no, batch_qty: qty }];
      requireStock(desk, {
        vou_name_s: 'OpStk',
        trans_number: '',
        trans_date: desk.day,
        itemList: [{ item_id, qty, p_or_m: -1, stock_detail }],
      });
    },
  });
}

function openingEntryFrom(
  { id, item_id, ...sent }: Record<string, unknown> & ProductRecordRow,
  item: ItemRow,
  desk: Desk,
): OpeningStockRow {
  const batch_no = text(sent.batch_no);
  const qty = toNumber(sent.qty);
  // Written as a negation so that NaN is refused along with zero and less.
  if (!(qty > 0)) throw refuseFields({ qty: 'Quantity must be greater than 0.' });
  // Batch numbers are compared by their batchKey, not as typed.
  const held = lotsAfter(movements(desk, item_id)).find(
    (lot) => batchKey(lot.batch_no) === batchKey(batch_no),
  );
  // With stock_eff 3 a batch_no may not come in again while it is in stock; with other values a
  // further entry is accepted.
  if (item.stock_eff === 3 && held && held.qty > 0) {
    throw refuseFields({ batch_no: `${batch_no} is in stock already.` });
  }
  // Fields are named one by one, so others in the body are dropped. The entry is dated on the
  // firm's opening day, whatever date was sent.
  return {
    id,
    item_id,
    qty,
    batch_no,
    amount: toNumber(sent.amount),
    location_id: toNumber(sent.location_id),
    expiry_date: text(sent.expiry_date) || null,
    ref_date: openingDay(desk.firm),
  };
}

function addRecords<T extends ProductRecordRow>(
  api: Api,
  { name, show, save, remove }: ProductRecords<T>,
): void {
  const path = `/items/:id{[0-9]+}/${name}`;
  // Serves POST and PUT alike: the id in the body, not the method, decides between adding and
  // changing.
  const write = (request: Request) => {
    const desk = deskOf(request);
    const item = itemOf(request);
    const sent = bodyOf(request);
    const rows = desk.rows<T>(name);
    const old = rows.find((row) => text(row.id) === text(sent.id));
    if (text(sent.id) && !old) throw refuse('Record not found.', 404);
    // id and item_id follow the spread, so the product in the path wins over the body. If save
    // throws, the list is still untouched.
    const kept = save({ ...sent, id: old?.id ?? nextId(rows), item_id: item.id }, item, desk);
    if (old) rows[rows.indexOf(old)] = kept;
    else rows.push(kept);
    return ok(show(kept, desk), 'Saved successfully.');
  };
  const drop = (request: Request, id: string | undefined) => {
    const desk = deskOf(request);
    const rows = desk.rows<T>(name);
    const row = rows.find((each) => text(each.id) === id);
    if (!row) throw refuse('Record not found.', 404);
    // Runs before the row is taken out, so a refusal leaves the list as it was.
    remove?.(row, desk);
    removeRow(rows, row);
    return ok(null, 'Deleted successfully.');
  };

  api.get(path, (request) => {
    const desk = deskOf(request);
    const { id } = itemOf(request);
    const ofItem = desk.read<T>(name).filter(({ item_id }) => item_id === id);
    return listAnswer(ofItem, request.req.query(), { perPage: Number.POSITIVE_INFINITY }, (row) =>
      show(row, desk),
    );
  });
  api.post(path, write);
  api.put(path, write);
  api.delete(`${path}/:entry`, (request) => drop(request, request.req.param('entry')));
  // The same removal for callers that know the record but not its product.
  api.delete(`/items/${name}/:entry`, (request) => drop(request, request.req.param('entry')));
}
