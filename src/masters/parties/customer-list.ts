/*
 * Describes the customer list by giving the shared `partyList` the customer form, the view and an
 * action that opens a customer's delivery addresses, then makes a screen of it for the default
 * export.
 */
import { locationOutline } from 'ionicons/icons';
import { partyCategory } from '@/core/party';
import { listScreen } from '@/shared/list/ListScreen';
import { CustomerAddresses } from './CustomerAddresses';
import { CustomerFormModal } from './CustomerFormModal';
import { partyList } from './party-list';
import { CustomerView } from './party-view';

export const customerList = partyList(partyCategory.customer, {
  form: CustomerFormModal,
  view: CustomerView,
  actions: [{ text: 'Delivery Addresses', icon: locationOutline, dialog: CustomerAddresses }],
});

const CustomerList = listScreen(customerList);
export default CustomerList;
