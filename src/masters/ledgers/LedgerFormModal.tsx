/*
 * Shows the form for a ledger and joins the shared record form to the rules and fields for
 * ledgers. The lists are read first, because the account groups decide the starting side, which
 * taxes apply and what is sent. Each change of an entry passes through `followLedgerChange`, and
 * the resulting group picks the sections on screen.
 */
import { useMemo } from 'react';
import { loadAccountGroups, loadTdsClasses, loadTdsLedgers } from '@/core/lookups/ledgers';
import type { Party } from '@/core/party';
import type { OptionalId } from '@/core/record-id';
import { FormFields, FormSection } from '@/shared/form/FormFields';
import { FormSheet } from '@/shared/form/FormSheet';
import { afresh } from '@/shared/form/opening';
import { type RecordFormProps, useRecordForm } from '@/shared/form/record-form';
import { lookupRead, useLookup } from '@/shared/reads';
import {
  followLedgerChange,
  isTaxLedger,
  type LedgerEntries,
  ledgerBody,
  ledgerChecks,
  ledgerEntries,
} from './ledger-entries';
import { type LedgerLists, ledgerSections } from './ledger-fields';

export interface LedgerFormModalProps extends RecordFormProps<Party> {
  /** The group of a new ledger. */
  defaultGroupId?: OptionalId;
  /**
   * Fills the name of a new ledger only; a stored one keeps its own.
   */
  defaultName?: string;
}

/** Creates or edits an account that everything is booked to: a bank, a rent, a tax. */
export const LedgerFormModal = afresh(LedgerForm, ({ initialData, defaultGroupId, defaultName }) =>
  [initialData?.id, defaultGroupId, defaultName].join(' '),
);

function LedgerForm({ defaultGroupId, defaultName, ...props }: LedgerFormModalProps) {
  const lists = useLedgerLists();
  // Empty until the groups are read; `isTaxLedger` then has only the stored group code to go by.
  const groups = lists.groups ?? [];
  const form = useRecordForm<LedgerEntries, Party>(
    {
      path: 'parties',
      name: 'party_name',
      member: 'party',
      keepsOthersChanges: true,
      // The group decides what a ledger has, and what of it is sent.
      reads: [lookupRead(lists.groups)],
      // The default stands in when there is no stored ledger. It has no id, so `ledgerEntries`
      // treats it as new and takes the side from the default group.
      start: (ledger = { party_name: defaultName, group_id: defaultGroupId }) =>
        ledgerEntries(ledger, groups),
      // Gets the entries with the change already in them and returns the other fields that must
      // change along.
      follow: (entries, changed) => followLedgerChange(entries, changed, groups),
      checks: ledgerChecks,
      body: (entries, id) => ledgerBody(entries, id, groups),
      noun: 'Ledger',
      texts: {
        failed: 'Failed to save ledger. Please check details.',
        unread: 'Failed to fetch ledger detail:',
      },
      closing: 700,
    },
    props,
  );
  const { id, record, values } = form;
  // The missing group is tested first; otherwise such a ledger would count as "other" and show the
  // tax sections before a group is chosen.
  const kind =
    values.group_id === '' ? 'without group' : isTaxLedger(values, groups) ? 'tax' : 'other';
  // `record` gives the name of a stored group that the list may lack.
  const sections = useMemo(() => ledgerSections(kind, lists, record), [kind, lists, record]);

  return (
    <FormSheet {...form.sheet} title={id ? 'Edit Ledger' : 'Add Ledger'}>
      {sections.map(({ title, fields }) => (
        <FormSection key={title} title={title}>
          <FormFields fields={fields} {...form.fields} />
        </FormSection>
      ))}
    </FormSheet>
  );
}

function useLedgerLists(): LedgerLists {
  const groups = useLookup('groups', loadAccountGroups);
  const tdsAccounts = useLookup('parties?tds', loadTdsLedgers);
  const deducteeTypes = useLookup('tds-classes?D', () => loadTdsClasses('D'));
  const paymentNatures = useLookup('tds-classes?N', () => loadTdsClasses('N'));
  // Keeps the same object until one of the lists changes; a new one at each render would make the
  // sections be rebuilt with every keystroke.
  return useMemo(
    () => ({ groups, tdsAccounts, deducteeTypes, paymentNatures }),
    [groups, tdsAccounts, deducteeTypes, paymentNatures],
  );
}
