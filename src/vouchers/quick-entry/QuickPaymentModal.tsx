/*
 * Puts up the sheet for a single payment or receipt and posts it to `payments`. The `type` prop is
 * turned into a kind once, which gives the title, the checks and whether a party is needed. The
 * bank names serve both as the choice of ledger and for the one proposed at the start; the party
 * rows serve the picker and also the request, which is built with the party's whole record.
 * useRecordForm holds the entry and its saving, after which the bills are reported as changed and
 * the caller is told.
 */
import { useCallback, useMemo, useState } from 'react';
import { textOf } from '@/core/answers';
import { useApp } from '@/core/app-context';
import { type Party, partyLabel, partyOption, partyText } from '@/core/party';
import { findById } from '@/core/record-id';
import { FormColumns } from '@/shared/form/FormColumns';
import { FormFields, FormSection } from '@/shared/form/FormFields';
import { FormSheet } from '@/shared/form/FormSheet';
import type { Field } from '@/shared/form/fields';
import { belongsInOpenYear } from '@/shared/form/open-year';
import { afresh } from '@/shared/form/opening';
import { useRecordForm } from '@/shared/form/record-form';
import { SearchableSelect } from '@/shared/picker/SearchableSelect';
import { useCatalogue, useCatalogues } from '@/shared/reads';
import { payment, receipt } from '../payments/payment-voucher';
import { billsChanged } from '../settlement/bills-changed';
import {
  newQuickPayment,
  paymentChecks,
  paymentKind,
  type QuickPayment,
  quickPaymentBody,
} from './quick-payment';

export interface QuickPaymentModalProps {
  isOpen: boolean;
  onClose: () => void;
  /** "payment", "receipt", "gst" or "tds". */
  type?: string;
  onSaved?: () => void;
}

/** Money paid or received, without a number, bills or round-off. */
export const QuickPaymentModal = afresh(PaymentSheet);

const bankGroups = { group_code: 'BA,BOA,BOL' };

const referenceFields: readonly Field<QuickPayment>[] = [
  {
    kind: 'text',
    key: 'ref_no',
    label: 'Ref / UTR No.',
    placeholder: 'Transaction reference ID',
    width: 'half',
  },
  {
    kind: 'text',
    key: 'remarks',
    label: 'Remarks',
    placeholder: 'Purpose of payment',
    width: 'half',
  },
];

const voucherTypes = [
  { value: payment.code, label: `Payment (${payment.code}) - Money Out` },
  { value: receipt.code, label: `Receipt (${receipt.code}) - Money In` },
];

const modes = [
  { value: 'Bank', label: 'Bank Transfer / NEFT / RTGS' },
  { value: 'UPI', label: 'UPI / QR Code' },
  { value: 'Cheque', label: 'Cheque' },
  { value: 'Cash', label: 'Cash' },
];

/**
 * A function declaration, since afresh(PaymentSheet) above already needs it while the module
 * loads.
 */
function PaymentSheet({ type = 'payment', ...props }: QuickPaymentModalProps) {
  const { session } = useApp();
  // Fixed for as long as the sheet is mounted: a later change of `type` does not turn a payment
  // into a receipt under the user's hands.
  const [kind] = useState(() => paymentKind(type));
  const parties = useParties();
  const banks = useCatalogue<Party>('parties', bankGroups);
  const bankNames = useMemo(
    () => (banks.data ?? []).map((bank) => partyText(bank, 'name')),
    [banks.data],
  );
  // An empty text until the banks are read, or where there are none. Once the first name is known,
  // `start` becomes a new function that proposes it.
  const [usualBank = ''] = bankNames;
  const start = useCallback(() => newQuickPayment(kind, usualBank), [kind, usualBank]);

  const form = useRecordForm<QuickPayment, object>(
    {
      path: 'payments',
      foundIn: 'Payment Voucher',
      // Without them nobody knows which account has paid. Those read before will do.
      reads: [{ ...banks, error: bankNames.length > 0 ? null : banks.error }],
      start,
      checks: paymentChecks(kind),
      // The service says whether it takes a payment without a date.
      confirm: ({ trans_date }) => !trans_date || belongsInOpenYear(trans_date, session),
      // The entry holds only the party's id, so the record is looked up in the rows; it may be
      // missing where the kind needs no party.
      body: (entry) => quickPaymentBody(entry, findById(parties.rows, entry.party_id)),
      texts: {
        alert: 'Notice',
        created: 'Payment recorded successfully!',
        failed: 'Failed to save the payment.',
      },
      notice: 1800,
      closing: 700,
    },
    {
      isOpen: props.isOpen,
      onClose: props.onClose,
      // The caller does not wait for billsChanged, whose promise is left to run by itself.
      onSaved() {
        void billsChanged();
        props.onSaved?.();
      },
    },
  );

  const voucher = useMemo(() => voucherFields(parties, kind.needsParty), [parties, kind]);
  const settlement = useMemo(() => settlementFields(bankNames), [bankNames]);
  return (
    <FormSheet {...form.sheet} title={kind.title}>
      <FormColumns>
        <FormSection title="Voucher Details">
          <FormFields fields={voucher} {...form.fields} />
        </FormSection>
        <FormSection title="Settlement & Reference">
          <FormFields fields={settlement} {...form.fields} />
        </FormSection>
      </FormColumns>
    </FormSheet>
  );
}

/** Customers, then suppliers; who is both stands there twice. */
function useParties() {
  // Two reads are shown to the picker as one: it is loading while either is, and it tells the
  // first error found. Rows of the side that did arrive can be chosen meanwhile.
  const reads = useCatalogues<Party>(bothSides);
  return useMemo(
    () => ({
      rows: reads.flatMap(({ data }) => data ?? []),
      read: {
        isLoading: reads.some(({ isLoading }) => isLoading),
        error: reads.find(({ error }) => error)?.error ?? null,
        // Reads again only the side that failed; the other keeps its rows.
        again() {
          for (const { error, again } of reads) if (error) again();
        },
      },
    }),
    [reads],
  );
}

/**
 * The order here is the order of the rows. It stands outside the hook, so each render passes the
 * same array.
 */
const bothSides = [{ path: 'customer' }, { path: 'supplier' }];

/**
 * Whether a party is needed decides two things together: the mark on the field and whether the
 * picker can be cleared.
 */
function voucherFields(
  { rows, read }: ReturnType<typeof useParties>,
  needsParty: boolean,
): readonly Field<QuickPayment>[] {
  // The city tells parties of the same name apart; one without a city is marked "Local".
  const options = rows.map((party) => ({
    ...partyOption(party),
    label: `${partyLabel(party)} (${textOf(party.city) || 'Local'})`,
  }));
  return [
    {
      kind: 'choice',
      key: 'vou_name_s',
      label: 'Voucher Type',
      required: true,
      options: voucherTypes,
      width: 'two-thirds',
    },
    { kind: 'date', key: 'trans_date', label: 'Date', required: true },
    {
      kind: 'custom',
      key: 'party_id',
      label: 'Party / Ledger',
      required: needsParty,
      width: 'full',
      // Drawn by hand because the picker also needs the state of the party reads, to show loading
      // or an error and to try again.
      render: ({ id, values, disabled, change }) => (
        <SearchableSelect
          id={id}
          disabled={disabled}
          placeholder="Select Party"
          headerTitle="Select Party"
          options={options}
          read={read}
          value={values.party_id}
          clearable={!needsParty}
          onSelect={(party) => change('party_id', party)}
        />
      ),
    },
    {
      kind: 'number',
      key: 'amount',
      label: 'Amount (₹)',
      required: true,
      placeholder: '0.00',
      places: 2,
      width: 'half',
    },
  ];
}

/**
 * The bank is chosen by its name, which is both value and label, just as the usual bank is
 * proposed by name.
 */
function settlementFields(bankNames: readonly string[]): readonly Field<QuickPayment>[] {
  return [
    { kind: 'choice', key: 'payment_mode', label: 'Payment Mode', options: modes, width: 'half' },
    {
      kind: 'choice',
      key: 'bank_account',
      label: 'Bank Ledger',
      options: bankNames.map((name) => ({ value: name, label: name })),
      // Bank, UPI and Cheque go through a bank ledger, so only the mode "Cash" hides the field.
      shownWhen: ({ payment_mode }) => payment_mode !== 'Cash',
      width: 'half',
    },
    ...referenceFields,
  ];
}
