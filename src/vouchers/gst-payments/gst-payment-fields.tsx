/*
 * Describes the inputs of the GST payment form in two groups. voucherFields is a function because
 * its fields depend on the voucher series, the numbering and the ledgers at hand, while
 * furtherFields is the same for every payment. Keys are those of GstPaymentEntries, and hints,
 * names and options that depend on the current entries are functions of them.
 */
import { today } from '@/core/dates';
import { findById } from '@/core/record-id';
import type { Field } from '@/shared/form/fields';
import { withChosen } from '@/shared/form/options';
import { pickerField } from '@/shared/picker/picker-field';
import type { NumberWork } from '@/shared/voucher-number/next-number';
import { voucherNumberField } from '@/shared/voucher-number/number-field';
import type { VoucherSeries } from '@/shared/voucher-number/voucher-number';
import { accountHint, type MoneyLedger } from '../payments/payment-voucher';
import { bankBalance, bankOption } from './bank-ledgers';
import { type GstPaymentEntries, gstPaymentModes, gstPaymentNumber } from './gst-payment';

type Fields = readonly Field<GstPaymentEntries>[];

interface Accounts {
  ledgers: readonly MoneyLedger[];
  /** The name of a stored account that is not among them. */
  storedName: string;
  /**
   * Decimals for the balances in the list of accounts; the hint under the chosen account leaves
   * them out and gets two or three.
   */
  places: number;
}

export function voucherFields(
  series: readonly VoucherSeries[],
  number: NumberWork,
  { ledgers, storedName, places }: Accounts,
): Fields {
  return [
    voucherNumberField(
      { series, rule: gstPaymentNumber, work: number },
      { label: 'Vou. No.', numberLabel: 'Voucher Number', required: true, width: 'half' },
    ),
    { kind: 'date', key: 'trans_date', label: 'Voucher Date', required: true, width: 'half' },
    pickerField<GstPaymentEntries>({
      key: 'vou_acc_id',
      label: 'Account',
      required: true,
      width: 'full',
      placeholder: 'Select Bank/Cash Account...',
      // A stored account that is not among the ledgers has no balance to show, so accountHint gets
      // an empty text for it.
      hint({ vou_acc_id }) {
        const chosen = findById(ledgers, vou_acc_id);
        return accountHint(chosen ? bankBalance(chosen) : '', ledgers);
      },
      options: ledgers.map((ledger) => ({
        ...bankOption(ledger),
        sublabel: `Group: ${ledger.group_code || 'Bank/Cash'} | Bal: ${bankBalance(ledger, places)}`,
      })),
      // Without a stored name the account is still told by its id, such as "Account #39".
      chosenName: ({ vou_acc_id }) => storedName || `Account #${vou_acc_id}`,
    }),
    {
      kind: 'text',
      key: 'doc_no',
      label: 'CHL. No.',
      required: true,
      width: 'half',
      placeholder: 'Challan No.',
      autoComplete: 'off',
    },
    {
      kind: 'date',
      key: 'doc_date',
      label: 'CHL. Date',
      required: true,
      width: 'half',
      max: today,
    },
  ];
}

const modes = gstPaymentModes.map((mode) => ({ value: mode, label: mode }));

export const furtherFields: Fields = [
  {
    kind: 'text',
    key: 'ref_by',
    label: 'BSR Code / Ref',
    width: 'half',
    placeholder: 'e.g. BSR00123',
    autoComplete: 'off',
  },
  {
    kind: 'choice',
    key: 'payment_mode',
    label: 'Payment Mode',
    width: 'half',
    // storedGstPayment keeps whatever mode was stored, which need not be one of the four, so the
    // current value is passed along with them.
    options: ({ payment_mode }) => withChosen(modes, payment_mode),
  },
  {
    kind: 'long-text',
    key: 'remark',
    label: 'Note / Remark',
    width: 'full',
    placeholder: 'Payment remark...',
  },
];
