/*
 * Describes a report of open bills over fixed data and hands it to `ReportScreen`. The filter
 * `answer` picks from `answers` how `load` turns out: full, empty or one of three failures. `load`
 * gives whole debtors, and `rows` passes them on as they are or splits them into one row per bill,
 * depending on `view`. Table, cards, figures and export work on those rows, while the foot bar
 * adds up the answer itself. Since a split row is still a debtor, just with a single bill, the
 * same helpers serve all views.
 */
import {
  bookOutline,
  documentTextOutline,
  mailOutline,
  sparklesOutline,
  trashOutline,
} from 'ionicons/icons';
import { BrowserRouter } from 'react-router';
import { ApiError } from '@/core/api-types';
import { formatDate } from '@/core/dates';
import { sumDecimals } from '@/core/decimal';
import { notify } from '../feedback';
import { pickerField } from '../picker/picker-field';
import { Sheet } from '../Sheet';
import { formatInr } from './formats';
import { ReportScreen } from './ReportScreen';
import type { ReportSheetProps } from './report-controls';
import type { ReportDescription } from './report-description';
import { periodInOrder, type ReportPeriod } from './report-filters';

interface Bill {
  number: string;
  /** Past the day on which it was due. */
  days: number;
  amount: number;
}

/**
 * Both a piece of the answer and a row. As a row it holds all bills of the party in the view
 * 'party', otherwise exactly one.
 */
interface Debtor {
  party_id: string;
  party: string;
  bills: readonly Bill[];
}

interface BillFilters extends ReportPeriod {
  /**
   * A key of `answers`, so that the failures can be chosen on screen.
   */
  answer: string;
  view: string;
  month: string;
  /**
   * Empty stands for all parties.
   */
  party_id: string;
  age: string;
}

const bill = (number: number, days: number, amount: number) => ({
  number: `INV/${number}`,
  days,
  amount,
});

/**
 * Five bills of three parties, with one party that has a single bill and two bills that are not
 * past due, so badges and sections have different cases to show.
 */
const debtors: readonly Debtor[] = [
  { party_id: '7', party: 'Shree Traders', bills: [bill(9, 12, 1250), bill(12, 0, 480.5)] },
  { party_id: '8', party: 'Himalaya Hotel Supplies', bills: [bill(10, 45, 118_000)] },
  { party_id: '9', party: 'Anand Electricals', bills: [bill(11, 0, 900), bill(13, 3, 2400)] },
];

const parties = debtors.map(({ party_id, party }) => ({
  value: party_id,
  label: party,
}));

/**
 * Gives text, so add up first and format last: 1250 and 480.5 are summed to 1730.5 before
 * `formatInr` sees them.
 */
const totalOf = (bills: readonly Bill[]) =>
  formatInr(sumDecimals(bills.map((each) => each.amount)));
/**
 * Gives the same five bills whether the rows are whole debtors or split, so counts and totals
 * agree between the views.
 */
const billsOf = (rows: readonly Debtor[]) => rows.flatMap(({ bills }) => bills);
const lineOf = ({ amount, days, number }: Bill) => ({ number, days, amount: formatInr(amount) });

/** How the service answers, for looking at each case. */
const answers: Record<string, () => readonly Debtor[]> = {
  // Functions, so that a failing case throws when `load` calls it and not while this module is
  // being read. As `load` is async, the throw becomes a rejected promise.
  bills: () => debtors,
  none: () => [],
  refused: () => {
    throw new ApiError('Forbidden', { status: 403 });
  },
  gone: () => {
    throw new ApiError('These bills are gone.', { status: 404 });
  },
  // `failures` has no entry for 500 and none for `all`, so a `ReportRun` keeps the rows it has and
  // offers a retry.
  failed: () => {
    throw new ApiError('The books are being closed.', { status: 500 });
  },
};

const openBills: ReportDescription<BillFilters, readonly Debtor[], Debtor> = {
  title: 'Open Bills',
  backPath: '/specimens',
  texts: {
    empty: ({ search }) => (search ? `No party is called "${search}".` : 'No open bills found.'),
    emptyIcon: documentTextOutline,
    load: 'Find Bills',
  },
  filters: {
    // A link that hands over `answer` opens the report with that case.
    start: ({ period, address }) => ({
      ...period,
      answer: address.answer ?? 'bills',
      view: 'bill',
      month: '',
      party_id: '',
      age: '',
    }),
    // Fills the age that `start` leaves empty. The first load of a `ReportRun` waits for it, and
    // an age typed meanwhile wins.
    startWith: async () => ({ age: '30' }),
    lists: { parties: async () => parties },
    // There is no answer before the first load, so the hint then counts 0 bills.
    fields: ({ lists, answer = [] }) => [
      {
        kind: 'segment',
        key: 'view',
        label: 'View',
        width: 'half',
        options: [
          { value: 'bill', label: 'Bills' },
          { value: 'party', label: 'Parties' },
          { value: 'raw', label: 'As they came' },
        ],
      },
      {
        kind: 'choice',
        key: 'answer',
        label: 'Answer',
        width: 'quarter',
        options: Object.keys(answers).map((value) => ({ value, label: value })),
      },
      {
        kind: 'choice',
        key: 'month',
        label: 'Month',
        width: 'quarter',
        options: [
          { value: '', label: 'Any dates' },
          { value: '2026-04', label: 'April 2026' },
          { value: '2026-06', label: 'June 2026' },
        ],
      },
      pickerField({
        key: 'party_id',
        label: 'Party',
        width: 'quarter',
        all: 'All Parties',
        listTitle: 'Select Party',
        options: lists.parties ?? [],
      }),
      {
        kind: 'number',
        key: 'age',
        label: 'Days',
        width: 'quarter',
        hint: `${billsOf(answer).length} bills on screen`,
      },
    ],
    // Depends on the filters: choosing the answer 'none' takes the period away, another choice
    // brings it back.
    hasPeriod: ({ answer }) => answer !== 'none',
    periodCheck: { ...periodInOrder, message: 'Invalid Date.' },
    // Ending on the 30th fits the two months on offer, April and June; a month of another length
    // needs its own end. Choosing '' leaves the dates alone.
    follow: (_, { month }) => (month ? { from_date: `${month}-01`, to_date: `${month}-30` } : {}),
    onLoad: ({ age }) => ({ age: age || '30' }),
    loadAtOnce: ['answer', 'month'],
    drawAtOnce: ['view'],
  },
  // A name that `answers` lacks, as a link may bring, gives an empty list instead of an error. The
  // party is sifted out afterwards, and an empty `party_id` lets all through.
  load: async ({ answer, party_id }) =>
    (answers[answer]?.() ?? []).filter((debtor) => !party_id || debtor.party_id === party_id),
  failures: {
    403: { text: 'You do not have permission to view Open Bills.' },
    404: { leadsTo: '/specimens' },
  },
  // The view 'party' has three rows, the others five: Shree Traders comes twice, once with INV/9
  // and once with INV/12. A debtor without bills would have no row in the split views. As `view`
  // only draws anew, this must work from the answer at hand.
  rows: (answer, { view }) =>
    view === 'party'
      ? answer
      : answer.flatMap((debtor) => debtor.bills.map((each) => ({ ...debtor, bills: [each] }))),
  search: {
    placeholder: ({ view }) => (view === 'party' ? 'Search party...' : 'Search party or bill...'),
    // In the view 'party' a bill number finds the whole party, with its other bills.
    fields: ({ party, bills }) => [party, ...bills.map(({ number }) => number)],
  },

  // The view is part of the id because the views differ in their lines and columns: a change of it
  // makes the table start afresh. 'raw' names no columns, so they are found from the lines, and
  // `namesMap` turns the party id '7' into Shree Traders.
  table: ({ filters: { from_date, view }, rows }) => ({
    id: `open-bills-${view}`,
    title: `Open Bills ${formatDate(from_date)}`,
    banner: `OPEN BILLS FROM ${formatDate(from_date)}`,
    ...(view === 'raw'
      ? { namesMap: Object.fromEntries(parties.map(({ value, label }) => [value, label])) }
      : {
          columns: [
            {
              key: 'party',
              title: 'Party',
              clickable: true,
              footer: `Bills (${billsOf(rows).length})`,
            },
            { key: 'number', title: 'Bill No.' },
            { key: 'days', title: 'Days', numeric: true },
            { key: 'amount', title: 'Amount', numeric: true, footer: totalOf(billsOf(rows)) },
          ],
        }),
  }),
  // The keys of the lines must match those of the columns in `table`.
  linesOf:
    ({ filters: { view } }) =>
    ({ party, party_id, bills }) => {
      // Raw lines keep the plain numbers and the party's id, without `formatInr`.
      if (view === 'raw') return bills.map((each) => ({ party_id, ...each }));
      const lines = bills.map(lineOf);
      if (view === 'bill') return lines.map((line) => ({ party, ...line }));
      // A party takes one line for its total and one for each bill. Shree Traders has three: the
      // name with the sum of 1730.5, then INV/9 and INV/12 without the name.
      return [{ party, amount: totalOf(bills) }, ...lines];
    },
  card: ({ party, bills }, { filters }) => {
    // The most overdue bill decides the badge: 12 and 0 days give '12d' in danger, a bill with 0
    // days alone gives '0d' in success. It needs at least one bill, for `Math.max` of nothing is
    // -Infinity.
    const days = Math.max(...bills.map((each) => each.days));
    return {
      title: party,
      subtitle: bills.map(({ number }) => number).join(' • '),
      badge: { text: `${days}d`, tone: days > 0 ? 'danger' : 'success' },
      figures: [{ label: 'Due', value: totalOf(bills), tone: 'danger' }],
      sections:
        filters.view === 'party'
          ? [
              {
                title: `Bills (${bills.length})`,
                items: bills.map(({ number, amount }) => ({
                  title: number,
                  amount: formatInr(amount),
                })),
              },
            ]
          : [],
    };
  },
  // Shows both kinds of result: a link to follow, or a function to run. The first bill decides;
  // INV/10 is the only one of its party, so its row leads to the same path in all views.
  leadsTo: ({ party, bills: [first] }, { filters }, { canOpen }) => {
    if (first?.number === 'INV/10') return { path: `/specimens?bill=10&to=${filters.to_date}` };
    return () => notify(`${party}${canOpen('/accounts/customer') ? ' can be opened' : ''}`);
  },
  figures: ({ rows }) => [
    { label: 'Total', value: totalOf(billsOf(rows)), tone: 'danger' },
    { label: 'Parties', value: String(rows.length) },
  ],
  // Takes the whole answer, where `figures` takes the rows it is handed.
  footBar: ({ answer }) => [{ label: 'All bills', value: totalOf(billsOf(answer)) }],

  buttons: [
    {
      text: 'April',
      icon: bookOutline,
      // Works like choosing the month in its field: `follow` sets both dates, and `month` loads at
      // once.
      run: ({ change }) => change({ month: '2026-04' }),
    },
    {
      text: 'Write Off',
      icon: trashOutline,
      // Takes the first debtor with all his bills out of the answer on screen. Nothing is asked
      // and `debtors` stays as it is, so the next load brings him back.
      run: ({ amend }) => amend((all) => all.slice(1)),
    },
    {
      text: 'Remind',
      icon: mailOutline,
      // Off before the first answer as well as for an answer without rows.
      isOff: ({ shown }) => !shown?.rows.length,
      sheet: Reminder,
    },
    {
      text: 'Ask Corvel',
      icon: sparklesOutline,
      corvelTask: 'BS_DIAGNOSTIC',
      // `check` asks for no data; it tells whether the filters may be asked with, and marks them
      // if not.
      run: ({ check }) =>
        notify(check() ? 'Corvel would look at these dates.' : 'Not these dates.'),
    },
  ],
  refreshIsOff: ({ filters }) => filters.answer === 'none',
  export: {
    text: 'Export CSV',
    file: ({ rows }) => ({
      title: 'Parties with open bills',
      headers: ['Party'],
      rows: rows.map(({ party }) => [party]),
    }),
  },
};

/**
 * `openBills` refers to this while the module is still being read. That works because a function
 * declaration is hoisted; a `const` in this place would not be set yet.
 */
function Reminder({
  isOpen,
  onClose,
  shown,
  filters,
}: ReportSheetProps<BillFilters, readonly Debtor[], Debtor>) {
  return (
    <Sheet isOpen={isOpen} onClose={onClose} label="Remind">
      <main style={{ display: 'grid', gap: 16, padding: 16 }}>
        <p>
          {shown?.rows.map(({ party }) => party).join(', ')}: please pay until{' '}
          {formatDate(filters.to_date)}.
        </p>
        <button type="button" className="nv-button" onClick={onClose}>
          Close
        </button>
      </main>
    </Sheet>
  );
}

/** A report of rows, with nearly everything that a description can say. */
export default function ReportScreenSpecimen() {
  return (
    <BrowserRouter>
      <ReportScreen report={openBills} />
    </BrowserRouter>
  );
}
