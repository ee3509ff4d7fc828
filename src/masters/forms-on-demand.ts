import { fetchedSheet } from '@/shared/SheetOnDemand';

/** The forms of the masters, for screens that open them over their own: each is loaded when it is first needed. */

export const CustomerFormModal = fetchedSheet(
  async () => (await import('./parties/CustomerFormModal')).CustomerFormModal,
);

export const SupplierFormModal = fetchedSheet(
  async () => (await import('./parties/SupplierFormModal')).SupplierFormModal,
);

export const ProductFormModal = fetchedSheet(
  async () => (await import('./products/ProductFormModal')).ProductFormModal,
);

export const LedgerFormModal = fetchedSheet(
  async () => (await import('./ledgers/LedgerFormModal')).LedgerFormModal,
);
