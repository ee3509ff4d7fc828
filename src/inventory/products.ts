import { firstNotZero, normalizeDecimal, toNumber } from '@/core/decimal';
import type { Item } from '@/core/product';

/** What a product is worth in the store, for its price field; empty where nobody has said. */
export function stockPrice(item: Item): string {
  const price = firstNotZero(item, ['purchase_price', 'price', 'rate']);
  return price && normalizeDecimal(toNumber(price));
}
