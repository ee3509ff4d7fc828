/*
 * Shows the shared list screen with the sales invoice list's description.
 */
import { ListScreen } from '@/shared/list/ListScreen';
import { salesInvoiceList } from './sales-invoice-list';

export default function SalesInvoiceList() {
  return <ListScreen list={salesInvoiceList} />;
}
