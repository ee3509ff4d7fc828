/*
 * Follows a document through the sheet: record to entries, lookups and edits on the draft, then
 * the requests, the saved file, the cancellation and the words for a failure. Most tests call the
 * functions directly on small records; only the transporter lookup needs a stubbed apiClient. The
 * firm, party, values and filing below are shared between tests, so a change to one of them alters
 * several expectations.
 */
import { expect, test, vi } from 'vitest';
import { apiClient } from '@/core/api-client';
import { ApiError } from '@/core/api-types';
import { usualCodes } from './e-bill-codes';
import { draftOf, entriesOf, withEntry, withFound, withoutEdits } from './e-bill-draft';
import { addressesIn, codesOfDocument, prefillEbillForm } from './e-bill-entries';
import { formatApiValidationErrors } from './e-bill-failures';
import { lookupTransporter } from './e-bill-lookups';
import { jsonContentOf } from './e-bill-operations';
import {
  eBillCancelRequest,
  eInvoiceGenerateRequest,
  eInvoiceJsonRequest,
  ewayBillGenerateRequest,
  ewayBillJsonRequest,
} from './e-bill-requests';
import { eInvoice, ewayBill } from './e-bills';

/**
 * state_id is a number here, while the entries hold text: '4030' is expected below.
 */
const firm = { city: 'Surat', pincode: '395003', address: '1 Ring Road', state_id: 4030 };
const opening = { country: '101', firm };
/**
 * The empty village_name makes the district count as the place, and the numeric pincode has to
 * come out as text.
 */
const party = {
  state_name: 'Maharashtra',
  state_code: '27',
  village_name: '',
  district_name: 'Pune',
  party_pincode: 411001,
  party_address: '21 East Street',
};

// A row brings its party as party_details, a whole record as party; prefillEbillForm reads both.
test('a row and a whole record fill the same form; goods may go elsewhere than the bill', () => {
  const row = prefillEbillForm({ id: 1, party_details: party, vehicle_no: 'gj01' }, opening);
  expect(row).toMatchObject({
    document_type: 'INV',
    vehicle_no: 'GJ01',
    from_village_name: 'Surat',
    billing_state: 'Maharashtra',
    billing_pincode: '411001',
    ship_village_name: 'Pune',
    ship_address: '21 East Street',
  });
  // Has no address of its own, so that each part must fall back by itself: place, pincode and
  // state come from here, the address from the party. The space in the pincode has to go.
  const ship_to = { village_name: 'Thane', party_pincode: '400 601', state_code: '27' };
  expect(prefillEbillForm({ party, ship_to }, opening)).toMatchObject({
    billing_village_name: 'Pune',
    ship_village_name: 'Thane',
    ship_pincode: '400601',
    ship_state: '27',
    ship_address: '21 East Street',
  });
});

// In the second case ship_to_id is '0', which is not nullish, so the id 7 in ship_to is never
// looked at and the transaction stays regular. The last case already has an e-way bill, so
// ewb_status turns to '0'.
test.each([
  [{}, {}],
  [{ ship_to_id: '0', ship_to: { id: 7 } }, {}],
  [{ ship_to_id: 7 }, { transaction_type: '2' }],
  [
    { ship_to_details: { id: '7' }, ewb_status: 1 },
    { transaction_type: '2', ewb_status: '0' },
  ],
])('whatever was filed before, %o begins anew', (record, expected) => {
  // These three are taken out because codesOfDocument leaves the first two alone and names
  // ewb_status only where an e-way bill exists.
  const { trans_mode, vehicle_type, ewb_status, ...usual } = usualCodes;
  // toEqual rather than toMatchObject, so that a code which should be left as last chosen fails
  // the test if it turns up.
  expect(codesOfDocument(record)).toEqual({ ...usual, ...expected });
});

// Where a bare text is expected, it is the distance. 'near' is no number and '0' is not above
// zero, so both give way to the distance of the record itself.
test.each([
  ['nothing known', {}, { ship_state: '4030', billing_state: '4030', ship_village_name: '' }],
  ['the distance of its party', { trans_distance: 9, party: { distance: '25' } }, '25'],
  ['a party without one', { trans_distance: 9, party: { distance: '0' } }, '9'],
  ['a party that tells none', { distance: 7, ship_to: { distance: 'near' } }, '7'],
  [
    'a place that names neither pincode nor state',
    { party, ship_to: { party_pincode: 0, state_id: '0' } },
    { ship_pincode: '411001', ship_state: 'Maharashtra' },
  ],
  ['no transport', { transport_id: 0 }, { transport_id: '' }],
  [
    'a transporter who is known by his GSTIN beside the number of his record',
    { transport_id: 2, transporter_gstin: '24aaffo4471l1zr' },
    { transport_id: '24AAFFO4471L1ZR' },
  ],
  ['a credit note', { vou_name_s: 'cn' }, { document_type: 'CRN' }],
])('a form starts with %s', (_, record, expected) => {
  const entries = typeof expected === 'string' ? { trans_distance: expected } : expected;
  expect(prefillEbillForm(record, opening)).toMatchObject(entries);
});

// The first case asks with the text '2' for a row whose id is the number 2, so ids must match
// across types. The other two match no row and so change nothing.
test.each([
  ['of the masters', '2', { transport_id: '24AACCS9026E1Z3', transport_name: 'Sahyadri' }],
  ['known by his GSTIN', '24AAFFO4471L1ZR', {}],
  ['who was deleted since', 9, {}],
])('a transporter %s', async (_, transport_id, found) => {
  // Written in small letters to show that the lookup returns capitals.
  const row = { id: 2, transport_id: '24aaccs9026e1z3', transport_name: 'Sahyadri' };
  vi.spyOn(apiClient, 'get').mockResolvedValue([row]);
  expect(await lookupTransporter({ transport_id })).toEqual(found);
});

test('the opener knows the kind of document better than the record', () => {
  // The record says INV and the opener DBN; the opener's code is taken before the record is asked.
  const { document_type } = prefillEbillForm(
    { doc_type: 'INV' },
    { ...opening, documentType: 'DBN' },
  );
  expect(document_type).toBe('DBN');
});

test('what the user has corrected outlives a lookup until another transaction is chosen', () => {
  // Covers three rules at once: the space leaves the pincode, billing_city is read as
  // billing_village_name, and the empty from_address is left out so that it cannot blank an entry.
  const found = addressesIn({ ship_pincode: '411 014', billing_city: 'Pune', from_address: '' });
  expect(found).toEqual({ ship_pincode: '411014', billing_village_name: 'Pune' });
  // withEntry also marks ship_pincode as edited, which makes withFound pass over 411014 below.
  const draft = withEntry(draftOf(prefillEbillForm({}, opening)), 'ship_pincode', '411028');
  const looked = withFound(draft, found);
  expect(looked.entries).toMatchObject({ ship_pincode: '411028', billing_village_name: 'Pune' });
  // withoutEdits clears only the marks. The typed 411028 would stay if no lookup followed; here
  // the next one replaces it with 411014.
  expect(withFound(withoutEdits(looked), found).entries.ship_pincode).toBe('411014');
});

test('another country begins with the first of its states, whatever a lookup says', () => {
  const nepal = [{ id: '5', name: 'Bagmati', gst_statecode: '', country_name: 'Nepal' }];
  // Changing the country empties billing_state and marks it as edited, so the Gujarat of the
  // lookup is dropped.
  const draft = withEntry(draftOf(prefillEbillForm({}, opening)), 'billing_country', '154');
  // The states of the new country arrive after the change, as they would from a request. Only then
  // can the empty state become the id '5'.
  const read = { ...withFound(draft, { billing_state: 'Gujarat' }), states: { 154: nepal } };
  expect(entriesOf(read).billing_state).toBe('5');
});

/**
 * The later spreads and fields win. The distance is text and the transporter has spaces and small
 * letters, so that the requests have something to convert.
 */
const values = {
  ...prefillEbillForm({ party }, opening),
  ...usualCodes,
  trans_distance: '12.5',
  transport_id: ' 24aaffa4127k1z5 ',
};
const filing = { record: { party_id: 7, e_inv_no: 112 }, id: 5, documentType: 'CRN', values };

test('each request names documents and addresses as the service expects them there', () => {
  const head = { id: 5, ref_id: 5, party_id: 7, document_type: 'CRN', doc_type: 'CRN' };
  const eway = ewayBillGenerateRequest(filing);
  expect(eway).toMatchObject({
    ...head,
    trans_distance: 12.5,
    transport_id: '24AAFFA4127K1Z5',
    from_address: '1 Ring Road',
    ship_pincode: '411001',
  });
  // toMatchObject ignores surplus keys, so the absence of the billing address needs a check of its
  // own.
  expect(Object.keys(eway)).not.toContain('billing_address');
  // The transport goes along although the sheet may hide it.
  const irnOnly = { ...filing, values: { ...values, ewb_status: '0', trans_distance: 'abc' } };
  // A distance that is no number is sent as 0, and what the sheet calls from_ goes out as
  // dispatch_.
  expect(eInvoiceGenerateRequest(irnOnly)).toMatchObject({
    ...head,
    type_of_transaction: 'B2B',
    ewb_status: 0,
    trans_distance: 0,
    transport_id: '24AAFFA4127K1Z5',
    dispatch_country: '101',
    dispatch_address: '1 Ring Road',
    billing_village_name: 'Pune',
  });
  // The e-way file takes a list of ids, the e-invoice file a single one.
  expect(ewayBillJsonRequest(filing)).toMatchObject({ ref_id: [5], sub_supply_type: 1 });
  expect(eInvoiceJsonRequest(filing)).toMatchObject({ ref_id: 5, ewb_status: 1 });
});

// json_data comes before data, and its text is not parsed. With neither, the whole answer is the
// content, status and message included.
test.each([
  [{ json_data: '{"a":1}', data: [1] }, '{"a":1}'],
  [{ json_data: null, data: { billLists: [] } }, { billLists: [] }],
  [{ billLists: [1] }, { status: true, message: 'Done', billLists: [1] }],
])('the file in %o', (answer, content) =>
  expect(jsonContentOf({ status: true, message: 'Done', ...answer })).toEqual(content),
);

// An empty list, null and the usual words around an answer do not count as a file; the service's
// message follows in the error.
test.each([{}, { data: [] }, { data: null, errors: {} }])('no file in %o', (answer) =>
  expect(() => jsonContentOf({ status: true, message: 'Not due.', ...answer })).toThrow(
    'No file was sent. Not due.',
  ),
);

// An empty remark and one of spaces alone lead to different words, and the latter differ between
// the two bills.
test.each([
  ['Cancelled by user', 'Cancelled by user', 'Cancelled by user'],
  ['', 'Cancelled', 'Cancelled'],
  ['  ', 'Others', 'Duplicate / Mistake'],
])('the remark %j cancels with %j and %j', (typed, eway, irn) => {
  expect(eBillCancelRequest(filing, ewayBill, typed)).toMatchObject({
    cnl_rsn: '4',
    cancel_remark: eway,
    ewb_no: '',
  });
  // The record holds the number 112 under e_inv_no; it must go out as text under both names.
  expect(eBillCancelRequest(filing, eInvoice, typed)).toMatchObject({
    cnl_rsn: '1',
    cnl_rem: irn,
    irn: '112',
    e_inv_irn: '112',
  });
});

test('a refusal names every error, and a lost answer that it may have been done', () => {
  // Several messages for one field are joined by a comma, so they make one bullet and one notice.
  const errors = { from_pincode: ['6 digits.', 'Unknown.'], dispatch_state: 'Missing.' };
  const response = { status: false, message: 'Invalid data.', errors };
  const refused = formatApiValidationErrors(new ApiError('Invalid data.', { errors, response }));
  expect(refused).toEqual({
    errors: { from_pincode: '6 digits., Unknown.', dispatch_state: 'Missing.' },
    alertMessage: 'Invalid data.\n\n• 6 digits., Unknown.\n• Missing.',
    toastMessage: '6 digits., Unknown.',
  });
  // fetch rejects with a TypeError when the network fails, so there is no answer to take words
  // from.
  const lost = new TypeError('Failed to fetch');
  expect(formatApiValidationErrors(lost).alertMessage).toBe('No connection.');
  expect(formatApiValidationErrors(lost, true).alertMessage).toMatch(/may have saved it/);
});
