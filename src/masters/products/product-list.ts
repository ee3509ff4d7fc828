/*
 * Describes a product list as plain data, with its path, search text, rows and form, and lets
 * `listScreen` build the screen from it.
 */
import { type Item, itemCode, itemName } from '@/core/product';
import { listScreen } from '@/shared/list/ListScreen';
import { formOf, type ListDescription } from '@/shared/list/list-description';
import { ProductFormModal } from './ProductFormModal';

export const productList: ListDescription<Item> = {
  title: 'Products',
  moduleCode: 'products',
  noun: 'product',
  searchPlaceholder: 'Search product by name, SKU or category...',
  path: 'items',
  params: { stock_eff: 1 },
  // An empty name falls through to the fixed title as well.
  row: (item) => ({
    title: itemName(item) || 'Unnamed Product',
    subtitle: itemCode(item),
  }),
  form: formOf(ProductFormModal),
};

export default listScreen(productList);
