/*
 * Checks which buttons a row gets for a given set of actions, in what order they stand, and what a
 * plain tap on the row does. One row and one empty handler serve the cases, so the set of actions
 * is what differs; where a tap should act, a spy takes the place of the handler that has to win.
 */
import { expect, test, vi } from 'vitest';
import { type RowActions, rowButtons, tapOf } from './row-menu';

const row = { id: 1, title: 'SQ-1' };
const nothing = () => {};
/**
 * Its condition is false, so "Re-Open" is missing from the expected texts although it is passed
 * first.
 */
const closed = { text: () => 'Re-Open', icon: '', handler: nothing, condition: () => false };
const followUp = { text: () => 'Follow-up', icon: '', handler: nothing };
/**
 * onRow moves it ahead of "Edit Details", although it stands last in customActions.
 */
const kit = { text: () => 'Kit', icon: '', handler: nothing, onRow: true };

test.each<[string, RowActions<object>, string[]]>([
  [
    'all of them, in order',
    {
      onShare: nothing,
      onDownload: nothing,
      onPrint: nothing,
      onDelete: nothing,
      customActions: [closed, followUp, kit],
      onEdit: nothing,
      onView: nothing,
    },
    ['View Details', 'Kit', 'Edit Details', 'Follow-up', 'Print', 'Download', 'Share', 'Delete'],
  ],
  ['editing where nothing else shows the record', { onEdit: nothing }, ['View / Edit Details']],
  [
    'no action that the row forbids',
    { onEdit: nothing, canEdit: () => false, onDelete: nothing, canDelete: () => false },
    [],
  ],
])('a row offers %s', (_, actions, texts) =>
  expect(rowButtons(row, actions).map((button) => button.text)).toEqual(texts),
);

test.each<[string, (open: () => void) => RowActions<object>]>([
  ['views', (open) => ({ onView: open, onEdit: nothing })],
  ['edits where there is no view', (open) => ({ onEdit: open })],
  [
    'edits where this one cannot be viewed',
    (open) => ({
      onView: nothing,
      canView: () => false,
      onEdit: open,
    }),
  ],
])('a tap %s', (_, actions) => {
  const open = vi.fn();
  // If tapOf gave undefined, the optional call would pass over it and the assertion on the spy
  // would fail.
  tapOf(row, actions(open))?.();
  expect(open).toHaveBeenCalledWith(row);
});

test('a tap opens the menu of a row that can be neither viewed nor edited', () => {
  expect(tapOf(row, { onEdit: nothing, canEdit: () => false })).toBeUndefined();
});
