/*
 * Describes the report on open balances per party, in a summary view and a view by age, and has
 * reportScreen make a screen of it. The ages are held twice in the filters: daySlots follows the
 * typing and days_range holds what was loaded, with onLoad carrying the first into the second.
 * Columns, footers, cells and cards are then worked out from the answer and the loaded filters.
 * The keys made in columnsOf have to match those made in cells, or a column finds no value.
 */
import { firstFilled, recordsIn, textOf } from '@/core/answers';
import { formatDate } from '@/core/dates';
import { sumDecimals } from '@/core/decimal';
import type { JsonRecord } from '@/core/json';
import type { Field } from '@/shared/form/fields';
import { type ReportAnswer, reportReader } from '@/shared/report/fetchers';
import { formatInr } from '@/shared/report/formats';
import { fetchGroupOptions } from '@/shared/report/option-lists';
import { reportScreen } from '@/shared/report/ReportScreen';
import type { LoadedReport, ShownReport } from '@/shared/report/report-answer';
import type { ReportDescription } from '@/shared/report/report-description';
import type { ReportPeriod } from '@/shared/report/report-filters';
import type { Figure } from '@/shared/report/report-rows';
import type { ReportColumn } from '@/shared/report/table/grid-rows';
import { AgeDaysField } from './AgeDaysField';
import { ageBucketLabels, defaultAgeDays, joinAgeDays, splitAgeDays } from './age-days';

/** What customers owe the firm, or the firm its suppliers, on the whole or by its age. */

export interface OutstandingsFilters extends ReportPeriod {
  /** 1 for what is to come in, 2 for what is to be paid. */
  report_type: '1' | '2';
  report_view: 'summary' | 'age_wise';
  /** Empty for all. */
  group_id: string;
  /** The days that were last loaded with. */
  days_range: string;
  /** As they are being typed; only "Load" takes them over. */
  daySlots: readonly string[];
}

type Loaded = LoadedReport<OutstandingsFilters, ReportAnswer>;
type Shown = ShownReport<OutstandingsFilters, ReportAnswer, JsonRecord>;

/**
 * Decides between the two sets of columns, cells and field names, so columns and cells of one
 * table must be given the same filters.
 */
const isByAge = ({ report_view }: OutstandingsFilters) => report_view === 'age_wise';

const ageDays: Field<OutstandingsFilters> = {
  kind: 'custom',
  key: 'daySlots',
  label: 'Age Days',
  shownWhen: isByAge,
  width: 'quarter',
  // Typing changes daySlots and nothing else, so the headings of a table already on screen, which
  // come from days_range, stay as they were loaded.
  render: ({ id, values, change }) => (
    <AgeDaysField id={id} slots={values.daySlots} change={(slots) => change('daySlots', slots)} />
  ),
};

/**
 * Search, cells and cards all take the name from here, so a party is found by the very name that
 * is shown. A row with none of the three names reads "-".
 */
function nameOf(row: JsonRecord): string {
  return firstFilled(row, ['party_name', 'ledger_name', 'account_name']) || '-';
}

/** Each view has names of its own for what is still owed. */
function pendingOf(row: JsonRecord, filters: OutstandingsFilters): string {
  // The order decides when a row carries both names: with pending_amount 500 and cl_balance 700
  // the view by age takes 500 and the summary 700.
  return firstFilled(
    row,
    isByAge(filters)
      ? ['pending_amount', 'cl_balance', 'total_balance']
      : ['cl_balance', 'pending_amount', 'closing_balance'],
  );
}

/** The service's own totals are those of all parties; what a search has found is added up here. */
function totalOf({ answer, filters, rows, search }: Shown): string {
  // With a search, the sum goes through pendingOf, the same reading that the cells use, so the
  // footer agrees with the rows above it.
  return formatInr(
    search
      ? sumDecimals(rows.map((row) => pendingOf(row, filters)))
      : firstFilled(answer, ['total_outstanding', 'total_cl_balance']),
  );
}

/**
 * The place "at" counts from 0 and means the same age in a row's ages, in days_total and in the
 * headings. A row with fewer ages hands undefined to the sum.
 */
function ageTotalOf({ answer, rows, search }: Shown, at: number): string {
  return formatInr(
    search ? sumDecimals(rows.map((row) => listOf(row.ages)[at])) : listOf(answer.days_total)[at],
  );
}

/**
 * Turns whatever is no array into an empty list, so that reading a place in it gives undefined
 * instead of throwing: listOf(null)[0] is undefined.
 */
const listOf = (value: unknown): readonly unknown[] => (Array.isArray(value) ? value : []);

/** The headings of the ages. Amounts belong to them by their place alone. */
function headingsOf({ answer, filters }: Loaded): string[] {
  // Labels come from the days that were loaded, not from those being typed, as the amounts on
  // screen were formed with the former. The ranges in the answer serve only when the days yield no
  // label.
  const headings = ageBucketLabels(filters.days_range);
  if (headings.length > 0) return headings;
  return listOf(answer.ranges).map(textOf);
}

/**
 * The headings set the number of figures. With four headings and three amounts the fourth figure
 * formats undefined; amounts beyond the last heading are dropped.
 */
function agesOf({ ages }: JsonRecord, loaded: Loaded): Figure[] {
  return headingsOf(loaded).map((label, at) => ({ label, value: formatInr(listOf(ages)[at]) }));
}

/**
 * Footers are looked up by column key; a column whose key is not among them gets undefined and so
 * has no footer.
 */
function partyColumns(footers: Readonly<Record<string, string>>): ReportColumn[] {
  return [
    { key: 'party_name', title: 'Account Name' },
    { key: 'village_name', title: 'Village Name' },
    { key: 'contact_person', title: 'Contact Person' },
    { key: 'contact_no', title: 'Contact No.' },
  ].map((column) => ({ ...column, footer: footers[column.key] }));
}

function columnsOf(shown: Shown): ReportColumn[] {
  // The key is left out here because it differs by view: the summary adds cl_balance and the view
  // by age pending_amount, each as cells names it.
  const pending = { title: 'Pending Amount', numeric: true, footer: totalOf(shown) };
  if (!isByAge(shown.filters)) {
    return [
      ...partyColumns({ party_name: `Accounts (${shown.rows.length})` }),
      { key: 'op_balance', title: 'Opening', numeric: true },
      { key: 'dr_balance', title: 'Debit', numeric: true },
      { key: 'cr_balance', title: 'Credit', numeric: true },
      { ...pending, key: 'cl_balance' },
    ];
  }
  return [
    ...partyColumns({ contact_no: 'Total' }),
    { ...pending, key: 'pending_amount' },
    ...headingsOf(shown).map((title, at) => ({
      key: `age_${at}`,
      title,
      numeric: true,
      footer: ageTotalOf(shown, at),
    })),
  ];
}

export const fetchOutstandings = reportReader('reports/outstandings');

export const outstandings: ReportDescription<OutstandingsFilters, ReportAnswer, JsonRecord> = {
  title: 'Outstandings',
  backPath: '/reports/accounting',
  texts: { empty: 'No outstanding records found.' },
  filters: {
    hasPeriod: true,
    // Both forms of the ages start from the same default, so the fields and the days to be sent
    // agree before anything is typed.
    start: ({ period }) => ({
      ...period,
      report_type: '1',
      report_view: 'summary',
      group_id: '',
      days_range: defaultAgeDays,
      daySlots: splitAgeDays(defaultAgeDays),
    }),
    lists: { groups: fetchGroupOptions },
    // Until the groups are there the empty list stands in, and the choice offers "ALL Group"
    // alone.
    fields: ({ lists: { groups = [] } }) => [
      {
        kind: 'choice',
        key: 'report_type',
        label: 'Type',
        options: [
          { value: '1', label: 'Receivable' },
          { value: '2', label: 'Payable' },
        ],
        width: 'quarter',
      },
      {
        kind: 'choice',
        key: 'report_view',
        label: 'Report',
        options: [
          { value: 'summary', label: 'Summary' },
          { value: 'age_wise', label: 'Agewise' },
        ],
        width: 'quarter',
      },
      {
        kind: 'choice',
        key: 'group_id',
        label: 'Group',
        options: [{ value: '', label: 'ALL Group' }, ...groups],
        width: 'quarter',
      },
      ageDays,
    ],
    // Returns the filters to be changed by a load; the summary changes none, so typed ages are
    // left alone there.
    onLoad: (filters) => {
      if (!isByAge(filters)) return {};
      // If joining the slots gives an empty text, the default days are used. The slots are then
      // split anew from the result, so the fields show what was really loaded.
      const days_range = joinAgeDays(filters.daySlots) || defaultAgeDays;
      return { days_range, daySlots: splitAgeDays(days_range) };
    },
  },
  // Taking daySlots out of the rest keeps it from being sent. The rest is then no longer a full
  // OutstandingsFilters, which is why the view is compared here directly instead of through
  // isByAge.
  load: ({ daySlots, days_range, ...filters }) =>
    fetchOutstandings({
      ...filters,
      due_type: 'ALL',
      days_range: filters.report_view === 'age_wise' ? days_range : '',
    }),
  rows: (answer) => recordsIn(answer, ['rows']),
  search: { placeholder: 'Search party...', fields: (row) => [nameOf(row)] },

  // The view is part of the id, as the two views have different columns: acc-outst-summary and
  // acc-outst-age_wise. The total in the badge is the one in the footer, since both call totalOf.
  table: (shown) => {
    const { filters, rows } = shown;
    const { from_date, to_date, report_type, report_view } = filters;
    const [side, sideTitle] =
      report_type === '1' ? ['RECEIVABLE', 'Receivables'] : ['PAYABLE', 'Payables'];
    const view = isByAge(filters) ? 'AGEWISE' : 'SUMMARY';
    return {
      id: `acc-outst-${report_view}`,
      title: `Outstandings (${sideTitle})`,
      banner: `${side} ${view} REPORT (${formatDate(from_date)} TO ${formatDate(to_date)})`,
      columns: columnsOf(shown),
      badges: [`Records: ${rows.length}`, `Total: ${totalOf(shown)}`],
    };
  },
  // The pending amount is put under the key of its column, whatever name it was sent under: a
  // summary row with only closing_balance still fills cl_balance.
  cells: (row, loaded) => {
    const pending = formatInr(pendingOf(row, loaded.filters));
    const party = {
      party_name: nameOf(row),
      village_name: row.village_name,
      contact_person: row.contact_person,
      contact_no: firstFilled(row, ['party_mobile', 'contact_no', 'mobile']),
    };
    if (isByAge(loaded.filters)) {
      // Pairs each amount with its place, so the second age lands under age_1, the key that
      // columnsOf gives to the second heading.
      const ages = agesOf(row, loaded).map(({ value }, at) => [`age_${at}`, value]);
      return { ...party, pending_amount: pending, ...Object.fromEntries(ages) };
    }
    return {
      ...party,
      op_balance: formatInr(row.op_balance),
      dr_balance: formatInr(row.dr_balance),
      cr_balance: formatInr(row.cr_balance),
      cl_balance: pending,
    };
  },
  // A card lists ages only when the row brings a list of them; the table, in contrast, fills a
  // cell for each heading even without one.
  card: (row, shown) => ({
    title: nameOf(row),
    amount: formatInr(pendingOf(row, shown.filters)),
    tone: 'danger',
    figures: isByAge(shown.filters) && Array.isArray(row.ages) ? agesOf(row, shown) : [],
  }),
};

const OutstandingsScreen = reportScreen(outstandings);
export default OutstandingsScreen;
