import { useMemo } from 'react';
import type { Party } from '@/core/party';
import type { HsnCode, Item, Unit } from '@/core/product';
import { getFirmSettings } from '@/core/settings';
import { type Check, missing } from '@/shared/form/checks';
import { FormFields, FormSection } from '@/shared/form/FormFields';
import { FormSheet } from '@/shared/form/FormSheet';
import { afresh } from '@/shared/form/opening';
import { type RecordFormProps, useRecordForm } from '@/shared/form/record-form';
import { useCatalogue, useFailureLog, useRecord } from '@/shared/reads';
import { flattenCategoryTree } from './category-tree';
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
  const settings = useMemo(getFirmSettings, []);
  const lists = useProductLists();
  const form = useRecordForm<ProductEntries, Item>(
    {
      path: 'items',
      member: 'item',
      keepsOthersChanges: true,
      start: (item = { item_name: defaultName }) => productEntries(item, settings),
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

function useProductLists(): ProductLists {
  const tree = useRecord('categories');
  const units = useCatalogue<Unit>('units');
  const hsnCodes = useCatalogue<HsnCode>('hsn');
  const suppliers = useCatalogue<Party>('parties', { party_category: 2 });
  const error = tree.error ?? units.error ?? hsnCodes.error ?? suppliers.error;
  useFailureLog('Failed loading catalogs:', error);
  const categories = useMemo(
    () => (tree.isLoading ? undefined : flattenCategoryTree(tree.data)),
    [tree.isLoading, tree.data],
  );
  return useMemo(
    () => ({
      categories,
      units: units.data,
      hsnCodes: hsnCodes.data,
      suppliers: suppliers.data,
    }),
    [categories, units.data, hsnCodes.data, suppliers.data],
  );
}
