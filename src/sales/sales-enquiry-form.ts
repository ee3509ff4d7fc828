/*
 * Describes the sales enquiry for the shared document form, from its numbering and fields to the
 * body it sends. Its tax class may stay blank, in which case the local type still decides how
 * rates are split. Totals are read from the service's answer by totalsReader, which tries several
 * places for each figure. On sending, body shapes the header and enquiredLine each line.
 */
import { isFilled, textOf } from '@/core/answers';
import { isNotZero, roundToNumber } from '@/core/decimal';
import type { CommonLineBody } from '@/shared/document-form/document-body';
import type { DocumentForm } from '@/shared/document-form/document-form';
import type { DocumentLine } from '@/shared/document-form/document-values';
import {
  dateField,
  laterDateField,
  numberField,
  remarkField,
  taxClassField,
  textField,
} from '@/shared/document-form/header-fields';
import { codeAndHsn } from '@/shared/document-form/lines/LineList';
import { totalsReader } from '@/shared/document-form/totals';
import {
  codeAndPrice,
  datesInOrder,
  documentTexts,
  gstinOf,
  lineChecks,
  linesRequired,
  partyRequired,
  ratesInSlots,
} from '@/shared/document-form/usual-rules';
import { missing } from '@/shared/form/checks';
import { seriesWidth } from '@/shared/voucher-number/voucher-number';
import { customer, soldProduct, unbookedSale } from './sales-documents';

/** The HSN code of goods that have none. */
const withoutHsn = 'N/A';

/**
 * withoutHsn is read while this object is built and so must be declared above it; enquiredLine may
 * stand below, since function declarations are hoisted. Stored line amounts of zero count as never
 * filled and are worked out again.
 */
export const salesEnquiryForm: DocumentForm = {
  path: 'sales-enquiries',
  formData: 'form-data/sales-enquiry',
  code: 'SEnq',
  keepsCode: 'always',
  side: 'sales',
  number: { letters: 'SE', startsWith: 'default series', startWidth: seriesWidth },
  taxClass: {
    // Nobody needs to know yet how the goods will be taxed.
    usual: { tax_class_id: '', tax_type: '1', tax_class: 'SALESGSTACC', sp_acc_id: '0' },
    startsWith: 'default',
    byTypeAlone: true,
  },
  party: { ...customer, option: gstinOf },
  product: {
    ...soldProduct,
    option: codeAndPrice('sales_price', 'price'),
    price: ['sales_price', 'price'],
    rate: ['tax_1_per', 'gst_per'],
    withoutHsn,
    readsAgain: () => true,
  },
  header: {
    // The tax class is optional here, and the checks below accordingly don't ask for one; the two
    // must change together.
    fields: (lookups, number) => [
      dateField('trans_date', 'Enquiry Date', { required: true }),
      numberField(number, 'Enquiry#', 'Enquiry Number'),
      taxClassField(lookups, { empty: 'None (Exempted)', required: false }),
      textField('ref_by', 'Reference By'),
    ],
    // The delivery date is named again in laterDates and in the datesInOrder check, so renaming it
    // means changing all three.
    more: () => [laterDateField('delivery_date', 'Delivery Date'), remarkField()],
    laterDates: ['delivery_date'],
  },
  lines: {
    startsWith: ['hsn'],
    hsnRates: ratesInSlots,
    amountCounts: isNotZero,
    body: enquiredLine,
    details: codeAndHsn,
  },
  editor: {
    titles: { add: 'Add Line Item', edit: 'Edit Line Item' },
    price: 'Rate / Price',
    discount: 'Discount Amount',
    gross: 'Gross Amount',
    tax: { title: 'Tax Details', hsn: true, rates: true },
    remark: { title: 'Item Remark', placeholder: 'Tap to Enter Remark' },
    checks: lineChecks(),
  },
  totals: {
    discount: 'amount',
    calculation: {
      read: totalsReader({
        taxable: ['summary.sub_total', 'columns.taxable_amount', 'taxable_amount'],
        tax: ['summary.tax_amount', 'columns.tax_amount', 'columns.item_tax_amount', 'tax_amount'],
        roundOff: ['summary.round_off_amount', 'round_off_amount'],
        net: ['summary.net_amount', 'columns.net_amount', 'net_amount'],
        counts: isFilled,
        // Used when the answer brings no net of its own: 118.59 becomes 119.
        netOfSum: (sum) => roundToNumber(sum, 0),
      }),
    },
  },
  checks: [
    missing('trans_number', 'Enquiry No. is required.'),
    missing('trans_date', 'Enquiry Date is required.'),
    partyRequired,
    datesInOrder('delivery_date'),
    linesRequired,
  ],
  // expenseData is taken out so that the rest can be spread without sending it. What follows the
  // spread replaces the common values: the reference to an earlier document is blanked, the number
  // 12 becomes '12' and the full number loses its outer spaces.
  body({ ref_by, delivery_date }, { expenseData, ...common }) {
    return {
      ...common,
      from_vou_name_s: '',
      ref_id: '',
      trans_no: textOf(common.trans_no),
      trans_number: common.trans_number.trim(),
      ref_by: ref_by.trim(),
      delivery_date,
      ...unbookedSale,
    };
  },
  texts: documentTexts('Sales Enquiry', {
    titles: {
      new: 'Create Sales Enquiry',
      // An enquiry with a blank number is titled by its id.
      edit: (number, id) => `Edit Sales Enquiry #${number || id}`,
    },
    sections: {
      party: 'Customer Details',
      lines: 'Product Details',
      header: 'Enquiry Details',
      totals: 'Summary Totals',
    },
    logs: { totals: 'API calculation error, falling back to local math:' },
  }),
};

/** A line of an enquiry comes from nowhere, and the service knows a changed one by its product. */
function enquiredLine(_: DocumentLine, line: CommonLineBody): object {
  // The fields are named one by one and not spread, so the line's id and its source stay out, and
  // a field added to the common line is not sent until it is named here. A blank HSN code goes out
  // as N/A.
  return {
    row_index: line.row_index,
    item_id: line.item_id,
    item_code: line.item_code,
    item_name: line.item_name,
    qty: line.qty,
    price: line.price,
    unit_id: line.unit_id,
    unit_name: line.unit_name,
    hsn_code: line.hsn_code || withoutHsn,
    disc_per: line.disc_per,
    disc_amount: line.disc_amount,
    taxable_amount: line.taxable_amount,
    gst_per: line.gst_per,
    tax_1_per: line.tax_1_per,
    tax_2_per: line.tax_2_per,
    tax_3_per: line.tax_3_per,
    tax_4_per: line.tax_4_per,
    tax_amount: line.tax_amount,
    net_amount: line.net_amount,
    item_remark: line.item_remark,
  };
}
