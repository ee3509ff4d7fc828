import type { Row } from '../books';
import { addDays } from '../calendar';

/** The prices of a product from a day on. */
export interface PriceEffectRow extends Row {
  item_id: number;
  effect_date: string;
  purchase_price: number;
  sales_price: number;
}

/** What sunflower oil has cost for a while, and what it will cost. */
export const samplePriceEffects = (day: string): PriceEffectRow[] => [
  { id: 1, item_id: 45, effect_date: addDays(day, -50), purchase_price: 1840, sales_price: 1985 },
  { id: 2, item_id: 45, effect_date: addDays(day, 25), purchase_price: 1895, sales_price: 2040 },
];
