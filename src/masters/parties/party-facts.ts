/*
 * Words a party for display: single texts for balance, registration, initials and addresses, and
 * lists of labelled facts for the account and its taxes. Values pass through textOf or similar
 * helpers first, so a field may be a number, text or absent. A missing value shows as '-', falls
 * back to what is usual for the party, or drops its line, depending on the fact.
 */
import { firstFilled, textOf } from '@/core/answers';
import { formatDate } from '@/core/dates';
import { blankIfZero } from '@/core/lookups/form-values';
import {
  type BalanceSide,
  type DeliveryAddress,
  openingBalance,
  type Party,
  partyText,
} from '@/core/party';
import { plainInr } from '@/core/rupees';
import { gstRegistrationTypeLabels } from '@/shared/code-tables/parties';
import type { ShownFact } from '@/shared/record-view/FactList';
import { joined } from './delivery-address';

/** What stands where a party itself says nothing. */
export interface UsualParty {
  group: string;
  side: BalanceSide;
}

export function balanceText(party: Party, { side: usual }: UsualParty, places: number): string {
  // The usual side goes along for a balance that does not tell its own.
  const { amount, side } = openingBalance(party, usual);
  return `${plainInr(amount, places)} ${side.toUpperCase()}`;
}

export function registrationLabel({ registration_type }: Party): string {
  // A missing code and one without a label both read '-'.
  return gstRegistrationTypeLabels[textOf(registration_type)] ?? '-';
}

/** One letter for each of the first two words. */
export function partyInitials(name: string): string {
  // The limit of 2 drops later words: 'Bharuch Hardware Mart' gives 'B' and 'H'. An empty name
  // gives empty text.
  const letters = name.split(/\s+/, 2).map((word) => word.charAt(0));
  return letters.join('').toUpperCase();
}

export function partyAddress(party: Party): string {
  const city = partyText(party, 'place');
  // Compared with the city without regard to case below, so that 'Surat' and 'surat' are not both
  // printed.
  const district = textOf(party.district_name);
  const country = textOf(party.country_name);
  return joined(
    ', ',
    party.party_address,
    city,
    district.toLowerCase() === city.toLowerCase() ? '' : district,
    joined(' - ', party.state_name, party.party_pincode),
    country.toLowerCase() === 'india' ? '' : country,
  );
}

export function deliveryLine(address: DeliveryAddress): string {
  const text = (...fields: (keyof DeliveryAddress)[]) => firstFilled(address, fields);
  return joined(
    ', ',
    text('address', 'party_address'),
    text('village_name', 'city'),
    address.district_name,
    joined(' - ', address.state_name, text('pincode', 'party_pincode')),
  );
}

export function accountFacts(party: Party, usual: UsualParty, places: number): ShownFact[] {
  // As text, a figure of 0 is '0', which is truthy and shows as '0 Days'. Tested as a number it
  // would be lost and read '-', like a missing term.
  const creditDays = textOf(party.credit_days);
  const creditLimit = textOf(party.credit_limit);
  return [
    { label: 'Account Group', value: textOf(party.group_name) || usual.group },
    { label: 'Currency', value: textOf(party.currency) || 'INR' },
    { label: 'Registration Type', value: registrationLabel(party) },
    { label: 'GSTIN / TIN', value: partyText(party, 'gstin') || '-' },
    ...whenFilled('GST Reg. Date', formatDate(party.tin_reg_date, '')),
    { label: 'Credit Days', value: creditDays && `${creditDays} Days` },
    { label: 'Credit Limit', value: creditLimit && plainInr(creditLimit, places) },
    ...whenFilled('Sales Zone', party.sales_zone_name),
    ...whenFilled('Sales Executive', party.sales_executive_name),
  ].map(({ label, value }) => ({ label, value: value || '-' }));
}

/** None where neither tax applies. */
export function taxFacts(party: Party, places: number): ShownFact[] {
  const { tds_applicable, tds_per, tds_limit, tcs_applicable, tcs_per, tcs_limit } = party;
  return [
    ...factsOfTax('TDS', [tds_applicable, tds_per, tds_limit], places),
    ...factsOfTax('TCS', [tcs_applicable, tcs_per, tcs_limit], places),
  ];
}

function factsOfTax(
  tax: string,
  [applicable, rate, limit]: [applies: unknown, rate: unknown, limit: unknown],
  places: number,
): ShownFact[] {
  const setting = textOf(applicable);
  // An absent setting counts like 'NO', in any letter case. Other settings, such as
  // 'YES-FROM-START', are shown as they stand.
  if (setting === '' || setting.toUpperCase() === 'NO') return [];
  // A rate of 0 still has its line, reading '-', whereas a limit of 0 has none.
  return [
    { label: `${tax} Applicable`, value: setting },
    { label: `${tax} Rate`, value: blankIfZero(rate) ? `${textOf(rate)}%` : '-' },
    ...whenFilled(`${tax} Limit`, blankIfZero(limit) && plainInr(limit, places)),
  ];
}

/**
 * Returns a list of one or none, so that callers can spread it and an empty value leaves no gap.
 */
function whenFilled(label: string, text: unknown): ShownFact[] {
  const value = textOf(text);
  return value ? [{ label, value }] : [];
}
