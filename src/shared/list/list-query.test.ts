/*
 * Checks the way of a list from request to rows: which path and parameters a tab asks with, which
 * tab opens after a save, and how an answer becomes numbered rows.
 */
import { expect, test } from 'vitest';
import { queryOf, rowsOf, tabAfterSave } from './list-query';

/**
 * "all" has no parameters of its own, and "closed" does not show new records; the cases below rest
 * on both.
 */
const enquiries = {
  path: 'purchase-enquiries',
  tabs: [
    { value: 'all', label: 'All', showsNew: true },
    { value: 'pending', label: 'Pending', params: { tab: 'pending', status: '0' }, showsNew: true },
    { value: 'closed', label: 'Closed', params: { tab: 'closed', status: '3' } },
  ],
};

test.each([
  ['the bare path of all', 'all', {}, {}],
  ['tab and filters', 'closed', { search: ' SQ ' }, { tab: 'closed', status: '3', search: 'SQ' }],
])('asks for %s', (_, tab, filters, params) =>
  expect(queryOf(enquiries, tab, filters)).toEqual({ path: 'purchase-enquiries', params }),
);

// From "closed" a new record leads to "all", the first tab with `showsNew`. "pending" has it as
// well, so nothing moves there.
test.each([
  ['an edited record stays on its tab', 'closed', false, 'closed'],
  ['a new one opens the first tab where it shows', 'closed', true, 'all'],
  ['a tab where it shows anyway stays', 'pending', true, 'pending'],
])('%s', (_, tab, isCreate, opened) =>
  expect(tabAfterSave(enquiries.tabs, tab, isCreate)).toBe(opened),
);

test('a list without tabs has none to open', () => {
  expect(tabAfterSave(undefined, '', true)).toBe('');
});

test('numbers the rows on from those before them, and names none "#undefined"', () => {
  const row = ({ id }: { id?: number }, number: number) => ({ title: `${number} #${id}` });
  // With 50 rows before them, these are numbers 51 and 52. The record without an id gets '' for
  // its title, while `raw` stays the record as it came.
  const rows = rowsOf({ rows: [{ id: 8 }, {}] }, { row }, 50);
  expect(rows).toEqual([
    { id: 8, title: '51 #8', raw: { id: 8 } },
    { id: '', title: '52 #', raw: {} },
  ]);
});

test('a row may name another one, out of an answer of any shape', () => {
  interface Category {
    id: number;
    name: string;
    parent_id: number;
  }
  // The answer is an object of groups, so `records` flattens it first. Oil then finds its parent 2
  // in the other group, and Food, whose parent is 0, finds none.
  const rows = rowsOf<Category>(
    { 0: [{ id: 1, name: 'Oil', parent_id: 2 }], 2: [{ id: 2, name: 'Food', parent_id: 0 }] },
    {
      records: (answer) => Object.values(answer as Record<string, Category[]>).flat(),
      row: ({ name, parent_id }, _, all) => ({
        title: name,
        subtitle: all.find(({ id }) => id === parent_id)?.name,
      }),
    },
    0,
  );
  expect(rows.map(({ subtitle }) => subtitle)).toEqual(['Food', undefined]);
});
