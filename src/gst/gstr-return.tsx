/*
 * Builds the GSTR-1 and GSTR-2 screens from one description, `returnOf`, which takes the title,
 * the sections, the buttons and one message from the kind of return. The filters name a section,
 * `layoutOf` turns that name into a layout, and the layout feeds the table, the cells, the cards,
 * the search and the summary figures. `load` fetches the section for the period, and `rows` picks
 * the records out of the answer. Each button asks `check` before it saves or opens anything, and
 * the audit sheet can end in the same JSON export as the JSON button.
 */
import { codeOutline, downloadOutline, sparklesOutline } from 'ionicons/icons';
import { recordsIn } from '@/core/answers';
import { formatDate } from '@/core/dates';
import type { JsonRecord } from '@/core/json';
import { notify } from '@/shared/feedback';
import { exportCsv, noticeDuration } from '@/shared/report/export-csv';
import type { ReportAnswer } from '@/shared/report/fetchers';
import { reportScreenOfKind } from '@/shared/report/ReportScreen';
import type { ShownReport } from '@/shared/report/report-answer';
import type { ReportButton, ReportSheetProps } from '@/shared/report/report-controls';
import type { ReportDescription } from '@/shared/report/report-description';
import type { ReportPeriod } from '@/shared/report/report-filters';
import { Gstr1AuditModal } from './Gstr1AuditModal';
import { fetchGstrSection, type GstReturnKind } from './gst-api';
import { periodRules } from './period-rules';
import { saveReturnExcel, saveReturnJson } from './return-export';
import { formatGstCell } from './sections/cells';
import { gstr1SectionOptions, gstr1Sections } from './sections/gstr-1';
import { gstr2SectionOptions, gstr2Sections } from './sections/gstr-2';
import { sectionFooter, sectionSummary } from './sections/section-layout';

/** GSTR-1 and GSTR-2, a section at a time in the columns that the tax office gives it. */

interface ReturnFilters extends ReportPeriod {
  section: string;
}

type Section = ReportDescription<ReturnFilters, ReportAnswer, JsonRecord>;
type ShownSection = ShownReport<ReturnFilters, ReportAnswer, JsonRecord>;
type SectionButton = ReportButton<ReturnFilters, ReportAnswer, JsonRecord>;

const returns = {
  'gstr-1': { title: 'GSTR 1 REPORT', sections: gstr1Sections, options: gstr1SectionOptions },
  'gstr-2': { title: 'GSTR 2 REPORT', sections: gstr2Sections, options: gstr2SectionOptions },
};

/**
 * A section name without a layout gets the columns of `b2b`, so the callers below can read
 * `columns` without a test of their own.
 */
function layoutOf(kind: GstReturnKind, { section }: ReturnFilters) {
  const { sections } = returns[kind];
  return sections[section] ?? sections.b2b;
}

/** The cells of a row as they are written, in the order of the columns. */
function textsOf(kind: GstReturnKind, row: JsonRecord, filters: ReturnFilters): string[] {
  // Formats by the type of the column, not by the value. Table cells, cards, search and the GSTR-2
  // file all take their texts from here, so a change in the format reaches all four.
  return layoutOf(kind, filters).columns.map(({ resolve, type }) =>
    formatGstCell(resolve(row), type),
  );
}

const savesJson = (kind: GstReturnKind): SectionButton => ({
  text: 'JSON',
  icon: codeOutline,
  isOff: ({ isLoading }) => isLoading,
  run: ({ filters, check }) => {
    if (check()) void saveReturnJson(kind, filters);
  },
});

/**
 * Takes no kind: GSTR-1 lists this button as it stands, while GSTR-2 borrows its text, icon and
 * `isOff` through `savesSection`.
 */
const savesExcel: SectionButton = {
  text: 'Excel',
  icon: downloadOutline,
  isOff: ({ isLoading }) => isLoading,
  run: ({ filters, check }) => {
    if (check()) void saveReturnExcel(filters);
  },
};

/** The section on screen. */
const savesSection: SectionButton = {
  ...savesExcel,
  // Works from `shown`, whose filters belong to its rows, and not from the filters handed to the
  // button. File name, headings and rows therefore fit together. With nothing shown or no rows,
  // the user gets a notice instead of an empty file.
  run: ({ shown, check }) => {
    if (!check()) return;
    if (shown?.rows.length) void exportCsv(sectionFile(shown), 'Excel export failed');
    else notify('No rows to export.', { tone: 'danger', duration: noticeDuration });
  },
};

/**
 * Fixed to GSTR-2, in the name as well as in the columns, because only that return lists
 * `savesSection`. Section `b2b` gives a name that starts with `GSTR2_b2b_`.
 */
function sectionFile({ filters, rows }: ShownSection) {
  const { section, from_date, to_date } = filters;
  return {
    title: `GSTR2_${section}_${from_date}_to_${to_date}`,
    headers: layoutOf('gstr-2', filters).columns.map(({ title }) => title),
    rows: rows.map((row) => textsOf('gstr-2', row, filters)),
  };
}

const opensAudit: SectionButton = {
  text: 'AI Pre-Filing Audit',
  icon: sparklesOutline,
  corvelTask: 'GST_AUDIT',
  mayOpen: ({ check }) => check(),
  sheet: Audit,
};

function Audit({
  isOpen,
  onClose,
  filters,
}: ReportSheetProps<ReturnFilters, ReportAnswer, JsonRecord>) {
  const { from_date, to_date } = filters;
  return (
    <Gstr1AuditModal
      isOpen={isOpen}
      onClose={onClose}
      fromDate={from_date}
      toDate={to_date}
      onProceedExportJson={() => void saveReturnJson('gstr-1', filters)}
    />
  );
}

function returnOf(kind: GstReturnKind): Section {
  const { title, options } = returns[kind];
  return {
    title,
    backPath: '/reports',
    texts: {
      // Both conditions must hold for the first text: section `itcr` of GSTR-1, or any other
      // section of GSTR-2, gets the general one.
      empty: ({ filters }) =>
        kind === 'gstr-2' && filters.section === 'itcr'
          ? 'ITC reversal entries are maintained directly in the GSTR-2 template.'
          : 'No records found for this section.',
      failed: `Failed to load ${title}`,
    },
    filters: {
      start: ({ year }) => ({ from_date: year.fyStart, to_date: year.fyEnd, section: 'b2b' }),
      fields: () => [
        { kind: 'choice', key: 'section', label: 'Section', options, width: 'quarter' },
      ],
      hasPeriod: true,
      ...periodRules(),
      loadAtOnce: ['section'],
    },
    // The section goes out twice, as the argument that chooses what is fetched and as
    // `report_type` among the parameters.
    load: ({ section, from_date, to_date }) =>
      fetchGstrSection(kind, section, { from_date, to_date, report_type: section }),
    rows: (answer) => recordsIn(answer, ['rows', 'records', 'data', '']),
    search: {
      placeholder: 'Search...',
      delay: 200,
      // Searches the formatted texts, so a user finds an amount or a date as it is written on
      // screen, not as the service sent it.
      fields: (row, { filters }) => textsOf(kind, row, filters),
    },

    figures: ({ filters, rows }) => sectionSummary(layoutOf(kind, filters), rows),
    // A column without a type and a column of dates are not numeric; one of any other type is.
    table: ({ filters, rows }) => {
      const { summaryTitle, columns } = layoutOf(kind, filters);
      const [from, to] = [filters.from_date, filters.to_date].map((date) => formatDate(date));
      return {
        id: `${kind}-${filters.section}`,
        title: `${summaryTitle} (${from} to ${to})`,
        banner: summaryTitle,
        // Two decimals, whatever the firm has chosen for itself.
        hasReadyCells: true,
        columns: columns.map((column, index) => ({
          key: column.key,
          title: column.title,
          numeric: column.type !== undefined && column.type !== 'date',
          footer: sectionFooter(column, index, rows),
        })),
      };
    },
    // Pairs texts and columns by position. This holds because `textsOf` and this map walk the same
    // layout in the same order; filtering one of them alone would put values under the wrong keys.
    cells: (row, { filters }) => {
      const texts = textsOf(kind, row, filters);
      return Object.fromEntries(
        layoutOf(kind, filters).columns.map(({ key }, index) => [key, texts[index]]),
      );
    },
    // The first two columns become title and subtitle, and the next four at most become figures.
    // `texts` starts at the third column, just as `slice(2, 6)` does, so index 0 means the third
    // column in both. Change the two together.
    card: (row, { filters }) => {
      const [heading, subtitle, ...texts] = textsOf(kind, row, filters);
      const columns = layoutOf(kind, filters).columns.slice(2, 6);
      return {
        title: heading || 'Record',
        subtitle,
        figures: columns.map((column, index) => ({
          label: column.title,
          value: texts[index] || '-',
        })),
      };
    },

    buttons:
      kind === 'gstr-1'
        ? [opensAudit, savesExcel, savesJson(kind)]
        : [savesSection, savesJson(kind)],
  };
}

const GstrReturnScreen = reportScreenOfKind({
  'gstr-1': returnOf('gstr-1'),
  'gstr-2': returnOf('gstr-2'),
});
export default GstrReturnScreen;
