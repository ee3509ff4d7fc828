/*
 * Checks what mayLoseLines asks before lines are dropped and that it passes the answer on. The
 * mocked confirm refuses, so a true result can only come from the path that asks nothing.
 */
import { expect, test, vi } from 'vitest';
import { confirm } from '../../feedback';
import type { DocumentLine } from '../document-values';
import { mayLoseLines } from './lost-lines';

vi.mock('../../feedback', () => ({ confirm: vi.fn(async () => false) }));

/**
 * A ref_id of 0 counts as blank, so this line passes for one entered by hand.
 */
const typed = { item_id: 1, ref_id: 0 } as DocumentLine;
const taken = { item_id: 1, ref_id: 71 } as DocumentLine;
/**
 * Without a ref_id, the name of the source alone marks a line as taken.
 */
const taken2 = { item_id: 1, from_vou_name_s: 'Sale' } as DocumentLine;

test.each([
  [[typed], 'The line entered here will go.'],
  [[typed, typed], 'The 2 lines entered here will go.'],
  [[taken, taken2], 'The 2 lines will go.'],
  [[typed, taken], 'The 2 lines will go.'],
])('%o are not lost unasked', async (lines, message) => {
  expect(await mayLoseLines(lines, 'go.', { title: 'Replace' })).toBe(false);
  expect(confirm).toHaveBeenLastCalledWith({ title: 'Replace', message });
});

test('without lines there is nothing to ask', async () =>
  expect(await mayLoseLines([], 'go.', {})).toBe(true));
