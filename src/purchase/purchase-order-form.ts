/*
 * Describes the purchase order for the shared document form: header, line entry, sources of
 * pending items, checks and request. Values from the header and the lines pass the checks in the
 * listed order of the array and then reach body, which marks the order as a document that books
 * nothing. Rules shared with the other purchase documents come in as imported pieces, so a change
 * to one of those reaches them too.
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
  lineChecks,
  linesRequired,
  partyRequired,
  taxClassRequired,
  titleWithNumber,
} from '@/shared/document-form/usual-rules';
import { missing } from '@/shared/form/checks';
import { seriesWidth } from '@/shared/voucher-number/voucher-number';
import {
  enquirySource,
  localPurchase,
  orderedProduct,
  productCode,
  supplier,
  unbookedPurchase,
} from './purchase-documents';

/**
 * No field is named for the number, so it lives in trans_number, unlike the invoice, which points
 * to doc_no. The new number takes its width from the default series: five digits give PO/B/00001.
 */
export const purchaseOrderForm: DocumentForm = {
  path: 'purchase-orders',
  formData: 'form-data/purchase-order',
  code: 'POrd',
  side: 'purchase',
  number: { letters: 'PO', startsWith: 'default series', startWidth: seriesWidth },
  taxClass: { usual: localPurchase, startsWith: 'default' },
  party: supplier,
  product: orderedProduct,
  header: {
    ...promisingHeader,
    // Stands after the spread of promisingHeader, so these fields replace any it has under the
    // same key, while the rest of it stays in force.
    fields: (lookups, number) => [
      dateField('trans_date', 'Order Date', { required: true }),
      numberField(number, 'Order#', 'Order Number'),
      taxClassField(lookups, { empty: 'Select Tax Class' }),
      textField('challan_no', 'Ref. No.'),
    ],
  },
  lines: {
    startsWith: ['unit', 'hsn'],
    completesHsn: true,
    details: productCode,
    // Gives a line no rate text, where a quotation would show one such as "(GST: 19%)".
    rateText: () => '',
  },
  editor: {
    titles: { add: 'Add Item', edit: 'Edit Item' },
    unit: 'Unit',
    price: 'Rate / Price',
    discount: 'Discount Amount',
    gross: 'Gross Amount',
    tax: { title: 'Tax Information', hsn: true, rates: true },
    remark: { title: 'Item Remark', placeholder: 'Tap to Enter Remark' },
    checks: lineChecks(),
  },
  sources: {
    label: 'Load pending items',
    documents: [
      enquirySource,
      {
        id: 'quotation',
        label: 'Purchase Quotation',
        sourceCode: 'PQuot',
        endpoint: 'purchase-quotations/pending',
        docNumberLabel: 'Quot#:',
        iconColor: 'var(--nv-success)',
      },
    ],
  },
  terms: { side: 'Purchase', fields: ['termsData'] },
  totals: { calculation: { read: totalsReader() }, rows: usualSummary('Total Tax') },
  checks: [
    missing('trans_date', 'PO. Date is required.'),
    promisesInOrder,
    partyRequired,
    taxClassRequired,
    linesRequired,
  ],
  // Later spreads win over earlier ones, so unbookedPurchase has the last word. It brings
  // ledger_eff 0, p_or_m 1 and inv_type PURCHASE, and placed before common it could be overridden.
  body: (values, common) => ({
    ...common,
    ...promisesToSend(values),
    ...unbookedPurchase,
  }),
  texts: documentTexts('Purchase Order', {
    titles: { new: 'New Purchase Order', edit: titleWithNumber('Edit PO') },
    sections: {
      party: 'Vendor Details',
      lines: 'Product Details',
      header: 'Order Details',
      totals: 'Summary Totals',
    },
  }),
};
