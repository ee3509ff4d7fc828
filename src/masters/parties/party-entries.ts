/*
 * Converts stored parties into what a form edits, and the edited entries back into the record to
 * send. On the way in, gaps take the defaults of the kind of party or the firm's own place; on the
 * way out, text is trimmed, figures become numbers and blanks are filled again. In between, a
 * change to one field yields the other fields that must move with it, as a partial object for the
 * caller to merge. In both directions the registration type decides whether a GSTIN and its date
 * are kept. The functions build new objects and leave their arguments as they are.
 */
import { firstFilled, textOf } from '@/core/answers';
import { toNumber } from '@/core/decimal';
import { firmPlace } from '@/core/firm-place';
import { defaultCountryId } from '@/core/lookups/countries';
import { blankIfZero, blankIfZeroId } from '@/core/lookups/form-values';
import { stateOptions } from '@/core/lookups/states';
import {
  type BalanceSide,
  balanceType,
  enteredBalance,
  type Party,
  partyCategory,
  registrationType,
} from '@/core/party';
import type { RecordId } from '@/core/record-id';
import { officialCode } from '@/core/typed-text';
import { noTds, type TaxEntries, taxBody } from './tax-settings';

/** What the party form holds: a record's fields as they are typed and chosen. */
export interface PartyEntries extends TaxEntries {
  party_code: string;
  party_name: string;
  contact_person: string;
  party_mobile: string;
  whatsapp_no: string;
  party_email: string;
  party_website: string;
  registration_type: string;
  tin_no: string;
  tin_reg_date: string;
  pan_no: string;
  currency: string;
  group_id: RecordId;
  country_id: RecordId;
  state_id: RecordId;
  district_name: string;
  village_name: string;
  city: string;
  party_address: string;
  party_pincode: string;
  /**
   * Figures such as this one stay text while they are edited; partyBody turns them into numbers.
   */
  distance: string;
  credit_days: string;
  credit_limit: string;
  sales_executive: RecordId;
  sales_zone_id: RecordId;
  /** Kept for a record that has one; nothing here chooses it. */
  price_structure_id: RecordId;
  /**
   * The amount alone; with `side` it makes one balance, and partyBody sends the side as
   * `balance_type`.
   */
  op_balance: string;
  side: BalanceSide;
}

/**
 * Entries hold the registration type as text, and `===` against a number would not match it.
 */
const unregistered = String(registrationType.unregistered);

/** What is empty in the form and still has a value in the record. */
export interface PartyDefaults {
  registration_type: string;
  group_id: number;
  /**
   * fillPartyForm does not show this one; partyBody puts it in where the entry is blank.
   */
  party_address?: string;
  party_pincode?: string;
}

/** A stored record as entries; what it lacks takes the defaults of its kind. */
export function fillPartyForm(party: Party, defaults: PartyDefaults): PartyEntries {
  // A record may hold one fact under either of two names; the first filled one wins, so `code`
  // goes before `party_code`.
  const text = (...fields: (keyof Party)[]) => firstFilled(party, fields);
  const registration = blankIfZeroId(party.registration_type) || defaults.registration_type;
  const isRegistered = registration !== unregistered;
  // A record without a setting counts as 'NO', and then its rate, limit, account and class come
  // out blank below, whatever it stores for them.
  const tds = text('tds_applicable') || 'NO';
  const withTds = tds !== 'NO';
  const balance = enteredBalance(party);
  const firm = firmPlace();
  const state = blankIfZeroId(party.state_id) || firm.state_id;
  // Last resort for the pincode: a stored one goes first, then the default of the kind. The firm's
  // own is of use just for a party in the firm's state, so elsewhere the field starts empty.
  const pincode = state === firm.state_id ? firm.pincode : '';
  return {
    party_code: text('code', 'party_code'),
    party_name: text('name', 'party_name'),
    contact_person: text('contact_person'),
    party_mobile: text('phone', 'party_mobile'),
    whatsapp_no: text('whatsapp_no'),
    party_email: text('party_email'),
    party_website: text('party_website'),
    registration_type: registration,
    tin_no: isRegistered ? officialCode(text('gstin', 'tin_no')) : '',
    tin_reg_date: isRegistered ? text('tin_reg_date').slice(0, 10) : '',
    pan_no: text('pan_no'),
    currency: text('currency') || 'INR',
    group_id: blankIfZeroId(party.group_id) || defaults.group_id,
    country_id: blankIfZeroId(party.country_id) || defaultCountryId,
    state_id: state,
    district_name: text('district_name'),
    village_name: text('village_name'),
    city: text('city', 'district_name'),
    party_address: text('party_address'),
    party_pincode: text('party_pincode') || (defaults.party_pincode ?? pincode),
    distance: blankIfZero(party.distance),
    credit_days: blankIfZero(party.credit_days),
    credit_limit: blankIfZero(party.credit_limit),
    sales_executive: blankIfZeroId(party.sales_executive),
    sales_zone_id: blankIfZeroId(party.sales_zone_id),
    price_structure_id: blankIfZeroId(party.price_structure_id),
    tds_applicable: tds,
    tds_per: withTds ? blankIfZero(party.tds_per) : '',
    tds_limit: withTds ? blankIfZero(party.tds_limit) : '',
    tds_acc_id: withTds ? blankIfZeroId(party.tds_acc_id) : '',
    tds_class_id: withTds ? blankIfZeroId(party.tds_class_id) : '',
    tcs_applicable: text('tcs_applicable') || 'NO',
    tcs_per: blankIfZero(party.tcs_per),
    tcs_limit: blankIfZero(party.tcs_limit),
    op_balance: blankIfZero(balance.amount),
    side: balance.side,
  };
}

/** What changes along with a field; `first` is what a new record started with. */
export function followPartyChange(
  entries: PartyEntries,
  changed: keyof PartyEntries,
  first?: PartyEntries,
): Partial<PartyEntries> {
  // `entries` must already hold the new value of the changed field, because the cases read it from
  // there.
  switch (changed) {
    case 'tin_no': {
      const told = applyGstinToParty(entries.tin_no);
      // The GSTIN may have moved the party to another state, so the comparison with `first` needs
      // the entries with `told` merged in. With `entries` alone, the old state would be compared
      // and the starting town would stay.
      return { ...told, ...(first && leftPlace({ ...entries, ...told }, first)) };
    }
    case 'state_id':
      // Without `first`, as for a stored record, the place stays as it is when the state changes.
      return first ? leftPlace(entries, first) : {};
    case 'registration_type':
      return entries.registration_type === unregistered ? { tin_no: '', tin_reg_date: '' } : {};
    case 'tds_applicable':
      return entries.tds_applicable === 'NO' ? noTds : {};
    // One balance: its side must not be that which a colleague has given to another amount meanwhile.
    case 'op_balance':
      return { side: entries.side };
    case 'side':
      return { op_balance: entries.op_balance };
    case 'district_name':
      // The address section has no field for the city, so it follows the district; otherwise a
      // stored city would outlive a changed district. Clearing the district clears the city too.
      return { city: entries.district_name };
    default:
      return {};
  }
}

/** A GSTIN begins with the code of the state and holds the PAN. */
function applyGstinToParty(typed: string): Partial<PartyEntries> {
  const gstin = typed.trim().toUpperCase();
  // For '24AAACG0123M1Z5' the first two characters give the state code '24', and positions 2 to 11
  // give the PAN 'AAACG0123M'. While the number is still being typed, an unknown code leaves the
  // state alone, and fewer than 12 characters leave the PAN alone.
  const state = stateOptions.find(({ code }) => code === gstin.slice(0, 2));
  return {
    tin_no: gstin,
    ...(state && { state_id: state.id }),
    ...(gstin.length >= 12 && { pan_no: gstin.slice(2, 12) }),
  };
}

/** The town and pincode that a new record starts with lie in its first state; in another one they are wrong. */
function leftPlace(entries: PartyEntries, first: PartyEntries): Partial<PartyEntries> {
  // An id may be a number or text, so both sides are compared as text: 5 and '5' are the same
  // state.
  if (String(entries.state_id) === String(first.state_id)) return {};
  const places = ['district_name', 'city', 'party_pincode'] as const;
  // A place is emptied just when it still equals its starting value. If the record began with
  // Surat and 395003 and the pincode was since changed to 380001, a new state clears Surat and
  // keeps 380001.
  const left = places.filter((place) => entries[place] === first[place]);
  return Object.fromEntries(left.map((place) => [place, '']));
}

/**
 * The form disables the GSTIN and its date by this same test, so what is disabled is also what
 * partyBody sends empty.
 */
export function isUnregistered({ registration_type }: PartyEntries): boolean {
  return registration_type === unregistered;
}

/**
 * Blank, 0 and text that is no number all become null.
 */
const idOrNull = (id: RecordId) => Number(id) || null;

export type PartyBody = ReturnType<typeof partyBody>;

/** The record to send. */
export function partyBody(entries: PartyEntries, category: number, defaults: PartyDefaults) {
  // A sales zone and an executive go out for customers alone; for other categories both are null,
  // whatever the entries hold.
  const isCustomer = category === partyCategory.customer;
  const isRegistered = !isUnregistered(entries);
  // District and city stand in for each other: with 'Surat' as district and no city, both are sent
  // as 'Surat'. If both are blank, both go out as empty text.
  const district = entries.district_name.trim();
  const city = entries.city.trim();
  // Credit days lose their fraction, so 30.9 goes out as 30. A blank distance is sent as null,
  // while a typed 0 stays 0. A blank address or pincode takes the default of the kind, if there is
  // one.
  return {
    party_category: category,
    party_code: entries.party_code.trim(),
    party_name: entries.party_name.trim(),
    contact_person: entries.contact_person.trim(),
    party_mobile: entries.party_mobile.trim(),
    whatsapp_no: entries.whatsapp_no.trim(),
    party_email: entries.party_email.trim(),
    party_website: entries.party_website.trim(),
    registration_type: Number(entries.registration_type),
    tin_no: isRegistered ? entries.tin_no.trim().toUpperCase() : '',
    tin_reg_date: (isRegistered && entries.tin_reg_date) || null,
    pan_no: entries.pan_no.trim().toUpperCase(),
    currency: entries.currency,
    group_id: Number(entries.group_id),
    country_id: Number(entries.country_id) || Number(defaultCountryId),
    state_id: Number(entries.state_id),
    district_name: district || city,
    village_name: entries.village_name.trim(),
    city: city || district,
    party_address: entries.party_address.trim() || (defaults.party_address ?? ''),
    party_pincode: entries.party_pincode.trim() || (defaults.party_pincode ?? ''),
    credit_days: Math.trunc(toNumber(entries.credit_days)),
    credit_limit: toNumber(entries.credit_limit),
    distance: entries.distance.trim() ? toNumber(entries.distance) : null,
    sales_executive: (isCustomer && textOf(entries.sales_executive)) || null,
    sales_zone_id: isCustomer ? idOrNull(entries.sales_zone_id) : null,
    price_structure_id: idOrNull(entries.price_structure_id),
    tax_type: '',
    ...taxBody(entries),
    op_balance: toNumber(entries.op_balance),
    balance_type: entries.side === 'Dr' ? balanceType.debit : balanceType.credit,
  };
}
