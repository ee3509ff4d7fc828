/*
 * Turns one stored voucher record into what the document page shows. The record goes unchanged to
 * the functions of the description, which derive status, facts, breakdown rows and history lines
 * from it, and viewOfKind makes the exported component of that description. The code in vou_name_s
 * decides between receipt and payment wording, and a blank one counts as a receipt. The party card
 * and the history line share payerNameOf, so both name the party alike.
 */
import { firstFilled, textOf } from '@/core/answers';
import { formatDate } from '@/core/dates';
import { toNumber } from '@/core/decimal';
import type { JsonRecord } from '@/core/json';
import { BreakdownCard } from '@/shared/document-view/BreakdownCard';
import type {
  DocumentDescription,
  ShownDocument,
} from '@/shared/document-view/document-description';
import { partyOf, partyPath } from '@/shared/document-view/document-party';
import { FactsCard } from '@/shared/document-view/FactsCard';
import { dateFact, textFact } from '@/shared/document-view/facts';
import { viewOfKind } from '@/shared/document-view/kind-view';
import { RemarksCard } from '@/shared/document-view/NotesCards';
import { StatusCard } from '@/shared/document-view/StatusCard';
import { contactsOf } from '@/shared/record-view/contacts';
import { NameCard } from '@/shared/record-view/NameCard';
import { AccountCard, accountNameOf } from '../AccountCard';
import { paymentTypeOf, receipt } from './payment-voucher';
import { amountRows, entryTypeOf, partyIdOf } from './shown-payment';

const paymentVoucherDocument: DocumentDescription = {
  title: 'Payment Voucher',
  unreadName: 'payment voucher',
  endpoint: 'payments',
  voucherCode: ({ vou_name_s }) => textOf(vou_name_s) || receipt.code,
  // What a user may have emptied since is not taken from the row.
  fromRow: [
    ...['vou_name_s', 'vou_name_l', 'trans_number', 'trans_date', 'net_amount'],
    ...['party_name', 'opp_acc_name', 'vou_acc_name'],
  ],
  // A path is given just for what the record lacks: with vou_acc_name 'Bank' already there,
  // vou_acc comes out undefined.
  related: (record) => ({
    party_details: record.party_details || record.party ? undefined : partyPath(partyIdOf(record)),
    vou_acc: record.vou_acc_name || record.vou_acc ? undefined : partyPath(record.vou_acc_id),
  }),

  number: ['trans_number'],
  date: ['trans_date'],
  numberLabel: 'Vou. No.',
  dateLabel: 'Vou. Date',
  untitled: { header: ({ vou_name_s }) => paymentTypeOf(vou_name_s).number.letters },

  body: [StatusCard, FactsCard, PayerCard, AccountCard, BreakdownCard, RemarksCard],
  // Only the wording follows the type: BCPmt reads "Amount Paid", a blank code "Amount Received".
  // The look is the same for both.
  status: (record) => ({
    look: 'confirmed',
    label: `Amount ${paymentTypeOf(record.vou_name_s).done}`,
    line: `${entryTypeOf(record)} • ${formatDate(record.trans_date)}`,
    amount: toNumber(record.net_amount),
  }),
  facts: [
    { label: 'Entry Type', value: entryTypeOf },
    textFact('Payment Mode', 'payment_mode'),
    { label: 'Ref. No.', value: ({ doc_no }) => textOf(doc_no) || '-' },
    { label: 'Ref. Date', value: ({ doc_date }) => formatDate(doc_date) },
    dateFact('Due Date', 'due_date'),
    dateFact('Recon. Date', 'recon_date'),
    textFact('Ref. By', 'ref_by'),
    textFact('Challan No.', 'challan_no'),
    { label: 'Credit Period', value: creditPeriodOf },
    { label: 'Currency', value: currencyOf },
  ],
  breakdown: ({ record }, inr) => ({ rows: amountRows(record, inr) }),
  noRemarks: '-',

  editLabel: 'Edit Payment Voucher',
  // The voucher date is formatted, while created_at and updated_at appear as stored, or as '-'
  // when blank.
  history: ({ record }) => [
    `Type: ${entryTypeOf(record)}`,
    `Date: ${formatDate(record.trans_date)}`,
    `Party: ${payerNameOf(record)}`,
    `Account: ${accountNameOf(record)}`,
    `Created: ${textOf(record.created_at) || '-'}`,
    `Updated: ${textOf(record.updated_at) || '-'}`,
  ],
};

function creditPeriodOf({ credit_period }: JsonRecord): string {
  // The fraction is cut before the test, so 30.9 gives "30 Days" while 0.5, zero and negatives
  // give an empty value.
  const days = Math.trunc(toNumber(credit_period));
  return days > 0 ? `${days} Days` : '';
}

function currencyOf({ currency, exchange_rate }: JsonRecord): string {
  const name = textOf(currency);
  // toNumber serves the test alone; the rate is printed as stored, and is left out when it is not
  // above zero or no currency is named.
  return name && toNumber(exchange_rate) > 0 ? `${name} (${exchange_rate})` : name;
}

/**
 * Tries the record's own names, then the nested party's, then the id as in "Party #12", and at
 * last the bare word "Party".
 */
function payerNameOf(record: JsonRecord): string {
  const id = partyIdOf(record);
  const name = firstFilled(record, ['party_name', 'opp_acc_name']) || payerOf(record).name;
  return name || (id ? `Party #${id}` : 'Party');
}

function payerOf(record: JsonRecord) {
  // The record is spread last, so a party_details key of its own replaces the fallback, even when
  // it holds null.
  return partyOf({ party_details: record.party ?? record.opp_acc, ...record });
}

function PayerCard({ record }: ShownDocument) {
  const party = payerOf(record);
  // A state of digits alone, such as '27', gets the "State Code" label; a name stands by itself,
  // and an empty state fails the pattern.
  const isCode = /^\d+$/.test(party.state);
  return (
    <NameCard
      title="Party Details"
      name={payerNameOf(record)}
      tags={[
        party.code && `Code: ${party.code}`,
        party.gstin && `GSTIN: ${party.gstin}`,
        party.pan && `PAN: ${party.pan}`,
        isCode ? `State Code: ${party.state}` : party.state,
      ]}
      contacts={contactsOf({
        ...party,
        whatsapp: party.whatsapp === party.mobile ? '' : party.whatsapp,
      })}
    />
  );
}

/** One receipt or payment: by its path, over its list and beside it. */
export default viewOfKind(paymentVoucherDocument);
