/*
 * Describes the input fields for bank interest, in the order in which they are shown. The interest
 * type is used in two ways: it picks labels and ledger groups when the list is built, so a change
 * of type needs a new list, while the conditions for showing the TDS fields are functions of the
 * form's values and need none.
 */
import type { Field } from '@/shared/form/fields';
import { ledgerGroups } from '../LedgerSelect';
import { type AccountCreation, type AccountFieldWords, accountField } from './account-field';
import { type BankInterestValues, interestAccounts } from './bank-interest-havala';

type InterestType = BankInterestValues['interest_type'];

/**
 * The group is the one handed to accountField for a ledger created from the interest field: income
 * for interest received, expenses for interest paid.
 */
const accountWords = {
  RECEIVED: {
    bank: 'Bank Account (Credited by Bank)',
    interest: 'Interest Income Account',
    interestGroup: ledgerGroups.indirectIncome,
  },
  PAID: {
    bank: 'Bank / Loan Account (Debited by Bank)',
    interest: 'Interest Expense Account',
    interestGroup: ledgerGroups.indirectExpenses,
  },
};

/**
 * Both conditions are needed: has_tds may still be set after a switch to PAID, and the TDS account
 * and amount must be hidden then as well.
 */
const isTaxed = ({ interest_type, has_tds }: BankInterestValues) =>
  interest_type === 'RECEIVED' && has_tds;

export function interestFields(
  type: InterestType,
  creation: AccountCreation<BankInterestValues>,
): readonly Field<BankInterestValues>[] {
  const words = accountWords[type];
  // The field is spread last, so its own settings beat the defaults. The TDS account uses this to
  // be optional and half as wide.
  const account = (field: AccountFieldWords<BankInterestValues>) =>
    accountField({ required: true, width: 'full', ...field }, creation);
  // What is typed below zero is refused, and not turned around.
  const amount = { kind: 'number', signed: true, placeholder: '0.00', width: 'half' } as const;
  return [
    {
      kind: 'segment',
      key: 'interest_type',
      label: 'Interest Type',
      options: [
        { value: 'RECEIVED', label: 'Interest Received' },
        { value: 'PAID', label: 'Interest Paid' },
      ],
      width: 'full',
    },
    account({
      key: 'bank_acc_id',
      label: words.bank,
      placeholder: 'Select Bank / Loan Account...',
      options: ({ accounts }) => accounts.banks,
      groupId: ledgerGroups.bankAccounts,
    }),
    account({
      key: 'interest_acc_id',
      label: words.interest,
      placeholder: 'Select Interest Account...',
      options: interestAccounts,
      groupId: words.interestGroup,
    }),
    { ...amount, key: 'amount', label: 'Interest Amount', required: true },
    {
      kind: 'tick',
      key: 'has_tds',
      label: 'TDS Deducted (Sec 194A)?',
      shownWhen: ({ interest_type }) => interest_type === 'RECEIVED',
      width: 'half',
    },
    account({
      key: 'tds_acc_id',
      label: 'TDS Account',
      placeholder: 'Select TDS Account...',
      options: ({ accounts }) => accounts.tds,
      groupId: ledgerGroups.currentAssets,
      required: false,
      shownWhen: isTaxed,
      width: 'half',
    }),
    { ...amount, key: 'tds_amount', label: 'TDS Amount', shownWhen: isTaxed },
  ];
}
