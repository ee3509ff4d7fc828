/*
 * Offers the products of a list in a searchable select and turns the chosen id back into its item
 * for the caller. A sheet for creating a missing product opens from the same select and reports
 * what it saved through a callback of its own.
 */
import { type ComponentType, useMemo } from 'react';
import { textOf } from '@/core/answers';
import { type Item, itemCode, itemName } from '@/core/product';
import { findById } from '@/core/record-id';
import { type CreateSheetProps, useCreateSheet } from '../form/create-sheet';
import type { SearchableSelectOption } from '../picker/options';
import { SearchableSelect, type SearchableSelectProps } from '../picker/SearchableSelect';

interface ProductFieldProps {
  items: readonly Item[];
  read: SearchableSelectProps['read'];
  /** Of the line: a stored one may hold a product that the list has lost. */
  chosen: { item_id: string; item_name: string };
  /**
   * Spread last into the option, so it can replace value, label or alias. Keep the function the
   * same between renders, or the options are built anew each time.
   */
  option: (item: Item) => Partial<SearchableSelectOption>;
  placeholder?: string;
  /** Creates a product that is missing. */
  sheet: ComponentType<CreateSheetProps<Item>>;
  onChoose: (item: Item) => void;
  onCreated: (saved: Item) => void;
}

/** The product of a line. */
export function ProductField({
  items,
  read,
  chosen: { item_id, item_name },
  option,
  placeholder = 'Select Product',
  sheet,
  onChoose,
  onCreated,
}: ProductFieldProps) {
  const creation = useCreateSheet(sheet, onCreated);
  const options = useMemo(
    () =>
      items.map((item) => ({
        value: textOf(item.id),
        label: itemName(item) || `Product #${item.id}`,
        alias: itemCode(item),
        ...option(item),
      })),
    [items, option],
  );
  return (
    <div data-field="item_id">
      <SearchableSelect
        // Goods without a product have a name of their own.
        placeholder={(item_id === '' && item_name) || placeholder}
        headerTitle="Select Product"
        options={options}
        read={read}
        value={item_id}
        selectedLabel={item_name || `Product #${item_id}`}
        onSelect={(id) => {
          // An id that the list does not hold is passed over in silence: the caller hears of
          // products it can look up, never of a bare id.
          const item = findById(items, id);
          if (item) onChoose(item);
        }}
        leadsTo="qty"
        createNewLabel="Create Item"
        onCreateNew={creation.open}
      />
      {creation.element}
    </div>
  );
}
