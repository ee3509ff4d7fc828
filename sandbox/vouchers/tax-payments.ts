import { percentOfDecimal, roundToNumber, sumDecimals } from '@/core/decimal';
import { quartersOfOpenYear, type TdsQuarterTable } from '@/shared/tds-quarters';
import type { Row, Tables } from '../books';
import { text } from '../desk';
import { type DocumentRow, isBooked } from '../documents/kinds';
import type { PartyRow } from '../sample/parties';
import type { Series } from './voucher-types';
import type { VoucherRow } from './vouchers';

export const taxPaymentPath = 'tax-payments/tds';

/** The bank gives them their numbers, not the firm. */
export const taxPaymentSeries: readonly Series[] = [
  { code: 'TDSPmt', title: 'TDS Payment' },
  { code: 'TCSPmt', title: 'TCS Payment' },
];

/** Deducted or collected tax that was paid to the government, in the fields that every voucher has. */
export interface TaxPaymentRow extends VoucherRow {
  /** The quarter, "Q1" to "Q4". */
  memo_type: string;
  /** The number of the challan; that of the bank's voucher stands in `trans_number`. */
  trans_no: string;
  /** The tax ledger, and the bank account that has paid. */
  opp_acc_id: number;
  vou_acc_id: number;
  net_amount: number;
  /** Interest that was paid along with the tax. */
  round_off_amount: number;
}

/** How much of a payment stands for the tax of one invoice. */
export interface TaxSettlementRow extends Row {
  /** Of the payment. It tells whether the invoice is one of sales or of purchase. */
  vou_name_s: string;
  payment_id: number;
  invoice_id: number;
  settled_amount: number;
}

export interface TaxedInvoice {
  invoice: Readonly<DocumentRow>;
  tax: number;
}

function invoicesOf(tables: Tables, code: string): readonly Readonly<DocumentRow>[] {
  return tables.read<DocumentRow>(code === 'TDSPmt' ? 'purchase-invoices' : 'sales-invoices');
}

/** The invoices whose tax a ledger takes, at its rate. They themselves know nothing of it. */
export function taxedInvoices(tables: Tables, code: string, ledgerId: unknown): TaxedInvoice[] {
  const parties = tables.read<PartyRow>('parties');
  const ledger = parties.find(({ id }) => id === Number(ledgerId));
  const isTds = code === 'TDSPmt';
  if (text(ledger?.tax_type) !== (isTds ? 'TDS' : 'TCS')) return [];
  const taxed = parties.filter(({ tds_applicable, tds_acc_id, tcs_applicable }) =>
    isTds
      ? tds_applicable !== 'NO' && Number(tds_acc_id) === Number(ledgerId)
      : tcs_applicable === 'YES-SALES',
  );
  const ids = new Set(taxed.map(({ id }) => id));
  const rate = Number(ledger?.tds_per);
  return invoicesOf(tables, code)
    .filter((invoice) => ids.has(invoice.party_id) && isBooked(invoice))
    .map((invoice) => ({
      invoice,
      tax: roundToNumber(percentOfDecimal(invoice.taxable_amount, rate), 2),
    }))
    .sort((a, b) => a.invoice.trans_date.localeCompare(b.invoice.trans_date));
}

export interface TaxedAtRate extends TaxedInvoice {
  rate: number;
}

/** Every invoice with tax that was deducted or collected, whichever ledger has taken it, by its id. */
export function taxedAtSource(tables: Tables, code: string): Map<number, TaxedAtRate> {
  const taxed = tables
    .read<PartyRow>('parties')
    .filter(({ tax_type }) => tax_type)
    .flatMap(({ id, tds_per }) =>
      taxedInvoices(tables, code, id).map((each) => ({ ...each, rate: Number(tds_per) })),
    );
  return new Map(taxed.map((each) => [each.invoice.id, each]));
}

export function settlementsOf(tables: Tables, paymentId: number): readonly TaxSettlementRow[] {
  const rows = tables.read<TaxSettlementRow>('tax-settlements');
  return rows.filter(({ payment_id }) => payment_id === paymentId);
}

/** What has been paid of an invoice's tax, by whichever payments. */
export function settledTax(tables: Tables, code: string, invoiceId: number): number {
  const rows = tables
    .read<TaxSettlementRow>('tax-settlements')
    .filter(({ vou_name_s, invoice_id }) => vou_name_s === code && invoice_id === invoiceId);
  return totalOf(rows);
}

export function totalOf(settlements: readonly TaxSettlementRow[]): number {
  return sumDecimals(settlements.map(({ settled_amount }) => settled_amount));
}

/** A settlement with the invoice that it stands for. */
export function settlementAsSent(row: TaxSettlementRow, tables: Tables) {
  const { id, vou_name_s, invoice_id, settled_amount } = row;
  const invoice = invoicesOf(tables, vou_name_s).find((each) => each.id === invoice_id);
  return {
    id,
    trans_main_id: invoice_id,
    trans_number: text(invoice?.trans_number),
    trans_date: text(invoice?.trans_date),
    party_name: text(invoice?.party_name),
    settled_amount,
  };
}

/** The quarters of a financial year, with a mark on the one that holds the day. */
export function quartersOf(financialYear: string, day: string): TdsQuarterTable {
  const quarters = quartersOfOpenYear({ firms: [], firmId: 0, financialYear });
  return Object.fromEntries(
    Object.entries(quarters).map(([key, { start = '', end = '' }]) => [
      key,
      { start, end, current: start <= day && day <= end ? 1 : 0 },
    ]),
  );
}
