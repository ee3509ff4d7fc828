import { partyCategory } from '@/core/party';
import { PartyFormModal, type PartyFormModalProps } from './PartyFormModal';

/** A ledger without its taxes, for whoever needs one on the way. The whole form is `LedgerFormModal`. */
export function LedgerForm(props: Omit<PartyFormModalProps, 'category'>) {
  return <PartyFormModal {...props} category={partyCategory.ledger} />;
}
