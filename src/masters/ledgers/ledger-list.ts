/*
 * Describes the ledger accounts among the party records for the shared list screen, which
 * `listScreen` turns into the default export. The rows, the table cells and the delete question
 * all take their texts from `shown`, so a ledger goes by the same name in each of them.
 */
import { firstFilled } from '@/core/answers';
import { type Party, partyCategory } from '@/core/party';
import { listScreen } from '@/shared/list/ListScreen';
import type { ListDescription } from '@/shared/list/list-description';
import { LedgerFormModal } from './LedgerFormModal';

/**
 * The fallbacks hang on `||`, so an empty text gets one as well as an absent field.
 */
function shown(ledger: Party) {
  const text = (...fields: (keyof Party)[]) => firstFilled(ledger, fields);
  return {
    name: text('name', 'party_name') || 'Ledger Account',
    code: text('code', 'party_code') || 'LEDGER',
    group: text('group_name') || 'LEDGER',
    city: text('city') || 'General',
    balance: text('balance') || '₹ 0.00 Cr',
  };
}

/**
 * The column keys of the table are the property names that `shown` returns, so the two have to
 * change together.
 */
export const ledgerList: ListDescription<Party> = {
  title: 'Ledger',
  moduleCode: 'ledger',
  noun: 'ledger',
  searchPlaceholder: 'Search ledger name, code or city...',
  texts: {
    none: 'No ledgers found',
    add: 'Add Ledger',
    edit: 'Edit',
    deleteQuestion: (ledger) => `Are you sure you want to delete ${shown(ledger).name}?`,
  },
  path: 'parties',
  params: { party_category: partyCategory.ledger },
  search: 'service',
  row(ledger) {
    const { name, balance, code } = shown(ledger);
    return { title: name, amount: balance, badge: code };
  },
  table: {
    id: 'ledger-list',
    title: 'Ledgers',
    columns: [
      { key: 'name', title: 'Ledger Name', clickable: true },
      { key: 'code', title: 'Code' },
      { key: 'group', title: 'Group' },
      { key: 'city', title: 'City' },
      { key: 'balance', title: 'Balance', numeric: true },
    ],
    cells: shown,
  },
  canDelete: () => true,
  removeRefusal: { refusedTitle: 'Cannot Delete Ledger' },
  form: LedgerFormModal,
};

const LedgerList = listScreen(ledgerList);
export default LedgerList;
