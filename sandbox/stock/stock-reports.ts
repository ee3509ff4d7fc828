/*
 * Works out the stock reports from the movements of goods, without keeping any balance of its own.
 * `goodsInStore` picks the products and gives each its movements; `parted` splits these by the
 * period asked for, and `quantities`, `stockValue` and `movedValue` turn the parts into figures.
 * Reports on lots start from `lotsInStore`, which adds the lots and their places. The movements
 * must come in order of date, since the value of stock depends on which purchase was the last.
 */
import {
  addDecimal,
  divideDecimal,
  multiplyDecimal,
  subtractDecimal,
  sumDecimals,
} from '@/core/decimal';
import { type Desk, text } from '../desk';
import type { ItemRow } from '../sample/products';
import { isVirtualKit, lotsAfter, type Movement, movements } from './stock';

/** What lay in the store, came and went, and what it was worth: everything from the movements. */

type Query = Record<string, string>;

/**
 * A product with all its movements, not yet cut to a period: each report does that for itself.
 */
interface Goods {
  item: Readonly<ItemRow>;
  moved: readonly Movement[];
  /** As it stands in every report. */
  names: {
    item_id: number;
    item_code: string;
    item_name: string;
    category_name: string;
    unit_name: string;
  };
}

/** The products that lie in the store, each with its movements by date. */
export function goodsInStore(desk: Desk, { category_id, item_id }: Query = {}): Goods[] {
  const nameIn = (table: string, field: string, id: number) =>
    text(desk.read(table).find((row) => row.id === id)?.[field]);
  // Read once for all products and then divided among them, rather than once for each.
  const moved = movements(desk);
  return desk
    .read<ItemRow>('items')
    .filter((item) => Number(item.stock_eff) !== 0 && !isVirtualKit(item))
    .filter((item) => !category_id || text(item.category_id) === category_id)
    .filter((item) => !item_id || text(item.id) === item_id)
    .map((item) => ({
      item,
      moved: moved.filter((movement) => movement.item_id === item.id),
      names: {
        item_id: item.id,
        item_code: item.item_code,
        item_name: item.item_name,
        category_name: nameIn('categories', 'category_name', item.category_id),
        unit_name: nameIn('units', 'unit_name', item.unit_id),
      },
    }));
}

/**
 * Dates are compared as text, which follows the calendar only while they are written year first
 * and with leading zeros.
 */
const isBefore = (date: string) => (movement: Movement) => movement.trans_date < date;
const isUntil = (date: string) => (movement: Movement) => movement.trans_date <= date;

/** The movements before a period and those in it. A missing date sets no limit. */
function parted(moved: readonly Movement[], { from_date = '', to_date }: Query) {
  // `to_date` belongs to the period. No text sorts before an empty one, so without `from_date`
  // nothing falls before the period and the opening stock is 0.
  const known = to_date ? moved.filter(isUntil(to_date)) : moved;
  const before = known.filter(isBefore(from_date));
  const during = known.filter((movement) => !isBefore(from_date)(movement));
  const inward = during.filter(({ p_or_m }) => p_or_m > 0);
  const outward = during.filter(({ p_or_m }) => p_or_m < 0);
  return { known, before, during, inward, outward };
}

/**
 * Adds up quantities without their sign, so it fits movements of one direction only. `stockAfter`
 * is the one that nets incoming against outgoing goods.
 */
const qtyOf = (moved: readonly Movement[]) => sumDecimals(moved.map(({ qty }) => qty));
export const stockAfter = (moved: readonly Movement[]) =>
  sumDecimals(moved.map(({ qty, p_or_m }) => multiplyDecimal(qty, p_or_m)));

function quantities(moved: readonly Movement[], period: Query) {
  // The balance comes from all movements up to the end, which equals opening plus in less out: 10
  // + 5 - 3 = 12.
  const { known, before, inward, outward } = parted(moved, period);
  return {
    opening_qty: stockAfter(before),
    in_qty: qtyOf(inward),
    out_qty: qtyOf(outward),
    balance_qty: stockAfter(known),
  };
}

/**
 * The keys are the values of `stock_type` in the query. With any other value the lookup finds no
 * test and `stockRegister` keeps every product.
 */
const ofStock: Record<string, (qty: number) => boolean> = {
  1: (qty) => qty > 0,
  2: (qty) => qty === 0,
  3: (qty) => qty < 0,
};
/** Products without a limit are never too few nor too many. */
const ofLimits: Record<string, (qty: number, item: ItemRow) => boolean> = {
  1: (qty, { min_stock_qty: min }) => Number(min) > 0 && qty < Number(min),
  2: (qty, { max_stock_qty: max }) => Number(max) > 0 && qty > Number(max),
};

export function stockRegister(desk: Desk, query: Query) {
  const { stock_type = '', inventory_type = '' } = query;
  // Both filters judge the balance at the end of the period, which is not today's stock when
  // `to_date` lies earlier.
  const items = goodsInStore(desk, query)
    .map(({ item, moved, names }) => ({ item, names, flow: quantities(moved, query) }))
    .filter(({ flow }) => ofStock[stock_type]?.(flow.balance_qty) ?? true)
    .filter(({ item, flow }) => ofLimits[inventory_type]?.(flow.balance_qty, item) ?? true)
    .map(({ item, names, flow }) => ({
      id: item.id,
      ...names,
      ...flow,
      stock_eff: item.stock_eff,
    }));
  return {
    from_date: query.from_date,
    to_date: query.to_date,
    total_items: items.length,
    total_stock_qty: sumDecimals(items.map(({ balance_qty }) => balance_qty)),
    items,
  };
}

/** Every movement of one product; those of one place or lot begin with what lay there. */
export function productHistory(desk: Desk, query: Query) {
  const { item_id = '', location_id, batch_no } = query;
  // There is no history without `item_id`, nor for a product that `goodsInStore` leaves out, such
  // as a virtual kit; the caller gets undefined.
  const [goods] = item_id ? goodsInStore(desk, { item_id }) : [];
  if (!goods) return undefined;
  const places = namesOfPlaces(desk);
  const moved = goods.moved
    .filter((movement) => !location_id || text(movement.location_id) === location_id)
    .filter((movement) => !batch_no || isLike(movement.batch_no, batch_no));
  // Rows are numbered within the period, so the same movement can have another `id` when the dates
  // change.
  const transactions = parted(moved, query).during.map((movement, at) => ({
    id: at + 1,
    vou_name_s: movement.vou_name_s,
    ref_no: movement.trans_number,
    ref_date: movement.trans_date,
    location_name: places.get(movement.location_id),
    batch_no: movement.batch_no,
    qty: movement.qty,
    p_or_m: movement.p_or_m,
  }));
  const { item_id: id, ...names } = goods.names;
  return {
    item: { id, ...names, stock_eff: goods.item.stock_eff },
    from_date: query.from_date,
    to_date: query.to_date,
    summary: quantities(moved, query),
    total_rows: transactions.length,
    transactions,
  };
}

/**
 * Part of a batch number is enough and case does not matter. An empty search fits every batch.
 */
const isLike = (batch: string, sought: string) =>
  batch.toLowerCase().includes(sought.toLowerCase());

function namesOfPlaces(desk: Desk): Map<number, string> {
  return new Map(desk.read('locations').map(({ id, location_name }) => [id, text(location_name)]));
}

/**
 * Opening stock counts as bought, so it has a say in the value at its own rate.
 */
const isBought = ({ vou_name_s }: Movement) => vou_name_s === 'PurInv' || vou_name_s === 'OpStk';

/**
 * What the stock was worth, by what was paid for it. The methods differ in which purchases they take for
 * the ones that are left. Goods that were never bought count at the last price.
 */
export function stockValue(
  moved: readonly Movement[],
  method: string,
  { purchase_price }: Pick<ItemRow, 'purchase_price'>,
): number {
  // Say 10 were bought at 5, then 10 at 6, and 12 are left. FIFO gives 10 × 6 + 2 × 5 = 70, LIFO
  // 10 × 5 + 2 × 6 = 62, the average 12 × 110 / 20 = 66, and the last price 12 × 6 = 72.
  const bought = moved.filter(isBought);
  const lastPrice = bought.at(-1)?.rate ?? purchase_price;
  let left = stockAfter(moved);
  if (method === 'LASTPRICE') return multiplyDecimal(left, lastPrice, 2);
  const worthOf = (wanted: readonly Movement[]) =>
    sumDecimals(wanted.map(({ qty, rate }) => multiplyDecimal(qty, rate)));
  // Multiplies before it divides, so that only the result is rounded. With nothing bought there is
  // no average, and the code below values everything at `purchase_price`.
  if (method === 'AVGPRICE' && bought.length > 0) {
    return divideDecimal(multiplyDecimal(left, worthOf(bought)), qtyOf(bought), 2);
  }
  // Under FIFO the oldest goods have gone, so what is left is matched with the newest purchases
  // first; LIFO starts with the oldest. A method that is not known is treated as FIFO. The steps
  // must run in order, as each one lowers `left` for the next.
  const taken = (method === 'LIFO' ? bought : bought.toReversed()).map((purchase) => {
    // Stock below zero takes nothing from any purchase. It stays in `left` and gets a negative
    // value at the last price: -3 at 6 is -18.
    const qty = Math.max(0, Math.min(left, purchase.qty));
    left = subtractDecimal(left, qty);
    return { ...purchase, qty };
  });
  // More can be left than was bought, for instance after a journal brought goods in; the surplus
  // counts at the last price.
  return addDecimal(worthOf(taken), multiplyDecimal(left, lastPrice), 2);
}

/** Purchases and sales count at their own prices, whatever else moves goods at the usual one. */
function movedValue(moved: readonly Movement[], { purchase_price }: ItemRow): number {
  return sumDecimals(
    moved.map((movement) => {
      // A sale of 2 at 9 counts 18, while a journal that takes out 2 counts them at the product's
      // `purchase_price`, whatever rate it bears.
      const hasPrice = isBought(movement) || movement.vou_name_s === 'Sale';
      return multiplyDecimal(movement.qty, hasPrice ? movement.rate : purchase_price);
    }),
    2,
  );
}

/** Everything that any view shows; the client leaves out what it does not need. */
export function stockInHand(desk: Desk, query: Query) {
  const stock_method = query.stock_method || 'FIFO';
  const items = goodsInStore(desk, query).map(({ item, moved, names }) => {
    // Opening value plus inward less outward need not give the closing value: sales count at their
    // selling price, stock at what was paid.
    const { known, before, inward, outward } = parted(moved, query);
    return {
      ...names,
      opening_stock: stockAfter(before),
      opening_stock_value: stockValue(before, stock_method, item),
      inward_stock: qtyOf(inward),
      inward_stock_value: movedValue(inward, item),
      outward_stock: qtyOf(outward),
      outward_stock_value: movedValue(outward, item),
      closing_stock: stockAfter(known),
      closing_stock_value: stockValue(known, stock_method, item),
    };
  });
  return { stock_method, total_items: items.length, items };
}

/** The lots of products that have any, as their reports name them. */
function lotsInStore(desk: Desk, query: Query, until?: string) {
  const places = namesOfPlaces(desk);
  // A product with `stock_eff` of 1 or less is not kept in lots and is left out. `until` limits
  // the quantity of each lot but not its `moved`, which callers have to cut to the period
  // themselves.
  return goodsInStore(desk, query)
    .filter(({ item }) => Number(item.stock_eff) > 1)
    .flatMap(({ moved, names }) =>
      lotsAfter(until ? moved.filter(isUntil(until)) : moved).map((lot) => ({
        ...names,
        ...lot,
        location_name: places.get(lot.location_id),
        moved: moved.filter(({ unique_id }) => unique_id === lot.unique_id),
      })),
    );
}

/** Without a period only lots that still hold something: documents take from them. */
export function batchSerialStock(desk: Desk, query: Query) {
  const { from_date, to_date, location_id, batch_no = '', search = '' } = query;
  const lots = lotsInStore(desk, query, to_date)
    .filter((lot) => !location_id || text(lot.location_id) === location_id)
    .filter((lot) => isLike(lot.batch_no, batch_no) && isLike(lot.batch_no, search))
    .map(({ moved, ...lot }) => {
      // `qty` of the lot is already its stock at `to_date`, so the closing balance is not taken
      // from here. With `from_date` a lot that is now empty still shows if it had stock at the
      // start or moved in the period.
      const { opening_qty, in_qty, out_qty } = quantities(moved, query);
      return { ...lot, opening_qty, in_qty, out_qty };
    })
    .filter(({ qty, ...flow }) =>
      from_date ? flow.opening_qty || flow.in_qty || flow.out_qty : qty > 0,
    );
  const sumOf = (field: 'opening_qty' | 'in_qty' | 'out_qty' | 'qty') =>
    sumDecimals(lots.map((lot) => lot[field]));
  const total_qty = sumOf('qty');
  return {
    total_lots: lots.length,
    total_qty,
    show_expiry: lots.some(({ expiry_date }) => expiry_date),
    totals: {
      op: sumOf('opening_qty'),
      in: sumOf('in_qty'),
      out: sumOf('out_qty'),
      cl: total_qty,
    },
    lots,
  };
}

/**
 * Milliseconds in a day, the unit in which `Date.parse` counts.
 */
const aDay = 86_400_000;

export function expiryStock(desk: Desk, query: Query) {
  const { as_on_date = desk.day, days = '30', expiry_status } = query;
  // The quantities are those of `as_on_date`, not of today. A lot that expires on that very day
  // has 0 days left and is not expired yet; one from the day before has -1. Expired lots pass the
  // limit of `days` as well, unless `expiry_status` holds something other than `expired`, which
  // keeps only those still good.
  const lots = lotsInStore(desk, query, as_on_date)
    .filter(({ qty, expiry_date }) => qty > 0 && expiry_date)
    .map(({ moved: _, ...lot }) => ({
      ...lot,
      days_left: (Date.parse(text(lot.expiry_date)) - Date.parse(as_on_date)) / aDay,
    }))
    .filter(({ days_left }) => days_left <= Number(days))
    .filter(({ days_left }) => !expiry_status || (expiry_status === 'expired') === days_left < 0);
  return {
    as_on_date,
    total_lots: lots.length,
    total_qty: sumDecimals(lots.map(({ qty }) => qty)),
    lots,
  };
}
