/*
 * Pins how the answer to a save or a detail read becomes an id or a record. Answers come as a bare
 * id, a record, a record within data, a list or a message alone, and the tables give one row to
 * each shape.
 */
import { expect, test } from 'vitest';
import { mergeSavedVoucher, pickVoucherRecord, savedVoucherId } from './saved-voucher';

// The search goes on with ??, which passes over null and undefined alone. So 0 is taken before
// voucher_id 9, and '' stops the search before trans_main_id 12 and then counts as no id.
test.each([
  ['a second id field when the first is null', { id: null, trans_main_id: 12 }, 12],
  ['zero is an id', { id: 0, voucher_id: 9 }, 0],
  ['an id within data', { status: true, data: { trans_main_id: '8' } }, '8'],
  ['an empty text ends the search', { id: '', trans_main_id: 12 }, null],
  ['a bare number', 57, '57'],
  ['blanks', '  ', null],
  ['a list', [{ id: 1 }], null],
  ['nothing', undefined, null],
])('savedVoucherId: %s', (_, answer, id) => expect(savedVoucherId(answer)).toBe(id));

const sent = { id: 4, party_id: 9, trans_number: 'SQ-4' };

test.each([
  [
    'an inner record wins',
    { data: { record: { id: 31, trans_number: 'SQ-31' }, message: 'x' } },
    { party_id: 9 },
    { party_id: 9, id: 31, trans_number: 'SQ-31' },
  ],
  ['a bare id', { data: 57 }, { party_id: 9 }, { party_id: 9, id: '57' }],
  [
    'a message alone keeps the id sent',
    { status: true, message: 'ok' },
    sent,
    { ...sent, status: true, message: 'ok' },
  ],
  ['an empty list', { data: [] }, sent, sent],
  ['an id without anything sent', 7, undefined, { id: '7' }],
  ['nothing at all', null, undefined, undefined],
])('mergeSavedVoucher: %s', (_, answer, fields, record) =>
  expect(mergeSavedVoucher(answer, fields)).toEqual(record),
);

// For id the key is enough, so { id: null } is a record, while party_id and doc_no need a value
// that is not blank. A refusal without data gives null even though it carries id 5.
test.each([
  ['the stored copy of a failed read', [], null],
  ['an empty list as data', { data: [] }, null],
  ['a message alone', { data: { message: 'gone' } }, null],
  ['a refusal', { status: false, id: 5 }, null],
  ['the first of a list', [{ id: 5 }, { id: 6 }], { id: 5 }],
  ['an id field without a value', { data: { id: null } }, { id: null }],
  ['lines without an id', { data: { items: [] } }, { items: [] }],
  ['blank naming fields', { data: { party_id: '', doc_no: '' } }, null],
])('pickVoucherRecord: %s', (_, answer, record) =>
  expect(pickVoucherRecord(answer)).toEqual(record),
);
