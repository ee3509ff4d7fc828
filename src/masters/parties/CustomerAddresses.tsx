import { type Party, partyText } from '@/core/party';
import type { ListDialogProps } from '@/shared/list/list-description';
import { DeliveryAddressesModal } from './DeliveryAddressesModal';

/** Where the goods of a customer in the list go. */
export function CustomerAddresses({ isOpen, onClose, record }: ListDialogProps<Party>) {
  return (
    <DeliveryAddressesModal
      {...{ isOpen, onClose }}
      partyId={record?.id}
      partyName={partyText(record, 'name') || 'Customer'}
    />
  );
}
