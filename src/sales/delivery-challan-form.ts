/*
 * Describes the delivery challan as data for the shared document form: its fields, sources,
 * checks, texts and the body it sends. A stored record passes through storedTransport when it is
 * opened, and transportToSend puts the same values back under masterDetails when it is sent. Lines
 * can be taken over from sales orders through orderSource. The checks ask for a date, a party, a
 * tax class and lines.
 */
import type { DocumentForm } from '@/shared/document-form/document-form';
import {
  dateField,
  numberField,
  remarkField,
  taxClassField,
  textField,
  transportField,
} from '@/shared/document-form/header-fields';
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
  customerAddresses,
  localSales,
  orderedProduct,
  orderSource,
  unbookedSale,
} from './sales-documents';
import { storedTransport, transportToSend } from './transport';

/** Goes with the goods. Rates and totals are worked out and sent unseen, for the invoice to come. */
export const deliveryChallanForm: DocumentForm = {
  path: 'delivery-challans',
  formData: 'form-data/delivery-challan',
  code: 'Dchl',
  side: 'sales',
  number: { letters: 'DC', startsWith: 'default series', startWidth: seriesWidth },
  taxClass: { usual: localSales, startsWith: 'default' },
  party: customer,
  shipTo: {
    sheet: customerAddresses,
    none: 'Select Ship To',
    empty: 'No delivery addresses found',
    loading: 'Loading addresses...',
  },
  product: orderedProduct,
  header: {
    fields: (lookups, number) => [
      dateField('trans_date', 'DC Date', { required: true }),
      numberField(number, 'DC#', 'DC Number'),
      taxClassField(lookups),
      textField('doc_no', 'Doc. No.', { placeholder: 'Doc. No.' }),
    ],
    // The transport and the LR number entered here are sent inside masterDetails, so both halves
    // of the transport module must know any change to them.
    more: (lookups) => [
      dateField('doc_date', 'Doc. Date'),
      transportField(lookups),
      textField('lr_no', 'Lr. No.', { placeholder: 'Lr. No.' }),
      remarkField(),
    ],
    read: storedTransport,
  },
  lines: {
    startsWith: ['unit', 'hsn'],
    fillsFigures: true,
    // A blank counts as absent here: no code and the unit KG read "HSN: N/A • UOM: KG". The
    // fallbacks are for display and leave the line itself as it was.
    details: ({ hsn_code, unit_name }) => `HSN: ${hsn_code || 'N/A'} • UOM: ${unit_name || 'PCS'}`,
  },
  editor: {
    titles: { add: 'Add Line Item', edit: 'Edit Line Item' },
    price: 'Price',
    discount: 'Discount (₹)',
    gross: 'Gross Amount',
    tax: { title: 'HSN & Notes', hsn: true, rates: false },
    remark: { placeholder: 'Item notes' },
    checks: lineChecks(),
  },
  sources: {
    label: 'Load from Sales Order',
    documents: [orderSource],
  },
  terms: { side: 'Sales', fields: ['termsData'] },
  totals: { calculation: { read: totalsReader() } },
  checks: [
    missing('trans_date', 'Challan Date is required.'),
    partyRequired,
    taxClassRequired,
    linesRequired,
  ],
  // The parts are laid over the common body in this order, so the fixed posting values of
  // unbookedSale win over whatever stands before them. A blank document date goes out as null and
  // not as an empty string.
  body: (values, common) => ({
    ...common,
    doc_no: values.doc_no,
    doc_date: values.doc_date || null,
    masterDetails: transportToSend(values, ''),
    ...unbookedSale,
  }),
  texts: documentTexts('Delivery Challan', {
    titles: { new: 'New Delivery Challan', edit: titleWithNumber('Edit DC') },
    sections: {
      party: 'Customer Details',
      lines: 'Product Details',
      header: 'Challan Details',
      totals: 'Summary Totals',
    },
  }),
};
