import { lazy } from 'react';

/** The forms of the masters, for screens that open them over their own: each is loaded when it is first needed. */

export const CustomerForm = lazy(async () => {
  const { CustomerForm } = await import('./parties/CustomerForm');
  return { default: CustomerForm };
});

export const SupplierForm = lazy(async () => {
  const { SupplierForm } = await import('./parties/SupplierForm');
  return { default: SupplierForm };
});

export const ProductFormModal = lazy(async () => {
  const { ProductFormModal } = await import('./products/ProductFormModal');
  return { default: ProductFormModal };
});

export const LedgerFormModal = lazy(async () => {
  const { LedgerFormModal } = await import('./ledgers/LedgerFormModal');
  return { default: LedgerFormModal };
});
