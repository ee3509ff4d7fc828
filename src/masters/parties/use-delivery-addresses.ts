/*
 * Keeps the state of a sheet that lists a party's delivery addresses and edits one of them at a
 * time. Entries, errors and the edited address are local state, while the list and the party come
 * from cached reads. Saving, deleting and adding a place go through one wrapper that turns
 * failures into messages and field errors. After a successful save or delete the form is emptied
 * where needed, the cached reads are renewed, and the opener is handed a freshly read list.
 */
import { useState } from 'react';
import { listRows, textOf, unwrapData } from '@/core/answers';
import { apiClient } from '@/core/api-client';
import { describeApiError, saveFailureText } from '@/core/failure-text';
import { isRecord, recordOf } from '@/core/json';
import { addCountry, addState } from '@/core/lookups/places';
import type { DeliveryAddress, Party } from '@/core/party';
import { recordPath } from '@/core/record-id';
import { isUnanswered } from '@/core/request-failures';
import { confirm, inform, notify } from '@/shared/feedback';
import { isToldElsewhere } from '@/shared/form/failed-save';
import type { CustomFieldProps, FieldErrors } from '@/shared/form/fields';
import { refuse } from '@/shared/form/refuse';
import { type Save, useSaveGuard } from '@/shared/form/save-guard';
import { useRecord } from '@/shared/reads';
import { invalidate } from '@/shared/remembered';
import type { NewPlace } from './AddPlaceDialog';
import {
  type AddressEntries,
  addressBody,
  addressEntries,
  newAddress,
  usualState,
  validateDeliveryAddress,
} from './delivery-address';
import { usePlaces } from './use-places';

export interface DeliveryAddressesProps {
  isOpen: boolean;
  onClose: () => void;
  /**
   * Without one, or with 0 or an empty text, there is no path to the addresses and the hook offers
   * no save.
   */
  partyId?: number | string | null;
  partyName?: string;
  /** Hears the new list after every change. */
  onChanged?: (addresses: DeliveryAddress[]) => void;
}

/** The party in the answer to its read, where it may stand one level down. */
function partyIn(answer: unknown): Pick<Party, 'state_id'> {
  // Both { state_id: 24 } and { party: { state_id: 24 } } give the state.
  const record = recordOf(unwrapData(answer));
  return isRecord(record.party) ? record.party : record;
}

const tellDone = (message: string) => notify(message, { tone: 'success', duration: 2000 });

/** The addresses of a party, the one in the form, and what can be done with them. */
export function useDeliveryAddresses({ isOpen, partyId, onChanged }: DeliveryAddressesProps) {
  const party = partyId ? recordPath('parties', partyId) : undefined;
  const path = party && `${party}/addresses`;
  // An address is edited as it stands here, and one that seems to be missing is entered again.
  const list = useRecord(path, {}, { strict: true });
  // Read only for the party's state, from which the state of a new address is proposed.
  const owner = useRecord(party);

  const [edited, setEdited] = useState<DeliveryAddress>();
  const [entries, setEntries] = useState(newAddress);
  const [errors, setErrors] = useState<FieldErrors<AddressEntries>>({});
  // The id of the address being deleted, as text. Empty while none is.
  const [deletingId, setDeletingId] = useState('');
  const guard = useSaveGuard(isOpen);

  // The edited address goes along so that its own country and state stay among the choices even
  // when the lists lack them.
  const places = usePlaces(entries.country_id, edited);
  const usual = usualState(entries.country_id, places.states ?? [], partyIn(owner.data));
  // Before the party is read, nobody knows its state.
  const values = { ...entries, state_id: entries.state_id ?? (owner.isLoading ? '' : usual) };

  // Without an address this empties the form for a new one.
  const fill = (address?: DeliveryAddress) => {
    setEdited(address);
    setEntries(address ? addressEntries(address) : newAddress);
    setErrors({});
  };

  const change: CustomFieldProps<AddressEntries>['change'] = (key, value) => {
    const placeless = { state_id: null, district_name: '', village_name: '' };
    // Picking the same country again keeps the state, district and village. Another country clears
    // them, and the null state lets a usual one be proposed for the new country.
    const isElsewhere = key === 'country_id' && value !== entries.country_id;
    setEntries((current) => ({ ...current, ...(isElsewhere && placeless), [key]: value }));
    // Only the message of the changed field goes, and that of the state when the country change
    // has just reset it.
    setErrors((current) => ({
      ...current,
      [key]: undefined,
      ...(isElsewhere && { state_id: undefined }),
    }));
  };

  const readAgain = () => {
    if (!party) return;
    void invalidate(party);
    list.again();
  };

  /** The sheet stays open for the next request, whatever became of this one. */
  const request =
    (work: Save, failedTitle: string, fallback: string): Save =>
    async () => {
      try {
        return await work();
      } catch (failure) {
        // The user has already heard of this failure, so neither a message nor field errors
        // follow.
        if (isToldElsewhere(failure)) return undefined;
        const { message, fieldErrors } = describeApiError(failure, fallback);
        setErrors(fieldErrors);
        const isUncertain = isUnanswered(failure);
        // Without an answer nobody knows whether the service did the work, so the text differs
        // from that of a plain refusal.
        const told = isUncertain ? saveFailureText(failure, fallback) : message;
        void inform(told, { title: failedTitle });
        // It may stand among the addresses all the same.
        if (isUncertain) readAgain();
        return undefined;
      }
    };

  // Catches its own failure, so that a list that cannot be read after a good save is not reported
  // as a failed save. The read is made even without a listener, because the user should hear of
  // the failure either way.
  const tellChange = async () => {
    if (!path) return;
    readAgain();
    try {
      // An empty list in place of an unread one would take the ship-to off the open document.
      const answer = await apiClient.get(path, {}, { strict: true });
      onChanged?.(listRows(answer));
    } catch (failure) {
      const { message } = describeApiError(failure, 'Failed to load delivery addresses.');
      void inform(message, { title: 'Error' });
    }
  };

  const saveDeliveryAddress: Save = () => {
    const wrong = validateDeliveryAddress(values);
    setErrors(wrong);
    // Every message stands under its field, but only the first one is announced.
    const [first] = Object.entries(wrong);
    if (first) {
      const [key, message] = first;
      void refuse({ key, message }, 'Validation');
    }
    if (first || !path) return undefined;
    const send = async () => {
      await apiClient.post(path, addressBody(values));
      // Emptied only once the post has succeeded, so a refusal leaves the entries in place. The
      // message below still tells an update from an addition, because values belongs to the render
      // in which the save began.
      fill();
      tellDone(values.id ? 'Delivery address updated.' : 'Delivery address added.');
      await tellChange();
      return guard.unlock;
    };
    return request(send, 'Save Failed', 'Failed to save delivery address.')();
  };

  const remove = async (address: DeliveryAddress) => {
    const id = textOf(address.id);
    const isSure = await confirm({
      title: 'Delete Address',
      message: 'Are you sure you want to delete this Delivery Address?',
      action: 'Delete',
      danger: true,
    });
    if (!isSure) return;
    const send = async () => {
      setDeletingId(id);
      try {
        await apiClient.delete(recordPath('parties/addresses', id));
      } finally {
        // Also after a failure, or the address would stay marked as being deleted.
        setDeletingId('');
      }
      // Deleting another address than the one in the form leaves what has been typed alone.
      const isEdited = id === values.id;
      if (isEdited) fill();
      tellDone('Delivery address deleted.');
      await tellChange();
      return isEdited ? guard.unlock : undefined;
    };
    guard.run(request(send, 'Cannot Delete Address', 'Failed to delete delivery address.'));
  };

  const addPlace = (kind: NewPlace['kind'], name: string, code: string) => {
    const send = async () => {
      const isCountry = kind === 'country';
      const added = await (isCountry ? addCountry(name) : addState(values.country_id, name, code));
      // Awaited before the choice is made, so that the renewed list can already contain the new
      // place.
      await invalidate(isCountry ? 'statutory/countries' : 'statutory/states');
      // Going through change means that a new country also clears the state of the old one.
      if (added) change(`${kind}_id`, String(added.id));
      tellDone(isCountry ? 'Country added.' : 'State added.');
      return undefined;
    };
    guard.run(request(send, 'Error', `Failed to add ${kind}.`));
  };

  return {
    ...{ guard, places, edited, deletingId, fill, remove, addPlace },
    addresses: listRows<DeliveryAddress>(list.data),
    list,
    fields: { values, errors, onChange: change },
    save: path ? saveDeliveryAddress : undefined,
  };
}
