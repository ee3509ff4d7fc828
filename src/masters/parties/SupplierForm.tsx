/*
 * Opens the shared party form with its kind fixed to `purchaseSupplier`.
 */
import { PartyForm, type PartyFormProps } from './PartyForm';
import { purchaseSupplier } from './party-kinds';

export function SupplierForm(props: Omit<PartyFormProps, 'kind'>) {
  return <PartyForm {...props} kind={purchaseSupplier} />;
}
