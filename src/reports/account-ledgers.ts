/*
 * Describes the ledger summary report and makes its screen. Filters start from the address, so
 * another report can link here with a group's id or just its name; a name is looked up before it
 * can filter. The loaded answer gives the rows, which appear as table cells or cards, and its
 * totals feed the badges and the foot bar. A row leads on to the statement of its ledger for the
 * same period.
 */
import { pickerField } from '@/shared/picker/picker-field';
import { formatAmountWithSide, formatIndianNumber } from '@/shared/report/formats';
import { reportScreen } from '@/shared/report/ReportScreen';
import type { ReportDescription } from '@/shared/report/report-description';
import { periodInOrder, type ReportPeriod } from '@/shared/report/report-filters';
import type { ReportColumn } from '@/shared/report/table/grid-rows';
import { balanceFigure, movementFigures } from './ledger-figures';
import {
  fetchAccountGroups,
  fetchLedgerSummary,
  type LedgerSummary,
  type LedgerSummaryRow,
  ledgerStatementLink,
  ledgerSummary,
} from './ledger-reports';
import { tableFile } from './table-file';

/** Every ledger with what it held, took in and gave out, by group and period. */

interface LedgerFilters extends ReportPeriod {
  /** Empty for all. */
  group_id: string;
  /** As a link has named it, for as long as the groups are being read. */
  group_name: string;
}

/**
 * The choice that stands for an empty group_id.
 */
const allGroups = 'ALL Group';

/**
 * The keys have to match those that cells returns below.
 */
const columns: readonly ReportColumn[] = [
  { key: 'ledger_name', title: 'Ledger Name', clickable: true },
  { key: 'group_name', title: 'Group' },
  { key: 'location', title: 'Location' },
  { key: 'opening', title: 'Opening', numeric: true },
  { key: 'credit', title: 'Credit', numeric: true },
  { key: 'debit', title: 'Debit', numeric: true },
  { key: 'closing', title: 'Closing', numeric: true },
];

/**
 * A ledger without a name still needs something to click on, so its id stands in, as in "Ledger
 * #12".
 */
const nameOf = ({ id, ledger_name }: LedgerSummaryRow) => ledger_name || `Ledger #${id}`;
/**
 * District first, then village. Filtering before the join leaves no stray comma where one of them
 * is empty, and an empty text where both are.
 */
const locationOf = ({ district_name, village_name }: LedgerSummaryRow) =>
  [district_name, village_name].filter(Boolean).join(', ');

/** A statement may know its groups by name alone. */
async function groupIdOf(name = ''): Promise<string> {
  const sought = name.trim().toLowerCase();
  // Without a name there is nothing to look up, so the groups are not fetched.
  if (!sought) return '';
  const groups = await fetchAccountGroups();
  // Case does not matter, nor do blanks around the given name. A name that no group bears gives an
  // empty id, which means all groups.
  return groups.find(({ label }) => label.toLowerCase() === sought)?.value ?? '';
}

const accountLedgers: ReportDescription<LedgerFilters, LedgerSummary, LedgerSummaryRow> = {
  title: 'Account Ledgers',
  backPath: '/reports',
  texts: {
    empty: ({ search }) =>
      search
        ? 'No ledgers found\nTry clearing or changing your search query.'
        : 'No ledgers found\nNo account ledger records match the selected filters.',
  },
  filters: {
    start: ({ period, address: { group_id = '', group_name = '' } }) => ({
      ...period,
      group_id,
      group_name,
    }),
    // An id in the address wins and spares the lookup by name. Until a name is resolved, the
    // filters from start hold an empty group_id beside it.
    startWith: async ({ address: { group_id, group_name } }) => ({
      group_id: group_id || (await groupIdOf(group_name)),
    }),
    lists: { groups: fetchAccountGroups },
    // The list may not be there yet, hence the empty default; chosenName then has the name from
    // the link to offer.
    fields: ({ lists: { groups = [] } }) => [
      pickerField({
        key: 'group_id',
        label: 'Account Group',
        listTitle: 'Select Account Group',
        options: groups,
        all: allGroups,
        chosenName: ({ group_name }) => group_name,
        width: 'half',
      }),
    ],
    hasPeriod: true,
    periodCheck: { ...periodInOrder, message: 'Invalid Date.' },
    loadAtOnce: ['group_id', 'from_date', 'to_date'],
  },
  load: fetchLedgerSummary,
  failures: { all: { heading: 'Unable to load Account Ledgers' } },
  nothing: () => ledgerSummary({}),
  rows: ({ ledgers }) => ledgers,
  search: {
    placeholder: 'Search ledger, village, district or group...',
    delay: 120,
    // The search gets one joined text instead of four separate ones, with empty parts left out.
    fields: ({ ledger_name, village_name, district_name, group_name }) => [
      [ledger_name, village_name, district_name, group_name].filter(Boolean).join(' '),
    ],
  },

  // These figures are the answer's own and stay the same while a search narrows the rows.
  table: ({ answer: { total_ledgers, totals } }) => ({
    id: 'acc-ledgers-summary',
    columns,
    badges: [
      `Ledgers: ${total_ledgers}`,
      `Total Cr: ${formatIndianNumber(totals.cr_balance)}`,
      `Total Dr: ${formatIndianNumber(totals.dr_balance)}`,
    ],
  }),
  cells: (ledger) => ({
    ledger_name: nameOf(ledger),
    group_name: ledger.group_name || '-',
    location: locationOf(ledger) || '-',
    opening: formatAmountWithSide(ledger.op_balance, ledger.op_type),
    credit: formatIndianNumber(ledger.cr_balance),
    debit: formatIndianNumber(ledger.dr_balance),
    closing: formatAmountWithSide(ledger.cl_balance, ledger.cl_type),
  }),
  card: (ledger) => ({
    title: nameOf(ledger),
    subtitle: [ledger.group_name, locationOf(ledger)].filter(Boolean).join(' • '),
    figures: [
      balanceFigure('Opening', ledger.op_balance, ledger.op_type),
      ...movementFigures(ledger.cr_balance, ledger.dr_balance),
      balanceFigure('Closing', ledger.cl_balance, ledger.cl_type),
    ],
  }),
  // The statement opens for the period in the filters of the shown report. A row without an id has
  // no statement to open and leads nowhere.
  leadsTo: ({ id, ledger_name, village_name, group_code }, { filters }) =>
    id
      ? ledgerStatementLink({
          party_id: id,
          ledger_name,
          village_name,
          group_code,
          from_date: filters.from_date,
          to_date: filters.to_date,
        })
      : undefined,
  // During a search the count tells found and all, as in "5 / 120", whereas both totals still
  // cover every ledger of the answer.
  footBar: ({ answer: { total_ledgers, totals }, rows, search }) => [
    { label: 'Ledgers', value: search ? `${rows.length} / ${total_ledgers}` : `${total_ledgers}` },
    { label: 'Total Credit', value: formatIndianNumber(totals.cr_balance) },
    { label: 'Total Debit', value: formatIndianNumber(totals.dr_balance) },
  ],
  export: {
    text: 'Excel',
    inCardsOnly: true,
    failed: 'Failed to export Excel.',
    // The description names itself here, which works because the function runs only after the
    // constant has been set.
    file: (shown) => tableFile(accountLedgers, shown),
  },
};

const AccountLedgersScreen = reportScreen(accountLedgers);
export default AccountLedgersScreen;
