/*
 * Checks the text helpers on typed and pasted input: searches that pass over spelling variants,
 * phone numbers with a country code, and codes with blanks or Hindi digits.
 */
import { expect, test } from 'vitest';
import { finding, officialCode, phoneDigits } from './typed-text';

test.each([
  ['a letter of Hindi that is one sign here and two there', 'सा\u095Cी', 'सा\u0921\u093Cी'],
  ['a joiner that nobody sees', 'ક્\u200Dષમા', 'ક્ષમા'],
  ['other letter case and blanks around', ' ASHA ', 'Asha Traders'],
])('searching passes over %s', (_, search, name) => {
  expect(finding(search)([undefined, name])).toBe(true);
  expect(finding(`${search} x`)([undefined, name])).toBe(false);
});

// 9198250123 has only ten digits in all, so its leading 91 stays.
test.each([
  ['+91 98250 12345', '9825012345'],
  ['9198250123', '9198250123'],
  ['+971 50 123 4567', '971501234567'],
])('the phone number %s', (typed, kept) => expect(phoneDigits(typed)).toBe(kept));

test('a GSTIN copied in groups', () => {
  expect(officialCode('24 aaacg ०१२३ M1Z5')).toBe('24AAACG0123M1Z5');
});
