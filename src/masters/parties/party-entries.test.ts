// @vitest-environment happy-dom
import { beforeEach, describe, expect, test } from 'vitest';
import { partyCategory } from '@/core/party';
import { tradeType } from '@/core/tax-class';
import { firstFailure } from '@/shared/form/checks';
import { fillPartyForm, followPartyChange, type PartyEntries } from './party-entries';
import { newParty, partyKindOf, purchaseSupplier } from './party-kinds';

/**
 * The kinds are made once, before a firm is open. The tests that switch firms therefore also show
 * that the firm's place is read when a party is started.
 */
const customer = partyKindOf(partyCategory.customer);
const ledger = partyKindOf(partyCategory.ledger);

/**
 * Has to run before `typed` or `newParty`, which take the starting state, pincode and town from
 * this session.
 */
const openFirm = (active_firm: object) =>
  localStorage.setItem('nv_user_session', JSON.stringify({ active_firm }));
// Overwrites whatever firm the previous test opened.
beforeEach(() => openFirm({ state_code: '24', pincode: 380009 }));

/** The entries after the user has filled these fields one by one. */
function typed(changes: Partial<PartyEntries>, kind = customer): PartyEntries {
  // Kept apart from `entries` and never changed, as in `PartySheet`, so that each step can compare
  // with the start.
  const first = newParty(kind, 'Anand Traders');
  let entries = first;
  // The fields are filled in the order in which a test writes them, and that order can matter:
  // each step sees what the earlier ones brought about.
  for (const [key, value] of Object.entries(changes)) {
    entries = { ...entries, [key]: value };
    entries = { ...entries, ...followPartyChange(entries, key as keyof PartyEntries, first) };
  }
  return entries;
}

test.each([
  ['2', 4030, ''],
  ['24', 4030, ''],
  ['27aaacg0123m', 4008, 'AAACG0123M'],
  ['11', 4034, ''],
  ['99', 4030, ''],
])('the GSTIN %s', (tin_no, state_id, pan_no) => {
  // The first two characters pick the state: 27 gives 4008 and 11 gives 4034. Neither '2' nor '99'
  // names one, so the starting 4030 stays. The ten characters after the state code become the PAN,
  // in capitals.
  const entries = typed({ registration_type: '1', tin_no });
  expect([Number(entries.state_id), entries.pan_no]).toEqual([state_id, pan_no]);
});

test('a neighbour in Maharashtra is charged CGST and SGST, and owes what was typed', () => {
  // The state code is a number here and a text elsewhere; both have to work.
  openFirm({ state_code: 27 });
  // This firm has no pincode, so the customer starts without one. The typed '3000' is sent as a
  // number, and -1 stands for the debit side.
  const asha = customer.body(typed({ op_balance: '3000' }));
  expect(asha).toMatchObject({
    state_id: 4008,
    party_pincode: '',
    op_balance: 3000,
    balance_type: -1,
  });
  expect(tradeType(asha)).toBe(1);
});

test("the firm's pincode stays behind in its state, one that was entered goes along", () => {
  const pincode = (changes: Partial<PartyEntries>) => typed(changes).party_pincode;
  // 4030 is the firm's own state, so its pincode stays. The GSTIN '27' clears it by way of the
  // state that it sets.
  expect(pincode({ state_id: 4030 })).toBe('380009');
  expect(pincode({ state_id: 4008 })).toBe('');
  expect(pincode({ tin_no: '27' })).toBe('');
  // 411001 differs from the starting 380009, so it counts as entered and outlives the change of
  // state.
  expect(pincode({ party_pincode: '411001', tin_no: '27' })).toBe('411001');

  const stored = fillPartyForm({ id: 5, state_id: 4008, party_pincode: 380001 }, customer.defaults);
  // Without the third argument, as for a stored party, a new state clears nothing.
  expect(followPartyChange({ ...stored, state_id: 4014 }, 'state_id')).toEqual({});
  // A stored party without a pincode must not be given that of the firm.
  expect(fillPartyForm({ id: 5, state_id: 4008 }, customer.defaults).party_pincode).toBe('');
});

test('figures with grouping commas come back whole', () => {
  const stored = {
    id: 5,
    credit_limit: '1,50,000.00',
    tcs_applicable: 'YES-SALES',
    tcs_limit: '50,00,000',
  };
  // Reading only up to the first comma would turn '1,50,000.00' into 1.
  expect(customer.body(fillPartyForm(stored, customer.defaults))).toMatchObject({
    credit_limit: 150000,
    tcs_limit: 5000000,
  });
});

test.each<[string, Partial<PartyEntries>, object]>([
  [
    'without registration there is no GSTIN',
    { tin_no: '24AAACG0123M1Z5', tin_reg_date: '2026-04-01', registration_type: '4' },
    { registration_type: 4, tin_no: '', tin_reg_date: null, pan_no: 'AAACG0123M' },
  ],
  [
    'without TDS there are no figures of it',
    {
      tds_applicable: 'YES-FROM-START',
      tds_per: '10',
      tds_limit: '500',
      tds_acc_id: 7,
      tds_class_id: 5,
    },
    { tds_per: 10, tds_limit: 500, tds_acc_id: 7, tds_class_id: 5 },
  ],
  [
    'the district is the city as well, and blanks are no distance',
    { district_name: ' Surat ', distance: ' ' },
    { district_name: 'Surat', city: 'Surat', distance: null },
  ],
])('%s', (_, changes, body) => {
  // In the first case the PAN was taken from the GSTIN before the registration changed, and it
  // stays when the GSTIN is dropped. In the last one a distance of blanks is sent as null, not as
  // 0.
  expect(customer.body(typed(changes))).toMatchObject(body);
});

test('TDS switched off again leaves nothing behind', () => {
  const filled = typed({ tds_applicable: 'YES-FROM-START', tds_per: '10', tds_acc_id: 7 });
  // Changed by hand without `followPartyChange`, so the 10 and the 7 are still in the entries and
  // the body itself has to drop them.
  const off = { ...filled, tds_applicable: 'NO' };
  const none = { tds_per: 0, tds_limit: 0, tds_acc_id: 0, tds_class_id: 0 };
  expect(customer.body(off)).toMatchObject(none);
  // In the form the same fields turn into empty texts, not into the zeros that are sent.
  expect(followPartyChange(off, 'tds_applicable')).toMatchObject({ tds_per: '', tds_acc_id: '' });
});

test.each([
  [{ op_balance: -500 }, '500', 'Dr'],
  [{ op_balance: '-500.00', balance_type: '1' }, '500', 'Cr'],
  [{ op_balance: 500, balance_type: -1 }, '500', 'Dr'],
  [{ op_balance: 0 }, '', 'Cr'],
  [{ op_balance: 500, balance_type: 1, c_or_d: 'Dr' }, '500', 'Cr'],
  [{ op_balance: 500, c_or_d: 'Dr' }, '500', 'Dr'],
])('the opening balance of %j', (record, op_balance, side) => {
  // The amount is shown without its sign. `balance_type` decides the side before `c_or_d` and
  // before the sign, so '-500.00' with type 1 is Cr. The sign counts when both are absent, and a
  // zero leaves the amount empty.
  expect(fillPartyForm(record, customer.defaults)).toMatchObject({ op_balance, side });
});

describe('a ledger account', () => {
  test('needs a name alone', () => {
    // The only thing filled in is the name that `typed` passes to `newParty`.
    const entries = typed({}, ledger);
    expect(firstFailure(ledger.checks, entries)).toBeUndefined();
    // The address and the pincode that nobody entered are sent as fillers.
    expect(ledger.body(entries)).toMatchObject({
      party_address: 'N/A',
      party_pincode: '000000',
      group_id: 28,
    });
  });
  test('that is stored without a group is no tax account', () => {
    // A new account starts in group 28, but a stored one with group 0 must not slip into it and
    // gets 27.
    expect(fillPartyForm({ id: 3, group_id: 0 }, ledger.defaults).group_id).toBe(27);
  });
});

test("a supplier begins in the firm's own town, and leaves it with the state", () => {
  openFirm({ state_code: '24', city: 'Surat' });
  const town = { district_name: 'Surat', city: 'Surat' };
  expect(typed({}, purchaseSupplier)).toMatchObject(town);
  expect(typed({ tin_no: '24' }, purchaseSupplier)).toMatchObject(town);
  // The town still equals the one the supplier started with, so it goes when the GSTIN moves the
  // state to another one than the firm's.
  expect(typed({ tin_no: '27' }, purchaseSupplier)).toMatchObject({ district_name: '', city: '' });
  const thane = { district_name: 'Thane', city: 'Thane' };
  // Thane was entered before the GSTIN, so it stays, and the city has followed the district.
  expect(typed({ district_name: 'Thane', tin_no: '27' }, purchaseSupplier)).toMatchObject(thane);
  // A customer does not start with the firm's town.
  expect(typed({}).city).toBe('');
});

test('a supplier of the purchase documents', () => {
  // The firm opened before each test has no city, hence the empty district.
  const body = purchaseSupplier.body(typed({}, purchaseSupplier));
  expect(body).toMatchObject({
    party_category: 2,
    registration_type: 1,
    group_id: 19,
    state_id: 4030,
    district_name: '',
    balance_type: 1,
  });
  // `toMatchObject` ignores additional fields, so the absence of those for sales needs a check of
  // its own.
  expect(Object.keys(body).filter((field) => field.startsWith('sales_'))).toEqual([]);
});

test('a stored record goes back with all that the form does not show', () => {
  // The code, the name and the GSTIN come under other field names than they are sent with, so
  // `fillPartyForm` has to understand these too. The state 4008 does not fit a GSTIN that begins
  // with 24, which shows that filling the form keeps the stored state.
  const stored = {
    id: 12,
    code: 'C012',
    name: 'Asha Stores',
    gstin: '24aaacg0123m1z5',
    registration_type: 1,
    price_structure_id: '3',
    sales_executive: 9,
    sales_zone_id: 2,
    state_id: 4008,
    party_address: '12 Ring Road',
    party_pincode: 395007,
    tin_reg_date: '2020-07-01 00:00:00',
  };
  const entries = fillPartyForm(stored, customer.defaults);
  expect(firstFailure(customer.checks, entries)).toBeUndefined();
  // The types change on the way: the price structure '3' is sent as a number, the sales executive
  // 9 and the pincode as texts, and the date loses its time.
  expect(customer.body(entries)).toMatchObject({
    party_code: 'C012',
    party_name: 'Asha Stores',
    tin_no: '24AAACG0123M1Z5',
    price_structure_id: 3,
    sales_executive: '9',
    sales_zone_id: 2,
    state_id: 4008,
    party_address: '12 Ring Road',
    party_pincode: '395007',
    tin_reg_date: '2020-07-01',
  });
});

test.each<[Partial<PartyEntries>, string | undefined]>([
  [{ party_name: ' ' }, 'Party Name is required.'],
  [{ party_address: '' }, 'Address is required.'],
  [{ party_pincode: '' }, 'Pincode is required.'],
  [{ registration_type: '2' }, 'The GSTIN No. field is required.'],
  [{ registration_type: '1', tin_no: '24AAACG0123M0Z5' }, 'Invalid GSTIN format.'],
  [{ registration_type: '3' }, undefined],
])('%j is answered with %s', (changes, message) => {
  // A new customer lacks only the address, as the name and the firm's pincode are already there.
  // The changes are spread after it so that a case can blank it again.
  const failed = firstFailure(
    customer.checks,
    typed({ party_address: '12 Ring Road', ...changes }),
  );
  // Only a part of the message is compared, so it may say more than the expected text.
  if (message) expect(failed?.message).toContain(message);
  else expect(failed).toBeUndefined();
});
