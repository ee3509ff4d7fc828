import { textOf } from '@/core/answers';
import { firstNotZero, normalizeDecimal, toNumber } from '@/core/decimal';
import { type Item, itemName } from '@/core/product';
import { parseStockEffect } from '@/core/stock-effect';

/** What a line of the store keeps of its product. */
export function goodsOf(item: Item) {
  return {
    item_id: textOf(item.id),
    item_name: itemName(item) || `Item #${item.id}`,
    stock_eff: parseStockEffect(item.stock_eff),
  };
}

/** What a product is worth in the store, for its price field; empty where nobody has said. */
export function stockPrice(item: Item): string {
  const price = firstNotZero(item, ['purchase_price', 'price', 'rate']);
  return price && normalizeDecimal(toNumber(price));
}
