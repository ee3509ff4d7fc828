import { useMemo, useState } from 'react';
import { textOf } from '@/core/answers';
import type { Item } from '@/core/product';
import { findById, sameId } from '@/core/record-id';
import type { SearchableSelectOption } from '@/shared/picker/options';
import { productOption } from '@/shared/picker/product-option';
import { type RecordRead, useCatalogue } from '@/shared/reads';

export interface ProductChoice {
  products: RecordRead<Item[]>;
  options: readonly SearchableSelectOption[] | undefined;
  /** Empty while none is chosen. */
  id: string;
  /** The product as far as the list or the opener knows it. */
  item: Item | undefined;
  choose: (id: string) => void;
}

/** One product out of all; the opener may have chosen already. */
export function useProductChoice(given: Item | undefined): ProductChoice {
  const products = useCatalogue<Item>('items', { stock_eff: 1 });
  const options = useMemo(() => products.data?.map(productOption), [products.data]);
  const [id, choose] = useState(textOf(given?.id));
  const item = findById(products.data ?? [], id) ?? (sameId(given?.id, id) ? given : undefined);
  return { products, options, id, item, choose };
}
