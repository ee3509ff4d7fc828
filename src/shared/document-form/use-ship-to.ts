import { useCallback, useMemo, useRef, useState } from 'react';
import type { DeliveryAddress } from '@/core/party';
import { newestWork } from '../newest-work';
import { anywhere, useInvalidated } from '../remembered';
import type { DocumentForm } from './document-form';
import { addressStillThere, readAddresses, usualAddress } from './ship-to';
import type { DocumentChange } from './variants';

export interface ShipTo {
  addresses: readonly DeliveryAddress[];
  isLoading: boolean;
  /** Reads the addresses of a party; the usual one is chosen unless the choice is to stay. */
  read: (partyId: string, keepsChoice?: boolean) => void;
  /** Takes the addresses after they have been changed. */
  take: (addresses: readonly DeliveryAddress[]) => void;
  settled: () => Promise<void>;
}

const none = { addresses: [], isLoading: false };

/** The delivery addresses of a document's party, and which of them it goes to. */
export function useShipTo(form: DocumentForm, change: (by: DocumentChange) => void): ShipTo {
  const [reads] = useState(newestWork);
  const [state, setState] = useState<Pick<ShipTo, 'addresses' | 'isLoading'>>(none);
  const readLater = useRef<() => void>(undefined);
  const isAsked = form.shipTo !== undefined;

  const read = useCallback(
    (partyId: string, keepsChoice = false, isLate = false) => {
      reads.drop();
      readLater.current = undefined;
      setState({ ...none, isLoading: isAsked && partyId !== '' });
      if (!isAsked || !partyId) return;
      reads.run(readAddresses(partyId), (addresses) => {
        setState({ addresses: addresses ?? [], isLoading: false });
        if (!addresses) {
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
  // The session had ended when the party was chosen, and goes on now.
  useInvalidated(anywhere, () => readLater.current?.());
  const take = useCallback(
    (addresses: readonly DeliveryAddress[]) => {
      readLater.current = undefined;
      setState({ addresses, isLoading: false });
      change((values) => {
        const ship_to_id = addressStillThere(addresses, values.ship_to_id);
        return ship_to_id === values.ship_to_id ? values : { ...values, ship_to_id };
      });
    },
    [change],
  );
  return useMemo(
    () => ({ ...state, read, take, settled: reads.settled }),
    [state, read, take, reads],
  );
}
