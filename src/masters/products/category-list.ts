/*
 * Describes the category screen as data and hands it to listScreen, which makes the exported
 * component. An answer goes through categoriesOf to become a flat list with each category once,
 * and categoryRow words a single record with the help of that whole list.
 */
import { textOf } from '@/core/answers';
import { blankIfZeroId } from '@/core/lookups/form-values';
import type { ItemCategory } from '@/core/product';
import { findById, sameId } from '@/core/record-id';
import { listScreen } from '@/shared/list/ListScreen';
import type { ListDescription, ListRow } from '@/shared/list/list-description';
import { CategoryFormModal } from './category-form';
import { categoriesOf } from './category-tree';

export const categoryList: ListDescription<ItemCategory> = {
  title: 'Categories',
  moduleCode: 'category',
  noun: 'category',
  searchPlaceholder: 'Search category name...',
  texts: {
    none: 'No categories found',
    add: 'Add Category',
    edit: 'Edit Category',
    deleteQuestion: ({ category_name }) =>
      `Are you sure you want to delete category "${textOf(category_name)}"?`,
    loadFailed: 'Failed to load categories:',
  },
  noticeDuration: 2000,
  path: 'categories',
  pageSizeParam: null,
  records: categoriesOf,
  // The list goes along because categoryRow takes the name of the parent from it.
  row: (category, _, categories) => categoryRow(category, categories),
  canDelete: () => true,
  form: CategoryFormModal,
};

const ProductCategoryList = listScreen(categoryList);
export default ProductCategoryList;

export function categoryRow(
  { id, category_name, parent_id }: ItemCategory,
  categories: readonly ItemCategory[],
): ListRow {
  const title = textOf(category_name);
  const parentId = blankIfZeroId(parent_id);
  // A category that names itself as its parent counts as top level, just like one without a
  // parent: id 4 with parent 4 is a 'Main Category'.
  if (!parentId || sameId(parentId, id)) {
    return {
      title,
      subtitle: 'Top-Level Category',
      badge: 'Main Category',
      badgeColor: 'primary',
    };
  }
  // A parent that is not in the list, or has an empty name, goes by its id, so parent 9 reads
  // "Parent: Parent #9".
  const parent = textOf(findById(categories, parentId)?.category_name) || `Parent #${parentId}`;
  return { title, subtitle: `Parent: ${parent}`, badge: 'Sub Category', badgeColor: 'medium' };
}
