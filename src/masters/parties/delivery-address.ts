import { textOf } from '@/core/answers';
import { toNumber } from '@/core/decimal';
import { firmPlace } from '@/core/firm-place';
import { defaultCountryId } from '@/core/lookups/countries';
import { blankIfZeroId, gstinPattern } from '@/core/lookups/form-values';
import type { StateOption } from '@/core/lookups/states';
import type { DeliveryAddress, Party } from '@/core/party';
import { findById } from '@/core/record-id';
import { type Check, missing } from '@/shared/form/checks';
import type { FieldErrors } from '@/shared/form/fields';

/** What the address form holds. */
export interface AddressEntries {
  /** Empty for a new address. */
  id: string;
  ship_to: string;
  tin_no: string;
  country_id: string;
  /** Null until somebody chooses: then it is the usual one of the country. */
  state_id: string | null;
  district_name: string;
  village_name: string;
  party_pincode: string;
  distance: string;
  party_address: string;
}

export const newAddress: AddressEntries = {
  id: '',
  ship_to: '',
  tin_no: '',
  country_id: defaultCountryId,
  state_id: null,
  district_name: '',
  village_name: '',
  party_pincode: '',
  distance: '',
  party_address: '',
};

export function addressEntries(address: DeliveryAddress): AddressEntries {
  return {
    id: textOf(address.id),
    ship_to: textOf(address.ship_to),
    tin_no: textOf(address.tin_no).toUpperCase(),
    country_id: blankIfZeroId(address.country_id) || defaultCountryId,
    state_id: blankIfZeroId(address.state_id),
    district_name: textOf(address.district_name),
    village_name: textOf(address.village_name),
    party_pincode: textOf(address.party_pincode),
    distance: textOf(address.distance),
    party_address: textOf(address.party_address),
  };
}

/**
 * The state that a new address starts with, once the states of its country are known: that of the party,
 * else the firm's own.
 */
export function usualState(
  countryId: string,
  states: readonly StateOption[],
  party: Pick<Party, 'state_id'>,
): string {
  const own = findById(states, party.state_id);
  if (own || countryId !== defaultCountryId) return textOf(own?.id);
  return textOf((findById(states, firmPlace().state_id) ?? states[0])?.id);
}

const gstinOf = ({ tin_no }: AddressEntries) => tin_no.trim().toUpperCase();

const addressChecks: readonly Check<AddressEntries>[] = [
  missing('ship_to', 'Ship To Name is required.'),
  missing('country_id', 'Country is required.'),
  missing('state_id', 'State is required.'),
  missing('party_pincode', 'Pincode is required.'),
  missing('party_address', 'Delivery Address is required.'),
  {
    key: 'tin_no',
    message: 'GSTIN / TIN must be 15 characters.',
    fails: (entries) => gstinOf(entries) !== '' && gstinOf(entries).length !== 15,
  },
  {
    key: 'tin_no',
    message: 'Invalid GSTIN format.',
    fails: (entries) => gstinOf(entries).length === 15 && !gstinPattern.test(gstinOf(entries)),
  },
];

/** A text for each field that is wrong, in the order of the checks. */
export function validateDeliveryAddress(entries: AddressEntries): FieldErrors<AddressEntries> {
  const failed = addressChecks.filter((check) => check.fails(entries));
  return Object.fromEntries(failed.map(({ key, message }) => [key, message]));
}

const asSentId = (id: string | null) => Number(id) || id;

/** What is sent, for a new address as for a changed one. */
export function addressBody(entries: AddressEntries) {
  return {
    id: entries.id,
    ship_to: entries.ship_to.trim(),
    tin_no: gstinOf(entries),
    country_id: asSentId(entries.country_id),
    state_id: asSentId(entries.state_id),
    district_name: entries.district_name.trim(),
    village_name: entries.village_name.trim(),
    party_pincode: entries.party_pincode.trim(),
    distance: toNumber(entries.distance),
    party_address: entries.party_address.trim(),
  };
}

/** The parts that say anything. */
export const joined = (separator: string, ...parts: unknown[]) =>
  parts.map(textOf).filter(Boolean).join(separator);

/** An address as it stands on a parcel, in up to three lines. */
export function formatDeliveryAddress(address: DeliveryAddress): string {
  const state = textOf(address.state_name);
  const code = textOf(address.state_code);
  return joined(
    '\n',
    address.party_address,
    joined(', ', address.village_name, address.district_name),
    joined(
      ', ',
      state && code ? `${state} (${code})` : state,
      joined(' - ', address.country_name, address.party_pincode),
    ),
  );
}
