import { textOf } from '@/core/answers';
import { type Item, itemCode, itemName } from '@/core/product';
import type { SearchableSelectOption } from './options';

/** A product as the screens of masters and store offer it. */
export function productOption(item: Item): SearchableSelectOption {
  return {
    value: textOf(item.id),
    label: itemName(item) || `Item #${item.id}`,
    code: itemCode(item),
    badge: textOf(item.unit_name),
  };
}
