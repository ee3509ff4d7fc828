/*
 * Describes the purchase invoice as one object of data and small functions, which the shared
 * document form takes to build its fields, lines, checks, totals and request. A new invoice gets
 * its first values from start, where a scanned bill may fill in more, and a stored one passes
 * through read. The checks then judge the same values that body turns into the request. The
 * supplier's number and date travel as trans_number and trans_date, the firm's as doc_no and
 * doc_date, and the two pairs must not be mixed up.
 */
import { firstFilled, textOf } from '@/core/answers';
import { toIsoDate } from '@/core/dates';
import { newVoucherDate } from '@/core/financial-years';
import { blankIfZeroId } from '@/core/lookups/form-values';
import type { DocumentForm } from '@/shared/document-form/document-form';
import type { DocumentLine, DocumentValues } from '@/shared/document-form/document-values';
import {
  dateField,
  numberField,
  remarkField,
  taxClassField,
  textField,
  wordField,
} from '@/shared/document-form/header-fields';
import { codeAndHsn } from '@/shared/document-form/lines/LineList';
import { withTaxDetails } from '@/shared/document-form/totals';
import {
  codeAndPrice,
  documentTexts,
  gstinOf,
  isNamedAlone,
  lineChecks,
  linesRequired,
  lotsOfEntry,
  lotsOfLines,
  partyRequired,
  taxClassRequired,
} from '@/shared/document-form/usual-rules';
import { type Check, missing } from '@/shared/form/checks';
import { seriesWidth } from '@/shared/voucher-number/voucher-number';
import {
  localPurchase,
  orderedProduct,
  orderSource,
  quotedLineEditor,
  supplier,
} from './purchase-documents';
import { invoiceSummary, readInvoiceTotals } from './purchase-invoice-totals';
import { filledInvoice } from './scanned-invoice';

/**
 * Start, read and body all fall back on this word, and it is also an option of the Memo Type
 * field, so the fallback is a value the user can pick.
 */
const usualMemo = 'DEBIT';
/**
 * Plays the same part for itc as the usual memo does for memo_type: first option, starting value
 * and fallback on reading and sending.
 */
const usualCredit = 'Inputs';

/**
 * Shared by the check of a single entry in the editor and the check of the whole document, so both
 * complain in the same words.
 */
const noQuantity = 'Quantity must be greater than 0.';

/** A scanned credit note tells of goods that went back: booked as bought, they would leave the stock for ₹0. */
const quantitiesRequired: Check<DocumentValues> = {
  // Holds only while the id is empty, so an invoice that already has one may keep a line of
  // quantity 0. Writing !(qty > 0) instead of qty <= 0 also catches a quantity that is undefined
  // or not a number.
  fails: ({ id, lines }) => id === '' && lines.some(({ qty }) => !(qty > 0)),
  message: noQuantity,
};

/** A scanned bill may name goods that are not among the products yet. */
const productsRequired: Check<DocumentValues> = {
  fails: ({ lines }) => lines.some(lacksProduct),
  // Names the first line at fault: if the second and third of three lines lack a product, the
  // second is told. The text makes sense only after fails has returned true, since otherwise find
  // yields undefined.
  message: ({ lines }) => `Please select a Product for "${lines.find(lacksProduct)?.item_name}".`,
};

/**
 * Both conditions must hold: the id is blank once blankIfZeroId has seen it, and the line is not
 * one that isNamedAlone accepts without a product.
 */
function lacksProduct(line: DocumentLine): boolean {
  return blankIfZeroId(line.item_id) === '' && !isNamedAlone(line);
}

/** Books a supplier's bill, which keeps its own number and date beside the firm's. */
export const purchaseInvoiceForm: DocumentForm = {
  path: 'purchase-invoices',
  formData: 'form-data/purchase-invoice',
  code: 'PurInv',
  keepsCode: 'totals',
  side: 'purchase',
  number: {
    field: 'doc_no',
    letters: 'PURINV',
    startsWith: 'default series',
    startWidth: seriesWidth,
  },
  taxClass: { usual: localPurchase, startsWith: 'default' },
  party: { ...supplier, placeholder: 'Select Supplier', option: gstinOf },
  product: { ...orderedProduct, option: codeAndPrice('price'), readsAgain: () => true },
  header: {
    // The voucher number goes through numberField because number.field above points at doc_no; the
    // supplier's number is plain text that has to be typed or filled in.
    fields: (_, number) => [
      textField('trans_number', 'Inv. No.', { placeholder: 'e.g. SUP-INV-001', required: true }),
      dateField('trans_date', 'Inv. Date', { required: true }),
      numberField(number, 'Vou#', 'Voucher Number'),
      dateField('doc_date', 'Vou. Date', { required: true }),
    ],
    more: (lookups) => [
      wordField('memo_type', 'Memo Type', [usualMemo, 'CASH']),
      taxClassField(lookups),
      textField('challan_no', 'PO / Challan#'),
      wordField('itc', 'ITC Eligibility', [
        usualCredit,
        'Capital Goods',
        'Input Services',
        'Ineligible',
      ]),
      remarkField(),
    ],
    // The scanned values are spread last so that they win over the defaults: a memo_type from
    // filledInvoice replaces DEBIT. Without anything given, the spread adds nothing.
    start: (given, context) => ({
      doc_date: newVoucherDate(),
      memo_type: usualMemo,
      itc: usualCredit,
      ...(given && filledInvoice(given, context)),
    }),
    // An invoice whose doc_date converts to nothing takes the supplier's date as its voucher date.
    // The number may be stored under either of two names, and trans_number goes first.
    read: (record) => ({
      trans_number: firstFilled(record, ['trans_number', 'supplier_inv_no']),
      doc_date: toIsoDate(record.doc_date) || toIsoDate(record.trans_date, true),
      memo_type: textOf(record.memo_type) || usualMemo,
      itc: textOf(record.itc) || usualCredit,
    }),
  },
  lines: {
    startsWith: [],
    fillsFigures: true,
    completesHsn: true,
    lots: { noBatches: 'Batch details required', noSerials: 'Serial numbers required' },
    // Comes after the spread so that it overrides any p_or_m the line brought along; the document
    // itself sends the same 1.
    body: (_, line) => ({ ...line, p_or_m: 1 }),
    details: codeAndHsn,
  },
  editor: {
    ...quotedLineEditor,
    gross: 'Gross Amount',
    checks: [...lineChecks('Product is required.', noQuantity), lotsOfEntry('purchase')],
  },
  sources: {
    label: 'Load pending items',
    documents: [
      orderSource,
      {
        id: 'grn',
        label: 'GRN',
        sourceCode: 'Grn',
        endpoint: 'grn/pending',
        docNumberLabel: 'GRN#:',
        iconColor: 'var(--nv-success)',
        // It counts goods, and leaves tax and batches to the bill.
        asksProduct: true,
      },
    ],
  },
  terms: { side: 'Purchase', fields: ['termsData'] },
  totals: {
    discount: 'amount',
    calculation: { read: readInvoiceTotals, line: withTaxDetails },
    rows: invoiceSummary,
  },
  checks: [
    missing('trans_number', 'Supplier Inv. No. is required.'),
    missing('trans_date', 'Inv. Date is required.'),
    missing('doc_date', 'Vou. Date is required.'),
    partyRequired,
    taxClassRequired,
    linesRequired,
    quantitiesRequired,
    productsRequired,
    lotsOfLines('purchase'),
  ],
  // The keys after common replace those of the same name in it. The supplier's number is trimmed,
  // so " SUP-118 " is sent as "SUP-118", and it must be a string by then. A memo type or ITC
  // choice that was emptied is sent as its usual value. Here ledger_eff is 1, where a purchase
  // order sends 0.
  body: (values, common) => ({
    ...common,
    trans_number: values.trans_number.trim(),
    doc_no: values.doc_no,
    doc_date: values.doc_date,
    memo_type: values.memo_type || usualMemo,
    itc: values.itc || usualCredit,
    challan_no: values.challan_no,
    ledger_eff: 1,
    p_or_m: 1,
    inv_type: 'PURCHASE',
  }),
  texts: documentTexts('Purchase Invoice', {
    titles: {
      new: 'Add Purchase Invoice',
      // Without a number the title shows the id, as in "Edit Purchase Invoice #17".
      edit: (number, id) => `Edit Purchase Invoice #${number || id}`,
    },
    sections: {
      party: 'Supplier Details',
      lines: 'Product Details',
      header: 'Invoice Details',
      totals: 'Summary Totals',
    },
    logs: {
      lookups: 'Failed to load Purchase Invoice lookups:',
      totals: 'API calculation error, falling back to local math:',
    },
  }),
};
