import type { CodeOption, Labels } from './options';

/** Ledger accounts are parties of category 4 and go without a name of their own. */
export const partyCategoryLabels: Labels = { 1: 'Customer', 2: 'Supplier', 3: 'Vendor' };

export const gstRegistrationTypeLabels: Labels = {
  1: 'Regular',
  2: 'Composition',
  3: 'Overseas',
  4: 'URP (Unregistered)',
};

/** Details that a firm may have shown beside the names in party drop-downs. */
export const partyOptionalFields: readonly CodeOption[] = [
  { value: 'party_code', label: 'Code' },
  { value: 'tin_no', label: 'GSTIN' },
  { value: 'village_name', label: 'Village' },
  { value: 'contact_person', label: 'Contact Person' },
  { value: 'party_mobile', label: 'Mobile No.' },
];

/** The same for product drop-downs. */
export const itemOptionalFields: readonly CodeOption[] = [
  { value: 'item_code', label: 'Code' },
  { value: 'category_name', label: 'Category' },
];
