/*
 * Runs flattenCategoryTree over the shapes that an answer can take and compares only the labels,
 * since their order and "- " prefixes show the place and depth of each category.
 */
import { expect, test } from 'vitest';
import { flattenCategoryTree } from './category-tree';

/**
 * The default parent of 0 puts a category at the top level, and the default name repeats the id.
 */
const category = (id: number, parent_id: unknown = 0, category_name = `C${id}`) => ({
  id,
  category_name,
  parent_id,
});

// Where 1 and 2 name each other, the walk starts with the children of 1, so C2 comes first and C1
// hangs below it. A category sent twice keeps its first place but takes its last name.
test.each<[string, unknown, string[]]>([
  ['nothing', undefined, []],
  ['a child before its parent', [category(2, '1'), category(1)], ['C1', '- C2']],
  ['a parent that is missing', [category(5, 9), category(6, 5), category(1)], ['C1', 'C5', '- C6']],
  ['two that name each other', [category(1, 2), category(2, 1)], ['C2', '- C1']],
  ['its own parent', [category(3, 3), category(4, null)], ['C4', 'C3']],
  ['a list of lists', { data: [[category(1)], [category(2, 1)]] }, ['C1', '- C2']],
  [
    'a category sent twice',
    [category(1), category(2), category(1, 0, 'Renamed')],
    ['Renamed', 'C2'],
  ],
  [
    'lists under the ids of the parents, whatever the records say',
    { 0: [category(1)], 1: [category(2, 7)], 8: [category(3)], extra: category(4, 1) },
    ['C1', '- C2', 'C3', 'C4'],
  ],
])('%s', (_, answer, labels) => {
  expect(flattenCategoryTree(answer).map(({ label }) => label)).toEqual(labels);
});
