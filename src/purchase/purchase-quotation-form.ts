/*
 * Describes the purchase quotation for the shared document form, from its header and lines to the
 * checks and the request. Choosing a product walks through the listed price fields and ends at 0,
 * so a price typed before is replaced, whereas an order keeps it. The rates are tried in order as
 * well, and one that is 0 gives way to the next. The line text adds CESS to the GST rate.
 */
import type { DocumentForm } from '@/shared/document-form/document-form';
import {
  dateField,
  numberField,
  taxClassField,
  textField,
} from '@/shared/document-form/header-fields';
import {
  promisesInOrder,
  promisesToSend,
  promisingHeader,
} from '@/shared/document-form/later-dates';
import { usualSummary } from '@/shared/document-form/summaries';
import { totalsReader } from '@/shared/document-form/totals';
import {
  documentTexts,
  linesRequired,
  partyRequired,
  rateWithCess,
  taxClassRequired,
  titleWithNumber,
} from '@/shared/document-form/usual-rules';
import { missing } from '@/shared/form/checks';
import {
  boughtProduct,
  enquirySource,
  localPurchase,
  productCode,
  quotedLineEditor,
  supplier,
} from './purchase-documents';

/** What a supplier offers, perhaps in several revisions. */
export const purchaseQuotationForm: DocumentForm = {
  path: 'purchase-quotations',
  formData: 'form-data/purchase-quotation',
  code: 'PQuot',
  side: 'purchase',
  number: { letters: 'PQ' },
  taxClass: { usual: localPurchase, startsWith: 'first' },
  party: supplier,
  product: {
    ...boughtProduct,
    price: ['purchase_price', 'price', 'mrp', 0],
    rate: ['tax_1_per', 'gst_per', 'tax_per'],
  },
  header: {
    ...promisingHeader,
    // Replaces any fields that promisingHeader brings, so the spread has to stay above it. The
    // date keeps the key trans_date, which the first check asks for.
    fields: (lookups, number) => [
      dateField('trans_date', 'Quotation Date', { required: true }),
      numberField(number, 'Quotation#', 'Quotation Number'),
      taxClassField(lookups, { empty: 'Select Tax Class' }),
      textField('challan_no', 'Ref. No.'),
    ],
  },
  lines: {
    startsWith: ['unit', 'hsn'],
    completesHsn: true,
    details: productCode,
    rateText: rateWithCess((rate) => `(GST: ${rate}%)`),
  },
  editor: quotedLineEditor,
  sources: { label: 'Load pending items', documents: [enquirySource] },
  terms: { side: 'Purchase', fields: ['termsConditions', 'termsData'] },
  totals: { calculation: { read: totalsReader() }, rows: usualSummary('Total Tax') },
  checks: [
    missing('trans_date', 'Quotation Date is required.'),
    promisesInOrder,
    partyRequired,
    taxClassRequired,
    linesRequired,
  ],
  // The promised dates are spread last so that their form for sending wins over the one in common.
  // Unlike an order, a quotation adds no booking marks of its own here.
  body: (values, common) => ({ ...common, ...promisesToSend(values) }),
  texts: documentTexts('Purchase Quotation', {
    titles: {
      new: 'Add Purchase Quotation',
      // Takes no number, so the title is the same for each quotation; the title for a revision is
      // built with titleWithNumber.
      edit: () => 'Edit Purchase Quotation',
      revise: titleWithNumber('Revise Quotation'),
    },
    sections: {
      party: 'Vendor Details',
      lines: 'Product Details',
      header: 'Quotation Details',
      totals: 'Summary Totals',
    },
  }),
};
