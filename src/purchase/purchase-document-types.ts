/*
 * Describes the five kinds of purchase documents for the shared document view. A common base gives
 * the party, the body, the facts and the names of the fields, and each kind adds its title,
 * endpoint, code and status and replaces what differs. Lists of field names are in order of
 * preference: with both doc_no and trans_number filled, doc_no is taken as the number unless the
 * kind says otherwise.
 */
import type { DocumentDescription, Fact } from '@/shared/document-view/document-description';
import {
  chainStatus,
  enquiryStatus,
  invoiceStatus,
  orderStatus,
  quotationStatus,
} from '@/shared/document-view/document-status';
import {
  dateFact,
  type ReferenceLabel,
  referenceFacts,
  reverseCharge,
  series,
  textFact,
} from '@/shared/document-view/facts';
import { usualBody } from '@/shared/document-view/kind-view';

interface SupplierFields {
  number: string[];
  date: string[];
}

const supplierBill: SupplierFields = {
  number: ['doc_no', 'bill_no', 'supplier_inv_no'],
  date: ['doc_date', 'bill_date'],
};

/**
 * A kind may pass only the label of its reference and keep the usual supplier fields, or replace
 * both, as the invoice does. The supplier's number has to stay first, because it is looked up by
 * that position.
 */
function factsWith(asked?: ReferenceLabel, { number, date } = supplierBill): readonly Fact[] {
  const { po, ref } = referenceFacts(asked);
  return [
    textFact('Supplier Bill/Doc No', ...number),
    dateFact('Bill/Doc Date', ...date),
    textFact('Payment Mode', 'memo_type'),
    series,
    po,
    dateFact('PO Date', 'po_date'),
    textFact('GRN No', 'grn_no'),
    ref,
    dateFact('Ref Date', 'ref_date'),
    dateFact('Delivery Date', 'delivery_date'),
    dateFact('Valid Till', 'valid_till', 'valid_date'),
    dateFact('Follow-up Date', 'follow_up_date', 'followup_date'),
    textFact('Tax Class', 'tax_class', 'tax_class_name'),
    reverseCharge,
  ];
}

/**
 * Written with satisfies rather than a type annotation, so that its type lists just these five
 * keys; PurchaseRow relies on that to know what a kind may leave out.
 */
const purchase = {
  number: ['doc_no', 'trans_number'],
  date: ['trans_date'],
  body: usualBody,
  party: { title: 'Supplier (Bill From)', label: 'Supplier', unknown: 'Supplier' },
  facts: factsWith(),
} satisfies Partial<DocumentDescription>;

/**
 * What the base supplies becomes optional, while the other required fields, such as the title,
 * must still be given.
 */
type PurchaseRow = Omit<DocumentDescription, keyof typeof purchase> & Partial<DocumentDescription>;

function purchaseDocument(row: PurchaseRow): DocumentDescription {
  // The row is spread last and wins over the base, but whole values are replaced, not merged: a
  // kind with its own party must give all of it. The code names a PDF without a number, as in
  // "POrd #5" for the order with id 5.
  return { ...purchase, untitled: { pdf: row.voucherCode }, ...row };
}

export const purchaseDocTypes = {
  enquiry: purchaseDocument({
    title: 'Purchase Enquiry',
    endpoint: 'purchase-enquiries',
    voucherCode: 'PurEnq',
    status: enquiryStatus,
    amounts: false,
  }),
  quotation: purchaseDocument({
    title: 'Purchase Quotation',
    endpoint: 'purchase-quotations',
    voucherCode: 'PQuot',
    facts: factsWith('Ref No'),
    status: quotationStatus,
  }),
  order: purchaseDocument({
    title: 'Purchase Order',
    endpoint: 'purchase-orders',
    voucherCode: 'POrd',
    facts: factsWith('Ref No'),
    status: orderStatus,
  }),
  grn: purchaseDocument({
    title: 'Goods Receipt Note',
    endpoint: 'grn',
    voucherCode: 'Grn',
    // Its document number is the supplier's.
    number: ['trans_number'],
    status: chainStatus({ name: 'GRN', words: ['Completed', 'Short Closed', 'Closed'] }),
  }),
  invoice: purchaseDocument({
    title: 'Purchase Invoice',
    endpoint: 'purchase-invoices',
    voucherCode: 'PurInv',
    // The other way round: the supplier's bill stands in the fields that elsewhere are the firm's.
    date: ['doc_date', 'trans_date'],
    facts: factsWith('PO No', {
      number: ['trans_number', 'supplier_inv_no'],
      date: ['trans_date'],
    }),
    status: invoiceStatus('Cash Purchase'),
  }),
};
