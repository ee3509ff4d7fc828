/*
 * Turns the type a quick payment form is opened for into its first values, its checks and the body
 * made from the finished entry. paymentKind picks the kind; newQuickPayment takes the voucher code
 * from it, and paymentChecks whether a party is needed. Id and amount stay text in the form until
 * quickPaymentBody converts them.
 */
import { toNumber } from '@/core/decimal';
import { newVoucherDate } from '@/core/financial-years';
import { type Party, partyText } from '@/core/party';
import type { Check } from '@/shared/form/checks';
import { payment, receipt } from '../payments/payment-voucher';

/** What the form of a payment holds. */
export interface QuickPayment {
  vou_name_s: string;
  trans_date: string;
  /** Empty while none is chosen. */
  party_id: string;
  amount: string;
  payment_mode: string;
  /** The name of the ledger. */
  bank_account: string;
  ref_no: string;
  remarks: string;
}

/** What the form is opened for; the user may choose the other voucher type in it. */
interface PaymentKind {
  title: string;
  code: string;
  /** Whoever pays tax names no party. */
  needsParty: boolean;
}

const usualKind: PaymentKind = { title: 'Payment Voucher', code: payment.code, needsParty: true };

const otherKinds = new Map<string, PaymentKind>([
  ['receipt', { title: 'Receipt Voucher', code: receipt.code, needsParty: true }],
  ['gst', { title: 'GST Payment', code: payment.code, needsParty: false }],
  ['tds', { title: 'TDS/TCS Payment', code: payment.code, needsParty: false }],
]);

export function paymentKind(type: string): PaymentKind {
  // A type that is not in the map gets the ordinary payment, so 'gst' drops the need for a party
  // while a misspelt word keeps it.
  return otherKinds.get(type) ?? usualKind;
}

export function newQuickPayment({ code }: PaymentKind, bank_account: string): QuickPayment {
  return {
    vou_name_s: code,
    trans_date: newVoucherDate(),
    party_id: '',
    amount: '',
    payment_mode: 'Bank',
    bank_account,
    ref_no: '',
    remarks: '',
  };
}

export function paymentChecks({ needsParty }: PaymentKind): readonly Check<QuickPayment>[] {
  return [
    {
      key: 'party_id',
      message: 'Please select a Party.',
      fails: ({ party_id }) => needsParty && !party_id,
    },
    {
      key: 'amount',
      message: 'Please enter a valid amount.',
      fails: ({ amount }) => toNumber(amount) <= 0,
    },
  ];
}

/**
 * An empty party_id stays '' because && stops there, whereas Number('') would give 0; '12' becomes
 * 12. The spread stands first so that the converted id and amount replace the typed ones.
 */
export function quickPaymentBody(entry: QuickPayment, party: Party | undefined) {
  return {
    ...entry,
    party_id: entry.party_id && Number(entry.party_id),
    party_name: partyText(party, 'name') || 'Tax Authority',
    amount: toNumber(entry.amount),
  };
}
