/*
 * Sums up sales and purchases by month, party or product. Both reports start from registeredBills,
 * which picks the bills by side, voucher codes and period. The summary groups them by month, while
 * the analysis groups bills by party or their lines by product and ranks the groups.
 */
import { sumDecimals } from '@/core/decimal';
import { monthsBetween } from '../calendar';
import { type Api, type Desk, deskOf, text } from '../desk';
import type { DocumentLine } from '../documents/kinds';
import { ok } from '../envelope';
import { groupsOf } from '../grouped';
import {
  type Bill,
  documentAmounts,
  invoiceCodes,
  type RegisterSide,
  registerCodes,
  registeredBills,
  sumsOf,
} from '../vouchers/registers';

type Query = Record<string, string>;

/** The firm's figures, summed up from its own vouchers. */
export default function reports(api: Api): void {
  for (const side of ['sales', 'purchase'] as const) {
    api.get(`/reports/${side}-summary`, (request) =>
      ok(periodSummary(deskOf(request), side, request.req.query())),
    );
    api.get(`/reports/${side}-analysis`, (request) =>
      ok(analysis(deskOf(request), side, request.req.query())),
    );
  }
}

/**
 * The fields that are added up for a month, a party and the totals alike, which keeps their
 * columns the same.
 */
const summed = [
  ...documentAmounts,
  'tds_taxable_amount',
  'tds_amount',
  'tcs_taxable_amount',
  'tcs_amount',
];

/** What a summary calls the vouchers that it sums up; "net" is all of them. */
const summaryCodes: Readonly<Record<string, string>> = {
  sale: 'Sale',
  purchase: 'PurInv',
  income: 'GInc',
  expense: 'GExp',
  credit_note: 'CN',
  debit_note: 'DN',
};

function periodSummary(desk: Desk, side: RegisterSide, query: Query) {
  const { from_date = '', to_date = '', voucher = '', tax_class_id } = query;
  // A name that is not in the table, "net" and an empty one included, gives no code, and then all
  // codes of the side are taken.
  const code = summaryCodes[voucher];
  const bills = registeredBills(desk, side, code ? [code] : registerCodes[side], {
    from_date,
    to_date,
    taxClasses: tax_class_id ? [tax_class_id] : [],
  });
  // The months come from the period and not from the bills, so a month without bills still has its
  // row. The totals are summed from the bills directly.
  return {
    padded_months: monthsBetween(from_date, to_date).map((month) => ({
      month_name: nameOf(month),
      ...sumsOf(
        bills.filter(({ date }) => date.startsWith(month)),
        summed,
      ),
    })),
    totals: sumsOf(bills, summed),
  };
}

/** Parties or products by what was invoiced, the largest first unless the smallest are asked for. */
function analysis(desk: Desk, side: RegisterSide, query: Query) {
  const { report_type, order_by, ...period } = query;
  // Only the invoice code of the side is asked for, so credit and debit notes do not lessen a
  // party's or a product's figures.
  const bills = registeredBills(desk, side, [invoiceCodes[side]], period);
  const lines = bills.flatMap(({ document }) => document.itemList);
  const rows = report_type === 'ITEMWISE' ? productRows(lines) : partyRows(bills);
  // For worths of 100 and 300, the comparison gives 200 and puts 300 first; with ASC it gives -200
  // and the order stays.
  const direction = order_by === 'ASC' ? -1 : 1;
  // worth serves the sorting alone and is dropped from the rows. The quantity counts all lines, in
  // the report by party too.
  return {
    rows: rows.sort((a, b) => direction * (b.worth - a.worth)).map(({ row }) => row),
    totals: { qty: qtyOf(lines), ...sumsOf(bills, summed) },
  };
}

/**
 * Bills are grouped by party id, so two parties of the same name stay apart. The name shown is
 * that of the group's first bill, and the rank follows the net amount.
 */
function partyRows(bills: readonly Bill[]) {
  return groupsOf(bills, ({ document }) => text(document.party_id)).map((ofParty) => {
    const sums = sumsOf(ofParty, summed);
    const { party_id, party_name } = ofParty[0].document;
    return { worth: Number(sums.net_amount), row: { party_id, party_name, ...sums } };
  });
}

/**
 * Products rank by the taxable amount of their lines, since a net amount belongs to a whole bill
 * and cannot be assigned to one product.
 */
function productRows(lines: readonly DocumentLine[]) {
  return groupsOf(lines, ({ item_id }) => text(item_id)).map((ofProduct) => {
    const taxable_amount = sumDecimals(ofProduct.map((line) => line.taxable_amount));
    const { item_id, item_name } = ofProduct[0];
    return {
      worth: taxable_amount,
      row: { item_id, item_name, total_qty: qtyOf(ofProduct), taxable_amount },
    };
  });
}

const qtyOf = (lines: readonly DocumentLine[]) => sumDecimals(lines.map(({ qty }) => qty));

function nameOf(month: string): string {
  const [year, number] = month.split('-').map(Number);
  // "2024-04" becomes 1 April 2024, as months count from 0 in Date.UTC. The day is both built and
  // printed in UTC; in a zone behind UTC, local printing would name March.
  const day = new Date(Date.UTC(year ?? 0, (number ?? 1) - 1, 1));
  return day.toLocaleDateString('en-IN', { month: 'long', year: 'numeric', timeZone: 'UTC' });
}
