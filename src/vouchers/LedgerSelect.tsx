import { useCallback } from 'react';
import { type Party, partyCategory, partyText } from '@/core/party';
import { LedgerFormModal } from '@/masters/forms-on-demand';
import { type CreateSheetProps, useCreateSheet } from '@/shared/form/create-sheet';
import { createdRecord } from '@/shared/form/created-record';
import type { NewestWork } from '@/shared/newest-work';
import { SearchableSelect, type SearchableSelectProps } from '@/shared/picker/SearchableSelect';

/** The groups of accounts in which forms create what they miss. */
export const ledgerGroups = {
  currentAssets: 7,
  indirectIncome: 12,
  indirectExpenses: 13,
  bankAccounts: 23,
  dutiesAndTaxes: 28,
} as const;

/** What becomes of a ledger that is created from a form. */
export interface LedgerCreation {
  /** Chooses it. */
  take: (ledger: Party) => void;
  /** Looks it up, and Save waits for that. */
  late: NewestWork;
}

/** The sheet for a missing ledger, with its group where only one would fit. */
export function useLedgerCreation({ take, late }: LedgerCreation, groupId?: number) {
  const Sheet = useCallback(
    (props: CreateSheetProps<Party>) => <LedgerFormModal {...props} defaultGroupId={groupId} />,
    [groupId],
  );
  return useCreateSheet<Party>(Sheet, (saved) => {
    const nameOf = (ledger: Party) => partyText(ledger, 'name');
    const params = { party_category: partyCategory.ledger, search: nameOf(saved) };
    const found = createdRecord({ path: 'parties', params }, saved, nameOf);
    late.run(found, (ledger) => ledger && take(ledger));
  });
}

interface LedgerSelectProps extends SearchableSelectProps {
  groupId?: number;
  creation: LedgerCreation;
}

/** Chooses a ledger; a missing one is created on the spot. */
export function LedgerSelect({ groupId, creation, ...picker }: LedgerSelectProps) {
  const sheet = useLedgerCreation(creation, groupId);
  return (
    <>
      <SearchableSelect {...picker} createNewLabel="Create Ledger" onCreateNew={sheet.open} />
      {sheet.element}
    </>
  );
}
