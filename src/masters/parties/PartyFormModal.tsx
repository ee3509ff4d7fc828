import type { Party } from '@/core/party';
import { useOpening } from '@/shared/form/opening';
import type { RecordFormProps } from '@/shared/form/record-form';
import { PartyForm } from './PartyForm';
import { partyKindOf } from './party-kinds';

export interface PartyFormModalProps extends RecordFormProps<Party> {
  /** See `partyCategory`. */
  category: number;
  /** The name of a new party. */
  defaultName?: string;
}

/** Creates or edits a customer, a supplier or a ledger account. */
export function PartyFormModal({ category, ...props }: PartyFormModalProps) {
  const record = props.initialData;
  const opening = useOpening(props.isOpen, `${category} ${record?.id ?? ''}`);
  if (opening === 0) return null;
  return <PartyForm key={opening} kind={partyKindOf(category)} {...props} />;
}
