/*
 * Fixes the kind of the shared party form to `purchaseSupplier`.
 */
import { PartyForm, type PartyFormProps } from './PartyForm';
import { purchaseSupplier } from './party-kinds';

export function SupplierFormModal(props: Omit<PartyFormProps, 'kind'>) {
  return <PartyForm {...props} kind={purchaseSupplier} />;
}
