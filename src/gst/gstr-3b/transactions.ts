/*
 * Lists the vouchers behind one line of GSTR-3B, with search, totals and cards. The address
 * supplies the section, the dates and the report type, and these become the filters for the
 * request. Records of the answer are turned into vouchers, the search narrows them, and the totals
 * are chosen according to whether anything was left out. Table and foot bar take their totals from
 * the same function, so they agree.
 */
import { firstFilled, recordsIn } from '@/core/answers';
import { ApiError } from '@/core/api-types';
import { formatDate } from '@/core/dates';
import { isRecord } from '@/core/json';
import type { ReportAnswer } from '@/shared/report/fetchers';
import { formatInr } from '@/shared/report/formats';
import { reportScreen } from '@/shared/report/ReportScreen';
import type { ShownReport } from '@/shared/report/report-answer';
import type { ReportDescription } from '@/shared/report/report-description';
import type { ReportPeriod, ReportStart } from '@/shared/report/report-filters';
import { type GstAmounts, gstAmountsOf } from '../amounts';
import { fetchGstr3bTransactions } from '../gst-api';
import { getCurrentMonthRange } from '../return-periods';
import {
  amountColumns,
  searchedTexts,
  type TaxedVoucher,
  taxedVoucherOf,
  voucherBadges,
  voucherCard,
  voucherCells,
  voucherTotals,
} from '../taxed-vouchers';

/** The vouchers behind one line of GSTR-3B. The address names it, and for which dates. */

interface LineFilters extends ReportPeriod {
  /**
   * A plain text, since it comes from the address and is not compared with the known sections
   * here.
   */
  section: string;
  /** '1' as per the books, '2' as per the online statement. */
  report_type: string;
}

type ShownLine = ShownReport<LineFilters, ReportAnswer, TaxedVoucher>;

/**
 * An empty value falls back just like a missing one. Each date does so by itself: with only
 * from_date given, the list runs from there to the end of the current month's range. A report type
 * other than '2' is read as '1'.
 */
export function filtersFrom(address: ReportStart['address']): LineFilters {
  const month = getCurrentMonthRange();
  return {
    section: address.section || 'outward_taxable',
    from_date: address.from_date || month.from_date,
    to_date: address.to_date || month.to_date,
    report_type: address.report_type === '2' ? '2' : '1',
  };
}

/**
 * For example, nil_exempt becomes NIL EXEMPT.
 */
const sectionName = (section: string) => section.replaceAll('_', ' ').toUpperCase();

/**
 * Used both for building the rows and for counting them in lineTotals, so the two counts are of
 * the same list.
 */
const recordsOf = (answer: ReportAnswer) => recordsIn(answer, ['records']);

/** The service's own totals hold as long as the search leaves out nothing. */
export function lineTotals({ answer, rows }: Pick<ShownLine, 'answer' | 'rows'>): GstAmounts {
  // Comparing lengths is enough because each record gives one voucher and a search can merely take
  // some away. With 12 of 12 shown, the service's totals are used; with 5 of 12, those five are
  // added up. The sum also steps in when the answer has no totals.
  const isAll = rows.length === recordsOf(answer).length;
  return isAll && isRecord(answer.totals) ? gstAmountsOf(answer.totals) : voucherTotals(rows);
}

const lineVouchers: ReportDescription<LineFilters, ReportAnswer, TaxedVoucher> = {
  title: 'GSTR-3B Transactions',
  // Until there is an answer, the name is made from the section in the address. Afterwards the
  // report name sent by the service goes first, if it is filled.
  heading: (shown, { address }) =>
    firstFilled(shown?.answer ?? {}, ['report_name']) || sectionName(filtersFrom(address).section),
  backPath: '/reports/gst/gstr-3b',
  texts: {
    empty: 'No transactions found.',
    failed: 'Failed to load GSTR-3B transactions.',
  },
  filters: { start: ({ address }) => filtersFrom(address) },
  load: async (filters) => {
    try {
      return await fetchGstr3bTransactions({ ...filters });
    } catch (error) {
      // A refusal gets a wording of its own but remains an ApiError with status 403, so code that
      // looks at the status still recognises it. Other failures are passed on untouched.
      if (!(error instanceof ApiError) || error.status !== 403) throw error;
      const refusal = 'You do not have permission to view GSTR-3B transactions.';
      throw new ApiError(refusal, { status: error.status });
    }
  },
  nothing: () => ({}),
  rows: (answer) => recordsOf(answer).map((row) => taxedVoucherOf(row, ['party_state_code'])),
  search: { placeholder: 'Search voucher, party or GSTIN...', fields: searchedTexts },

  figures: ({ filters: { from_date, to_date } }) => [
    { label: 'Period', value: `${formatDate(from_date)} to ${formatDate(to_date)}` },
  ],
  table: (shown) => {
    const { section } = shown.filters;
    // Counts what the search has left, as the footer and the badges describe the rows on view.
    const count = shown.rows.length;
    const totals = lineTotals(shown);
    return {
      id: `gst-3b-tx-${section}`,
      title: `GSTR-3B: ${sectionName(section)}`,
      badges: voucherBadges(count, totals, 'Net'),
      columns: [
        { key: 'vou_name_s', title: 'Vou. Type', footer: `Total (${count})` },
        { key: 'number', title: 'Vou. No.' },
        { key: 'date', title: 'Vou. Date' },
        { key: 'party', title: 'Party Name' },
        { key: 'place', title: 'POS' },
        { key: 'gstin', title: 'GST No.' },
        ...amountColumns(totals, 'Taxable Amount', 'Vou. Amount'),
      ],
    };
  },
  cells: voucherCells,
  // Wrapped so that voucherCard gets the voucher alone and none of the further arguments the
  // screen may pass.
  card: (voucher) => voucherCard(voucher),
  footBar: (shown) => {
    // The net amount is added last and under the label 'Vou. Amt', so it closes the bar after the
    // taxable value and the taxes.
    const { taxable, igst, cgst, sgst, cess, net } = lineTotals(shown);
    const amounts = { Taxable: taxable, IGST: igst, CGST: cgst, SGST: sgst, Cess: cess };
    return Object.entries({ ...amounts, 'Vou. Amt': net }).map(([label, amount]) => ({
      label,
      value: formatInr(amount),
    }));
  },
};

const Gstr3bTransactionsScreen = reportScreen(lineVouchers);
export default Gstr3bTransactionsScreen;
