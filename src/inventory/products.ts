import { textOf } from '@/core/answers';
import { normalizeDecimal, toNumber } from '@/core/decimal';
import { type Item, itemCode, itemName } from '@/core/product';
import { firstFieldThat, isNotZero } from '@/shared/document-form/else-rules';

/** A product as every screen of the store offers it. */
export function productOption(item: Item) {
  return {
    label: itemName(item) || `Item #${item.id}`,
    code: itemCode(item),
    badge: textOf(item.unit_name),
  };
}

/** What a product is worth in the store, for its price field; empty where nobody has said. */
export function stockPrice(item: Item): string {
  const price = firstFieldThat(isNotZero, item, ['purchase_price', 'price', 'rate']);
  return price === undefined ? '' : normalizeDecimal(toNumber(price));
}
