/*
 * Checks the subtitle and badge that categoryRow derives from a parent id: a parent that is
 * listed, one that is not, the category itself, and none.
 */
import { expect, test } from 'vitest';
import type { ItemCategory } from '@/core/product';
import { categoryRow } from './category-list';

test.each<[ItemCategory, string, string]>([
  [{ id: 2, parent_id: '1' }, 'Parent: Tools', 'Sub Category'],
  [{ id: 3, parent_id: 9 }, 'Parent: Parent #9', 'Sub Category'],
  [{ id: 4, parent_id: 4 }, 'Top-Level Category', 'Main Category'],
  [{ id: 5, parent_id: null }, 'Top-Level Category', 'Main Category'],
])('the category %o', (category, subtitle, badge) => {
  // Tools has the number 1 as its id while the first case names the text '1', so the lookup must
  // match ids across types.
  const tools = { id: 1, category_name: 'Tools' };
  expect(categoryRow(category, [tools, category])).toMatchObject({ subtitle, badge });
});
