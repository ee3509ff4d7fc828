/*
 * Describes the sales order form as a single value: its number, header, line editor, sources,
 * totals, checks and the body to be sent. The shared document-form functions receive it in their
 * context and read from it how to open, change and send an order. It keeps no state of its own;
 * what depends on the lookups or on the entered values is given as a function.
 */
import type { DocumentForm } from '@/shared/document-form/document-form';
import {
  dateField,
  numberField,
  remarkField,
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
import { seriesWidth } from '@/shared/voucher-number/voucher-number';
import {
  customer,
  enquirySource,
  localSales,
  orderedProduct,
  unbookedSale,
} from './sales-documents';

/**
 * The number starts from the default series and is padded to the width of that series: prefix
 * SO/B/ with 5 digits gives SO/B/00001.
 */
export const salesOrderForm: DocumentForm = {
  path: 'sales-orders',
  formData: 'form-data/sales-order',
  code: 'SOrd',
  side: 'sales',
  number: { letters: 'SO', startsWith: 'default series', startWidth: seriesWidth },
  taxClass: { usual: localSales, startsWith: 'default' },
  party: customer,
  product: orderedProduct,
  header: {
    // The number and tax class fields are built from what is passed in, so they can only be made
    // once the lookups are there.
    fields: (lookups, number) => [
      dateField('trans_date', 'SO Date', { required: true }),
      numberField(number, 'SO#', 'SO Number'),
      taxClassField(lookups),
      textField('challan_no', 'PO / Challan#'),
    ],
    // Neither date is required here; promisesInOrder among the checks looks at them.
    more: () => [
      dateField('delivery_date', 'Delivery Date'),
      dateField('due_date', 'Due Date'),
      remarkField(),
    ],
    laterDates: promisingHeader.laterDates,
  },
  lines: { startsWith: ['unit', 'hsn'], details: codeAndHsn },
  editor: {
    titles: { add: 'Add Line Item', edit: 'Edit Line Item' },
    price: 'Rate (₹)',
    discount: 'Discount (₹)',
    gross: 'Gross Amount',
    tax: { title: 'Tax Details', hsn: true, rates: true },
    remark: { title: 'Item Remark', placeholder: 'Item notes' },
    checks: lineChecks(),
  },
  sources: {
    label: 'Load from Sales Enquiry or Sales Quotation',
    documents: [
      enquirySource,
      {
        id: 'quotation',
        label: 'Sales Quotation',
        sourceCode: 'SQuot',
        endpoint: 'sales-quotations/pending',
        docNumberLabel: 'Quot#:',
        asksProduct: true,
        iconColor: 'var(--nv-success)',
      },
    ],
  },
  terms: { side: 'Sales', fields: ['termsData'] },
  totals: { calculation: { read: totalsReader() }, rows: usualSummary() },
  checks: [
    missing('trans_date', 'SO Date is required.'),
    promisesInOrder,
    partyRequired,
    taxClassRequired,
    linesRequired,
  ],
  // Later spreads win over earlier ones, so the dates and the values of an unbooked sale replace
  // fields of the same name in the common body.
  body: (values, common) => ({
    ...common,
    ...promisesToSend(values),
    ...unbookedSale,
  }),
  texts: documentTexts('Sales Order', {
    titles: { new: 'Add Sales Order', edit: titleWithNumber('Edit Sales Order') },
    sections: {
      party: 'Customer Details',
      lines: 'Product Details',
      header: 'Order Details',
      totals: 'Summary Totals',
    },
  }),
};
