import type { SearchableSelectOption } from '@/shared/picker/options';
import { useLookup } from '@/shared/reads';
import type { PartyOption } from '@/shared/report/option-lists';
import { fetchSupplierOptions } from './store-data';

const none: readonly PartyOption[] = [];

/** From whom goods can be ordered. */
export function useSuppliers(): readonly PartyOption[] {
  return useLookup('parties?suppliers', fetchSupplierOptions) ?? none;
}

export function supplierOptions(suppliers: readonly PartyOption[]): SearchableSelectOption[] {
  return suppliers.map(({ id, name, code }) => ({
    value: id,
    label: code ? `${name} (${code})` : name,
  }));
}
