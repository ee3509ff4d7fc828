/*
 * Describes the dialog that gives a product category its name and its place in the tree, and
 * leaves running it to the shared master form. A category becomes text entries in `start`, is
 * changed through two fields and goes back through `body`. The parents on offer come from the
 * category catalogue.
 */
import { textOf } from '@/core/answers';
import { blankIfZeroId } from '@/core/lookups/form-values';
import type { ItemCategory } from '@/core/product';
import { missing } from '@/shared/form/checks';
import { masterForm } from '@/shared/form/master-form';
import { withChosen } from '@/shared/form/options';
import { readCategoryTree } from './category-tree';

interface CategoryEntries {
  category_name: string;
  /** Empty at the top level. */
  parent_id: string;
}

/** Creates or edits a category of products. */
export const CategoryFormModal = masterForm<CategoryEntries, ItemCategory, 'categories'>({
  noun: 'Category',
  path: 'categories',
  name: 'category_name',
  start: (category) => ({
    category_name: textOf(category?.category_name),
    parent_id: blankIfZeroId(category?.parent_id),
  }),
  lists: {
    categories: {
      path: 'categories',
      read: readCategoryTree,
      names: ['label'],
      noun: 'Category',
      unread: 'Failed to load parent categories:',
    },
  },
  sections: ({ categories }, id) => [
    {
      title: 'Category Information',
      fields: [
        {
          kind: 'text',
          key: 'category_name',
          label: 'Category Name',
          required: true,
          placeholder: 'Tap to Enter',
          width: 'half',
        },
        {
          kind: 'choice',
          key: 'parent_id',
          label: 'Parent Category',
          // A category is taken out of its own choices, so it cannot become its own parent. While
          // the catalogue loads, the blank choice reads "Loading..."; afterwards a parent that
          // needs a label of its own gets its id, as in "Parent #7".
          options({ parent_id }) {
            const loading = categories.isLoading && 'Loading...';
            const top = { value: '', label: loading || 'None (Top Level)' };
            const others = categories.options().filter(({ value }) => value !== id);
            return withChosen([top, ...others], parent_id, loading || `Parent #${parent_id}`);
          },
          width: 'half',
        },
      ],
    },
  ],
  checks: [missing('category_name', 'Category Name is required.')],
  // The top level is sent as 0, because `Number('')` is 0; `start` turns a zero back into a blank.
  // The id goes along only when there is one.
  body: ({ category_name, parent_id }, id) => ({
    ...(id && { id: Number(id) }),
    category_name: category_name.trim(),
    parent_id: Number(parent_id),
  }),
  texts: { updateTitle: 'Edit Category' },
  notice: 2000,
  closing: 400,
});
