import { normalizeDecimal, toNumber } from '@/core/decimal';
import type { Item } from '@/core/product';
import { firstFieldThat, isNotZero } from '@/shared/document-form/else-rules';

/** What a product is worth in the store, for its price field; empty where nobody has said. */
export function stockPrice(item: Item): string {
  const price = firstFieldThat(isNotZero, item, ['purchase_price', 'price', 'rate']);
  return price === undefined ? '' : normalizeDecimal(toNumber(price));
}
