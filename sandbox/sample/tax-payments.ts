/*
 * Makes the quarterly tax payments of the firm and the rows that settle them against the taxed
 * invoices. Both start from the same quarters, oldest first. sampleTaxPayments pairs each quarter
 * with both kinds of tax, while sampleTaxSettlements reads the payments back from the tables and
 * matches them to the quarters by position within their kind. The payments must therefore be
 * readable there beforehand, in the order in which they were made.
 */
import { multiplyDecimal, sumDecimals } from '@/core/decimal';
import type { Firm, Tables } from '../books';
import { addDays } from '../calendar';
import {
  quartersOf,
  type TaxedInvoice,
  type TaxPaymentRow,
  type TaxSettlementRow,
  taxedInvoices,
  taxPaymentPath,
} from '../vouchers/tax-payments';
import { currentAccount, tcsLedger, tdsLedger } from './ledgers';

const kinds = [
  { code: 'TDSPmt', title: 'TDS Payment', ledger: tdsLedger, section: '194C' },
  { code: 'TCSPmt', title: 'TCS Payment', ledger: tcsLedger, section: '6CR' },
];
const modes = ['NEFT', 'CHEQUE', 'Cash'];

interface Quarter {
  key: string;
  start: string;
  end: string;
}

/** All quarters of the firm's books that have begun. */
function quartersSoFar({ financial_years }: Firm, day: string): Quarter[] {
  // Dates are compared as text, which works as long as year, month and day stand in that order at
  // a fixed width. The sort makes the result independent of the order in which the firm lists its
  // years.
  return financial_years
    .flatMap(({ financial_year }) => Object.entries(quartersOf(financial_year, day)))
    .map(([key, { start = '', end = '' }]) => ({ key, start, end }))
    .filter(({ start }) => start <= day)
    .sort((a, b) => a.start.localeCompare(b.start));
}

function taxedIn({ start, end }: Quarter, code: string, ledger: number, others: Tables) {
  return taxedInvoices(others, code, ledger).filter(
    ({ invoice }) => start <= invoice.trans_date && invoice.trans_date <= end,
  );
}

/** At the end of the quarter. That of the running one was paid a few days ago. */
function paidOn({ start, end }: Quarter, day: string): string {
  // A quarter that ended ten days ago is paid on its last day, a running one three days ago. If it
  // began only yesterday, three days ago would lie before it, so its first day is taken.
  const latest = addDays(day, -3);
  if (end < latest) return end;
  return latest < start ? start : latest;
}

const taxOf = (invoices: readonly TaxedInvoice[]) => sumDecimals(invoices.map(({ tax }) => tax));

/** The tax of each quarter's invoices is paid by two challans, one for TDS and one for TCS. */
export function sampleTaxPayments(firm: Firm, day: string, others: Tables): TaxPaymentRow[] {
  return quartersSoFar(firm, day)
    .flatMap((quarter) => kinds.map((kind) => ({ quarter, ...kind })))
    .map(({ quarter, code, title, ledger, section }, at) => {
      // The position runs over quarters and kinds together: even ones are TDS, odd ones TCS, and 2
      // is the TDS payment of the second quarter.
      const trans_date = paidOn(quarter, day);
      // A quarter without tax still gets a payment, of 500, which then finds no invoice to settle.
      // doc_no is filled on just those turns on which modes gives CHEQUE.
      return {
        id: at + 1,
        vou_name_s: code,
        vou_name_l: title,
        memo_type: quarter.key,
        trans_no: String(417 + at * 31).padStart(5, '0'),
        trans_number: `BP-${1208 + at * 7}`,
        trans_date,
        opp_acc_id: ledger,
        vou_acc_id: currentAccount,
        net_amount: taxOf(taxedIn(quarter, code, ledger, others)) || 500,
        round_off_amount: at === 2 ? 150 : 0,
        payment_mode: modes[at % modes.length],
        doc_no: at % 3 === 1 ? String(104_512 + at) : '',
        ref_by: '0510308',
        order_type: section,
        remark: '',
        prepared_by: 'Meera Shah',
        created_at: `${trans_date} 12:05:00`,
        updated_at: `${trans_date} 12:05:00`,
      };
    });
}

/** Of each kind the latest payment is not settled yet, the one before in part, and all others in full. */
export function sampleTaxSettlements(firm: Firm, day: string, others: Tables): TaxSettlementRow[] {
  const settled = kinds.flatMap(({ code, ledger }) => {
    const payments = others
      .read<TaxPaymentRow>(taxPaymentPath)
      .filter(({ vou_name_s }) => vou_name_s === code);
    // Leaving out the last quarter is what keeps the latest payment of each kind open.
    return quartersSoFar(firm, day)
      .slice(0, -1)
      .flatMap((quarter, at) => {
        const payment = payments[at];
        const invoices = taxedIn(quarter, code, ledger, others);
        if (!payment) return [];
        // The payment last but one covers half the tax of its quarter's first invoice: of 90 it
        // settles 45.
        const isInPart = payment === payments.at(-2);
        return (isInPart ? invoices.slice(0, 1) : invoices).map(({ invoice, tax }) => ({
          vou_name_s: code,
          payment_id: payment.id,
          invoice_id: invoice.id,
          settled_amount: isInPart ? multiplyDecimal(tax, 0.5, 2) : tax,
        }));
      });
  });
  // The ids are given after both kinds are joined, so TCS counts on from TDS and no id occurs
  // twice.
  return settled.map((row, at) => ({ id: at + 1, ...row }));
}
