/*
 * Describes the statement of one ledger to the shared report screen, which draws it as a table or
 * as cards. The address and period a link brings are kept in the filters as `opened`, and loading
 * takes the ledger's id from there. The answer's lines are the rows of the transactions view; the
 * other two views sum the same lines up by day or month. Switching between transactions and days
 * redraws the answer at hand, while the monthly view asks for the whole year. Both kinds of row
 * pass through the same callbacks, which tell them apart with `isPeriod`, and only vouchers lead
 * on to further actions.
 */
import { documentTextOutline, downloadOutline, printOutline } from 'ionicons/icons';
import { Navigate, useParams, useSearchParams } from 'react-router';
import { formatDate } from '@/core/dates';
import { openActionSheet } from '@/shared/action-sheet';
import { onScreen, runVoucherPdfAction } from '@/shared/pdf/pdf-action';
import { noticeDuration } from '@/shared/report/export-csv';
import {
  drCrSuffix,
  formatAmountWithSide,
  formatIndianNumber,
  parseAmount,
  sideOfAmount,
} from '@/shared/report/formats';
import { ReportScreen } from '@/shared/report/ReportScreen';
import type { ReportDescription } from '@/shared/report/report-description';
import { periodInOrder, type ReportPeriod, type ReportStart } from '@/shared/report/report-filters';
import type { Figure, ReportCard, RowSurroundings } from '@/shared/report/report-rows';
import type { ReportColumn } from '@/shared/report/table/grid-rows';
import { balanceFigure, movementFigures } from './ledger-figures';
import {
  accountLedgersPath,
  buildStatementPeriods,
  fetchLedgerStatement,
  type LedgerStatement,
  type LedgerStatementRow,
  ledgerStatementOf,
  type StatementPeriod,
  voucherDetailRoute,
} from './ledger-reports';
import { tableFile } from './table-file';

/** The vouchers behind the balance of one ledger, one by one or summed up by day or month. */

interface StatementFilters extends ReportPeriod {
  /**
   * Every key of `periodsOf` is a view, so a key added there also needs its columns in `columns`
   * and its choice in `views`.
   */
  view: 'transactions' | keyof typeof periodsOf;
  /** The months are those of the whole year, whatever dates were typed. */
  isWholeYear: boolean;
  /** What a link has handed over, and for which period. */
  opened: ReportStart;
}

type StatementRow = LedgerStatementRow | StatementPeriod;

/** By view: what the vouchers are summed up by. */
const periodsOf = { date_wise: 'date', monthly: 'month' } as const;

/**
 * `txCount` is the mark of a period. Voucher lines are built field by field in `statementLine`, so
 * an extra field from the service cannot make one look like a period.
 */
const isPeriod = (row: StatementRow): row is StatementPeriod => 'txCount' in row;

/**
 * The labels also end the title of the table in the two summed views, as in 'Asha Monthly'.
 */
const views: { value: StatementFilters['view']; label: string }[] = [
  { value: 'transactions', label: 'Transactions' },
  { value: 'date_wise', label: 'Date Wise' },
  { value: 'monthly', label: 'Monthly' },
];

/**
 * Loading, the empty statement and the bank figure all take their period from here, so they agree.
 * The typed dates stay in the filters untouched while the whole year is asked for.
 */
function askedPeriod({ isWholeYear, opened, from_date, to_date }: StatementFilters): ReportPeriod {
  const { fyStart, fyEnd } = opened.year;
  return isWholeYear ? { from_date: fyStart, to_date: fyEnd } : { from_date, to_date };
}

type Address = ReportStart['address'];

/** One route has the ledger in its path, the other in its query. */
const ledgerIdOf = ({ partyId, party_id }: Address) => partyId || party_id || '';

/**
 * The heading needs a name before there is an answer, so the name from the link fills in, and
 * after it the id, as in 'Ledger #39'.
 */
function ledgerNameOf(address: Address, statement?: LedgerStatement): string {
  return statement?.party.party_name || address.ledger_name || `Ledger #${ledgerIdOf(address)}`;
}

const voucherColumns: readonly ReportColumn[] = [
  { key: 'date', title: 'Date' },
  { key: 'particulars', title: 'Particulars' },
  { key: 'type', title: 'Vou. Type' },
  { key: 'number', title: 'Voucher No.', clickable: true },
  { key: 'credit', title: 'Credit', numeric: true },
  { key: 'debit', title: 'Debit', numeric: true },
  { key: 'balance', title: 'Balance', numeric: true },
  { key: 'remark', title: 'Remark' },
];

const periodColumns = (first: string): readonly ReportColumn[] => [
  { key: 'label', title: first },
  { key: 'entries', title: 'Entries', numeric: true },
  { key: 'opening', title: 'Opening', numeric: true },
  { key: 'credit', title: 'Credit', numeric: true },
  { key: 'debit', title: 'Debit', numeric: true },
  { key: 'closing', title: 'Closing', numeric: true },
];

/**
 * The keys of these columns are the property names that `voucherCells` and `periodCells` return;
 * rename them together or a column loses its values.
 */
const columns = {
  transactions: voucherColumns,
  date_wise: periodColumns('Date'),
  monthly: periodColumns('Month'),
};

function particularsOf({ account_name, vou_acc_name, vou_name_s }: LedgerStatementRow): string {
  return account_name || vou_acc_name || vou_name_s || 'Transaction';
}

/**
 * The running balance and its side are shown as the service sent them; nothing is added up here,
 * unlike in the periods.
 */
function voucherCells(line: LedgerStatementRow) {
  return {
    date: formatDate(line.trans_date),
    particulars: particularsOf(line),
    type: line.vou_name_s || '-',
    number: line.trans_number || '-',
    credit: formatIndianNumber(line.cr_amount),
    debit: formatIndianNumber(line.dr_amount),
    balance: formatAmountWithSide(line.running_balance, line.balance_type, false),
    remark: line.remark || '-',
  };
}

/**
 * A period has no field for the side of a balance, so the sign supplies it: 499.7 stands on the
 * credit side, -1000 on the debit side.
 */
function periodCells({ label, txCount, opSigned, crAmount, drAmount, clSigned }: StatementPeriod) {
  return {
    label,
    entries: txCount,
    opening: formatAmountWithSide(opSigned, sideOfAmount(opSigned)),
    credit: formatIndianNumber(crAmount),
    debit: formatIndianNumber(drAmount),
    closing: formatAmountWithSide(clSigned, sideOfAmount(clSigned)),
  };
}

/**
 * Empty parts leave nothing behind: without a number the subtitle is the date alone, with no dot,
 * and without a remark there is no note.
 */
function voucherCard(line: LedgerStatementRow): ReportCard {
  const { vou_name_s, trans_number, trans_date, remark } = line;
  return {
    title: particularsOf(line),
    subtitle: [trans_number, formatDate(trans_date)].filter(Boolean).join(' • '),
    badge: vou_name_s ? { text: vou_name_s } : undefined,
    figures: [
      ...movementFigures(line.cr_amount, line.dr_amount),
      balanceFigure('Balance', line.running_balance, line.balance_type, false),
    ],
    sections: remark ? [{ title: 'Note', items: [{ title: remark }] }] : undefined,
  };
}

/**
 * The figures read as a sum from opening to closing, as in -1000 + 1500 - 0.3 = 499.7, provided
 * the `amount` of each line agrees with its credit or debit.
 */
function periodCard({ label, txCount, opSigned, crAmount, drAmount, clSigned }: StatementPeriod) {
  return {
    title: label,
    badge: { text: `${txCount} ${txCount === 1 ? 'entry' : 'entries'}` },
    figures: [
      balanceFigure('Opening', opSigned, sideOfAmount(opSigned)),
      ...movementFigures(crAmount, drAmount),
      balanceFigure('Closing', clSigned, sideOfAmount(clSigned)),
    ],
  };
}

/** What can be done with the voucher behind a line. Not every kind has a page, nor may all open it. */
function offerVoucher(
  { id, vou_name_s, trans_number }: LedgerStatementRow,
  { navigate, canOpen }: RowSurroundings,
) {
  const voucherCode = vou_name_s || 'Voucher';
  const voucher = { voucherCode, id, title: trans_number || `${voucherCode} #${id}` };
  const path = voucherDetailRoute(vou_name_s, id);
  // The entry for the page appears only if the kind has one and `canOpen` agrees. The two PDF
  // entries need no page and are offered for every voucher.
  void openActionSheet(`${voucherCode} ${trans_number || `#${id}`}`, [
    ...(path && canOpen(path)
      ? [
          {
            text: 'View Voucher Detail',
            icon: documentTextOutline,
            handler: () => void navigate(path),
          },
        ]
      : []),
    {
      text: 'Download Voucher PDF',
      icon: downloadOutline,
      handler: () =>
        void runVoucherPdfAction('download', voucher, onScreen(noticeDuration), {
          done: 'Voucher PDF downloaded.',
          failed: 'Unable to download voucher PDF.',
        }),
    },
    {
      text: 'Print Voucher PDF',
      icon: printOutline,
      handler: () =>
        void runVoucherPdfAction('print', voucher, onScreen(noticeDuration), {
          failed: 'Unable to print voucher PDF.',
        }),
    },
  ]);
}

/** What the bank said at the end of one period says nothing about the end of another. */
function bankFigures(filters: StatementFilters): Figure[] {
  const { address, period } = filters.opened;
  // A link writes a bank balance of zero as '0', which is truthy text, so it is still shown; only
  // a missing or empty one is dropped.
  const { bank_cl_balance = '', bank_cl_type = '' } = address;
  // Only the end dates are compared, as a closing balance does not depend on where the period
  // starts. Opened up to 2026-03-31, the figure survives a later `from_date` but not a `to_date`
  // of 2025-12-31. The whole year keeps it only if the link's period ended with that year.
  if (!bank_cl_balance || askedPeriod(filters).to_date !== period.to_date) return [];
  const balance = parseAmount(bank_cl_balance);
  const figure = balanceFigure('As Per Bank Balance', balance, bank_cl_type, false);
  // Where `bank_cl_type` tells no side, the plain amount replaces the value, and the label and
  // tone stay.
  return [drCrSuffix(bank_cl_type) ? figure : { ...figure, value: formatIndianNumber(balance) }];
}

const ledgerStatement: ReportDescription<StatementFilters, LedgerStatement, StatementRow> = {
  title: 'Ledger Statement',
  // `shown` is absent until something has been loaded. The village comes from the address alone,
  // since the party in the answer carries none.
  heading: (shown, { address }) => {
    const name = ledgerNameOf(address, shown?.answer);
    return address.village_name ? `${name} (${address.village_name})` : name;
  },
  backPath: accountLedgersPath,
  texts: {
    empty: 'No transactions found for the selected period',
    failed: 'Failed to load ledger statement.',
  },
  filters: {
    // `opened` is kept whole because `load`, `nothing` and `bankFigures` are given only the
    // filters, yet need the address, the year or the first period.
    start: (opened) => ({
      ...opened.period,
      view: 'transactions',
      isWholeYear: false,
      opened,
    }),
    fields: () => [{ kind: 'segment', key: 'view', label: 'View', options: views, width: 'half' }],
    hasPeriod: ({ isWholeYear }) => !isWholeYear,
    periodCheck: { ...periodInOrder, message: 'Invalid Date.' },
    // `view` itself is not among the filters that load at once. Going from transactions to days
    // leaves `isWholeYear` false, so the same answer will do; entering or leaving the monthly view
    // flips it and calls for another period.
    follow: ({ view }) => ({ isWholeYear: view === 'monthly' }),
    loadAtOnce: ['from_date', 'to_date', 'isWholeYear'],
    drawAtOnce: ['view'],
  },
  // The ledger comes from the address and not from a field of the filters, so changing the view or
  // dates cannot switch to another ledger.
  load(filters) {
    const party_id = ledgerIdOf(filters.opened.address);
    return fetchLedgerStatement({ party_id, ...askedPeriod(filters) });
  },
  // An empty answer still yields a full statement with zero amounts, empty texts, no lines and the
  // period asked for, so the callbacks below need no checks for a missing one.
  nothing: (filters) => ledgerStatementOf({}, askedPeriod(filters)),
  failures: {
    404: { leadsTo: accountLedgersPath },
    all: { heading: 'Unable to load statement' },
  },
  // Vouchers keep the order of the answer. Periods are sorted oldest first, because each opens
  // with the closing balance of the one before.
  rows: (answer, { view }) =>
    view === 'transactions' ? answer.transactions : buildStatementPeriods(answer, periodsOf[view]),

  table: ({ answer, filters: { view, opened } }) => {
    const id = ledgerIdOf(opened.address);
    const name = ledgerNameOf(opened.address, answer);
    const { opening_balance, opening_type, closing_balance, closing_type } = answer;
    const isVouchers = view === 'transactions';
    const label = views.find(({ value }) => value === view)?.label;
    // The id holds both view and ledger, as in 'acc-ledger-tx-39' or 'acc-ledger-monthly-39', so
    // tables with different columns never share one.
    return {
      id: isVouchers ? `acc-ledger-tx-${id}` : `acc-ledger-${view}-${id}`,
      title: `${name} ${isVouchers ? 'Statement' : label}`,
      columns: columns[view],
      badges: [
        `Opening: ${formatAmountWithSide(opening_balance, opening_type, false)}`,
        `Closing: ${formatAmountWithSide(closing_balance, closing_type, false)}`,
      ],
    };
  },
  cells: (row) => (isPeriod(row) ? periodCells(row) : voucherCells(row)),
  card: (row) => (isPeriod(row) ? periodCard(row) : voucherCard(row)),
  // A function is handed back instead of being run, so the sheet opens when the row is chosen and
  // not while it is drawn.
  leadsTo: (row, _, around) => (isPeriod(row) ? undefined : () => offerVoucher(row, around)),

  // The dates are those of the answer, which fall back on the ones asked for only where the
  // service names none. Empty details of the party are left out.
  figures: ({ answer: { party, from_date, to_date, opening_balance, opening_type } }) => [
    { label: 'Period', value: `${formatDate(from_date)} to ${formatDate(to_date)}` },
    ...[
      { label: 'Code', value: party.party_code },
      { label: 'GSTIN', value: party.gstin },
      { label: 'Ph', value: party.contact },
    ].filter(({ value }) => value),
    balanceFigure('Opening Balance', opening_balance, opening_type, false),
  ],
  // The totals come from the answer and not from the rows, so they cover the whole statement
  // whichever rows or view are shown.
  footBar: ({ answer, filters }) => [
    { label: 'Total Credit', value: formatIndianNumber(answer.total_credit) },
    { label: 'Total Debit', value: formatIndianNumber(answer.total_debit) },
    balanceFigure('Closing', answer.closing_balance, answer.closing_type, false),
    ...bankFigures(filters),
  ],
  export: {
    text: 'Excel',
    inCardsOnly: true,
    failed: 'Failed to export Excel.',
    // This refers to the constant it is part of, which works because it runs only on export, long
    // after the assignment.
    file: (shown) => tableFile(ledgerStatement, shown),
  },
};

export default function LedgerStatementScreen() {
  const { partyId } = useParams();
  const [query] = useSearchParams();
  // Without an id there is no ledger to ask for. `replace` keeps the bare address out of the
  // history, where going back would only redirect again.
  if (!partyId && !query.get('party_id')) return <Navigate to={accountLedgersPath} replace />;
  return <ReportScreen report={ledgerStatement} />;
}
