/*
 * Tests how delivery addresses are checked, sent and written out, and which state a new one starts
 * with. The validation cases mostly vary one valid set of entries, so a message can be traced to
 * the field that was changed.
 */
import { expect, test } from 'vitest';
import { indianStates } from '@/core/lookups/states';
import {
  type AddressEntries,
  addressBody,
  addressEntries,
  formatDeliveryAddress,
  newAddress,
  usualState,
  validateDeliveryAddress,
} from './delivery-address';

const complete: AddressEntries = {
  ...newAddress,
  ship_to: 'Godown',
  state_id: '4030',
  party_pincode: '360021',
  party_address: '12 Ring Road',
};

test.each([
  ['', undefined],
  ['24aaacg0123m1z5', undefined],
  ['24AAACG0123M1Z', 'GSTIN / TIN must be 15 characters.'],
  ['24AAACG0123M0Z5', 'Invalid GSTIN format.'],
])('the GSTIN %j', (tin_no, message) => {
  // Small letters pass because the check capitalises first. With 14 characters only the length
  // fails, as the pattern is tried at exactly 15.
  expect(validateDeliveryAddress({ ...complete, tin_no }).tin_no).toBe(message);
});

test('everything that is wrong is told, the first field first', () => {
  // The country is not among the errors, since `newAddress` already holds the default one.
  const errors = validateDeliveryAddress({ ...newAddress, state_id: '', tin_no: '24AAACG012' });
  expect(Object.keys(errors)).toEqual([
    'ship_to',
    'state_id',
    'party_pincode',
    'party_address',
    'tin_no',
  ]);
});

test.each([
  ['', 0],
  ['12.5', 12.5],
])('a distance typed as %j is sent as %d', (distance, sent) => {
  expect(addressBody({ ...complete, distance })).toMatchObject({ distance: sent, id: '' });
});

test('a stored address goes back as it came, with its id as text', () => {
  // The ids of country and state return as numbers, '9' as 9, while the address's own id stays
  // text.
  const stored = { id: 7, ship_to: 'Godown', country_id: 154, state_id: '9', distance: 0 };
  const body = { id: '7', ship_to: 'Godown', country_id: 154, state_id: 9, distance: 0 };
  expect(addressBody(addressEntries(stored))).toMatchObject(body);
});

test.each([
  ['in that of its party', '101', indianStates, { state_id: 4008 }, '4008'],
  ['else in that of the firm', '101', indianStates, {}, '4030'],
  ['else in the first', '101', indianStates.slice(0, 1), {}, '4023'],
  ['and abroad in none', '154', [{ id: 5, name: 'Bagmati' }], {}, ''],
])('a new address starts %s', (_, country, states, party, state) => {
  // In the third case the firm's state 4030 is not in the shortened list, so its first entry,
  // 4023, is taken. Abroad there is no such fallback, even with a state on offer.
  expect(usualState(country, states, party)).toBe(state);
});

test.each([
  [
    {
      party_address: '12 Ring Road ',
      village_name: 'Adajan',
      district_name: 'Surat',
      state_name: 'Gujarat',
      state_code: 24,
      country_name: 'India',
      party_pincode: 360021,
    },
    '12 Ring Road\nAdajan, Surat\nGujarat (24), India - 360021',
  ],
  [{ district_name: 'Surat', state_code: '24', party_pincode: '360021' }, 'Surat\n360021'],
  [{}, ''],
])('%j is written %j', (address, text) => {
  // A state code is written only behind a state name, so the 24 of the second address disappears.
  // Empty parts leave neither a separator nor a blank line.
  expect(formatDeliveryAddress({ id: 1, ...address })).toBe(text);
});
