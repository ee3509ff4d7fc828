/*
 * Makes the field list of the challan form from the lookups, the creation callbacks and the stored
 * record. Some fields follow other entries: quarter labels depend on the challan date, the tax
 * ledgers on offer on the entry type, and the balance hint on the bank. A value that the lists
 * lack still gets an option or a label, so an older challan can be shown as it was stored.
 */
import { textOf } from '@/core/answers';
import { findById } from '@/core/record-id';
import type { Field } from '@/shared/form/fields';
import { withChosen } from '@/shared/form/options';
import { quarterLabel, quarterPaidOn, type TdsQuarterTable } from '@/shared/tds-quarters';
import { type LedgerCreation, LedgerSelect, ledgerGroups } from '../LedgerSelect';
import { BankPicker } from './BankPicker';
import {
  type ChallanEntries,
  challanModes,
  challanText,
  challanTypeOf,
  type TdsTcsChallan,
  tcsPayment,
  tdsPayment,
} from './challan';
import {
  type ChallanLedger,
  ledgerBalanceText,
  ledgerOption,
  type TdsTcsPaymentLookups,
} from './tds-tcs-payment-lookups';

interface Choices extends TdsTcsPaymentLookups {
  /**
   * The lookups may come without quarters, but the fields need a table to list, so the caller has
   * to fill it in first.
   */
  quarters: TdsQuarterTable;
}

/**
 * The entry holds the code; the tax ledger field turns it back into a type with challanTypeOf.
 */
const typeOptions = [tcsPayment, tdsPayment].map(({ code, name }) => ({
  value: code,
  label: name,
}));
const modeOptions = challanModes.map((mode) => ({ value: mode, label: mode }));

/** The whole form; `stored` names what the record holds and the lists may not. */
export function challanFields(
  { quarters, banks, tdsLedgers, tcsLedgers }: Choices,
  creation: { bank: LedgerCreation; taxLedger: LedgerCreation },
  stored: TdsTcsChallan | undefined,
): readonly Field<ChallanEntries>[] {
  // Labels are worked out for the given date while the values stay the bare keys. Another challan
  // date can therefore change how a quarter reads without changing which one is chosen.
  const quartersOn = (date: string) =>
    Object.entries(quarters).map(([key, quarter]) => ({
      value: key,
      label: quarterLabel(key, quarterPaidOn(date, quarter)),
    }));
  // Keyed by the word of the challan type, so the tax ledger field can pick its list by that word.
  // Both lists are prepared once here and not on each render of the field.
  const ledgerOptions = {
    TDS: tdsLedgers.map(taxLedgerOption),
    TCS: tcsLedgers.map(taxLedgerOption),
  };
  return [
    {
      kind: 'choice',
      key: 'quarter',
      label: 'Quarter',
      required: true,
      // The current quarter is passed along so that one missing from the table still has an
      // option.
      options: ({ quarter, challanDate }) => withChosen(quartersOn(challanDate), quarter),
    },
    { kind: 'choice', key: 'type', label: 'Entry Type', required: true, options: typeOptions },
    {
      kind: 'text',
      required: true,
      autoComplete: 'off',
      key: 'challanNumber',
      label: 'CHL. No.',
      placeholder: 'Enter Challan No.',
    },
    { kind: 'date', key: 'challanDate', label: 'CHL. Date', required: true },
    {
      kind: 'custom',
      key: 'taxLedger',
      label: 'Tax Ledger',
      required: true,
      width: 'two-thirds',
      // The label comes from the entry and not from the options, so it survives a switch of entry
      // type that takes the ledger off the list. An id of 12 without a name reads "Ledger #12".
      render: ({ id, disabled, values: { type, taxLedger }, change }) => (
        <LedgerSelect
          id={id}
          disabled={disabled}
          placeholder="Select Tax Ledger"
          headerTitle="Select Tax Ledger"
          options={ledgerOptions[challanTypeOf(type).word]}
          value={taxLedger.id}
          selectedLabel={taxLedger.name || `Ledger #${taxLedger.id}`}
          onSelect={(chosen, option) =>
            change('taxLedger', { id: chosen, name: option?.label ?? '' })
          }
          groupId={ledgerGroups.dutiesAndTaxes}
          creation={creation.taxLedger}
        />
      ),
    },
    {
      kind: 'custom',
      key: 'bankId',
      label: 'Bank Account',
      required: true,
      width: 'two-thirds',
      // Stays empty while no bank is chosen or the chosen one is not in the list. A bank just
      // created is found, because the form adds it to banks.
      hint({ bankId }) {
        const bank = findById(banks, bankId);
        return bank ? `Bal: ${ledgerBalanceText(bank)}` : '';
      },
      // The name comes from the stored challan. For a new challan, or a stored one without a bank
      // name, the id stands in: "Bank #7".
      render: ({ id, disabled, values: { bankId }, change }) => (
        <BankPicker
          id={id}
          disabled={disabled}
          banks={banks}
          value={bankId}
          name={(stored && challanText(stored, 'bank')) || `Bank #${bankId}`}
          choose={(chosen) => change('bankId', chosen)}
          creation={creation.bank}
        />
      ),
    },
    {
      kind: 'text',
      required: true,
      autoComplete: 'off',
      key: 'bankVoucherNumber',
      label: 'Bank Vou. No.',
      placeholder: 'Bank Voucher No.',
    },
    {
      kind: 'text',
      autoComplete: 'off',
      key: 'chequeNumber',
      label: 'Cheque/DD No.',
      placeholder: 'Cheque / DD No.',
    },
    {
      kind: 'text',
      required: true,
      autoComplete: 'off',
      key: 'branchCode',
      label: 'BSR Code',
      placeholder: 'BSR Code',
    },
    { kind: 'number', key: 'amount', label: 'Amount', required: true, placeholder: '0.00' },
    { kind: 'number', key: 'interest', label: 'Interest Amount', placeholder: '0.00' },
    {
      kind: 'choice',
      key: 'mode',
      label: 'Payment Mode',
      // Keeps a stored mode that is not among challanModes available, as with the quarter.
      options: ({ mode }) => withChosen(modeOptions, mode),
    },
    { kind: 'text', key: 'remark', label: 'Remark', placeholder: 'Remark...' },
  ];
}

/**
 * Used further up than it is declared, which works because challanFields is called only after this
 * module has loaded. Calling it during loading would throw.
 */
const taxLedgerOption = (ledger: ChallanLedger) => ({
  ...ledgerOption(ledger, 'Ledger'),
  badge: textOf(ledger.tax_type),
});
