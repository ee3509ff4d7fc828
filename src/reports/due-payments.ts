/*
 * Turns a description of open bills into a report screen with two views, chosen by os_type.
 * Filters pass through load to fetchDuePayments, rows then takes either the bills or the parties
 * out of the answer, and table, linesOf and card pick the renderer that fits by the same test.
 * Column keys in a table must match the keys of the cells or lines built for it. Totals come from
 * the service's answer or from the rows in sight, depending on the search and the view. Running
 * balances are worked out here, per party.
 */
import { firstFilled, recordsIn, textOf } from '@/core/answers';
import { formatDate, today } from '@/core/dates';
import { addDecimal, sumDecimals } from '@/core/decimal';
import type { JsonRecord } from '@/core/json';
import { pickerField } from '@/shared/picker/picker-field';
import type { ReportAnswer } from '@/shared/report/fetchers';
import { formatInr, parseAmount } from '@/shared/report/formats';
import { fetchGroupOptions, fetchPartyOptions } from '@/shared/report/option-lists';
import { reportScreen } from '@/shared/report/ReportScreen';
import type { ShownReport } from '@/shared/report/report-answer';
import type { ReportDescription } from '@/shared/report/report-description';
import type { ReportCard, ReportTable } from '@/shared/report/report-rows';
import {
  billsOf,
  type DueAmount,
  daysOf,
  dueTotal,
  fetchDuePayments,
  isOverdue,
} from './due-bills';

/**
 * The bills that are open on a day, one by one or under their parties. A row is a bill, or a party with
 * all its bills.
 */

export interface DueFilters {
  /**
   * The day the dues are told for; start fills it in and checks refuses it when empty.
   */
  to_date: string;
  report_type: 'Receivable' | 'Payable';
  /**
   * Goes out with the request. The rows that come back are not narrowed by it here.
   */
  due_type: 'all' | 'over_due' | 'under_due';
  /** Transactions or parties. */
  os_type: 'T' | 'P';
  /** Empty for all, like the group. */
  party_id: string;
  /** As a link has named it: it may not be among those on offer. */
  party_name: string;
  group_id: string;
}

type ShownDues = ShownReport<DueFilters, ReportAnswer, JsonRecord>;

/**
 * Where both are filled, trans_number wins over voucher_no. Search reads the number through this
 * function too, so a bill is found by the same number that its row shows.
 */
const numberOf = (bill: JsonRecord) => firstFilled(bill, ['trans_number', 'voucher_no']);
/**
 * A missing name becomes a dash, so no heading or title is left blank.
 */
const nameOf = ({ party_name }: JsonRecord) => textOf(party_name) || '-';

const sumOf = (rows: readonly JsonRecord[], amount: DueAmount) =>
  sumDecimals(rows.map((row) => row[amount]));

/** The service's own over everything that it has sent; of what a search has found, the sum. */
function totalOf({ answer, rows, search }: ShownDues, amount: DueAmount): number {
  // Without a search the service's figure stands, even if the rows would add up to something else.
  // With one, that figure would cover rows that are out of sight, so the rows are added up
  // instead.
  return search ? sumOf(rows, amount) : dueTotal(answer, amount);
}

/** The parties in sight. Where none of them tells its amounts, the service's total does, if it is theirs. */
function partySum(shown: ShownDues, amount: DueAmount): number {
  // A sum of 0 counts as not told and moves on to totalOf. During a search totalOf adds up the
  // same rows again and stays at 0, so the service's total for everybody does not appear under a
  // few found parties.
  return sumOf(shown.rows, amount) || totalOf(shown, amount);
}

/** What a party owes after each of its bills. A balance of the service's own changes no later one. */
export function cumulativeBalances(bills: readonly JsonRecord[]): number[] {
  // The result has one balance per bill, at the same index, so the order of the bills matters. Due
  // amounts of 100, 50 and 25, where the second bill brings a balance of 120, give 100, 120 and
  // 175: the sum goes on from 150, not from 120.
  let running = 0;
  return bills.map(({ due_amount, balance }) => {
    running = addDecimal(running, due_amount);
    // The addition above comes first even for a bill with its own balance; otherwise later bills
    // would lack its due amount.
    return textOf(balance) ? parseAmount(balance) : running;
  });
}

function billTable(shown: ShownDues): ReportTable {
  const { filters, rows } = shown;
  // Serves footers and badges alike, so both show the same figure and both follow the search.
  const total = (amount: DueAmount) => formatInr(totalOf(shown, amount));
  return {
    id: 'acc-due-pmt',
    title: `Due Payments (${filters.report_type})`,
    columns: [
      { key: 'party_name', title: 'Party Name', footer: `Bills (${rows.length})` },
      { key: 'voucher_no', title: 'Voucher No.' },
      { key: 'due_date', title: 'Due Date' },
      { key: 'due_days', title: 'Due Days', numeric: true, isUrgent: isOverdue },
      { key: 'net_amount', title: 'Net Amount', numeric: true, footer: total('net_amount') },
      { key: 'rop_amount', title: 'Recd / Paid', numeric: true, footer: total('rop_amount') },
      { key: 'due_amount', title: 'Due Amount', numeric: true, footer: total('due_amount') },
    ],
    badges: [`Bills: ${rows.length}`, `Net: ${total('net_amount')}`, `Due: ${total('due_amount')}`],
  };
}

/**
 * The keys are those of the columns in billTable. Amounts and dates are made into text here, while
 * due_days stays as daysOf returns it, which is the value that isOverdue takes in billCard.
 */
function billCells(bill: JsonRecord) {
  return {
    party_name: nameOf(bill),
    voucher_no: numberOf(bill) || '-',
    due_date: formatDate(bill.due_date),
    due_days: daysOf(bill),
    net_amount: formatInr(bill.net_amount),
    rop_amount: formatInr(bill.rop_amount),
    due_amount: formatInr(bill.due_amount),
  };
}

function billCard(bill: JsonRecord): ReportCard {
  // Kept once for the badge, so that its text and its colour come from the same number of days.
  const days = daysOf(bill);
  return {
    title: nameOf(bill),
    subtitle: [numberOf(bill) || '-', `Due: ${formatDate(bill.due_date)}`].join(' • '),
    badge: { text: `${days}d`, tone: isOverdue(days) ? 'danger' : 'success' },
    figures: [
      { label: 'Net Amount', value: formatInr(bill.net_amount) },
      { label: 'Recd / Paid', value: formatInr(bill.rop_amount), tone: 'success' },
      { label: 'Due Amount', value: formatInr(bill.due_amount), tone: 'danger' },
    ],
  };
}

/**
 * The columns fit the single bills of a party, and partyLines fills them. The amount called
 * net_amount in the records stands under the key vou_amount here.
 */
function partyTable(shown: ShownDues): ReportTable {
  // Uses partySum and not totalOf: the sum of the parties in sight goes first, and the service's
  // total is the fallback.
  const sum = (amount: DueAmount) => formatInr(partySum(shown, amount));
  const received = 'Received/Paid Amount';
  return {
    id: 'acc-due-pmt-party',
    title: `Due Payments Party-wise (${shown.filters.report_type})`,
    columns: [
      { key: 'sr_no', title: '#' },
      { key: 'voucher_no', title: 'Vou. No.' },
      { key: 'vou_date', title: 'Vou. Date' },
      { key: 'party_name', title: 'Party Name' },
      { key: 'contact_no', title: 'Contact No.' },
      { key: 'due_date', title: 'Due Date' },
      {
        key: 'due_days',
        title: 'Due Days',
        numeric: true,
        isUrgent: isOverdue,
        footer: 'Total',
      },
      { key: 'vou_amount', title: 'Vou. Amount', numeric: true, footer: sum('net_amount') },
      { key: 'rop_amount', title: received, numeric: true, footer: sum('rop_amount') },
      { key: 'due_amount', title: 'Due Amount', numeric: true, footer: sum('due_amount') },
      { key: 'cum_balance', title: 'Balance Amt. (Cumulative)', numeric: true },
    ],
    badges: [
      `Parties: ${shown.rows.length}`,
      `Vou: ${sum('net_amount')}`,
      `Due: ${sum('due_amount')}`,
    ],
  };
}

/** The party, and a line for each of its bills. */
function partyLines(party: JsonRecord): object[] {
  const bills = billsOf(party);
  // Worked out over all bills of this party before the lines are made, then read by index. The sum
  // starts at 0 again for the next party.
  const balances = cumulativeBalances(bills);
  // The party's name goes into the voucher column, and the amounts are the party's own, not a sum
  // of its bills. The other columns get no value on this line.
  const heading = {
    voucher_no: nameOf(party),
    vou_amount: formatInr(party.net_amount),
    rop_amount: formatInr(party.rop_amount),
    due_amount: formatInr(party.due_amount),
  };
  // Numbering starts at 1 within each party. A bill's own name and contact go before those of the
  // party, and the amount received is the first filled of three field names.
  const lines = bills.map((bill, at) => ({
    sr_no: at + 1,
    voucher_no: numberOf(bill) || '-',
    vou_date: formatDate(bill.trans_date),
    party_name: textOf(bill.party_name) || nameOf(party),
    contact_no:
      firstFilled(bill, ['contact_no', 'party_mobile']) ||
      firstFilled(party, ['contact_no', 'mobile']),
    due_date: formatDate(bill.due_date),
    due_days: daysOf(bill),
    vou_amount: formatInr(bill.net_amount),
    rop_amount: formatInr(firstFilled(bill, ['rop_amount', 'received_amount', 'paid_amount'])),
    due_amount: formatInr(bill.due_amount),
    cum_balance: formatInr(balances[at]),
  }));
  // The heading comes first; a party without bills yields that line alone.
  return [heading, ...lines];
}

/**
 * Shows the same bills and running balances as partyLines, but folded into one section of a card.
 * The amounts at the top are again the party's own.
 */
function partyCard(party: JsonRecord): ReportCard {
  const bills = billsOf(party);
  const balances = cumulativeBalances(bills);
  const [net, received] = [formatInr(party.net_amount), formatInr(party.rop_amount)];
  return {
    title: nameOf(party),
    subtitle: `Vou: ${net} • Recd/Paid: ${received}`,
    badge: { text: formatInr(party.due_amount), tone: 'danger' },
    sections: [
      {
        title: `Bills (${bills.length})`,
        items: bills.map((bill, at) => ({
          title: `${at + 1}. ${numberOf(bill) || '-'}`,
          subtitle: `Vou: ${formatDate(bill.trans_date)} • Due: ${formatDate(bill.due_date)} (${daysOf(bill)}d)`,
          amount: formatInr(bill.due_amount),
          tone: 'danger',
          figures: [{ label: 'Cum. Bal', value: formatInr(balances[at]) }],
        })),
      },
    ],
  };
}

/**
 * The one test for the view. Rows, search, table, lines, cards and the empty text rely on it
 * together, since a party record does not fit the renderers for bills.
 */
const isByParty = ({ os_type }: DueFilters) => os_type === 'P';

export const duePayments: ReportDescription<DueFilters, ReportAnswer, JsonRecord> = {
  title: 'Due Payments',
  backPath: '/reports/accounting',
  texts: {
    empty: ({ filters }) =>
      isByParty(filters) ? 'No party-wise due records found.' : 'No due bills found.',
  },
  filters: {
    // Values from the address are taken over only where they are known: a due_type of "late"
    // becomes "all", and a report_type other than "Payable" becomes "Receivable". View and group
    // do not come from the address.
    start: ({ address: { to_date, report_type, due_type, party_id = '', party_name = '' } }) => ({
      // Dues are those of today, also while the books of an earlier year are open.
      to_date: to_date || today(),
      report_type: report_type === 'Payable' ? report_type : 'Receivable',
      due_type: due_type === 'over_due' || due_type === 'under_due' ? due_type : 'all',
      os_type: 'T',
      party_id,
      party_name,
      group_id: '',
    }),
    lists: { parties: fetchPartyOptions, groups: fetchGroupOptions },
    // Both lists fall back to empty ones, so the fields can be drawn without them; the group
    // choice then offers just "All Groups".
    fields: ({ year, lists: { groups = [], parties = [] } }) => [
      {
        kind: 'choice',
        key: 'report_type',
        label: 'Type',
        options: ['Receivable', 'Payable'].map((value) => ({ value, label: value })),
        width: 'quarter',
      },
      {
        kind: 'choice',
        key: 'os_type',
        label: 'View',
        options: [
          { value: 'T', label: 'Transaction-wise' },
          { value: 'P', label: 'Party-wise' },
        ],
        width: 'quarter',
      },
      {
        kind: 'choice',
        key: 'due_type',
        label: 'Due Status',
        options: [
          { value: 'all', label: 'All' },
          { value: 'over_due', label: 'Overdue' },
          { value: 'under_due', label: 'Under Due' },
        ],
        width: 'quarter',
      },
      {
        kind: 'choice',
        key: 'group_id',
        label: 'Account Group',
        options: [{ value: '', label: 'All Groups' }, ...groups],
        width: 'quarter',
      },
      pickerField({
        key: 'party_id',
        label: 'Party',
        listTitle: 'Select Party',
        options: parties,
        all: 'All Parties',
        // Lets the picker name a party that a link has chosen but that is missing from the
        // options.
        chosenName: ({ party_name }) => party_name,
        width: 'quarter',
      }),
      {
        kind: 'date',
        key: 'to_date',
        label: 'As On Date',
        min: year.fyStart,
        max: year.fyEnd,
        width: 'quarter',
      },
    ],
    checks: [{ key: 'to_date', fails: ({ to_date }) => !to_date, message: '' }],
    loadAtOnce: ['os_type'],
  },
  // The name serves the picker alone, so it is taken off and the request carries party_id without
  // it.
  load: ({ party_name: _, ...filters }) => fetchDuePayments(filters),
  nothing: () => ({}),
  // The filters must be those with which the answer was loaded: the view decides which list is
  // looked for in it.
  rows: (answer, filters) => recordsIn(answer, [isByParty(filters) ? 'parties' : 'bills']),
  search: {
    placeholder: 'Search party or voucher no...',
    // A party that is found by one of its bills keeps all of them.
    fields: (row, { filters }) => [
      row.party_name,
      ...(isByParty(filters) ? billsOf(row) : [row]).map(numberOf),
    ],
  },

  table: (shown) => (isByParty(shown.filters) ? partyTable(shown) : billTable(shown)),
  cells: billCells,
  // A party spreads over several lines, a bill does not. The cells above are made for bills, so
  // the party view depends on these lines.
  linesOf: ({ filters }) => (isByParty(filters) ? partyLines : undefined),
  card: (row, { filters }) => (isByParty(filters) ? partyCard(row) : billCard(row)),
  // Uses totalOf in both views. Without a search the bar therefore shows the service's totals,
  // while the footers of the party table prefer the sum of the parties.
  footBar: (shown) => [
    { label: 'Net', value: formatInr(totalOf(shown, 'net_amount')) },
    { label: 'Recd/Paid', value: formatInr(totalOf(shown, 'rop_amount')) },
    { label: 'Due', value: formatInr(totalOf(shown, 'due_amount')), tone: 'danger' },
  ],
};

const DuePaymentsScreen = reportScreen(duePayments);
export default DuePaymentsScreen;
