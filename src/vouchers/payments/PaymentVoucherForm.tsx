/*
 * Runs the form for payment vouchers, from its first values to the saved record. `PaymentForm`
 * reads the numbering and the money accounts, hands the rules for starting, following and checking
 * entries to `useRecordForm`, and draws three sections of fields from its values. The voucher type
 * decides the number series and which invoices `PartyBillsSheet` offers. A linked bill comes back
 * from that sheet as a change to the entries.
 */
import { useCallback, useMemo, useRef, useState } from 'react';
import { firstFilled, textOf, unwrapData } from '@/core/answers';
import { useApp } from '@/core/app-context';
import { bookedAmount, formatAmount } from '@/core/decimal';
import { recordOf } from '@/core/json';
import { partyText } from '@/core/party';
import { recordPath } from '@/core/record-id';
import { notify } from '@/shared/feedback';
import { type Check, missing } from '@/shared/form/checks';
import { FormFields, FormSection } from '@/shared/form/FormFields';
import { FormSheet } from '@/shared/form/FormSheet';
import { belongsInOpenYear } from '@/shared/form/open-year';
import { useOpening } from '@/shared/form/opening';
import { type RecordFormProps, useRecordForm } from '@/shared/form/record-form';
import { useFailureLog, useRecord } from '@/shared/reads';
import { useOwnNumber, useVoucherNumber } from '@/shared/voucher-number/next-number';
import { numberCheck, readNumbering } from '@/shared/voucher-number/voucher-number';
import { billsChanged } from '../settlement/bills-changed';
import { PartyBillsSheet } from './PartyBillsSheet';
import styles from './PaymentVoucherForm.module.css';
import { accountFields, amountFields, voucherFields } from './payment-fields';
import {
  followPaymentChange,
  type KnownAccount,
  knownLedger,
  linkBill,
  type MoneyLedger,
  moneyLedgersIn,
  newPayment,
  type PaymentEntries,
  type PaymentVoucher,
  paymentBody,
  paymentTypeOf,
  prefixFor,
  storedPayment,
} from './payment-voucher';

/** Enters and edits money received and paid. */
export function PaymentVoucherForm(props: RecordFormProps<PaymentVoucher>) {
  const opening = useOpening(props.isOpen, props.initialData?.id);
  // Kept outside the keyed form, since every opening mounts a new `PaymentForm` and would lose the
  // accounts found before.
  const known = useRef<readonly MoneyLedger[]>([]);
  // The opening is the key, so entries of an earlier opening do not carry over into the next; at 0
  // no form is mounted.
  return opening > 0 && <PaymentForm key={opening} {...props} known={known} />;
}

const paymentPath = 'payments';
const noticeDuration = 2500;

/**
 * The party is an object that exists even when nobody is chosen, so its id is tested by hand,
 * whereas plain fields can use `missing`.
 */
const checks: readonly Check<PaymentEntries>[] = [
  { key: 'party', message: 'Please select a Party.', fails: ({ party }) => !party.id },
  missing('vou_acc_id', 'Please select a Bank/Cash Account.'),
  {
    key: 'net_amount',
    message: 'Please enter a valid Amount greater than 0.',
    // Judged as the amount would be booked, not as it was typed.
    fails: ({ net_amount }) => bookedAmount(net_amount) <= 0,
  },
  missing('trans_date', 'Voucher Date is required.'),
  numberCheck,
];

interface PaymentFormProps extends RecordFormProps<PaymentVoucher> {
  /** The accounts that an earlier opening has found, for an answer that names none. */
  known: { current: readonly MoneyLedger[] };
}

function PaymentForm({ known, ...props }: PaymentFormProps) {
  const { session } = useApp();
  // Fixed at the first render: the form stays new or stored for as long as it is mounted, whatever
  // happens to `initialData` meanwhile.
  const [isNew] = useState(!props.initialData?.id);
  // A new voucher stands on its next number, a stored one needs the accounts alone.
  const formData = useRecord('form-data/payment-voucher', {}, isNew ? { strict: true } : {});
  const { series, next } = useMemo(() => readNumbering(formData.data), [formData.data]);
  // An answer without accounts falls back on those of an earlier opening, or on an empty list the
  // first time. The result is remembered right away for the next opening.
  const ledgers = moneyLedgersIn(formData.data) ?? known.current;
  known.current = ledgers;

  // A stored voucher starts from its own data, a new one from the form data and the accounts, so
  // this function changes when either of them arrives.
  const start = useCallback(
    (voucher: PaymentVoucher | undefined) =>
      voucher ? storedPayment(voucher) : newPayment(formData.data, ledgers),
    [formData.data, ledgers],
  );
  // The error of the form data is taken out of `reads` for a stored voucher, which can be edited
  // with the accounts known from before. A new voucher keeps it, because its number comes from
  // that read.
  const form = useRecordForm<PaymentEntries, PaymentVoucher>(
    {
      path: paymentPath,
      reads: [isNew ? formData : { ...formData, error: null }],
      start,
      follow: (entries, changed) => followPaymentChange(entries, changed, ledgers),
      checks,
      confirm: ({ trans_date }) => belongsInOpenYear(trans_date, session),
      // The party may have been renamed since the voucher was written.
      body: (entries) =>
        paymentBody({ ...entries, party: { ...entries.party, name: party.name } }, ledgers),
      // `number`, like `party` in `body` above, is declared further down, because both are built
      // from the values of this form. That works as long as these callbacks run after the render
      // and not during it.
      resend: (failure, body) => number.resend(failure, body),
      fieldsByName: { opp_acc_id: 'party', party_id: 'party' },
      noun: 'Payment Voucher',
      texts: {
        alert: 'Validation Error',
        failed: 'Failed to save Payment Voucher.',
        unread: 'Failed to load payment voucher form data:',
      },
      notice: noticeDuration,
      refusal: 'notice',
      onFailure: (failure) => console.warn('Payment voucher save error:', failure),
    },
    {
      ...props,
      // The change of the bills is announced without waiting for it, so the caller's own `onSaved`
      // is not held up.
      onSaved(voucher, isCreate) {
        void billsChanged();
        props.onSaved?.(voucher, isCreate);
      },
    },
  );
  const { id, values } = form;
  const party = useAccount(values.party);
  // The voucher stores only the id of its account; `knownLedger` looks it up among the accounts
  // read, and `useAccount` then asks for its present balance.
  const ledger = useAccount(knownLedger(values.vou_acc_id, ledgers));
  const type = paymentTypeOf(values.vou_name_s);
  const { code, number: rule } = type;
  const number = useVoucherNumber(form, { path: paymentPath, code, rule, series });
  // The next number is passed on for a new voucher alone; a stored one already has its own.
  useOwnNumber(number, values, isNew ? next : undefined);

  const [isLinking, setLinking] = useState(false);
  const hasParty = values.party.id !== '';
  // The sheet reads invoices by the id of the party, so without one a notice appears in its place.
  const openBills = useCallback(() => {
    if (hasParty) setLinking(true);
    else notify('Party Name is required.', { tone: 'danger', duration: noticeDuration });
  }, [hasParty]);

  const voucher = useMemo(
    () => voucherFields({ series, rule, work: number }),
    [series, rule, number],
  );
  const accounts = useMemo(() => accountFields(ledgers, party, ledger), [ledgers, party, ledger]);
  const amounts = useMemo(() => amountFields(ledgers, openBills), [ledgers, openBills]);

  const onChange: typeof form.fields.onChange = (key, value) => {
    // The entry is stored first and the number follows it. Only a change of the voucher type on an
    // unsaved voucher goes further than this line.
    form.fields.onChange(key, value);
    // A stored voucher keeps its number.
    if (key !== 'vou_name_s' || id) return;
    // Worked out from `value`, because `type` still belongs to the render before this change.
    const chosen = paymentTypeOf(value);
    number.follow(prefixFor(chosen, series), chosen.code);
  };
  // All three sections share these entries, so the wrapped `onChange` applies wherever the voucher
  // type is drawn. It must come after the spread to replace the original.
  const entries = { ...form.fields, onChange };
  return (
    <>
      <FormSheet
        {...form.sheet}
        title={
          id ? `Edit Payment Voucher (${values.trans_number || `#${id}`})` : 'New Payment Voucher'
        }
      >
        <div className={styles.form}>
          <FormSection title="Voucher Details">
            <FormFields fields={voucher} {...entries} />
          </FormSection>
          <FormSection title="Account Details">
            <FormFields fields={accounts} {...entries} />
          </FormSection>
          <FormSection title="Payment Details">
            <FormFields fields={amounts} {...entries} />
          </FormSection>
        </div>
      </FormSheet>
      <PartyBillsSheet
        isOpen={isLinking}
        onClose={() => setLinking(false)}
        party={party}
        type={type}
        onLink={(bill) => {
          // A bill arrives through `form.change` and not through a field, so the guard is told
          // here that something has been entered.
          form.sheet.guard?.noteEntry();
          form.change((entries) => linkBill(entries, bill));
          setLinking(false);
        }}
      />
    </>
  );
}

/** A party or an account as the service knows it now, and until it has answered as the form does. */
function useAccount(known: KnownAccount): KnownAccount {
  const { id } = known;
  // Without an id there is no path, and so nothing to read: an unchosen party keeps what the form
  // holds.
  const { data, error } = useRecord(id ? recordPath('parties', id) : undefined);
  useFailureLog(`Failed to fetch balance for party ${id}:`, error);
  const account = recordOf(unwrapData(data));
  const { cl_balance } = account;
  const name = partyText(account, 'name') || known.name;
  // A ready text from the service goes first, then `cl_balance` formatted to two places, then the
  // balance already known. The check with `textOf` keeps a missing `cl_balance` from being
  // formatted as if it were an amount.
  const balance =
    firstFilled(account, ['cl_balance_text', 'balance']) ||
    (textOf(cl_balance) && formatAmount(cl_balance, 2)) ||
    known.balance;
  // The same object is returned until one of its texts changes. The account fields are memoised on
  // it and would otherwise be rebuilt at every keystroke.
  return useMemo(() => ({ id, name, balance }), [id, name, balance]);
}
