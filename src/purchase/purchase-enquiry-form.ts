/*
 * Describes to the shared document form how a purchase enquiry is numbered, filled in, checked and
 * sent. Choosing a product brings a price and rates into a line, and untaxedLine then sets its tax
 * to nothing. On saving, enquiredLine shapes the lines and body the rest, starting from the common
 * body that the shared code hands over. What it shares with the other purchase documents is spread
 * in first and overridden where an enquiry differs.
 */
import { textOf } from '@/core/answers';
import { firstNotZero, toNumber } from '@/core/decimal';
import { partyLabel } from '@/core/party';
import { itemCode, itemName } from '@/core/product';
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
import {
  datesInOrder,
  documentTexts,
  linesRequired,
  ratesInSlots,
  taxClassRequired,
} from '@/shared/document-form/usual-rules';
import { missing } from '@/shared/form/checks';
import { seriesWidth } from '@/shared/voucher-number/voucher-number';
import {
  boughtProduct,
  localPurchase,
  quotedLineEditor,
  supplier,
  unbookedPurchase,
} from './purchase-documents';

/**
 * The order decides which price wins. The picker's label and the price put into a line both use
 * this list, so they agree on the amount.
 */
const prices = ['purchase_price', 'sales_price', 'rate'] as const;

/** Asks a supplier for prices. Rates can be noted in its lines, but it carries neither tax nor totals. */
export const purchaseEnquiryForm: DocumentForm = {
  path: 'purchase-enquiries',
  formData: 'form-data/purchase-enquiry',
  code: 'PurEnq',
  keepsCode: 'always',
  side: 'purchase',
  number: {
    letters: 'ENQ',
    // A width told with the next number goes before that of the series; 0 or nothing falls
    // through. Number 3 with 5 digits becomes 00003.
    startWidth: (series, next) => next.vou_no_digit || seriesWidth(series),
  },
  taxClass: {
    usual: localPurchase,
    missing: { tax_class_id: '', tax_type: '', tax_class: '', sp_acc_id: '0' },
    startsWith: 'first',
    byTypeAlone: true,
  },
  party: {
    ...supplier,
    // Replaces the option spread in from supplier, so it must stand after it. Empty texts become
    // undefined.
    option: (party) => ({
      label: partyLabel(party, 'Vendor'),
      code: textOf(party.party_code) || undefined,
      badge: textOf(party.city) || undefined,
    }),
  },
  product: {
    ...boughtProduct,
    // Overrides the option of boughtProduct. A purchase price of 0 is passed over, so with a sales
    // price of 90 the label says ₹90, and a product without prices says ₹0.
    option: (item) => ({
      label: itemName(item) || `Item #${item.id}`,
      code: itemCode(item) || undefined,
      sublabel: `Rate: ₹${firstNotZero(item, prices) || 0}`,
    }),
    price: [...prices, 0],
    rate: ['tax_1_per', 'gst_per', 'tax_per'],
  },
  header: {
    fields: (lookups, number) => [
      dateField('trans_date', 'Enquiry Date', { required: true }),
      numberField(number, 'Enquiry#', 'Enquiry Number'),
      taxClassField(lookups, { empty: 'Select Tax Class' }),
      laterDateField('delivery_date', 'Delivery Date'),
    ],
    more: () => [textField('ref_by', 'Ref By'), remarkField()],
    laterDates: ['delivery_date'],
  },
  lines: {
    startsWith: ['unit', 'hsn'],
    hsnRates: ratesInSlots,
    completesHsn: true,
    own: untaxedLine,
    body: enquiredLine,
    // Gives 'Code: C1 | HSN: 8544'. Empty parts are filtered out first, so that no separator is
    // left hanging when one is missing.
    details: ({ item_code, hsn_code }) =>
      [item_code && `Code: ${item_code}`, hsn_code && `HSN: ${hsn_code}`]
        .filter(Boolean)
        .join(' | '),
    // A line may hold a noted rate, but none is charged, so no rate is told on it.
    rateText: () => '',
  },
  editor: quotedLineEditor,
  totals: {},
  checks: [
    missing('trans_date', 'Enquiry Date is required.'),
    missing('party_id', 'Party (Supplier/Vendor) is required.'),
    taxClassRequired,
    datesInOrder('delivery_date'),
    linesRequired,
  ],
  // The fields after the spread header override it, so their order matters. An enquiry without a
  // class goes out with the first class of the lookups, or with 1 if there is none, and an empty
  // tax type becomes '1'. The id is added just for a stored enquiry, because spreading an empty
  // string adds nothing.
  body({ id, ref_by, delivery_date, tax_type, sp_acc_id }, common, { lookups }) {
    // Naming the expenses and the three totals here takes them out of header; a name dropped from
    // this list would be sent with the request.
    const { expenseData, taxable_amount, tax_amount, net_amount, ...header } = common;
    return {
      ...header,
      from_vou_name_s: '',
      ref_id: '',
      tax_class_id: header.tax_class_id || toNumber(lookups.taxClasses[0]?.id) || 1,
      tax_type: tax_type || '1',
      sp_acc_id: toNumber(sp_acc_id),
      ref_by: ref_by.trim(),
      delivery_date,
      ...unbookedPurchase,
      ...(id && { id: toNumber(id) }),
    };
  },
  texts: documentTexts('Purchase Enquiry', {
    titles: { new: 'Add Purchase Enquiry', edit: () => 'Edit Purchase Enquiry' },
    sections: {
      party: 'Vendor Details',
      lines: 'Item Details',
      header: 'Enquiry Details',
      totals: 'Summary Totals',
    },
    failed: 'Failed to save purchase enquiry.',
    logs: { details: 'Failed to load single purchase enquiry:' },
  }),
  saving: { pause: 0, refusal: 'notice' },
};

/**
 * Works from the taxable amount alone, whatever rates the line notes: 180 taxable gives tax 0 and
 * net 180.
 */
function untaxedLine({ taxable_amount }: DocumentLine): Partial<DocumentLine> {
  return { tax_amount: 0, net_amount: taxable_amount };
}

/** What the supplier is asked for. The service knows the line of a changed enquiry by its product. */
function enquiredLine(_: DocumentLine, line: CommonLineBody): object {
  // The rate is sent as 0 even where the line notes one, and a missing HSN code as 'N/A'. Unit and
  // remark are left out when empty instead of being sent blank.
  return {
    item_id: line.item_id,
    qty: line.qty,
    price: line.price,
    disc_per: line.disc_per,
    disc_amount: line.disc_amount,
    hsn_code: line.hsn_code || 'N/A',
    gst_per: 0,
    ...(line.unit_id && { unit_id: line.unit_id }),
    ...(line.item_remark && { remark: line.item_remark }),
  };
}
