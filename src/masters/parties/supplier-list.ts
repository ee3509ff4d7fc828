import { partyCategory } from '@/core/party';
import { listScreen } from '@/shared/list/ListScreen';
import { partyList } from './party-list';
import { SupplierView } from './party-view';
import { SupplierForm } from './SupplierForm';

export const supplierList = partyList(partyCategory.supplier, {
  form: SupplierForm,
  view: SupplierView,
});

const SupplierList = listScreen(supplierList);
export default SupplierList;
