/*
 * Describes credit notes, debit notes and GST expense and income vouchers for the shared document
 * view. One builder sets what all four have in common, such as the endpoint, the e-invoice lock
 * and the compliance card. Two others add the labels, facts and status in which notes and GST
 * vouchers differ. The results are built once, when the module loads, and looked up by kind.
 */
import { textOf } from '@/core/answers';
import type { JsonRecord } from '@/core/json';
import type { DocumentDescription } from '@/shared/document-view/document-description';
import { dateFact, textFact } from '@/shared/document-view/facts';
import { bodyWith } from '@/shared/document-view/kind-view';
import { complianceCard } from '@/shared/e-bills/ComplianceCard';
import { eBillPdfs } from '@/shared/e-bills/e-bill-actions';
import { isEInvoiceLocked } from '@/shared/e-bills/e-documents';
import { type NoteType, type NoteViewType, noteListSetup, noteViewTypes } from './notes/note-setup';
import { memoOf, usualMemo } from './taxed-vouchers';

/**
 * The parts that the common builder cannot supply; each kind has to bring them.
 */
type OwnWords = Pick<DocumentDescription, 'numberLabel' | 'dateLabel' | 'status' | 'facts'>;

function voucherDocument(type: NoteViewType, own: OwnWords): DocumentDescription {
  const { title, endpoint, voucherCode } = noteViewTypes[type];
  // The code stored with a record goes first and that of its kind stands in when it is empty, so a
  // credit note stored with CNX goes by CNX. The header of a voucher without a number uses the
  // code of the kind regardless.
  const code = ({ vou_name_s }: JsonRecord) => textOf(vou_name_s) || voucherCode;
  return {
    title,
    endpoint,
    voucherCode: code,
    number: ['trans_number'],
    date: ['trans_date'],
    untitled: { header: voucherCode, pdf: title },
    body: bodyWith(complianceCard({ title, code })),
    isLocked: isEInvoiceLocked,
    editLabel: `Edit ${title}`,
    sheet: ['edit', 'own', 'actions', 'pdf', 'send', 'delete'],
    ownEntries: eBillPdfs({ title, code }),
    ...own,
  };
}

const taxClass = textFact('Tax Class', 'tax_class_name', 'tax_class');
const taxCredit = textFact('Eligibility For ITC', 'itc');

function noteDocument(type: NoteType): DocumentDescription {
  const { title, numberLabel, dateLabel } = noteListSetup[type];
  return voucherDocument(type, {
    numberLabel,
    dateLabel,
    // A note is headed by its order type, such as Sales Return, or by the title of its kind when
    // that is empty. Its look does not depend on the record.
    status: ({ order_type }) => ({ label: textOf(order_type) || title, look: 'confirmed' }),
    facts: [
      textFact('Inv. No.', 'doc_no'),
      dateFact('Inv. Date', 'doc_date'),
      textFact('Memo Type', 'memo_type'),
      taxClass,
      taxCredit,
    ],
  });
}

/** An expense has the supplier's number and date, and beside them the firm's own. */
function gstVoucherDocument(type: 'gst-expense' | 'gst-income'): DocumentDescription {
  return voucherDocument(type, {
    numberLabel: 'Inv. No.',
    dateLabel: 'Inv. Date',
    // The memo is one of two words: cash in any case gives CASH with the cash look, and anything
    // else, an empty value included, gives DEBIT with the confirmed look.
    status(record) {
      const memo = memoOf(record);
      return { label: memo, look: memo === usualMemo ? 'confirmed' : 'cash' };
    },
    facts: [
      textFact('Vou. No.', 'doc_no'),
      dateFact('Vou. Date', 'doc_date'),
      textFact('PO / Challan No.', 'challan_no'),
      taxClass,
      taxCredit,
    ],
  });
}

/** The vouchers with taxed lines that belong to no chain of documents, to be read. */
export const voucherDocuments: Readonly<Record<NoteViewType, DocumentDescription>> = {
  credit: noteDocument('credit'),
  debit: noteDocument('debit'),
  'gst-expense': gstVoucherDocument('gst-expense'),
  'gst-income': gstVoucherDocument('gst-income'),
};
