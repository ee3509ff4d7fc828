/*
 * Offers the products of a read in a searchable select and hands the caller the whole item, since
 * the select itself reports only an id.
 */
import { useMemo } from 'react';
import type { Item } from '@/core/product';
import { findById } from '@/core/record-id';
import { productOption } from '@/shared/picker/product-option';
import { SearchableSelect } from '@/shared/picker/SearchableSelect';
import type { RecordRead } from '@/shared/reads';

interface GoodsPickerProps {
  products: RecordRead<Item[]>;
  value: string;
  onChoose: (item: Item) => void;
  /** The key of the field that comes next. */
  leadsTo?: string;
}

/** The product that is carried, counted or adjusted. */
export function GoodsPicker({ products, value, onChoose, leadsTo = 'qty' }: GoodsPickerProps) {
  const { data: items } = products;
  // Without data the options stay undefined instead of becoming an empty list, so "not read" and
  // "no products" remain distinct.
  const options = useMemo(() => items?.map(productOption), [items]);
  return (
    <div data-field="item_id">
      <SearchableSelect
        placeholder="Select Product"
        headerTitle="Select Product"
        options={options}
        read={products}
        value={value}
        onSelect={(id) => {
          // An id that none of the loaded products bears is dropped, so onChoose is not called
          // without an item.
          const item = findById(items ?? [], id);
          if (item) onChoose(item);
        }}
        leadsTo={leadsTo}
      />
    </div>
  );
}
