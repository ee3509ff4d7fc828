/*
 * Describes the sales invoice for the shared document form, joining parts common to sales
 * documents with fields, checks and texts of its own. A stored record enters through header.read,
 * is changed as form values, and leaves through body, which adds the invoice's fields to those the
 * shared code prepared. Transport is handled in a pair, storedTransport on the way in and
 * transportToSend on the way out, so a change to one needs the other.
 */
import { isFilled, textOf } from '@/core/answers';
import type { DocumentForm } from '@/shared/document-form/document-form';
import {
  dateField,
  numberField,
  remarkField,
  taxClassField,
  textField,
  transportField,
  wordField,
} from '@/shared/document-form/header-fields';
import { codeAndHsn } from '@/shared/document-form/lines/LineList';
import { usualSummary } from '@/shared/document-form/summaries';
import { totalsReader } from '@/shared/document-form/totals';
import {
  codeAndPrice,
  documentTexts,
  gstinOf,
  lineChecks,
  linesRequired,
  lotsOfEntry,
  lotsOfLines,
  partyRequired,
  taxClassRequired,
} from '@/shared/document-form/usual-rules';
import { missing } from '@/shared/form/checks';
import { seriesWidth } from '@/shared/voucher-number/voucher-number';
import {
  customer,
  customerAddresses,
  localSales,
  orderedProduct,
  orderSource,
} from './sales-documents';
import { storedTransport, transportToSend } from './transport';

/**
 * One constant serves as an offered choice, as the start value and as the fallback in both reading
 * and sending, so a record without a memo type is treated alike throughout.
 */
const usualMemo = 'DEBIT';

export const salesInvoiceForm: DocumentForm = {
  path: 'sales-invoices',
  formData: 'form-data/sales-invoice',
  code: 'Sale',
  side: 'sales',
  number: { letters: 'INV', startsWith: 'default series', startWidth: seriesWidth },
  taxClass: { usual: localSales, startsWith: 'default' },
  party: { ...customer, option: gstinOf },
  shipTo: {
    sheet: customerAddresses,
    none: 'Default Address',
    empty: 'Default Address',
    loading: 'Loading...',
  },
  product: {
    ...orderedProduct,
    option: codeAndPrice('price'),
    // Without a stock type the lot checks cannot tell whether batches or serial numbers are
    // needed, so such an item is read again.
    readsAgain: (item) => !isFilled(item.stock_eff),
  },
  header: {
    fields: (lookups, number) => [
      dateField('trans_date', 'Invoice Date', { required: true }),
      numberField(number, 'Inv#', 'Invoice Number'),
      wordField('memo_type', 'Memo Type', [usualMemo, 'CASH']),
      taxClassField(lookups),
    ],
    more: (lookups) => [
      transportField(lookups),
      textField('lr_no', 'Lr. No.'),
      textField('challan_no', 'PO / Challan#'),
      remarkField({ rows: 2 }),
    ],
    start: () => ({ memo_type: usualMemo }),
    // An empty or null memo_type becomes the usual one here, so the form opens with a valid
    // choice.
    read: (record) => ({
      memo_type: textOf(record.memo_type) || usualMemo,
      ...storedTransport(record),
    }),
  },
  lines: {
    startsWith: ['unit', 'hsn'],
    fillsFigures: true,
    lots: { noBatches: 'Select batches', noSerials: 'Select serials' },
    details: codeAndHsn,
  },
  editor: {
    titles: { add: 'Add Line Item', edit: 'Edit Line Item' },
    unit: 'Unit',
    price: 'Rate (₹)',
    discount: 'Discount Amount',
    gross: 'Gross Amount',
    tax: { title: 'Tax Details', hsn: true, rates: true },
    remark: { title: 'Item Remark', placeholder: 'Item notes / specifications' },
    checks: [...lineChecks(), lotsOfEntry('sales')],
  },
  sources: {
    label: 'Load from Sales Order or Delivery Challan',
    documents: [
      orderSource,
      {
        id: 'challan',
        label: 'Delivery Challan',
        sourceCode: 'Dchl',
        endpoint: 'delivery-challans/pending',
        docNumberLabel: 'Challan#:',
        asksProduct: true,
      },
    ],
  },
  terms: { side: 'Sales', fields: ['termsData'] },
  totals: { calculation: { read: totalsReader() }, rows: usualSummary() },
  checks: [
    missing('trans_date', 'Inv. Date is required.'),
    partyRequired,
    taxClassRequired,
    linesRequired,
    lotsOfLines('sales'),
  ],
  // The shared fields are spread first, so the ones named here win. The null is what is sent as
  // the transport when none is chosen, and the challan number loses the blanks around it.
  body: (values, common) => ({
    ...common,
    memo_type: values.memo_type || usualMemo,
    masterDetails: transportToSend(values, null),
    challan_no: values.challan_no.trim(),
    ledger_eff: 1,
    p_or_m: -1,
    inv_type: 'SALES',
  }),
  texts: documentTexts('Sales Invoice', {
    titles: {
      new: 'Add Sales Invoice',
      // An invoice without a number is named by its id, so record 12 reads "Edit Sales Invoice
      // #12".
      edit: (number, id) => `Edit Sales Invoice #${number || id}`,
    },
    sections: {
      party: 'Customer Details',
      lines: 'Product Details',
      header: 'Invoice Details',
      totals: 'Summary Totals',
    },
  }),
};
