/*
 * Builds one report for both kinds of tax, told apart by the voucher code. Challans are narrowed
 * down by kind, quarter, year and form, then listed as they are or, in the party view, broken up
 * into the invoices they have settled. The party view also adds tax still open on invoices of the
 * quarter. Nothing is stored: settlements are read afresh for each request.
 */
import { divideDecimal, multiplyDecimal, subtractDecimal, sumDecimals } from '@/core/decimal';
import { financialYearOf, yearBefore } from '../calendar';
import { type Api, type Desk, deskOf, text } from '../desk';
import type { DocumentRow } from '../documents/kinds';
import { ok } from '../envelope';
import type { PartyRow } from '../sample/parties';
import {
  quartersOf,
  settledTax,
  settlementsOf,
  type TaxedAtRate,
  type TaxPaymentRow,
  taxedAtSource,
  taxPaymentPath,
} from '../vouchers/tax-payments';

/** Deducted and collected tax by quarter, as it is told to the department. */
export default function taxReports(api: Api): void {
  api.get('/reports/tds', (request) =>
    ok(taxReport(deskOf(request), 'TDSPmt', request.req.query())),
  );
  api.get('/reports/tcs', (request) =>
    ok(taxReport(deskOf(request), 'TCSPmt', request.req.query())),
  );
}

function taxReport(desk: Desk, code: string, query: Record<string, string>) {
  const { quarter = 'Q1', view, report_name } = query;
  const quarters = quartersOf(desk.year, desk.day);
  // For an unknown quarter both ends are empty, and since no date sorts before an empty text, no
  // invoice is due.
  const { start = '', end = '' } = quarters[quarter] ?? {};
  const isOnSalaryForm = report_name === '92B';
  const challans = desk
    .read<TaxPaymentRow>(taxPaymentPath)
    .filter(({ vou_name_s, memo_type }) => vou_name_s === code && memo_type === quarter)
    .filter((challan) => yearPaidFor(challan) === desk.year)
    .filter(({ order_type }) => text(order_type).startsWith('192') === isOnSalaryForm);
  const taxed = taxedAtSource(desk, code);
  // This tests only invoices with tax still open. One that a challan has settled is listed with
  // that challan, whatever its own date.
  const isDue = ({ trans_date }: DocumentRow) => start <= trans_date && trans_date <= end;
  const rows =
    view === 'party'
      ? [
          ...challans.flatMap((challan) => coveredBy(challan, taxed, desk)),
          // Salaries are not billed.
          ...(isOnSalaryForm ? [] : notCovered(taxed, isDue, code, desk)),
        ]
      : challans.map(challanRow);
  return { rows, total_rows: rows.length, period: { start, end }, quarters };
}

/** Tax is often paid when its quarter is over: that of January to March in the next financial year. */
function yearPaidFor({ memo_type, trans_date }: TaxPaymentRow): string {
  const year = financialYearOf(trans_date);
  // A Q4 challan dated in April falls into the new financial year, whose Q4 starts only in
  // January; as that is later than the payment, the year before is meant. A Q1 challan of the same
  // day stays in the new year, since its quarter has begun.
  const hadBegun = text(quartersOf(year, trans_date)[memo_type]?.start) <= trans_date;
  return hadBegun ? year : yearBefore(year);
}

function challanRow(challan: TaxPaymentRow) {
  // The amount kept as round_off_amount is reported as interest: 50 and 1.5 make a total of 51.5.
  const { id, trans_no, order_type, net_amount, round_off_amount } = challan;
  return {
    id,
    chl_no: trans_no,
    section_code: order_type,
    tax_amount: net_amount,
    interest_amount: round_off_amount,
    total_tax_amount: sumDecimals([net_amount, round_off_amount]),
    bank_vou_no: challan.trans_number,
    brs_code: challan.ref_by,
    chl_date: challan.trans_date,
  };
}

function coveredBy(challan: TaxPaymentRow, taxed: Map<number, TaxedAtRate>, desk: Desk) {
  return settlementsOf(desk, challan.id).flatMap(({ invoice_id, settled_amount }) => {
    const covered = taxed.get(invoice_id);
    // A settlement whose invoice is not among the taxed ones yields no row.
    return covered ? partyRow(covered, settled_amount, desk, challan) : [];
  });
}

/** Invoices whose tax has not been paid in full stand there without a challan. */
function notCovered(
  taxed: Map<number, TaxedAtRate>,
  isDue: (invoice: DocumentRow) => boolean,
  code: string,
  desk: Desk,
) {
  // An invoice paid in part can stand in the report twice: here with the open rest, and under its
  // challan with the settled part.
  return [...taxed.values()]
    .filter(({ invoice }) => isDue(invoice))
    .map((each) => ({
      each,
      open: subtractDecimal(each.tax, settledTax(desk, code, each.invoice.id)),
    }))
    .filter(({ open }) => open > 0)
    .map(({ each, open }) => partyRow(each, open, desk));
}

/** A part of an invoice's tax, with the part of its value that it was worked out on. */
function partyRow(
  { invoice, tax, rate }: TaxedAtRate,
  tax_amount: number,
  desk: Desk,
  challan?: TaxPaymentRow,
) {
  const party = desk.read<PartyRow>('parties').find(({ id }) => id === invoice.party_id);
  // Tax and value are split in the same proportion: for an invoice of 1000 with 20 of tax, a part
  // of 0.5 gives 1000 * 0.5 / 20 = 25. Multiplying first leaves the division, and its rounding, to
  // the end.
  return {
    chl_no: challan?.trans_no,
    section_code: challan?.order_type,
    party_code: party?.party_code,
    party_name: invoice.party_name,
    pan_no: party?.pan_no,
    vou_date: invoice.trans_date,
    vou_amount: invoice.net_amount,
    taxable_amount: divideDecimal(multiplyDecimal(invoice.taxable_amount, tax_amount), tax, 2),
    tax_per: rate,
    tax_amount,
  };
}
