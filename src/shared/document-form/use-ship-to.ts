import { useCallback, useMemo, useRef, useState } from 'react';
import type { DeliveryAddress } from '@/core/party';
import { newestWork } from '../newest-work';
import { anywhere, useInvalidated } from '../remembered';
import type { DocumentForm } from './document-form';
import { type AddressesRead, addressStillThere, readAddresses, usualAddress } from './ship-to';
import type { DocumentChange } from './variants';

export interface ShipTo extends AddressesRead {
  isLoading: boolean;
  /** Reads the addresses of a party; the usual one is chosen unless the choice is to stay. */
  read: (partyId: string, keepsChoice?: boolean) => void;
  /** Reads those once more that could not be read. */
  again: () => void;
  /** Takes the addresses after they have been changed. */
  take: (addresses: readonly DeliveryAddress[]) => void;
  settled: () => Promise<void>;
}

const none = { addresses: [], error: null, isLoading: false };

/** The delivery addresses of a document's party, and which of them it goes to. */
export function useShipTo(form: DocumentForm, change: (by: DocumentChange) => void): ShipTo {
  const [reads] = useState(newestWork);
  const [state, setState] = useState<AddressesRead & Pick<ShipTo, 'isLoading'>>(none);
  const readLater = useRef<() => void>(undefined);
  const isAsked = form.shipTo !== undefined;

  const read = useCallback(
    (partyId: string, keepsChoice = false, isLate = false) => {
      reads.drop();
      readLater.current = undefined;
      setState({ ...none, isLoading: isAsked && partyId !== '' });
      if (!isAsked || !partyId) return;
      reads.run(readAddresses(partyId), ({ addresses, error }) => {
        setState({ addresses, error, isLoading: false });
        if (error) {
          readLater.current = () => read(partyId, keepsChoice, true);
          return;
        }
        change((values) => {
          // What has stayed for want of an answer does not turn into another address unseen.
          const stays = keepsChoice || (isLate && values.ship_to_id !== '');
          return stays ? values : { ...values, ship_to_id: usualAddress(addresses) };
        });
      });
    },
    [reads, change, isAsked],
  );
  const again = useCallback(() => readLater.current?.(), []);
  // The session had ended when the party was chosen, and goes on now.
  useInvalidated(anywhere, again);
  const take = useCallback(
    (addresses: readonly DeliveryAddress[]) => {
      readLater.current = undefined;
      setState({ ...none, addresses });
      change((values) => {
        const ship_to_id = addressStillThere(addresses, values.ship_to_id);
        return ship_to_id === values.ship_to_id ? values : { ...values, ship_to_id };
      });
    },
    [change],
  );
  return useMemo(
    () => ({ ...state, read, again, take, settled: reads.settled }),
    [state, read, again, take, reads],
  );
}
