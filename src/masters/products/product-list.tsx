/*
 * Describes the product screen as data and has `listScreen` build it. The description ties
 * together the row, the form, the detail view and the dialogs that can be opened for a product or
 * for the whole list. The kit dialog is offered only where `isKit` holds and asks for the right to
 * modify, while the other two product dialogs set no such condition here.
 */
import { copyOutline, cubeOutline, layersOutline, pricetagOutline } from 'ionicons/icons';
import { type Item, isKit, itemName } from '@/core/product';
import { listScreen } from '@/shared/list/ListScreen';
import type { ListDescription, ListDialogProps } from '@/shared/list/list-description';
import { CloneFromFirmModal } from '../CloneFromFirmModal';
import { OpeningStockModal } from './OpeningStockModal';
import { PriceEffectsModal } from './PriceEffectsModal';
import { ProductFormModal } from './ProductFormModal';
import { ProductKitModal } from './ProductKitModal';
import { productRow } from './product-facts';
import { ProductDetailView } from './product-view';

export const productList: ListDescription<Item> = {
  title: 'Products',
  moduleCode: 'products',
  noun: 'product',
  searchPlaceholder: 'Search product by name, SKU or category...',
  texts: {
    none: 'No products found',
    add: 'Add Product',
    edit: 'Edit Product',
    deleteQuestion: (item) => `Are you sure you want to delete product "${itemName(item)}"?`,
    loadFailed: 'Failed to load items:',
  },
  noticeDuration: 2000,
  path: 'items',
  params: { stock_eff: 1 },
  row: productRow,
  // Nothing in the product's own data keeps it from being deleted.
  canDelete: () => true,
  form: ProductFormModal,
  view: ProductDetailView,
  viewBeside: false,
  actions: [
    {
      text: 'Product Kit',
      icon: layersOutline,
      permission: 'itemMaster',
      right: 'modify',
      when: isKit,
      onRow: true,
      dialog: ProductKitModal,
    },
    { text: 'Opening Stock', icon: cubeOutline, dialog: OpeningStockModal },
    { text: 'Price Effects', icon: pricetagOutline, dialog: PriceEffectsModal },
  ],
  topActions: [{ text: 'Clone from Firm', icon: copyOutline, dialog: CloneProducts }],
};

/**
 * Built once at module level: a component made anew during rendering would lose its state each
 * time.
 */
const ProductList = listScreen(productList);
export default ProductList;

/**
 * Can be named in `productList` above because function declarations are hoisted. After cloning,
 * the list is reloaded through `onCloned`.
 */
function CloneProducts({ isOpen, onClose, list }: ListDialogProps<Item>) {
  return <CloneFromFirmModal {...{ isOpen, onClose }} mode="item" onCloned={list.reload} />;
}
