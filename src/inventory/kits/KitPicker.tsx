/*
 * Offers the kits of the catalogue read in a searchable list and hands the caller the whole item
 * that was chosen, while the selected value itself is held by the caller as an id.
 */
import type { Item } from '@/core/product';
import { findById } from '@/core/record-id';
import { SearchableSelect } from '@/shared/picker/SearchableSelect';
import { useCatalogue } from '@/shared/reads';
import styles from './KitPicker.module.css';
import { assembledKits, kitOption } from './kits';

interface KitPickerProps {
  value: string;
  placeholder: string;
  onChoose: (kit: Item) => void;
}

/** Chooses one of the kits that lie in the store as such. */
export function KitPicker({ value, placeholder, onChoose }: KitPickerProps) {
  const kits = useCatalogue<Item>(assembledKits.path, assembledKits.params);
  return (
    <div data-field="kit_id" className={styles.picker}>
      <SearchableSelect
        label="Product Kit"
        required
        headerTitle="Select Product Kit"
        placeholder={kits.isLoading ? 'Loading kits...' : placeholder}
        options={kits.data?.map(kitOption)}
        read={kits}
        value={value}
        onSelect={(id) => {
          // The list reports only an id, so the item is looked up again; an id that matches no
          // loaded kit changes nothing.
          const kit = findById(kits.data ?? [], id);
          if (kit) onChoose(kit);
        }}
      />
    </div>
  );
}
