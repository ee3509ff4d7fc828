/*
 * Checks which record ends up selected after a list has reloaded, and which of a list's own
 * actions become buttons in a detail view. Both parts compare plain results, without drawing
 * anything.
 */
import { describe, expect, test } from 'vitest';
import type { TransactionListItem } from './row';
import { detailActionButtons, pickSelectedAfterReload } from './saved-record';

describe('pickSelectedAfterReload', () => {
  // raw holds the id with its own type, so a case can tell the number 4 of the row from the text
  // '4' it was looked up by.
  const rows = (...ids: (number | string)[]): TransactionListItem[] =>
    ids.map((id) => ({ id, title: `#${id}`, raw: { id } }));
  // Unless a case says otherwise, the save named no id, created nothing and knew of no earlier
  // rows.
  const hint = (fields: object) => ({
    id: null,
    isCreate: false,
    previousIds: new Set<string>(),
    ...fields,
  });

  // In the second case 4 and 3 were there before, so 5 is the first unknown row and wins over the
  // previous selection 4. In the third no row has id 1, and the fallback record is taken before
  // any new row is looked for, even though isCreate is set.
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
  // The record has neither number nor id: the fallback title fills the text, and the fallback id 7
  // fails the condition of "Re-Open".
  expect(buttons.map((button) => button.text)).toEqual(['Approve Sales Quotation']);
  buttons[0]?.handler();
  // raw is the record as it was passed, without the fallback id that the row carries.
  expect(opened).toEqual([{ party_id: 9 }]);
});
