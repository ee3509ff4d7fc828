/*
 * Reads the suppliers through a shared lookup and turns them into options with the code behind the
 * name.
 */
import type { SearchableSelectOption } from '@/shared/picker/options';
import { useLookup } from '@/shared/reads';
import { fetchSupplierOptions } from './store-data';

/**
 * One constant list keeps the reference stable between renders while there is no answer.
 */
const none: readonly SearchableSelectOption[] = [];

/** From whom goods can be ordered. */
export function useSuppliers(): readonly SearchableSelectOption[] {
  return useLookup('parties?suppliers', fetchSupplierOptions) ?? none;
}

export function supplierOptions(
  suppliers: readonly SearchableSelectOption[],
): SearchableSelectOption[] {
  return suppliers.map(({ value, label, code }) => ({
    value,
    label: code ? `${label} (${code})` : label,
  }));
}
