/*
 * Shows the product list by handing its description to the shared list screen.
 */
import { ListScreen } from '@/shared/list/ListScreen';
import { productList } from './product-list';

export default function ProductList() {
  return <ListScreen list={productList} />;
}
