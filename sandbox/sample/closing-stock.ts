/*
 * Values the sample stock at each past quarter end by replaying the stock movements up to that
 * date and multiplying the remaining lots by the items' purchase prices.
 */
import { multiplyDecimal, sumDecimals } from '@/core/decimal';
import type { Firm, Row, Tables } from '../books';
import { lotsAfter, movements } from '../stock/stock';
import type { ItemRow } from './products';

/** What the stock was worth when it was counted. */
export interface ClosingStockRow extends Row {
  trans_date: string;
  closing_amount: number;
  remark: string;
}

/**
 * The closing date of March belongs to the calendar year in which the financial year ends; the
 * string comparison with '04' below picks it out. A year from April 2024 thus gives 2024-06-30 to
 * 2025-03-31.
 */
const countedOn = ['06-30', '09-30', '12-31', '03-31'];

/** Counted at the end of each quarter, at purchase prices. */
export function sampleClosingStock(
  { financial_years }: Firm,
  day: string,
  others: Tables,
): ClosingStockRow[] {
  const moved = movements(others);
  const prices = new Map(
    others.read<ItemRow>('items').map(({ id, purchase_price }) => [id, purchase_price]),
  );
  // Years may come newest first, so the dates are sorted before ids are given by position. A
  // quarter ending on the day itself is not yet counted.
  return financial_years
    .flatMap(({ start_date, end_date }) =>
      countedOn.map((date) => `${(date < '04' ? end_date : start_date).slice(0, 4)}-${date}`),
    )
    .filter((date) => date < day)
    .sort()
    .map((trans_date, at) => {
      // ISO dates compare correctly as strings; movements of the counting day are included.
      const lots = lotsAfter(moved.filter((movement) => movement.trans_date <= trans_date));
      const worth = lots.map(({ item_id, qty }) => multiplyDecimal(qty, prices.get(item_id)));
      return {
        id: at + 1,
        trans_date,
        closing_amount: sumDecimals(worth, 2),
        remark: trans_date.endsWith('03-31') ? 'Counted for the balance sheet' : '',
        prepared_by: 'Kiran Patel',
        created_at: `${trans_date} 19:15:00`,
        updated_at: `${trans_date} 19:15:00`,
      };
    });
}
