import { PartyForm, type PartyFormProps } from './PartyForm';
import { partyKindOf } from './party-kinds';

export interface PartyFormModalProps extends Omit<PartyFormProps, 'kind'> {
  /** See `partyCategory`. */
  category: number;
}

/** Creates or edits a customer, a supplier or a ledger account. */
export function PartyFormModal({ category, ...props }: PartyFormModalProps) {
  return <PartyForm {...props} kind={partyKindOf(category)} />;
}
