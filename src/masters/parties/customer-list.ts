import { type Party, partyCategory, partyText } from '@/core/party';
import { listScreen } from '@/shared/list/ListScreen';
import { formOf, type ListDescription } from '@/shared/list/list-description';
import { CustomerForm } from './CustomerForm';

export const customerList: ListDescription<Party> = {
  title: 'Customer',
  moduleCode: 'customer',
  noun: 'customer',
  searchPlaceholder: 'Search customer name, code or city...',
  path: 'parties',
  params: { party_category: partyCategory.customer },
  row: (party) => ({
    title: partyText(party, 'name') || 'Customer',
    subtitle: partyText(party, 'code'),
  }),
  form: formOf(CustomerForm),
};

export default listScreen(customerList);
