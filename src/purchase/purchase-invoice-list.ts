/*
 * Sets up the list of purchase invoices: its texts, rows, form, view and the action that scans
 * bills. The description is plain data, which listScreen turns into the screen, while invoiceRow
 * makes one card from one stored record. Title, voucher and delete question take their number from
 * the same two fields, so an invoice goes by the same name in each.
 */
import { scanBills } from '@/assistant/bill-scanner/scan-bills';
import { firstFilled, textOf } from '@/core/answers';
import { formatDate } from '@/core/dates';
import type { JsonRecord } from '@/core/json';
import { formatInr } from '@/core/rupees';
import { getFirmSettings } from '@/core/settings';
import { listScreen } from '@/shared/list/ListScreen';
import type { ListDescription, ListRow } from '@/shared/list/list-description';
import { PurchaseInvoiceForm } from './purchase-document-forms';
import { PurchaseInvoiceView } from './purchase-document-views';
import { scannedInvoice } from './scanned-invoice';

/** The firm's own number; an invoice without one goes by the supplier's. */
const numberFields = ['doc_no', 'trans_number'];

export const purchaseInvoiceList: ListDescription = {
  title: 'Purchase Invoice',
  moduleCode: 'purchase',
  noun: 'purchase invoice',
  noticeDuration: 2500,
  searchPlaceholder: 'Search purchase invoices...',
  path: 'purchase-invoices',
  permission: 'purchaseInvoice',
  texts: {
    // With an empty doc_no and the supplier's number SUP-118 the question names SUP-118; with
    // neither it falls back on the id, as in "#17".
    deleteQuestion: (invoice) =>
      `Are you sure you want to delete purchase invoice ${firstFilled(invoice, numberFields) || `#${invoice.id}`}? This action cannot be undone.`,
  },
  row: invoiceRow,
  // Deleting does not depend on the state of the invoice, unlike orders and quotations, which ask
  // isUndecided first.
  canDelete: () => true,
  form: PurchaseInvoiceForm,
  view: PurchaseInvoiceView,
  voucher: {
    code: 'PurInv',
    number: numberFields,
    title: 'Purchase Invoice',
    noun: 'invoice',
  },
  topActions: [scanBills('PInv', scannedInvoice)],
};

const PurchaseInvoiceList = listScreen(purchaseInvoiceList);
export default PurchaseInvoiceList;

function invoiceRow(invoice: JsonRecord): ListRow {
  const { amount_decimal } = getFirmSettings();
  // Reads the amount by field name, so that the amounts on the card share the decimals of the
  // firm's settings.
  const amountOf = (field: string) => formatInr(invoice[field], amount_decimal);
  // An absent date comes back as '-', and the card's own date relies on exactly that sign to
  // switch to the voucher date. Another placeholder in formatDate would break the switch.
  const billed = formatDate(invoice.trans_date);
  const booked = formatDate(invoice.doc_date);
  // Kept empty when there is no name, because the subtitle then says 'Supplier' and the detail row
  // '-'.
  const supplier = textOf(invoice.party_name);
  return {
    title: firstFilled(invoice, numberFields) || `PURINV #${invoice.id}`,
    subtitle: supplier || 'Supplier',
    badge: 'Invoice',
    badgeColor: 'success',
    amount: amountOf('net_amount'),
    date: billed === '-' ? booked : billed,
    details: [
      {
        label: 'Inv. No.',
        value: firstFilled(invoice, ['trans_number', 'supplier_inv_no']) || '-',
      },
      { label: 'Inv. Date', value: billed },
      { label: 'Vou. No.', value: textOf(invoice.doc_no) || '-' },
      { label: 'Vou. Date', value: booked },
      { label: 'Party Name', value: supplier || '-' },
      { label: 'Taxable Amount', value: amountOf('taxable_amount') },
      { label: 'Tax Amount', value: amountOf('tax_amount') },
      { label: 'Net Amount', value: amountOf('net_amount') },
    ],
  };
}
