/*
 * Builds twelve monthly GST payments, the latest on or before the given day. The months are
 * counted backwards from the latest, and that count chooses the lines, the document number and the
 * payment mode. The rows themselves are written oldest first, because ids and voucher numbers are
 * drawn from the rows already there.
 */
import { sumDecimals } from '@/core/decimal';
import { gstChallanDefaultLedgers } from '@/shared/code-tables/tax-payments';
import type { Tables } from '../books';
import { financialYearOf } from '../calendar';
import { type GstPaymentRow, gstPaymentSeries, linesOnLedgers } from '../gst/gst-payments';
import { nextNumber } from '../vouchers/voucher-types';
import { currentAccount, gstPayable } from './ledgers';
import type { PartyRow } from './parties';

const { igst, cgst, sgst } = gstChallanDefaultLedgers;

type Line = [ledger: number, amount: number];

/** By the months since: the latest, and those after the third, are of the usual kind. */
const remarkable: Record<number, Line[]> = {
  1: [
    [igst.amount, 2500.5],
    [gstPayable, 100],
  ],
  2: [
    [igst.amount, 6120],
    [igst.interest, 300],
    [igst.interest, 200],
  ],
};

/** Tax within the state is covered by what the firm has paid itself; late fees never are. */
function usualLines(monthsAgo: number): Line[] {
  // The remainder keeps the tax between 4150 and 9349: three months back gives 4150 + 4110 = 8260,
  // while four months back 5480 wraps round to 280 and gives 4430.
  const tax: Line = [igst.amount, 4150 + ((monthsAgo * 1370) % 5200)];
  const lateFees: Line[] = [
    [igst.interest, 84.5],
    [cgst.fees, 125],
    [sgst.fees, 125],
  ];
  return monthsAgo % 3 === 0 ? [tax, ...lateFees] : [tax];
}

/** The 20th of each of the last twelve months, the latest first. */
function daysOfPayment(day: string): string[] {
  const [year = 0, month = 0] = day.split('-').map(Number);
  // Thirteen candidates, since the 20th of the current month may still lie ahead: on the 10th it
  // is filtered out and twelve remain, on the 25th the oldest is cut off. Date.UTC carries months
  // below zero into the year before.
  return Array.from({ length: 13 }, (_, monthsAgo) =>
    new Date(Date.UTC(year, month - 1 - monthsAgo, 20)).toISOString().slice(0, 10),
  )
    .filter((date) => date <= day)
    .slice(0, 12);
}

export function sampleGstPayments(day: string, others: Tables): GstPaymentRow[] {
  const parties = others.read<PartyRow>('parties');
  const rows: GstPaymentRow[] = [];
  const months = daysOfPayment(day).map((date, monthsAgo) => ({ date, monthsAgo }));
  for (const { date: trans_date, monthsAgo } of months.reverse()) {
    const lines = remarkable[monthsAgo] ?? usualLines(monthsAgo);
    const sent = lines.map(([acc_id, amount]) => ({ acc_id, amount }));
    // The document number is two digits each of year and month, then 2400, then six digits: eleven
    // months back gives 173205 + 69421 = 242626, still six.
    rows.push({
      id: rows.length + 1,
      vou_name_s: 'BCGSTPmt',
      ...nextNumber({ series: gstPaymentSeries }, rows, financialYearOf(trans_date)),
      trans_date,
      vou_acc_id: currentAccount,
      ...linesOnLedgers(sent, parties),
      net_amount: sumDecimals(lines.map(([, amount]) => amount)),
      doc_no: `${trans_date.slice(2, 7).replace('-', '')}2400${String(173_205 + monthsAgo * 6311)}`,
      doc_date: trans_date,
      payment_mode: monthsAgo % 2 === 0 ? 'NEFT/RTGS' : 'Online',
      ref_by: '0510308',
      remark: '',
      prepared_by: 'Meera Shah',
      created_at: `${trans_date} 11:40:00`,
      updated_at: `${trans_date} 11:40:00`,
    });
  }
  return rows;
}
