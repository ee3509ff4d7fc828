import { listRows, textOf } from '@/core/answers';
import { apiClient } from '@/core/api-client';
import { type DeliveryAddress, isDefaultAddress } from '@/core/party';
import { answerInTime } from '@/core/patience';
import { findById, recordPath } from '@/core/record-id';

/** Where a party's goods usually go; nothing stands for the address of the party itself. */
export function usualAddress(addresses: readonly DeliveryAddress[]): string {
  const only = addresses.length === 1 ? addresses[0] : undefined;
  return textOf((addresses.find(isDefaultAddress) ?? only)?.id);
}

/** The chosen address as long as it exists. */
export function addressStillThere(addresses: readonly DeliveryAddress[], id: string): string {
  return findById(addresses, id) ? id : '';
}

export function addressLabel({ id, ship_to, party_address }: DeliveryAddress): string {
  const name = textOf(ship_to) || `Address #${id}`;
  const place = textOf(party_address);
  return place ? `${name} (${place})` : name;
}

export interface AddressesRead {
  addresses: readonly DeliveryAddress[];
  /** Why nobody knows any. The party's own address remains, or the one that was chosen before. */
  error: unknown;
}

/** The delivery addresses of a party. They decide where the goods of a document go, so an older copy will not do. */
export async function readAddresses(partyId: string): Promise<AddressesRead> {
  try {
    const path = `${recordPath('parties', partyId)}/addresses`;
    const answer = await answerInTime(apiClient.get(path, {}, { strict: true }));
    return { addresses: listRows(answer), error: null };
  } catch (error) {
    console.warn('Failed to load party delivery addresses:', error);
    return { addresses: [], error };
  }
}
