import { firstFilled, textOf } from '@/core/answers';
import { toNumber } from '@/core/decimal';
import { isRecord, type JsonRecord, recordOf } from '@/core/json';
import { blankIfZeroId } from '@/core/lookups/form-values';
import { recordPath } from '@/core/record-id';

/** Everything a document tells of its party; what it doesn't tell is empty. */
export interface DocumentParty {
  name: string;
  code: string;
  gstin: string;
  pan: string;
  state: string;
  contactPerson: string;
  mobile: string;
  whatsapp: string;
  email: string;
  website: string;
  /** In kilometres. */
  distance: number;
  address: string;
}

/** The party lies within the document, flat beside its other fields, or both, in part. */
export function partyOf(record: JsonRecord): DocumentParty {
  const party = recordOf(record.party);
  const nested = isRecord(record.party_details) ? record.party_details : party;
  const own = (...fields: string[]) =>
    firstFilled(nested, fields) || firstFilled(record, fields) || '';
  const inParty = (...fields: string[]) => firstFilled(party, fields);
  const stateName = own('state_name') || inParty('state_name');
  const stateCode = own('state_code') || inParty('state_code');
  return {
    name: own('party_name') || inParty('name', 'party_name'),
    code: own('party_code') || inParty('party_code'),
    gstin: own('tin_no') || inParty('tin_no', 'gst_no'),
    pan: own('pan_no') || inParty('pan_no'),
    state: stateName && stateCode ? `${stateName} (${stateCode})` : stateName || stateCode,
    contactPerson: own('contact_person'),
    mobile:
      own('party_mobile') ||
      inParty('mobile') ||
      firstFilled(record, ['party_contact']) ||
      inParty('phone') ||
      firstFilled(record, ['contact_no']),
    whatsapp: own('whatsapp_no'),
    email: own('party_email') || inParty('email'),
    website: own('party_website'),
    distance: toNumber(own('distance')),
    address: joinAddressParts({
      address: own('party_address') || inParty('address') || textOf(record.billing_address),
      city: own('village_name'),
      district: own('district_name'),
      stateName,
      pincode: own('party_pincode') || textOf(record.pincode),
      country: own('country_name'),
    }),
  };
}

/** Where a party or an account is read that a document names by its id; none where it names nobody. */
export function partyPath(stored: unknown): string | undefined {
  const id = blankIfZeroId(stored);
  return id ? recordPath('parties', id) : undefined;
}

interface AddressParts {
  address: string;
  city: string;
  district: string;
  stateName: string;
  pincode: string;
  country: string;
}

/** One line for the whole address. Many people write the city into the address already. */
export function joinAddressParts(parts: AddressParts): string {
  const { address, city, district, stateName, pincode, country } = parts;
  const isNamed = (part: string) => address.toLowerCase().includes(part.toLowerCase());
  const isCity = district.toLowerCase() === city.toLowerCase();
  const state = [stateName, pincode].filter(Boolean).join(' - ');
  return [
    address,
    !isNamed(city) && city,
    !isNamed(district) && !isCity && district,
    (!pincode || !isNamed(pincode)) && state,
    country.toLowerCase() !== 'india' && !isNamed(country) && country,
  ]
    .filter(Boolean)
    .join(', ');
}
