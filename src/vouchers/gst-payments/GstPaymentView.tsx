/*
 * Lays out one stored GST payment as a document and hands the layout to viewOfKind, which makes
 * the exported view. Header, facts and history read the record's own fields, while the breakdown
 * and the challan cards need its lines sorted into cells by shownChallan. Both wait for isWhole:
 * until then the breakdown has just the total row and the challan cards render nothing.
 */
import { useMemo, useState } from 'react';
import { textOf } from '@/core/answers';
import { formatDate } from '@/core/dates';
import { toNumber } from '@/core/decimal';
import { formatInr } from '@/core/rupees';
import { getFirmSettings } from '@/core/settings';
import { BreakdownCard } from '@/shared/document-view/BreakdownCard';
import {
  type DocumentDescription,
  dateOf,
  type ShownDocument,
} from '@/shared/document-view/document-description';
import { FactsCard } from '@/shared/document-view/FactsCard';
import { textFact } from '@/shared/document-view/facts';
import { viewOfKind } from '@/shared/document-view/kind-view';
import { RemarksCard } from '@/shared/document-view/NotesCards';
import { StatusCard } from '@/shared/document-view/StatusCard';
import cards from '@/shared/record-view/cards.module.css';
import { AccountCard, accountNameOf } from '../AccountCard';
import { GstBreakdown, OtherTaxEntries, type ShownHead } from './GstBreakdown';
import { gstPaymentCode, gstPaymentFormData, gstPaymentPath } from './gst-payment';
import { challanLabel, paidAmounts, shownChallan, taxLedgerOf } from './shown-gst-payment';

const gstPaymentDocument: DocumentDescription = {
  title: 'GST Payment',
  unreadName: 'GST payment',
  endpoint: gstPaymentPath,
  // An empty vou_name_s falls back to the code that gstPaymentBody writes on each save.
  voucherCode: ({ vou_name_s }) => textOf(vou_name_s) || gstPaymentCode,
  // What a user may have emptied since is not taken from the row.
  fromRow: [
    ...['vou_name_s', 'trans_number', 'trans_date', 'net_amount', 'doc_no', 'doc_date'],
    ...['vou_acc_name', 'opp_acc_name'],
  ],
  // It names the ledgers of the challan, without which the lines would stand in wrong cells.
  related: () => ({ form_data: gstPaymentFormData }),

  number: ['trans_number'],
  date: ['trans_date'],
  numberLabel: 'Vou. No.',
  dateLabel: 'Vou. Date',
  untitled: { header: 'GSTPV' },

  body: [StatusCard, FactsCard, AccountCard, ChallanCards, BreakdownCard, RemarksCard],
  // Look and label are fixed, as no field of the record decides them. With doc_no C1 the line
  // starts with "CHL #C1", without a number it starts with "GST Payment".
  status: (record) => ({
    look: 'confirmed',
    label: 'GST Challan Paid',
    line: `${challanLabel(record)} • ${dateOf(gstPaymentDocument, record)}`,
    amount: toNumber(record.net_amount),
  }),
  facts: [
    { label: 'CHL. No.', value: ({ doc_no }) => textOf(doc_no) || '-' },
    { label: 'CHL. Date', value: ({ doc_date }) => formatDate(doc_date) },
    textFact('Payment Mode', 'payment_mode'),
    textFact('Ref. By', 'ref_by'),
    { label: 'Tax Ledger', value: taxLedgerOf },
  ],
  // Passing undefined in place of a matrix makes paidAmounts return the total alone, so no part is
  // shown as zero before the lines are there.
  breakdown: ({ record, isWhole }, inr) => ({
    rows: paidAmounts(record, isWhole ? shownChallan(record).matrix : undefined, inr),
  }),
  noRemarks: '-',

  editLabel: 'Edit GST Payment',
  // The decimals of the amount come from the firm's settings, read when the history is built and
  // not when this module loads.
  history: ({ record }) => [
    `Date: ${formatDate(record.trans_date)}`,
    `Challan No: ${textOf(record.doc_no) || '-'}`,
    `Bank/Cash: ${accountNameOf(record)}`,
    `Amount: ${formatInr(record.net_amount, getFirmSettings().amount_decimal)}`,
    `Created: ${textOf(record.created_at) || '-'}`,
    `Updated: ${textOf(record.updated_at) || '-'}`,
  ],
};

/**
 * Both hooks stand before the early return because React needs the same hooks in the same order on
 * each render, also when isWhole changes.
 */
function ChallanCards({ record, isWhole }: ShownDocument) {
  const [shown, show] = useState<ShownHead>('all');
  // Sorting binds the ledgers and walks through the lines anew, so it is repeated for another
  // record but not when the user switches the shown tax.
  const { matrix, unmappedRows, isEmpty } = useMemo(() => shownChallan(record), [record]);
  if (!isWhole || isEmpty) return null;
  return (
    <>
      <section className={cards.card}>
        <h2>GST Breakdown Details</h2>
        <GstBreakdown matrix={matrix} shown={shown} show={show} />
      </section>
      {unmappedRows.length > 0 && (
        <section className={cards.card}>
          <h2>Other Tax Entries ({unmappedRows.length})</h2>
          <OtherTaxEntries lines={unmappedRows} />
        </section>
      )}
    </>
  );
}

/** One GST payment: by its path, over its list and beside it. */
export default viewOfKind(gstPaymentDocument);
