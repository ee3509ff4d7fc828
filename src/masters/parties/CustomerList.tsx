/*
 * Renders the shared list screen with the description from `customer-list`.
 */
import { ListScreen } from '@/shared/list/ListScreen';
import { customerList } from './customer-list';

export default function CustomerList() {
  return <ListScreen list={customerList} />;
}
