/*
 * Describes the ledger form as data: which sections and fields appear for a ledger without group,
 * a tax ledger or any other. The details are common to all three, and the tax sections are added
 * by kind from the shared tax settings. Options come from the lists of the service, with the
 * current choice added where a list may lack it.
 */
import { textOf } from '@/core/answers';
import type { AccountGroup, TdsClass } from '@/core/lookups/catalogues';
import type { Party } from '@/core/party';
import type { Field } from '@/shared/form/fields';
import { withChosen } from '@/shared/form/options';
import {
  plainOptions,
  tcsFields,
  tdsClassField,
  tdsFields,
  tdsFigures,
} from '../parties/tax-settings';
import type { LedgerEntries } from './ledger-entries';

/** The lists of the service behind the choices, as far as they are read. */
export interface LedgerLists {
  /**
   * Undefined until read; `ledgerSections` takes an empty list meanwhile, so the form can be built
   * before the lists arrive.
   */
  groups: readonly AccountGroup[] | undefined;
  tdsAccounts: readonly Party[] | undefined;
  /**
   * Offered to ordinary ledgers, whereas `paymentNatures` goes to tax ledgers.
   */
  deducteeTypes: readonly TdsClass[] | undefined;
  paymentNatures: readonly TdsClass[] | undefined;
}

interface LedgerSection {
  title: string;
  fields: readonly Field<LedgerEntries>[];
}

/** The form for a kind of ledger; `stored` names the group that the list may lack. */
export function ledgerSections(
  kind: 'without group' | 'tax' | 'other',
  { groups = [], tdsAccounts = [], deducteeTypes = [], paymentNatures = [] }: LedgerLists,
  stored: Party | undefined,
): readonly LedgerSection[] {
  const details = detailFields(groups, stored);
  switch (kind) {
    // No tax fields yet, as choosing a group resets the taxes anyway.
    case 'without group':
      return [{ title: 'Ledger Details', fields: details }];
    // Such a ledger holds the figures and class of the tax itself. It gets no TCS section, and
    // `ledgerBody` sends TCS as off for it.
    case 'tax':
      return [
        { title: 'Ledger Details', fields: [...details, taxType] },
        {
          title: 'TDS Details',
          fields: [
            ...tdsFigures,
            tdsClassField(paymentNatures, { label: 'Nature of Pymt.', placeholder: 'Select' }),
          ],
        },
      ];
    // Here tax is applied to the ledger, so TDS needs an account and a deductee type to choose
    // from.
    case 'other':
      return [
        { title: 'Ledger Details', fields: details },
        { title: 'TDS Details', fields: tdsFields(tdsAccounts, deducteeTypes, 'Select') },
        { title: 'TCS Details', fields: tcsFields },
      ];
  }
}

function detailFields(
  groups: readonly AccountGroup[],
  stored: Party | undefined,
): readonly Field<LedgerEntries>[] {
  const offered = groups.map(({ id, name }) => ({ value: id, label: name }));
  return [
    {
      kind: 'text',
      key: 'party_name',
      label: 'Ledger Name',
      required: true,
      placeholder: 'Tap to Enter',
      width: 'half',
    },
    {
      kind: 'choice',
      key: 'group_id',
      label: 'Group',
      required: true,
      placeholder: 'Select Group',
      // A function, because the label depends on the group chosen at the time: group 99, absent
      // from the list and without a stored name, reads "Group #99".
      options: ({ group_id }) =>
        withChosen(offered, group_id, textOf(stored?.group_name) || `Group #${group_id}`),
      width: 'half',
    },
    {
      kind: 'segment',
      key: 'side',
      label: 'Side',
      options: [
        { value: 'Cr', label: 'CR' },
        { value: 'Dr', label: 'DR' },
      ],
    },
    {
      kind: 'number',
      key: 'op_balance',
      label: 'Op. Balance',
      placeholder: '0.00',
      signed: true,
    },
  ];
}

const taxType: Field<LedgerEntries> = {
  kind: 'choice',
  key: 'tax_type',
  label: 'Tax Type',
  // The current value is passed along so that a stored type outside the four named ones can still
  // be shown. The empty choice matches the blank that a change of group leaves behind.
  options: ({ tax_type }) =>
    withChosen(
      [{ value: '', label: 'Select Tax' }, ...plainOptions('GST', 'TDS', 'TCS', 'OTHER')],
      tax_type,
    ),
};
