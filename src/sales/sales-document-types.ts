/*
 * Describes how each kind of sales document is shown: where its number, date and facts are found,
 * from which endpoint it comes and how its status is told. saleWith supplies what the kinds share,
 * and each entry adds its own title, codes and status.
 */
import type { DocumentDescription } from '@/shared/document-view/document-description';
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

/**
 * The label decides which of the two reference facts shows the customer's reference: "Ref No" for
 * a quotation, "PO No" for an order or invoice, and neither when nothing is asked. Further field
 * names after the first are alternatives, as quote_rev_no is for revision_no.
 */
function saleWith(asked?: ReferenceLabel) {
  const { po, ref } = referenceFacts(asked);
  return {
    number: ['trans_number'],
    date: ['trans_date'],
    body: usualBody,
    party: { title: 'Customer (Bill To)', label: 'Party', unknown: 'Customer' },
    facts: [
      textFact('Payment Mode', 'memo_type'),
      series,
      ref,
      dateFact('Ref Date', 'ref_date'),
      po,
      dateFact('PO Date', 'po_date'),
      dateFact('Delivery Date', 'delivery_date'),
      dateFact('Valid Till', 'valid_till', 'valid_date'),
      dateFact('Follow-up Date', 'follow_up_date', 'followup_date'),
      textFact('Revision No', 'revision_no', 'quote_rev_no'),
      textFact('Tax Class', 'tax_class', 'tax_class_name'),
      reverseCharge,
    ],
  } satisfies Partial<DocumentDescription>;
}

/**
 * The keys are more than labels: SalesDocumentView looks a document up by them, so renaming one
 * changes what its callers find.
 */
export const salesDocTypes = {
  invoice: {
    ...saleWith('PO No'),
    title: 'Sales Invoice',
    endpoint: 'sales-invoices',
    voucherCode: 'Sale',
    status: invoiceStatus('Cash Sale'),
  },
  enquiry: {
    ...saleWith(),
    title: 'Sales Enquiry',
    endpoint: 'sales-enquiries',
    voucherCode: 'SEnq',
    status: enquiryStatus,
    amounts: false,
  },
  quotation: {
    ...saleWith('Ref No'),
    title: 'Sales Quotation',
    endpoint: 'sales-quotations',
    voucherCode: 'SQuot',
    status: quotationStatus,
  },
  order: {
    ...saleWith('PO No'),
    title: 'Sales Order',
    endpoint: 'sales-orders',
    voucherCode: 'SOrd',
    status: orderStatus,
  },
  challan: {
    ...saleWith(),
    title: 'Delivery Challan',
    endpoint: 'delivery-challans',
    voucherCode: 'Dchl',
    status: chainStatus({ name: 'Challan', words: ['Completed', 'Short Closed', 'Closed'] }),
  },
} satisfies Record<string, DocumentDescription>;
