import { describe, expect, test } from 'vitest';
import type { TransactionListItem } from './row';
import {
  detailActionButtons,
  mergeSavedVoucher,
  pickSelectedAfterReload,
  pickVoucherRecord,
  savedVoucherId,
} from './saved-record';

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

describe('pickSelectedAfterReload', () => {
  const rows = (...ids: (number | string)[]): TransactionListItem[] =>
    ids.map((id) => ({ id, title: `#${id}`, raw: { id } }));
  const hint = (fields: object) => ({
    id: null,
    isCreate: false,
    previousIds: new Set<string>(),
    ...fields,
  });

  test.each([
    ['the saved id, whatever its type', rows(5, 4), { id: 5 }, hint({ id: '4' }), 4],
    [
      'a new row when the answer named no id',
      rows(5, 4, 3),
      { id: 4 },
      hint({ isCreate: true, previousIds: new Set(['4', '3']) }),
      5,
    ],
    [
      'a saved record that stands on a later page',
      rows(5, 4),
      { id: 5 },
      hint({ id: 1, isCreate: true, fallbackRecord: { id: 1 } }),
      1,
    ],
    ['the first row on a list that was empty', rows(5, 4), null, hint({ isCreate: true }), 5],
    [
      'an edited record that page 1 no longer holds',
      rows(5, 4),
      { id: 5 },
      hint({ id: 1, fallbackRecord: { id: 1 } }),
      1,
    ],
    ['the previous selection', rows(5, 4), { id: '4' }, null, 4],
    ['none when the selected one is gone', rows(5, 4), { id: 3 }, null, undefined],
    ['nothing on an empty list', [], { id: 3 }, null, undefined],
  ])('%s', (_, list, previous, reselect, id) =>
    expect(pickSelectedAfterReload(list, previous, reselect)?.id).toBe(id),
  );
});

test('a detail view offers the actions that hold for its record', () => {
  const opened: unknown[] = [];
  const buttons = detailActionButtons(
    [
      { text: (row) => `Approve ${row.title}`, icon: 'a', handler: (row) => opened.push(row.raw) },
      { text: () => 'Re-Open', icon: 'b', handler: () => {}, condition: (row) => row.id === 1 },
    ],
    { party_id: 9 },
    7,
    'Sales Quotation',
  );
  expect(buttons.map((button) => button.text)).toEqual(['Approve Sales Quotation']);
  buttons[0]?.handler();
  expect(opened).toEqual([{ party_id: 9 }]);
});
