/*
 * Checks the path from typed registration data to the requests sent to the service: the first
 * complaint of the checks, the contents of both requests and the cleaning of a mobile number. The
 * wording of the countdown is tested here too.
 */
import { expect, test } from 'vitest';
import { firstFailure } from '@/shared/form/checks';
import { countdownText } from './countdown';
import {
  accountRequest,
  codeRequest,
  emptyRegistration,
  mobileIn,
  registrationChecks,
} from './registration';

/**
 * A registration that passes the checks; the blanks around the name are there to show that the
 * requests carry it trimmed.
 */
const asha = {
  ...emptyRegistration,
  fullName: ' Asha Patel ',
  mobile: '9825012345',
  password: 'abc123',
};

// Each row changes the sound registration and names a part of the expected message; undefined
// means that no check may fail.
test.each([
  ['everything in order', {}, undefined],
  ['a name of blanks', { fullName: ' ' }, 'full name'],
  ['a short number', { mobile: '982501234' }, '10 digit WhatsApp'],
  ['five characters', { password: 'abc12' }, 'at least 6 characters'],
  ['letters alone', { password: 'abcdef' }, 'both letters and numbers'],
  ['a blank at the end', { password: 'abc123 ' }, 'begin or end with a space'],
  ['an accountant without a number', { isAccountant: true }, '6 digit ICAI'],
  ['a number left over from an unticked box', { membershipNo: '12' }, undefined],
  ['a dealer code of blanks', { hasDealerCode: true, dealerCode: ' ' }, 'dealer code'],
  ['two faults, the upper one first', { fullName: '', mobile: '' }, 'full name'],
])('%s', (_, change, said) => {
  const message = firstFailure(registrationChecks, { ...asha, ...change })?.message;
  if (said) expect(message).toContain(said);
  else expect(message).toBeUndefined();
});

test('what belongs to an unticked box stays here, and the consent goes last', () => {
  const withLeftovers = { ...asha, membershipNo: '123456', dealerCode: 'D-7' };
  const account = {
    client_name: 'Asha Patel',
    client_mobile_no: '9825012345',
    password: 'abc123',
    is_ca: false,
    ca_membership_no: null,
    has_ref_code: false,
    ref_code: null,
  };
  // toEqual also fails on an extra key that has a value, so this proves that neither the otp nor
  // the consent goes with the request for a code.
  expect(codeRequest(withLeftovers)).toEqual({ ...account, client_email: null });
  expect(accountRequest(withLeftovers, '123456')).toEqual({
    ...account,
    otp: '123456',
    whatsapp_opt_in: true,
  });
  expect(codeRequest({ ...withLeftovers, isAccountant: true, hasDealerCode: true })).toMatchObject({
    is_ca: true,
    ca_membership_no: '123456',
    has_ref_code: true,
    ref_code: 'D-7',
  });
});

// Ten digits that begin with 91 stay whole, as they may be a number in themselves; an eleventh
// digit after a full number is dropped.
test.each([
  ['+91 98250 12345', '9825012345'],
  ['098250-12345', '9825012345'],
  ['9198250123', '9198250123'],
  ['98250 12345 6', '9825012345'],
])('the mobile number "%s", pasted and typed', (text, mobile) => {
  expect(mobileIn(text)).toBe(mobile);
  // Feeds the text in key by key, each time on top of the previous result, as a controlled input
  // does. Cutting off the 91 too early would spoil the digits that follow.
  expect([...text].reduce((typed, key) => mobileIn(typed + key), '')).toBe(mobile);
});

test.each([
  [120, '2:00'],
  [65, '1:05'],
  [60, '1:00'],
  [59, '59s'],
])('%i seconds read %s', (seconds, text) => expect(countdownText(seconds)).toBe(text));
