/*
 * Describes the goods receipt form as data for the shared document form, which draws the fields
 * and does the saving. Lines come from pending orders or are entered by hand, and are checked for
 * product and quantity. On the way out each line and then the whole document get fixed values laid
 * over them, so that what a stored record says cannot change how a receipt is sent. Totals come
 * from the service's answer through readTotals.
 */
import { isNotZero } from '@/core/decimal';
import { finestPlaces } from '@/core/decimal-places';
import type { DocumentForm } from '@/shared/document-form/document-form';
import {
  dateField,
  numberField,
  remarkField,
  taxClassField,
  textField,
} from '@/shared/document-form/header-fields';
import { totalsReader } from '@/shared/document-form/totals';
import {
  codeAndPrice,
  documentTexts,
  gstinOf,
  lineChecks,
  linesRequired,
  partyRequired,
  taxClassRequired,
} from '@/shared/document-form/usual-rules';
import { missing } from '@/shared/form/checks';
import { seriesWidth } from '@/shared/voucher-number/voucher-number';
import { orderedProduct, orderSource, supplier, unbookedPurchase } from './purchase-documents';

/** Goods come in by quantity alone; batches and serial numbers wait for the supplier's bill. */
const received = { stock_eff: 1, p_or_m: 1 };

/**
 * Each figure names the places in which an answer may hold it, since answers differ in shape: the
 * taxable amount may stand at the top, in a summary or among the columns. A new shape needs its
 * path added here, or its figure is not found.
 */
const readTotals = totalsReader({
  taxable: ['taxable_amount', 'summary.sub_total', 'columns.taxable_amount'],
  tax: ['tax_amount', 'total_tax', 'summary.tax_amount', 'columns.item_tax_amount'],
  roundOff: [
    'round_off',
    'round_off_amount',
    'summary.round_off_amount',
    'summary.expenseData.exp_1_amount',
  ],
  net: ['net_amount', 'summary.net_amount'],
  counts: isNotZero,
});

/** Books what the lorry has brought. Rates and totals are worked out and sent unseen. */
export const grnForm: DocumentForm = {
  path: 'grn',
  formData: 'form-data/grn',
  code: 'Grn',
  side: 'purchase',
  number: { letters: 'GRN', startsWith: 'default series', startWidth: seriesWidth },
  taxClass: {
    usual: { tax_class_id: '1', tax_type: '3', tax_class: 'PURTFACC', sp_acc_id: '24' },
    startsWith: 'default',
  },
  party: { ...supplier, option: gstinOf },
  product: { ...orderedProduct, option: codeAndPrice('price') },
  header: {
    // The date is marked as required here and has its message among the checks below; the two
    // belong together when either changes.
    fields: (lookups, number) => [
      dateField('trans_date', 'GRN Date', { required: true }),
      numberField(number, 'GRN#', 'GRN Number'),
      taxClassField(lookups),
      textField('doc_no', 'Doc. No.', { placeholder: 'Doc. No.' }),
    ],
    more: () => [dateField('doc_date', 'Doc. Date'), remarkField()],
  },
  lines: {
    startsWith: [],
    completesHsn: true,
    // The fixed values are spread last, so a stored line with a stock_eff of 3 is still sent with
    // 1.
    body: (_, line) => ({ ...line, ...received }),
    // PCS is shown for a missing or an empty unit; the line itself is not changed by it.
    details: ({ unit_name }) => `UOM: ${unit_name || 'PCS'}`,
    // Left blank so that the line shows no rate, although gst_per and tax_per are sent with it.
    rateText: () => '',
  },
  editor: {
    titles: { add: 'Add Line Item', edit: 'Edit Line Item' },
    price: 'Price',
    discount: 'Discount (₹)',
    gross: 'Gross Amount',
    remark: { title: 'Item Remark', placeholder: 'Item notes' },
    checks: lineChecks('Product is required.', 'Quantity must be greater than 0.'),
  },
  sources: { label: 'Load pending items', documents: [orderSource] },
  terms: { side: 'Purchase', fields: ['termsData'] },
  totals: {
    discount: 'amount',
    // Saved to the last digit that the service gives, since nobody sees them rounded.
    calculation: { read: (answer, _, expenses) => readTotals(answer, finestPlaces, expenses) },
  },
  checks: [
    missing('trans_date', 'GRN. Date is required.'),
    partyRequired,
    taxClassRequired,
    linesRequired,
  ],
  // An empty date field is sent as null, not as an empty text. The values of unbookedPurchase come
  // last and so win over the common ones; moving them up would let the common body override them.
  body: ({ doc_no, doc_date }, common) => ({
    ...common,
    doc_no,
    doc_date: doc_date || null,
    ...unbookedPurchase,
  }),
  texts: documentTexts('GRN', {
    titles: { new: 'Create GRN', edit: (number, id) => `Edit GRN #${number || id}` },
    sections: {
      party: 'Vendor Details',
      lines: 'Product Details',
      header: 'GRN Details',
      totals: 'Summary Totals',
    },
    logs: {
      lookups: 'Failed to load GRN lookups:',
      details: 'Failed to load GRN details:',
      totals: 'API calculation error, falling back to local math:',
      save: 'Save GRN error:',
    },
  }),
};
