import { partyCategory } from '@/core/party';
import { listScreen } from '@/shared/list/ListScreen';
import { formOf, viewOf } from '@/shared/list/list-description';
import { partyList } from './party-list';
import { SupplierView } from './party-view';
import { SupplierForm } from './SupplierForm';

export const supplierList = partyList(partyCategory.supplier, {
  form: formOf(SupplierForm),
  view: viewOf(SupplierView, 'partyId'),
});

export default listScreen(supplierList);
