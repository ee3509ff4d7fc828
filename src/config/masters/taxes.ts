/*
 * Describes the tax master: a form and a list of taxes, each with a side, a ledger, a rate and a
 * sign. The starting entries, the handling of the ledger and the names for effect and status come
 * from './charges', and only what is particular to a tax is added here. The form holds text, which
 * `body` turns into numbers. Taxes marked as belonging to the system pass through `locked`, of
 * which the list takes `canDelete` alone.
 */
import { textOf } from '@/core/answers';
import { formatDate } from '@/core/dates';
import { toNumber } from '@/core/decimal';
import { missing } from '@/shared/form/checks';
import { type MasterForm, masterForm } from '@/shared/form/master-form';
import { listScreen } from '@/shared/list/ListScreen';
import type { ListDescription } from '@/shared/list/list-description';
import {
  type Charge,
  type ChargeEntries,
  chargeEntries,
  effectName,
  followLedger,
  ledgerName,
  ledgersIn,
  sideName,
  sideOptions,
  statusName,
} from './charges';
import { locked } from './locked';

interface Tax extends Charge {
  /** 1 purchase, 2 sales. */
  tax_type?: number | string | null;
  tax_type_name?: string | null;
  tax_name?: string | null;
  /** What the rate applies to: 1 the taxable amount, 2 the net amount. */
  calculation_type?: number | string | null;
  calc_type_name?: string | null;
  /** 1 for the taxes of the system. */
  is_sys_tax?: number | string | null;
}

/**
 * The entries of a tax alone; the ledger, the rate, the sign and the active flag come with
 * ChargeEntries.
 */
interface TaxEntries extends ChargeEntries {
  tax_type: string;
  tax_name: string;
  calculation_type: string;
}

export const taxForm: MasterForm<TaxEntries, Tax, 'ledgers'> = {
  noun: 'Tax',
  path: 'taxes',
  name: 'tax_name',
  // The side and the calculation type get no fallback, so a new tax makes the user choose both,
  // and the checks below insist on it. The entries of chargeEntries are spread last and would win
  // over a key of the same name above.
  start: (tax) => ({
    tax_type: textOf(tax?.tax_type),
    tax_name: textOf(tax?.tax_name),
    calculation_type: textOf(tax?.calculation_type),
    ...chargeEntries(tax),
  }),
  follow: followLedger,
  lists: { ledgers: ledgersIn(['DT'], 'Failed to load ledger options:') },
  sections: ({ ledgers }) => [
    {
      title: 'Tax Information',
      fields: [
        {
          kind: 'choice',
          key: 'tax_type',
          label: 'Tax Type',
          required: true,
          placeholder: 'Select Tax Type',
          options: sideOptions,
        },
        {
          kind: 'text',
          key: 'tax_name',
          label: 'Tax Name',
          required: true,
          placeholder: 'e.g. GST, TCS, Cess',
        },
        {
          kind: 'choice',
          key: 'acc_id',
          label: ledgers.isLoading ? 'Ledger Name (Loading...)' : 'Ledger Name',
          required: true,
          placeholder: 'Select Ledger Name',
          // The stored name goes along with the id, so both have to belong to the same ledger;
          // `followLedger` is the hook that runs on a change.
          options: ({ acc_id, ledger_name }) => ledgers.options(acc_id, ledger_name),
        },
      ],
    },
    {
      title: 'Calculation & Rules',
      fields: [
        {
          kind: 'choice',
          key: 'calculation_type',
          label: 'Calculation Type',
          required: true,
          placeholder: 'Select Calcu. Type',
          options: [
            { value: '1', label: 'Taxable Amount' },
            { value: '2', label: 'Net Amount' },
          ],
        },
        { kind: 'number', key: 'def_per', label: 'Def. Per. (%)', placeholder: '0.00' },
        {
          kind: 'segment',
          key: 'add_or_deduct',
          label: 'Amount Effect',
          options: [
            { value: '1', label: 'Add (+)' },
            { value: '-1', label: 'Deduct (-)' },
          ],
        },
        {
          kind: 'segment',
          key: 'is_active',
          label: 'Status',
          options: [
            { value: '1', label: 'Active' },
            { value: '0', label: 'Inactive' },
          ],
        },
      ],
    },
  ],
  checks: [
    missing('tax_type', 'Tax Type is required.'),
    missing('tax_name', 'Tax Name is required.'),
    missing('acc_id', 'Ledger Name is required.'),
    missing('calculation_type', 'Calculation Type is required.'),
    missing('add_or_deduct', 'Amount Effect is required.'),
  ],
  // The choices come as text and are sent as numbers: a deduction is '-1' in the form and -1 in
  // the body. Number('') is 0, so a required choice left open would go out as 0 if `checks` did
  // not ask for it. The rate is optional and goes through toNumber instead. `ledger_name` is not
  // sent, as the id alone names the ledger.
  body: (entries, id) => ({
    ...(id && { id: Number(id) }),
    tax_type: Number(entries.tax_type),
    tax_name: entries.tax_name.trim(),
    acc_id: Number(entries.acc_id),
    calculation_type: Number(entries.calculation_type),
    def_per: toNumber(entries.def_per),
    add_or_deduct: Number(entries.add_or_deduct),
    is_active: Number(entries.is_active),
  }),
  texts: { alert: 'Validation Error' },
};

/**
 * Settles both the lock on deletion and the 'System' marks in the row, so the two cannot disagree.
 * Compares as text, so 1 and '1' count alike; anything else is an ordinary tax.
 */
function isSystemTax({ is_sys_tax }: Tax): boolean {
  return textOf(is_sys_tax) === '1';
}

const TaxMasterForm = masterForm(taxForm);

export const taxList: ListDescription<Tax> = {
  title: 'Tax Master',
  moduleCode: 'taxes',
  noun: 'tax',
  searchPlaceholder: 'Search tax name...',
  noticeDuration: 1800,
  texts: {
    deleteQuestion: ({ tax_name }) => `Are you sure you want to delete tax "${textOf(tax_name)}"?`,
    loadFailed: 'Failed to load taxes:',
  },
  path: 'taxes',
  row(tax) {
    const name = textOf(tax.tax_name);
    const type = sideName(tax.tax_type, tax.tax_type_name);
    const ledger = ledgerName(tax.acc_id, tax.ledger_name);
    // Only a fallback for when the record brings no name for its type. Anything but 1 then reads
    // 'Net Amount', a missing type included.
    const isOnTaxable = textOf(tax.calculation_type) === '1';
    const calculation =
      textOf(tax.calc_type_name) || (isOnTaxable ? 'Taxable Amount' : 'Net Amount');
    // A rate of 18 reads '18%', and with the effect behind it in brackets it makes up the amount
    // of the row.
    const percentage = `${toNumber(tax.def_per)}%`;
    const effect = effectName(tax);
    const status = statusName(tax);
    // Being inactive outranks being a system tax in the badge. An active system tax shows
    // 'System', while an inactive one shows its status in the medium colour, with 'System Tax:
    // Yes' left to the details.
    const isActive = status === 'Active';
    const isSystem = isSystemTax(tax);
    return {
      title: `${name} (${type})`,
      subtitle: `Ledger: ${ledger} • Calcu: ${calculation}`,
      amount: `${percentage} (${effect})`,
      date: formatDate(tax.created_at, ''),
      badge: isActive && isSystem ? 'System' : status,
      badgeColor: !isActive ? 'medium' : isSystem ? 'secondary' : 'success',
      details: [
        { label: 'Tax Name', value: name || '-' },
        { label: 'Tax Type', value: type },
        { label: 'Ledger', value: ledger },
        { label: 'Calcu. Type', value: calculation },
        { label: 'Def. Per.', value: percentage },
        { label: 'Amount Effect', value: effect },
        { label: 'Status', value: status },
        { label: 'System Tax', value: isSystem ? 'Yes' : 'No' },
      ],
    };
  },
  canDelete: locked(isSystemTax, 'Notice', 'System tax').canDelete,
  form: TaxMasterForm,
};

const TaxMasterList = listScreen(taxList);
export default TaxMasterList;
