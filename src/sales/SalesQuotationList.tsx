/*
 * Shows the shared list screen with the sales quotation list's description.
 */
import { ListScreen } from '@/shared/list/ListScreen';
import { salesQuotationList } from './sales-quotation-list';

export default function SalesQuotationList() {
  return <ListScreen list={salesQuotationList} />;
}
