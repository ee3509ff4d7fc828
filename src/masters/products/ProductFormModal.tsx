/*
 * Shows the form that creates or edits a product, with sections for its details, pricing, tax and
 * stock. Four catalogues supply the choices, and the HSN codes among them are also handed to the
 * rule that works out what else a changed entry changes. The shared record form turns an item into
 * entries, applies that rule, runs the checks and makes the body to be saved. The fields are built
 * from the catalogues, the record and the settings together.
 */
import { useMemo } from 'react';
import type { Item } from '@/core/product';
import { getFirmSettings } from '@/core/settings';
import { joinedRead } from '@/shared/choice-lists';
import { type Check, missing } from '@/shared/form/checks';
import { FormFields, FormSection } from '@/shared/form/FormFields';
import { FormSheet } from '@/shared/form/FormSheet';
import { afresh } from '@/shared/form/opening';
import { type RecordFormProps, useRecordForm } from '@/shared/form/record-form';
import { type Catalogue, useCatalogues, useFailureLog } from '@/shared/reads';
import { UnreadChoices } from '@/shared/UnreadChoices';
import { readCategoryTree } from './category-tree';
import styles from './ProductFormModal.module.css';
import {
  followProductChange,
  type ProductEntries,
  productBody,
  productEntries,
} from './product-entries';
import { type ProductLists, productFields } from './product-fields';

export interface ProductFormModalProps extends RecordFormProps<Item> {
  /** The name of a new product. */
  defaultName?: string;
}

/** Creates or edits a product. */
export const ProductFormModal = afresh(ProductForm, (props) => props.initialData?.id);

const checks: readonly Check<ProductEntries>[] = [
  missing('item_name', 'Product Name is required.'),
  missing('unit_id', 'Unit Name is required.'),
];

function ProductForm({ defaultName = '', ...props }: ProductFormModalProps) {
  // Taken once when the form is mounted, so that the entries, the rule for changes and the fields
  // all work with the same settings while it is open.
  const settings = useMemo(getFirmSettings, []);
  const { lists, read } = useProductLists();
  const form = useRecordForm<ProductEntries, Item>(
    {
      path: 'items',
      name: 'item_name',
      member: 'item',
      keepsOthersChanges: true,
      // The default stands in only when there is no item: a new product then begins with the given
      // name, or with a blank one.
      start: (item = { item_name: defaultName }) => productEntries(item, settings),
      // As long as the HSN codes have not been read, the rule gets an empty list and can find no
      // code in it.
      follow: (entries, changed, before) =>
        followProductChange(entries, changed, before, lists.hsnCodes ?? [], settings),
      checks,
      body: (entries, id) => productBody(entries, id),
      noun: 'Product',
      texts: {
        failed: 'Failed to save product. Please try again.',
        unread: 'Failed to fetch item detail:',
      },
      notice: 2000,
      closing: 400,
    },
    props,
  );
  const fields = useMemo(
    () => productFields(lists, form.record, settings),
    [lists, form.record, settings],
  );

  return (
    <FormSheet {...form.sheet} title={form.id ? 'Edit Product' : 'Add Product'}>
      <UnreadChoices read={read} />
      <div className={styles.columns}>
        <FormSection title="Product Details">
          <FormFields fields={fields.details} {...form.fields} />
        </FormSection>
        <div>
          <FormSection title="Pricing & Discounts">
            <FormFields fields={fields.pricing} {...form.fields} />
          </FormSection>
          <FormSection title="Tax Details">
            <FormFields fields={fields.tax} {...form.fields} />
          </FormSection>
          <FormSection title="Stock Control">
            <FormFields fields={fields.stock} {...form.fields} />
          </FormSection>
        </div>
      </div>
    </FormSheet>
  );
}

/**
 * `useProductLists` takes the results apart by position, so the order here must match the names
 * there. A catalogue put in between would shift the ones after it, and the cast there keeps the
 * compiler from noticing.
 */
const catalogues: readonly Catalogue<object>[] = [
  { path: 'categories', read: readCategoryTree },
  { path: 'units' },
  { path: 'hsn' },
  { path: 'parties?party_category=2' },
];

/**
 * Joins the four readings into one state for the notice and the log, while the lists are passed on
 * one by one. A catalogue that has not arrived is undefined in `lists`, whatever the type says, so
 * users of a list must allow for that.
 */
function useProductLists() {
  const reads = useCatalogues(catalogues);
  const read = useMemo(() => joinedRead(reads), [reads]);
  useFailureLog('Failed loading catalogs:', read.error);
  const lists = useMemo(() => {
    const [categories, units, hsnCodes, suppliers] = reads.map(({ data }) => data);
    return { categories, units, hsnCodes, suppliers } as ProductLists;
  }, [reads]);
  return { lists, read };
}
