/*
 * Shows the vouchers of a single day with the balance after each. The chosen day is the only thing
 * sent to the service; its answer is turned into lines by `dayBookLine`, and table, cards and
 * figures are all built from those lines and from the totals in the answer. `totalsOf` decides for
 * both table and figures whether the totals are those of the whole day or of the lines found by a
 * search, so the two cannot disagree.
 */
import { calendarOutline } from 'ionicons/icons';
import { firstFilled, recordsIn, textOf } from '@/core/answers';
import { formatDate } from '@/core/dates';
import { sumDecimals } from '@/core/decimal';
import type { JsonRecord } from '@/core/json';
import { type ReportAnswer, reportReader } from '@/shared/report/fetchers';
import { formatInr, parseAmount } from '@/shared/report/formats';
import { todayYmd } from '@/shared/report/periods';
import { reportScreen } from '@/shared/report/ReportScreen';
import type { ShownReport } from '@/shared/report/report-answer';
import type { ReportDescription } from '@/shared/report/report-description';
import { DayField } from './DayField';

/** The vouchers of one day, and the balance after each of them. */

interface DayBookFilters {
  /**
   * Starts as today. While it is empty, the check below fails and has no message to show.
   */
  to_date: string;
}

/**
 * A voucher line with its side and amount already settled, so that cells and cards need not know
 * the several fields in which the service may send them.
 */
interface DayBookLine {
  number: string;
  type: string;
  party: string;
  /** Searched, though not shown. */
  remark: string;
  isCredit: boolean;
  amount: number;
  balance: number;
}

/**
 * Takes the first amount that is not 0, in the order `amount`, `debit`, `credit`, then the field
 * of the line's own side. With `debit` 0 and `credit` 500 that is 500; where nothing is found it
 * is 0.
 */
export function dayBookLine(line: JsonRecord): DayBookLine {
  // `Number` lets both 1 and '1' mean a credit. Other values, a missing one too, make the line a
  // debit.
  const isCredit = Number(line.p_or_m) === 1;
  return {
    number: textOf(line.trans_number),
    type: textOf(line.vou_name_s),
    party: firstFilled(line, ['party_name', 'ledger_name', 'particular']),
    remark: textOf(line.remark),
    isCredit,
    // The side on which a line does not stand may be sent as 0.
    amount:
      [line.amount, line.debit, line.credit, isCredit ? line.cr_amount : line.dr_amount]
        .map(parseAmount)
        .find((amount) => amount !== 0) ?? 0,
    balance: parseAmount(line.running_balance),
  };
}

export const fetchDayBook = reportReader('reports/day-book');

/** Those of the day; of what a search has found, the sum of each side. */
function totalsOf({
  answer,
  rows,
  search,
}: ShownReport<DayBookFilters, ReportAnswer, DayBookLine>) {
  // Lines of the other side count as 0. Debits of 10 and 5 beside a credit of 20.5 give 15 for
  // `false` and 20.5 for `true`.
  const sideOf = (isCredit: boolean) =>
    sumDecimals(rows.map((line) => (line.isCredit === isCredit ? line.amount : 0)));
  // The totals in the answer cover the whole day, so they would not fit the fewer lines that a
  // search leaves.
  return {
    debit: formatInr(search ? sideOf(false) : answer.total_debit),
    credit: formatInr(search ? sideOf(true) : answer.total_credit),
  };
}

export const dayBook: ReportDescription<DayBookFilters, ReportAnswer, DayBookLine> = {
  title: 'Day Book',
  backPath: '/reports/accounting',
  texts: {
    empty: ({ filters }) => `No vouchers on ${formatDate(filters.to_date)}.`,
    emptyIcon: calendarOutline,
  },
  filters: {
    // The day may lie outside the open year.
    start: () => ({ to_date: todayYmd() }),
    fields: () => [
      {
        kind: 'custom',
        key: 'to_date',
        label: 'Day',
        width: 'half',
        render: ({ id, values, change }) => (
          <DayField id={id} day={values.to_date} change={(day) => change('to_date', day)} />
        ),
      },
    ],
    checks: [{ key: 'to_date', fails: ({ to_date }) => !to_date, message: '' }],
    loadAtOnce: ['to_date'],
  },
  load: ({ to_date }) => fetchDayBook({ to_date }),
  rows: (answer) => recordsIn(answer, ['lines', 'rows']).map(dayBookLine),
  search: {
    placeholder: 'Search voucher, party or remark...',
    fields: ({ party, number, type, remark }) => [party, number, type, remark],
  },

  table: (shown) => {
    const { answer, filters, rows, search } = shown;
    const { debit, credit } = totalsOf(shown);
    // Stays in the badge during a search, but leaves the foot of the table, where it would stand
    // below lines that do not lead up to it.
    const closing = formatInr(answer.closing_balance);
    return {
      id: 'acc-day-book',
      title: `Day Book (${formatDate(filters.to_date)})`,
      columns: [
        { key: 'number', title: 'Voucher No.', footer: `Lines (${rows.length})` },
        { key: 'type', title: 'Type' },
        { key: 'party', title: 'Party / Account' },
        { key: 'debit', title: 'Debit (OUT)', numeric: true, footer: debit },
        { key: 'credit', title: 'Credit (IN)', numeric: true, footer: credit },
        {
          key: 'balance',
          title: 'Running Balance',
          numeric: true,
          footer: search ? undefined : closing,
        },
      ],
      badges: [`Opening: ${formatInr(answer.opening_balance)}`, `Closing: ${closing}`],
    };
  },
  // The amount goes into the column of its side and the other gets a dash, so a line of 0 still
  // shows where it belongs.
  cells: ({ number, type, party, isCredit, amount, balance }) => ({
    number: number || '-',
    type: type || '-',
    party: party || '-',
    debit: isCredit ? '-' : formatInr(amount),
    credit: isCredit ? formatInr(amount) : '-',
    balance: formatInr(balance),
  }),
  // A card has one amount instead of two columns, so badge and tone have to tell the side.
  card: ({ number, type, party, isCredit, amount, balance }) => {
    const tone = isCredit ? 'success' : 'danger';
    return {
      title: party || '-',
      subtitle: `${type || '-'} • ${number || '-'}`,
      badge: { text: isCredit ? 'CR' : 'DR', tone },
      figures: [
        { label: 'Amount', value: formatInr(amount), tone },
        { label: 'Running Balance', value: formatInr(balance) },
      ],
    };
  },
  // During a search the two totals follow the lines found, while opening and closing balance
  // remain those of the day. Opening plus movement therefore need not give the closing balance
  // then.
  figures: (shown) => {
    const { opening_balance, closing_balance } = shown.answer;
    const { debit, credit } = totalsOf(shown);
    return [
      { label: 'Opening Balance', value: formatInr(opening_balance) },
      { label: 'Total Debit', value: debit },
      { label: 'Total Credit', value: credit },
      { label: 'Closing Balance', value: formatInr(closing_balance) },
    ];
  },
};

const DayBookScreen = reportScreen(dayBook);
export default DayBookScreen;
