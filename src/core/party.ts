import { firstFilled, textOf } from './answers';
import { type DecimalInput, toNumber } from './decimal';
import type { OptionalId, RecordId } from './record-id';

/** The kinds of record that share the party master. */
export const partyCategory = { customer: 1, supplier: 2, vendor: 3, ledger: 4 } as const;

/** The GST registration of a party. */
export const registrationType = {
  registered: 1,
  composition: 2,
  overseas: 3,
  unregistered: 4,
} as const;

/** The side of an opening balance. */
export const balanceType = { debit: -1, credit: 1 } as const;

export type BalanceSide = 'Dr' | 'Cr';

/** Which taxes are deducted or collected with a party. Under "NO" all figures of that tax are 0. */
export interface PartyTaxFields {
  /** "NO", "YES-FROM-START" or, once the limit is reached, "YES-FROM-LIMIT". */
  tds_applicable?: string | null;
  tds_per?: DecimalInput;
  tds_limit?: DecimalInput;
  /** The ledger account that takes the deducted tax. */
  tds_acc_id?: OptionalId;
  /** A type of deductee; for a ledger of duties and taxes a nature of payment. */
  tds_class_id?: OptionalId;
  /** "NO" or "YES-SALES". */
  tcs_applicable?: string | null;
  tcs_per?: DecimalInput;
  tcs_limit?: DecimalInput;
}

/** Other names under which some answers carry a party's fields. They are read and never sent. */
export interface PartyReadAliases {
  code?: string | null;
  name?: string | null;
  phone?: string | null;
  gstin?: string | null;
  gst_no?: string | null;
  email?: string | null;
  opening_balance?: DecimalInput;
  /** The side of the opening balance as text. */
  c_or_d?: string | null;
}

/** A customer, a supplier or a ledger account, as the service sends it. */
export interface Party extends PartyTaxFields, PartyReadAliases {
  id?: OptionalId;
  party_category?: DecimalInput;
  party_code?: string | null;
  party_name?: string | null;
  contact_person?: string | null;
  party_mobile?: string | null;
  whatsapp_no?: string | null;
  party_email?: string | null;
  party_website?: string | null;
  registration_type?: DecimalInput;
  /** The GSTIN. */
  tin_no?: string | null;
  tin_reg_date?: string | null;
  pan_no?: string | null;
  currency?: string | null;
  group_id?: OptionalId;
  country_id?: OptionalId;
  state_id?: OptionalId;
  district_name?: string | null;
  village_name?: string | null;
  city?: string | null;
  party_address?: string | null;
  party_pincode?: string | number | null;
  credit_days?: DecimalInput;
  credit_limit?: DecimalInput;
  /** In kilometres. */
  distance?: DecimalInput;
  /** The id of a user. */
  sales_executive?: OptionalId;
  sales_zone_id?: OptionalId;
  price_structure_id?: OptionalId;
  /** For a ledger of duties and taxes: "GST", "TDS", "TCS" or "OTHER". */
  tax_type?: string | null;
  /** An amount without sign beside `balance_type`; old records carry the sign here. */
  op_balance?: DecimalInput;
  balance_type?: DecimalInput;

  // Worked out by the service.
  state_name?: string | null;
  /** The GST code of the state, which decides between tax within the state and between states. */
  state_code?: string | number | null;
  country_name?: string | null;
  group_code?: string | null;
  group_name?: string | null;
  /** Names a ledger that every firm has, such as that of the GST on sales. */
  system_code?: string | null;
  sales_zone_name?: string | null;
  sales_executive_name?: string | null;
  /** The current balance in words. */
  balance?: string | number | null;
}

/** A place that goods for a party are shipped to. */
export interface DeliveryAddress {
  id: RecordId;
  ship_to?: string | null;
  tin_no?: string | null;
  country_id?: OptionalId;
  state_id?: OptionalId;
  district_name?: string | null;
  village_name?: string | null;
  party_pincode?: string | number | null;
  distance?: DecimalInput;
  party_address?: string | null;

  // Worked out by the service.
  country_name?: string | null;
  state_name?: string | null;
  state_code?: string | number | null;
  is_default?: number | string | boolean | null;
  contact_person?: string | null;
  mobile?: string | null;

  // Other names under which some answers carry a field. They are read and never sent.
  address?: string | null;
  city?: string | null;
  pincode?: string | number | null;
}

export function isDefaultAddress({ is_default }: DeliveryAddress): boolean {
  return is_default === true || textOf(is_default) === '1';
}

const namesOnReading = {
  code: ['party_code', 'code'],
  name: ['party_name', 'name'],
  mobile: ['party_mobile', 'phone'],
  gstin: ['tin_no', 'gst_no'],
  email: ['party_email', 'email'],
  place: ['village_name', 'city'],
} satisfies Record<string, (keyof Party)[]>;

/** A detail of a party for lists, pickers and documents, whatever its answer calls it. */
export function partyText(
  party: Party | null | undefined,
  detail: keyof typeof namesOnReading,
): string {
  return firstFilled(party, namesOnReading[detail]);
}

/** What a picker shows for a party: even a nameless one can be told from the others. */
export function partyLabel(party: Party, kind = 'Party'): string {
  return partyText(party, 'name') || `${kind} #${textOf(party.id)}`;
}

/** A party as pickers take it: called by its name, and found by its code too. */
export function partyOption(party: Party, kind?: string) {
  return {
    value: textOf(party.id),
    label: partyLabel(party, kind),
    alias: partyText(party, 'code'),
  };
}

/**
 * The amount without sign, and its side: the stored one, else the one that a minus sign tells, else the
 * usual one.
 */
export function openingBalance(
  party: Party,
  usualSide: BalanceSide = 'Cr',
): { amount: number; side: BalanceSide } {
  const balance = toNumber(firstFilled(party, ['op_balance', 'opening_balance']));
  const told = sideOf(party.c_or_d) ?? sideOf(party.balance_type);
  return { amount: Math.abs(balance), side: told ?? (balance < 0 ? 'Dr' : usualSide) };
}

/** The same for a form: the side that was entered counts before the word that the service puts beside it. */
export function enteredBalance(party: Party) {
  return openingBalance(textOf(party.balance_type) ? { ...party, c_or_d: null } : party);
}

/** Of a word or a signed number; 0 and whatever is empty tell none. */
function sideOf(told: unknown): BalanceSide | undefined {
  const text = textOf(told).toUpperCase();
  if (text.startsWith('D') || toNumber(text) < 0) return 'Dr';
  return text.startsWith('C') || toNumber(text) > 0 ? 'Cr' : undefined;
}
