import { type Party, partyText } from '@/core/party';
import { formOf, type ListDescription } from '@/shared/list/list-description';
import { CustomerForm } from './CustomerForm';

export const customerList: ListDescription<Party> = {
  title: 'Customer',
  moduleCode: 'customer',
  noun: 'customer',
  searchPlaceholder: 'Search customer name, code or city...',
  path: 'parties',
  params: { party_category: 1 },
  row: (party) => ({
    title: partyText(party, 'name') || 'Customer',
    subtitle: partyText(party, 'code'),
  }),
  form: formOf(CustomerForm),
};
