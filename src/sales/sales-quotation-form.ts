/*
 * Describes the sales quotation form as one object of settings and small functions, put together
 * from shared document-form helpers when the module loads. Three parts lean on the same
 * later-dates helpers and belong together: `promisingHeader` is the base of the header,
 * `promisesInOrder` stands among the checks, and `promisesToSend` adds to the body.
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
import { codeAndHsn } from '@/shared/document-form/lines/LineList';
import { usualSummary } from '@/shared/document-form/summaries';
import { totalsReader } from '@/shared/document-form/totals';
import {
  documentTexts,
  lineChecks,
  linesRequired,
  partyRequired,
  taxClassRequired,
  titleWithNumber,
} from '@/shared/document-form/usual-rules';
import { missing } from '@/shared/form/checks';
import { customer, enquirySource, localSales, soldProduct } from './sales-documents';

/**
 * Keys written after `...soldProduct` win over its keys of the same name, so `price`,
 * `createdPrice` and `rate` must stay below the spread. The path and the code `SQuot` are written
 * out again in the list's description, and nothing ties the two together.
 */
export const salesQuotationForm: DocumentForm = {
  path: 'sales-quotations',
  formData: 'form-data/sales-quotation',
  code: 'SQuot',
  side: 'sales',
  number: { letters: 'SQ' },
  taxClass: { usual: localSales, startsWith: 'first' },
  party: customer,
  product: {
    ...soldProduct,
    price: ['price', 'purchase_price', 'mrp', 0],
    createdPrice: ['sales_price', 'price', 0],
    rate: ['tax_per', 'gst_per'],
  },
  header: {
    ...promisingHeader,
    // Replaces any `fields` that `promisingHeader` brings, because it follows the spread. The key
    // `trans_date` must match the one in `checks`, which holds the message for an empty date.
    fields: (lookups, number) => [
      dateField('trans_date', 'Quotation Date', { required: true }),
      numberField(number, 'Quotation#', 'Quotation Number'),
      taxClassField(lookups, { empty: 'Select Tax Class' }),
      textField('challan_no', 'Ref. No.'),
    ],
  },
  lines: { startsWith: ['unit', 'hsn'], details: codeAndHsn },
  editor: {
    titles: { add: 'Add Item', edit: 'Edit Item' },
    price: 'Rate / Price',
    discount: 'Discount (₹)',
    gross: 'Gross Amount',
    tax: { title: 'Tax Information', hsn: true, rates: true },
    remark: { title: 'Item Remark', placeholder: 'Tap to Enter Remark' },
    checks: lineChecks(),
  },
  sources: {
    label: 'Load from Sales Enquiry',
    documents: [enquirySource],
  },
  terms: { side: 'Sales', fields: ['termsConditions', 'termsData'] },
  totals: { calculation: { read: totalsReader() }, rows: usualSummary() },
  checks: [
    missing('trans_date', 'Quotation Date is required.'),
    promisesInOrder,
    partyRequired,
    taxClassRequired,
    linesRequired,
  ],
  // Spread last, the promised values win where `common` has the same key. Other header values
  // reach the body only through `common`.
  body: (values, common) => ({ ...common, ...promisesToSend(values) }),
  texts: documentTexts('Sales Quotation', {
    titles: {
      new: 'New Sales Quotation',
      edit: titleWithNumber('Edit Quotation'),
      revise: titleWithNumber('Revise Quotation'),
    },
    sections: {
      party: 'Customer Details',
      lines: 'Product Details',
      header: 'Quotation Details',
      totals: 'Summary Totals',
    },
  }),
};
