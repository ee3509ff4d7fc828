/*
 * Describes the list of sales invoices and turns each invoice record into a row with its texts,
 * amounts and payment badge. The description at the end is handed to listScreen, which makes the
 * screen from it. Its row function collects number, party and date, then spreads in what
 * paymentState decides from the paid marks, the balance and the days since the due date. Nothing
 * is kept between rows: the decimals of the firm are read again for each amount.
 */
import { firstFilled, textOf } from '@/core/answers';
import { formatDate, parseDate, today } from '@/core/dates';
import { isRecord, type JsonRecord } from '@/core/json';
import { formatInr } from '@/core/rupees';
import { getFirmSettings } from '@/core/settings';
import { eBillActions } from '@/shared/e-bills/e-bill-actions';
import { listScreen } from '@/shared/list/ListScreen';
import type { ListDescription, ListRow } from '@/shared/list/list-description';
import { recordNumber } from '@/shared/list/list-texts';
import SalesInvoiceView from './SalesInvoiceView';
import { SalesInvoiceForm } from './sales-document-forms';

/**
 * Takes the amount as it stands in the record, of unknown type, and leaves its conversion to
 * formatInr.
 */
function amountText(amount: unknown): string {
  return formatInr(amount, getFirmSettings().amount_decimal);
}

/**
 * Looks in party_details first, then in the invoice itself, then in its party, where a plain name
 * will do as well. An empty name counts as none, and the result is '' when no place has one, so
 * that callers can put in their own substitute.
 */
function partyNameOf(invoice: JsonRecord): string {
  const nameIn = (record: unknown, ...fields: string[]) =>
    isRecord(record) ? firstFilled(record, fields) : '';
  return (
    nameIn(invoice.party_details, 'party_name') ||
    nameIn(invoice, 'party_name') ||
    nameIn(invoice.party, 'party_name', 'name')
  );
}

type PaymentState = Pick<ListRow, 'badge' | 'statusType' | 'badgeColor' | 'dueAmount'>;

/** What is still owed, and for how long. */
export function paymentState(invoice: JsonRecord): PaymentState {
  // The status may be the number 1 or the text '1', as textOf makes them alike, while is_paid must
  // be exactly true. This comes before any look at the dates, so a paid invoice is never overdue.
  if (textOf(invoice.trans_status) === '1' || invoice.is_paid === true) {
    return { badge: 'PAID', statusType: 'paid', badgeColor: 'success', dueAmount: amountText(0) };
  }
  // Asks whether the key exists, not whether it has a value: a balance of null or 0 must not bring
  // back the full net amount.
  const owed = 'balance_amount' in invoice ? invoice.balance_amount : invoice.net_amount;
  // Takes the first date that can be shown. An unusable due date leaves the invoice date to count
  // from, and with neither the days stay undefined.
  const date = [invoice.due_date, invoice.trans_date].find((each) => formatDate(each, '') !== '');
  const days = daysSince(date);
  const dueAmount = amountText(owed);
  if (days !== undefined && days > 0) {
    const badge = `OVERDUE BY ${days} ${days === 1 ? 'DAY' : 'DAYS'}`;
    return { badge, statusType: 'overdue', badgeColor: 'danger', dueAmount };
  }
  const badge = days === undefined ? 'UNPAID' : days === 0 ? 'DUE TODAY' : 'DUE SOON';
  return { badge, statusType: 'due', badgeColor: 'primary', dueAmount };
}

/** Whole calendar days from a date until today. */
function daysSince(date: unknown): number | undefined {
  // Both days are set at midnight UTC, where a day has always 86,400,000 milliseconds, so the
  // quotient is whole: from 3 to 15 July it is 12. A future date gives a negative number.
  const [from, to] = [date, today()].map((each) => {
    const parts = parseDate(each);
    return parts && Date.UTC(parts.year, parts.month - 1, parts.day);
  });
  return from === undefined || to === undefined ? undefined : (to - from) / 86_400_000;
}

export const salesInvoiceList: ListDescription = {
  title: 'Invoices',
  windowTitle: 'Sales Invoice',
  moduleCode: 'sale',
  noun: 'sales invoice',
  noticeDuration: 2500,
  searchPlaceholder: 'Search sales invoices...',
  path: 'sales-invoices',
  permission: 'salesInvoice',
  texts: {
    // An empty number falls back to the id, just as a missing one does.
    deleteQuestion: ({ trans_number, id }) =>
      `Are you sure you want to delete sales invoice ${trans_number || `#${id}`}? This action cannot be undone.`,
  },
  // Title and subtitle replace a missing number or party by words that still identify the row, the
  // details by a dash.
  row(invoice) {
    const number = textOf(invoice.trans_number);
    const party = partyNameOf(invoice);
    const date = formatDate(invoice.trans_date);
    const amount = amountText(invoice.net_amount);
    return {
      title: number || `INV #${invoice.id}`,
      subtitle: party || 'Customer',
      amount,
      date,
      ...paymentState(invoice),
      details: [
        { label: 'Inv. No.', value: number || '-' },
        { label: 'Inv. Date', value: date },
        { label: 'Party Name', value: party || '-' },
        { label: 'Taxable Amount', value: amountText(invoice.taxable_amount) },
        { label: 'Tax Amount', value: amountText(invoice.tax_amount) },
        { label: 'Net Amount', value: amount },
      ],
    };
  },
  canDelete: () => true,
  form: SalesInvoiceForm,
  view: SalesInvoiceView,
  viewStays: true,
  voucher: { code: 'Sale', title: 'Sales Invoice', noun: 'invoice' },
  actions: eBillActions({
    sync: ({ name, registered }) => ({
      title: `Confirm Sync ${name}`,
      message: (invoice) =>
        `Are you sure you want to sync ${registered} for invoice #${recordNumber(invoice)}?`,
      action: 'Yes, Sync Now',
      failed: `Failed to sync ${registered}.`,
    }),
    // With both filed, nothing is left to generate: this alone leads to them.
    cancel: ({ registered }) => ({
      message: (invoice) =>
        `Enter cancellation remark to cancel ${registered} for #${recordNumber(invoice)}:`,
      failed: `Failed to cancel ${registered}.`,
    }),
  }),
};

const SalesInvoiceList = listScreen(salesInvoiceList);
export default SalesInvoiceList;
