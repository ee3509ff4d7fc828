/*
 * Opens the shared party form with the customer category fixed, whatever callers pass.
 */
import { partyCategory } from '@/core/party';
import { PartyFormModal, type PartyFormModalProps } from './PartyFormModal';

export function CustomerFormModal(props: Omit<PartyFormModalProps, 'category'>) {
  return <PartyFormModal {...props} category={partyCategory.customer} />;
}
