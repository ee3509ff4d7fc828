/*
 * Describes the fields of the voucher form in three groups: type with number and date, party with
 * account, and amounts with mode and reference. Each field's key names the entry of PaymentEntries
 * that it edits, and the render and options functions read the current entries whenever they are
 * called. Ledgers, balances and the opener of the bills dialog come in as arguments, so nothing is
 * remembered between calls.
 */
import { partyOption } from '@/core/party';
import { TextInput } from '@/shared/form/controls';
import type { Field, Option } from '@/shared/form/fields';
import { withChosen } from '@/shared/form/options';
import { type NumberParts, voucherNumberField } from '@/shared/voucher-number/number-field';
import { PartyPicker } from './PartyPicker';
import styles from './payment-fields.module.css';
import {
  accountHint,
  isCashAccount,
  type KnownAccount,
  type MoneyLedger,
  type PaymentEntries,
  payment,
  paymentModes,
  receipt,
  typeLabel,
} from './payment-voucher';

type Fields = readonly Field<PaymentEntries>[];

/**
 * Labels read "Receive (BCRct)" and "Paid (BCPmt)"; the entry holds the bare code.
 */
const types: readonly Option[] = [receipt, payment].map((type) => ({
  value: type.code,
  label: typeLabel(type),
}));

export function voucherFields(number: NumberParts): Fields {
  return [
    { kind: 'segment', key: 'vou_name_s', label: 'Entry Type', required: true, options: types },
    voucherNumberField(number, {
      label: 'Vou. No.',
      numberLabel: 'Voucher Number',
      placeholder: '0',
      required: true,
    }),
    { kind: 'date', key: 'trans_date', label: 'Voucher Date', required: true },
  ];
}

/** Each with its balance beneath it. */
export function accountFields(
  ledgers: readonly MoneyLedger[],
  party: KnownAccount,
  ledger: KnownAccount,
): Fields {
  // Inside this callback, ledger is one of the list and hides the parameter of that name, which is
  // the chosen account used further down.
  const options = ledgers.map((ledger) => partyOption(ledger, 'Account'));
  return [
    {
      kind: 'custom',
      key: 'party',
      label: 'Party Name',
      required: true,
      width: 'half',
      hint: party.balance && `Bal: ${party.balance}`,
      // The id and balance come from the form's entry, but the name from the party argument, which
      // is spread over it last.
      render: ({ id, disabled, values, change }) => (
        <PartyPicker
          id={id}
          disabled={disabled}
          party={{ ...values.party, name: party.name }}
          choose={(chosen) => change('party', chosen)}
        />
      ),
    },
    {
      kind: 'choice',
      key: 'vou_acc_id',
      label: 'Account',
      required: true,
      width: 'half',
      placeholder: 'Select Ledger',
      hint: accountHint(ledger.balance, ledgers),
      // The chosen id and its known name go along with the options, as a voucher can hold an
      // account that is not among the ledgers.
      options: ({ vou_acc_id }) => withChosen(options, vou_acc_id, ledger.name),
    },
  ];
}

export function amountFields(ledgers: readonly MoneyLedger[], openBills: () => void): Fields {
  // What is typed below zero is refused, and not turned around; kasar may be either.
  const amount = { kind: 'number', signed: true, placeholder: '0.00' } as const;
  // Kasar may stay blank, which paymentBody sends as 0.
  return [
    { ...amount, key: 'net_amount', label: 'Amount (₹)', required: true },
    { ...amount, key: 'round_off_amount', label: 'Kasar Amount (₹)' },
    {
      kind: 'choice',
      key: 'payment_mode',
      label: 'Payment Mode',
      placeholder: 'Select Mode',
      // On a cash account the other four modes stay listed but disabled. An account not found in
      // the ledgers counts as no cash account, so nothing is disabled for it.
      options: ({ payment_mode, vou_acc_id }) => {
        const isCash = isCashAccount(vou_acc_id, ledgers);
        const modes = paymentModes.map((mode) => ({
          value: mode,
          label: mode,
          disabled: isCash && mode !== 'CASH',
        }));
        // The current mode is passed too, because storedMode keeps wordings outside paymentModes,
        // such as 'Demand Draft'.
        return withChosen(modes, payment_mode);
      },
    },
    {
      kind: 'custom',
      key: 'doc_no',
      label: 'Ref. No. / Cheque No.',
      // The bills button sits beside the reference because linkBill fills doc_no. Its type keeps a
      // click from submitting the form.
      render: ({ id, disabled, values, change }) => (
        <div className={styles.reference}>
          <TextInput
            id={id}
            disabled={disabled}
            placeholder="Ref. No."
            autoComplete="off"
            value={values.doc_no}
            change={(text) => change('doc_no', text)}
          />
          <button type="button" className="nv-button" disabled={disabled} onClick={openBills}>
            Link Bills
          </button>
        </div>
      ),
    },
    { kind: 'date', key: 'doc_date', label: 'Ref. Date' },
    { kind: 'text', key: 'remark', label: 'Remark', placeholder: 'General remark' },
  ];
}
