/*
 * Checks how the facts of a party read when fields are missing, zero, repeated or stored under
 * other names. The expected texts fix the punctuation, the letter case and the order of the facts
 * as well as the values.
 */
import { expect, test } from 'vitest';
import type { Party } from '@/core/party';
import {
  accountFacts,
  balanceText,
  deliveryLine,
  partyAddress,
  partyInitials,
  taxFacts,
} from './party-facts';

const customer = { group: 'Sundry Debtors', side: 'Dr' } as const;
const supplier = { group: 'Sundry Creditors', side: 'Cr' } as const;

// The third item is what a supplier shows; left out, it equals the customer's. The two rows that
// have it are those where the party tells no side, so the usual one decides.
test.each<[Party, string, string?]>([
  [{ op_balance: 125000, balance_type: -1 }, '₹125000.00 DR'],
  [{ op_balance: '500', balance_type: 1 }, '₹500.00 CR'],
  [{ opening_balance: 150, c_or_d: 'Cr' }, '₹150.00 CR'],
  [{ op_balance: -500 }, '₹500.00 DR'],
  [{ op_balance: 500, balance_type: 0 }, '₹500.00 DR', '₹500.00 CR'],
  [{ opening_balance: 'none' }, '₹0.00 DR', '₹0.00 CR'],
])('the balance of %o', (party, ofCustomer, ofSupplier = ofCustomer) => {
  expect(balanceText(party, customer, 2)).toBe(ofCustomer);
  expect(balanceText(party, supplier, 2)).toBe(ofSupplier);
});

test('an address names the city once, and India not at all', () => {
  // The district differs from the city in case alone, which must be enough to drop it.
  const party = {
    party_address: '4 Zampa Bazaar',
    city: 'Surat',
    district_name: 'surat',
    state_name: 'Gujarat',
    party_pincode: 395003,
    country_name: 'India',
  };
  expect(partyAddress(party)).toBe('4 Zampa Bazaar, Surat, Gujarat - 395003');
  expect(partyAddress({ district_name: 'Thimphu', country_name: 'Bhutan' })).toBe(
    'Thimphu, Bhutan',
  );
  expect(deliveryLine({ id: 1, party_address: 'Godown', pincode: '395003', city: 'Surat' })).toBe(
    'Godown, Surat, 395003',
  );
});

test('a figure of 0 is a credit term, and a missing one is none', () => {
  // The last two facts are the credit terms only because these parties have no sales zone or
  // executive, which would follow them.
  const terms = (party: Party) => accountFacts(party, customer, 2).slice(-2);
  expect(terms({ credit_days: 0, credit_limit: 0 })).toEqual([
    { label: 'Credit Days', value: '0 Days' },
    { label: 'Credit Limit', value: '₹0.00' },
  ]);
  expect(terms({ credit_days: '' }).map(({ value }) => value)).toEqual(['-', '-']);
});

test('a tax shows when it applies, with the figures that it has', () => {
  // A limit of 0 gives no line at all, and a lower-case 'no' hides the whole TCS group.
  const party = {
    tds_applicable: 'YES-FROM-START',
    tds_per: 2,
    tds_limit: 0,
    tcs_applicable: 'no',
  };
  expect(taxFacts(party, 2)).toEqual([
    { label: 'TDS Applicable', value: 'YES-FROM-START' },
    { label: 'TDS Rate', value: '2%' },
  ]);
});

// The second name has three words, and the third must add no letter.
test.each([
  ['Asha', 'A'],
  ['Bharuch Hardware Mart', 'BH'],
])('the initials of %s', (name, initials) => {
  expect(partyInitials(name)).toBe(initials);
});
