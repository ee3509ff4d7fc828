import { lazy } from 'react';

/** The forms of the masters, for screens that open them over their own: each is loaded when it is first needed. */

export const CustomerFormModal = lazy(async () => {
  const { CustomerFormModal } = await import('./parties/CustomerFormModal');
  return { default: CustomerFormModal };
});

export const SupplierFormModal = lazy(async () => {
  const { SupplierFormModal } = await import('./parties/SupplierFormModal');
  return { default: SupplierFormModal };
});

export const ProductFormModal = lazy(async () => {
  const { ProductFormModal } = await import('./products/ProductFormModal');
  return { default: ProductFormModal };
});

export const LedgerFormModal = lazy(async () => {
  const { LedgerFormModal } = await import('./ledgers/LedgerFormModal');
  return { default: LedgerFormModal };
});
