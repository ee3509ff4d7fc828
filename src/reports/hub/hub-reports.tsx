/*
 * Describes the hub's reports for the shared report view. commonOf gives the title and filters;
 * recordsReport and analysisReport add how to load, search, show and export. Loading turns the
 * filters into parameters, asks the endpoint of the catalogue entry and makes either rows or a
 * monthly pivot of the answer. Each description is held in a constant before it is returned,
 * because a callback in it needs the description itself.
 */
import { unwrapData } from '@/core/answers';
import { apiClient } from '@/core/api-client';
import { longestWait } from '@/core/ask-service';
import { formatDate } from '@/core/dates';
import { toNumber } from '@/core/decimal';
import { isRecord, type JsonRecord, recordOf } from '@/core/json';
import type { ChoiceLists } from '@/shared/choice-lists';
import { ReportBody } from '@/shared/report/ReportBody';
import type { ReportDescription } from '@/shared/report/report-description';
import type { Figure } from '@/shared/report/report-rows';
import { tableFile } from '../table-file';
import {
  datesInOrder,
  defaultFilters,
  followQuarter,
  type HubFilterState,
  hubFields,
  isTaxReport,
  reportRequestParams,
} from './hub-filters';
import type { HubOptions } from './hub-options';
import { hubReportRows } from './hub-report-rows';
import {
  buildMonthlyPivot,
  groupingOf,
  type MonthlyPivot,
  type PivotRow,
  pivotCells,
} from './monthly-pivot';
import { ReportObjectSections } from './ReportObjectSections';
import { monitoringCard, namesIn, recordCard, recordsFile, reportCellText } from './record-cards';
import type { HubReportEntry } from './report-catalogue';

/** The reports that run over the hub, each made from its row of the catalogue. */

interface RecordsAnswer {
  /**
   * The unwrapped answer is kept beside the rows, as totals, names and sections are read from it.
   */
  data: unknown;
  /** None where the answer is no list of records. */
  rows: readonly JsonRecord[] | undefined;
}

/** A report waits for its choices: it starts in the running quarter, and nothing is pressed too early. */
function commonOf(entry: HubReportEntry, { products, parties, quarters }: HubOptions) {
  const isTax = isTaxReport(entry);
  // Only lists that the report's fields use are loaded: none for taxes, products alone for an
  // enquiry, both for the others.
  const lists: ChoiceLists = {
    ...(!isTax && { products }),
    ...(!isTax && entry.kind !== 'enquiry' && { parties }),
  };
  return {
    title: entry.title,
    backPath: '/reports',
    failures: { all: { heading: 'Unable to load report' } },
    filters: {
      // These filters are there at once, without quarters; startWith makes them anew when the
      // lists and quarters have been read.
      start: ({ year }) => defaultFilters(entry, year, {}),
      startWith: async ({ year }) => {
        // A list that fails does not hold up the report, as allSettled waits for both outcomes.
        // The quarters are awaited plainly, so their failure makes startWith fail: without them
        // the running quarter is unknown.
        await Promise.allSettled(Object.values(lists).map((read) => read()));
        return defaultFilters(entry, year, isTax ? await quarters() : {});
      },
      lists,
      fields: ({ lists }) => hubFields(entry, lists),
      follow: followQuarter,
      checks: [datesInOrder],
    },
  } satisfies Partial<ReportDescription<HubFilterState, unknown, object>>;
}

const failed = 'Failed to retrieve report data from server.';
const noMatch = 'No matching records found';
const excel = { text: 'Excel', failed: 'Failed to export Excel.', inCardsOnly: true };

async function runHubReport(entry: HubReportEntry, filters: HubFilterState): Promise<unknown> {
  try {
    const params = reportRequestParams(entry, filters);
    return unwrapData(
      await apiClient.get(entry.endpoint, params, { strict: true, wait: longestWait.work }),
    );
  } catch (error) {
    // The error is logged and thrown on, so that load fails as well and a failure is not taken for
    // an empty report.
    console.warn('Failed to load report:', error);
    throw error;
  }
}

/** Documents line by line, and taxes at source. */
export function recordsReport(
  entry: HubReportEntry,
  options: HubOptions,
): ReportDescription<HubFilterState, RecordsAnswer, JsonRecord> {
  const { id, title } = entry;
  const isMonitoring = !isTaxReport(entry);
  const report: ReportDescription<HubFilterState, RecordsAnswer, JsonRecord> = {
    ...commonOf(entry, options),
    texts: {
      failed,
      // A search without a hit gets its own text, since the period is then not the reason for the
      // empty list.
      empty: ({ search, filters: { from_date, to_date } }) => {
        if (search) return noMatch;
        const period = `${formatDate(from_date)} to ${formatDate(to_date)}`;
        return `No data available\nNo records found for the selected date range (${period}).`;
      },
    },
    load: async (filters) => {
      const data = await runHubReport(entry, filters);
      const isNothing = Object.keys(recordOf(data)).length === 0;
      // An answer without any fields counts as an empty list. One that has fields but no list
      // leaves rows undefined, and body then shows it in sections.
      return { data, rows: hubReportRows(data, entry) ?? (isNothing ? [] : undefined) };
    },
    rows: ({ rows }) => rows ?? [],
    search: {
      placeholder: 'Search in results...',
      delay: 100,
      // The rows of different reports share no fixed fields, so the whole row is searched as its
      // JSON text.
      fields: (row) => [JSON.stringify(row)],
    },
    body: (props) => {
      const { data, rows } = props.shown.answer;
      // An empty list is still a list and goes to the usual table. Only a record without rows is
      // shown as an object.
      if (rows || !isRecord(data)) return <ReportBody report={report} {...props} />;
      return (
        <ReportObjectSections
          id={id}
          title={title}
          answer={data}
          onRefresh={() => void props.reload()}
        />
      );
    },
    table: ({ answer: { data } }) => ({
      id,
      namesMap: namesIn(data),
      badges: totalsIn(data, 'Total ').map(({ label, value }) => `${label}: ${value}`),
    }),
    card: (row, { rows, answer: { data } }) => {
      // indexOf finds the row by identity, so the row must be the same object as in the list; a
      // copy would be numbered 0.
      const number = rows.indexOf(row) + 1;
      return isMonitoring ? monitoringCard(row, number) : recordCard(row, number, namesIn(data));
    },
    // Without rows the count reads 0, while the totals are taken from the answer and not added up
    // here.
    figures: ({ answer: { data, rows = [] } }) => [
      { label: 'Total Records', value: `${rows.length}` },
      ...totalsIn(data),
    ],
    export: { ...excel, file: ({ rows }) => recordsFile(title, rows) },
  };
  return report;
}

function totalsIn(data: unknown, before = ''): Figure[] {
  const { total_stock_qty, total_qty } = recordOf(data);
  return [
    { label: `${before}Stock`, value: total_stock_qty },
    { label: `${before}Qty`, value: total_qty },
  ].flatMap(({ label, value }) =>
    (value ?? null) === null ? [] : { label, value: reportCellText(toNumber(value)) },
  );
}

/** What was bought or sold month by month. */
export function analysisReport(
  entry: HubReportEntry,
  options: HubOptions,
): ReportDescription<HubFilterState, MonthlyPivot, PivotRow> {
  const report: ReportDescription<HubFilterState, MonthlyPivot, PivotRow> = {
    ...commonOf(entry, options),
    texts: {
      failed,
      empty: ({ search }) => (search ? noMatch : 'No data available in table'),
    },
    // The filters are used twice: to ask for the data and to build the pivot from it.
    load: async (filters) => buildMonthlyPivot(await runHubReport(entry, filters), filters),
    rows: ({ rows }) => rows,
    search: {
      // The placeholder follows the chosen grouping, as the rows are categories, products or
      // parties accordingly.
      placeholder: ({ report_category }) => `Search ${groupingOf(report_category).entityTitle}...`,
      delay: 100,
      fields: ({ name }) => [name],
    },
    table: ({ answer: { bannerTitle, columns, grandTotalDisplay } }) => ({
      id: entry.id,
      banner: bannerTitle,
      columns,
      badges: [`Total: ${grandTotalDisplay}`],
    }),
    cells: pivotCells,
    // A card shows the months as its figures, and only a month with a sum above 0 is highlighted.
    card: ({ name, months, totalDisplay }) => ({
      title: name,
      badge: { text: `Total: ${totalDisplay}` },
      inColumns: true,
      figures: months.map(({ label, display, sum }) => ({
        label,
        value: display,
        tone: sum > 0 ? 'primary' : undefined,
      })),
    }),
    figures: ({ answer }) => [{ label: 'Total', value: answer.grandTotalDisplay }],
    export: {
      ...excel,
      file: (shown) => {
        // The constant can be used here because file runs only at an export, long after the
        // description is complete.
        const file = tableFile(report, shown);
        // The totals are those of all rows.
        if (shown.search) return file;
        const footer = shown.answer.columns.map((column) => column.footer ?? '');
        // The empty cell in front makes the footers start in the second column of the file. A
        // column without a footer gives an empty text, so those after it keep their places.
        return { ...file, rows: [...file.rows, ['', ...footer]] };
      },
    },
  };
  return report;
}
