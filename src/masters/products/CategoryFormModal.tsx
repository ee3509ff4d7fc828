/*
 * Shows the form that creates or edits a product category. The outer component decides when a form
 * is mounted, and the inner one joins the general record form with a separate read of all
 * categories for the parent choice. The record description turns a stored category into text
 * entries and back into the body that is sent. An empty parent means the top level throughout the
 * form.
 */
import { useMemo } from 'react';
import { textOf } from '@/core/answers';
import { blankIfZeroId } from '@/core/lookups/form-values';
import type { ItemCategory } from '@/core/product';
import { missing } from '@/shared/form/checks';
import { FormFields, FormSection } from '@/shared/form/FormFields';
import { FormSheet } from '@/shared/form/FormSheet';
import type { Field } from '@/shared/form/fields';
import { useOpening } from '@/shared/form/opening';
import { withChosen } from '@/shared/form/options';
import { type RecordForm, type RecordFormProps, useRecordForm } from '@/shared/form/record-form';
import { useFailureLog, useRecord } from '@/shared/reads';
import { type CategoryOption, flattenCategoryTree } from './category-tree';

/** Creates or edits a category of products. */
export function CategoryFormModal(props: RecordFormProps<ItemCategory>) {
  // Nothing is mounted while this is 0. As the key, a new number mounts a new form, so entries of
  // the previous category cannot linger.
  const opening = useOpening(props.isOpen, props.initialData?.id);
  return opening > 0 && <CategoryForm key={opening} {...props} />;
}

interface CategoryEntries {
  category_name: string;
  /** Empty at the top level. */
  parent_id: string;
}

const category: RecordForm<CategoryEntries, ItemCategory> = {
  path: 'categories',
  listsAll: true,
  // Nothing is stored for a new category, and both entries then start out blank.
  start: (stored) => ({
    category_name: textOf(stored?.category_name),
    parent_id: blankIfZeroId(stored?.parent_id),
  }),
  checks: [missing('category_name', 'Category Name is required.')],
  // The reverse of start: an empty parent becomes 0, since Number('') is 0, and "7" becomes 7. The
  // id is left out for a new category.
  body: ({ category_name, parent_id }, id) => ({
    ...(id && { id: Number(id) }),
    category_name: category_name.trim(),
    parent_id: Number(parent_id),
  }),
  texts: {
    alert: 'Validation',
    created: 'Category created successfully!',
    updated: 'Category updated successfully!',
    failed: 'Failed to save Category. Please try again.',
  },
  notice: 2000,
  closing: 400,
};

function CategoryForm(props: RecordFormProps<ItemCategory>) {
  const { id, sheet, fields } = useRecordForm(category, props);
  const { data, isLoading, error } = useRecord('categories');
  useFailureLog('Failed to load parent categories:', error);
  // While the categories are being read, undefined is passed on purpose, because an empty list
  // would mean that there are none.
  const described = useMemo(
    () => categoryFields(isLoading ? undefined : flattenCategoryTree(data), id),
    [isLoading, data, id],
  );
  return (
    <FormSheet {...sheet} title={id ? 'Edit Category' : 'Add Category'}>
      <FormSection title="Category Information">
        <FormFields fields={described} {...fields} />
      </FormSection>
    </FormSheet>
  );
}

/** Without categories, these are still being read. */
function categoryFields(
  categories: readonly CategoryOption[] | undefined,
  ownId: string,
): readonly Field<CategoryEntries>[] {
  // The top level comes first under the empty value. The category being edited is left out, as it
  // cannot be its own parent.
  const parents = [
    { value: '', label: categories ? 'None (Top Level)' : 'Loading...' },
    ...(categories ?? [])
      .filter(({ id }) => id !== ownId)
      .map(({ id, label }) => ({ value: id, label })),
  ];
  return [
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
      // The stored parent needs a label even when the list does not hold it: "Loading..." during
      // the read, and afterwards "Parent #7" for id 7.
      options: ({ parent_id }) => {
        const unlisted = categories ? `Parent #${parent_id}` : 'Loading...';
        return withChosen(parents, parent_id, unlisted);
      },
      width: 'half',
    },
  ];
}
