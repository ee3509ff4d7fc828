/*
 * Estimates from past sales how long each product in the store will last, gives it a status and
 * proposes a quantity to order. `stockForecast` takes the products with their movements from
 * `goodsInStore`, works out pace, days left and status for each, and then sorts the results into
 * groups by status. `demandAdvisory` stands apart: it builds its reply from the lines it is sent
 * and reads no stock.
 */
import {
  addDecimal,
  divideDecimal,
  multiplyDecimal,
  subtractDecimal,
  sumDecimals,
  toNumber,
} from '@/core/decimal';
import { addDays } from '../calendar';
import { type Desk, text } from '../desk';
import type { ItemRow } from '../sample/products';
import type { Movement } from './stock';
import { goodsInStore, stockAfter } from './stock-reports';

type Query = Record<string, string>;

const aYear = 365;
/** Days for which the stock still lasts. */
const limits = { critical: 7, low: 15 };

/** How long the stock of each product lasts, at the pace at which it has been selling. */
export function stockForecast(desk: Desk, query: Query) {
  // A missing, zero or unreadable number falls back to 30, which also keeps the division by
  // `lookback_days` away from zero.
  const lookback_days = Number(query.lookback_days) || 30;
  const coverage_days = Number(query.coverage_days) || 30;
  const all = goodsInStore(desk, query).map(({ item, moved, names }) => {
    const sales = moved.filter(({ vou_name_s }) => vou_name_s === 'Sale');
    // The first day of the span is left out: with 30 days, sales of today and of the 29 days
    // before it count.
    const soldIn = (days: number) =>
      sumDecimals(
        sales
          .filter(({ trans_date }) => trans_date > addDays(desk.day, -days))
          .map(({ qty }) => qty),
      );
    const current_stock = stockAfter(moved);
    const total_sold_qty = soldIn(lookback_days);
    const daily_sales_velocity = divideDecimal(total_sold_qty, lookback_days);
    // 60 sold in 30 days make 2 a day, so a stock of 15 lasts 7.5 days, told as 7. Without sales
    // there is no pace to divide by and the answer is null; stock below zero counts as none.
    const days_until_stockout =
      total_sold_qty > 0
        ? Math.floor(divideDecimal(Math.max(current_stock, 0), daily_sales_velocity))
        : null;
    // At 2 a day, 30 days to cover and a minimum of 10, 70 are needed; with 15 in stock, 55 are
    // proposed.
    const needed = addDecimal(
      multiplyDecimal(daily_sales_velocity, coverage_days),
      item.min_stock_qty,
    );
    const supplier = desk.find('parties', item.preferred_supplier_id);
    return {
      ...names,
      current_stock,
      min_stock_qty: item.min_stock_qty,
      max_stock_qty: item.max_stock_qty,
      lead_time_days: 7,
      lookback_days,
      total_sold_qty,
      daily_sales_velocity,
      days_until_stockout,
      stockout_date:
        days_until_stockout === null
          ? null
          : addDays(desk.day, Math.min(days_until_stockout, 9999)),
      status: statusOf(item, current_stock, days_until_stockout, soldIn(aYear)),
      recommended_reorder_qty: Math.max(0, Math.ceil(subtractDecimal(needed, current_stock))),
      preferred_party_id: supplier?.id ?? null,
      preferred_party_name: supplier?.party_name ?? null,
      last_purchase_price: lastPrice(moved) ?? item.purchase_price,
      ai_advisory_note: null,
    };
  });
  const countOf = (status: string) => all.filter((each) => each.status === status).length;
  return {
    lookback_days,
    coverage_days,
    summary: {
      ...Object.fromEntries(statuses.map((status) => [status, countOf(status)])),
      total: all.length,
    },
    // The most urgent first.
    items: statuses.flatMap((each) =>
      all.filter(({ status }) => status === each && (!query.status || status === query.status)),
    ),
  };
}

/**
 * The order matters: `items` is put together status by status in this order. A status that is not
 * listed here would be missing from both `summary` and `items`.
 */
const statuses = ['CRITICAL', 'LOW_STOCK', 'OPTIMAL', 'OVERSTOCKED', 'DEAD_STOCK'];

/**
 * The first rule that fits wins, so a product without sales in a year is dead stock even when none
 * is left. Exactly 7 days is low rather than critical, and exactly 15 is still low. A maximum of 0
 * means no limit.
 */
function statusOf(item: ItemRow, stock: number, days: number | null, soldInYear: number): string {
  if (soldInYear === 0) return 'DEAD_STOCK';
  if (stock <= 0 || (days !== null && days < limits.critical)) return 'CRITICAL';
  const isBelowMinimum = stock < toNumber(item.min_stock_qty);
  if (isBelowMinimum || (days !== null && days <= limits.low)) return 'LOW_STOCK';
  const most = toNumber(item.max_stock_qty);
  return most > 0 && stock > most ? 'OVERSTOCKED' : 'OPTIMAL';
}

/**
 * Takes the last purchase in the list, which is the latest one only as long as the movements come
 * in order of date.
 */
function lastPrice(moved: readonly Movement[]): number | undefined {
  return moved.findLast(({ vou_name_s }) => vou_name_s === 'PurInv')?.rate;
}

/** What Corvel says about products that run out. */
export function demandAdvisory(sent: unknown) {
  // Anything but an array counts as no lines. The score starts at 40 and gains 5 a line, so it
  // reaches its cap of 100 with 12 lines.
  const items = Array.isArray(sent) ? sent : [];
  const [first] = items;
  const others = items.length > 1 ? ` and ${items.length - 1} more` : '';
  return {
    demand_trend: 'Rising',
    summary: `Order ${text(first?.itemName)}${others} this week. Their stock ends before the next delivery can arrive.`,
    surge_risk_score: Math.min(100, 40 + items.length * 5),
  };
}
