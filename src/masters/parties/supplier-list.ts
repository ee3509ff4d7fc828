/*
 * Binds the shared party list to the supplier category with its own form and view, and makes the
 * screen from it.
 */
import { partyCategory } from '@/core/party';
import { listScreen } from '@/shared/list/ListScreen';
import { partyList } from './party-list';
import { SupplierView } from './party-view';
import { SupplierFormModal } from './SupplierFormModal';

export const supplierList = partyList(partyCategory.supplier, {
  form: SupplierFormModal,
  view: SupplierView,
});

const SupplierList = listScreen(supplierList);
export default SupplierList;
