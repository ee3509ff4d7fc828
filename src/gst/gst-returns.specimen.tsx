/*
 * Describes one report screen on which a return and one of its sections are picked, loaded and
 * laid out. The pair of kind and section selects a layout, and the table head, the cells and the
 * cards are all made from that same layout, so they cannot drift apart. Rows are fetched for one
 * section at a time, while the two buttons pass the current filters on to a file download. The
 * component wraps the screen in a router of its own.
 */
import { codeOutline, downloadOutline } from 'ionicons/icons';
import { BrowserRouter } from 'react-router';
import { responseRows } from '@/core/answers';
import { apiErrorText } from '@/core/failure-text';
import type { JsonRecord } from '@/core/json';
import { notify } from '@/shared/feedback';
import type { ReportAnswer } from '@/shared/report/fetchers';
import { ReportScreen } from '@/shared/report/ReportScreen';
import type { ReportDescription } from '@/shared/report/report-description';
import type { ReportPeriod } from '@/shared/report/report-filters';
import { fetchGstrSection, type GstReturnKind } from './gst-service';
import { downloadGstrExcel, downloadGstrJson } from './return-files';
import { portalPeriodOf } from './return-periods';
import { formatGstCell } from './sections/cells';
import { gstr1SectionOptions, gstr1Sections } from './sections/gstr-1';
import { gstr2SectionOptions, gstr2Sections } from './sections/gstr-2';
import { sectionFooter, sectionSummary } from './sections/section-layout';

interface SectionFilters extends ReportPeriod {
  kind: GstReturnKind;
  section: string;
}

/**
 * The keys are the values of the kind filter, and the segment's options are made from them:
 * 'gstr-1' is shown as 'GSTR-1'. A further return added here gets its segment without another
 * change on this screen.
 */
const returns = {
  'gstr-1': { sections: gstr1Sections, options: gstr1SectionOptions },
  'gstr-2': { sections: gstr2Sections, options: gstr2SectionOptions },
};

/**
 * A section that the return has no layout for is shown with the b2b layout, so every return listed
 * above needs a b2b entry.
 */
const layoutOf = ({ kind, section }: SectionFilters) =>
  returns[kind].sections[section] ?? returns[kind].sections.b2b;

/**
 * Both buttons share this, which is why the download is a parameter. The message it resolves to
 * becomes the success notice. A failure ends in a notice too, so the returned promise does not
 * reject on a failed download and callers need not catch.
 */
async function save(download: typeof downloadGstrJson, filters: SectionFilters): Promise<void> {
  // The filing period is worked out from the start date alone. The end date goes along in the
  // options but has no say in it.
  const options = { ...filters, fp: portalPeriodOf(filters.from_date) };
  try {
    notify(await download(filters.kind, options), { tone: 'success' });
  } catch (error) {
    notify(apiErrorText(error, 'No file.'), { tone: 'danger' });
  }
}

const sections: ReportDescription<SectionFilters, ReportAnswer, JsonRecord> = {
  title: 'GST Returns',
  backPath: '/specimens',
  texts: { empty: 'No records found for this section.' },
  filters: {
    hasPeriod: true,
    // The section must be one that the starting return has; b2b is also what a change of return
    // goes back to.
    start: ({ period }) => ({ ...period, kind: 'gstr-1', section: 'b2b' }),
    fields: () => [
      {
        kind: 'segment',
        key: 'kind',
        label: 'Return',
        width: 'quarter',
        options: Object.keys(returns).map((value) => ({ value, label: value.toUpperCase() })),
      },
      {
        kind: 'choice',
        key: 'section',
        label: 'Section',
        width: 'quarter',
        options: ({ kind }) => returns[kind].options,
      },
    ],
    // A section code of one return may be unknown to the other, so a new kind puts the section
    // back to b2b. Going from GSTR-1 to GSTR-2 with another section chosen therefore loads b2b of
    // GSTR-2. Changes without a kind adjust nothing.
    follow: (_, { kind }) => (kind ? { section: 'b2b' } : {}),
    loadAtOnce: ['kind', 'section'],
  },
  // Kind and section are taken out first, so that the rest holds the period and is sent apart from
  // them.
  load: ({ kind, section, ...period }) => fetchGstrSection(kind, section, { ...period }),
  rows: responseRows,
  // The id differs for each pair of kind and section, for example gstr-2-b2b. A column counts as
  // numeric when it has a type other than date; one without a type is text. Footers are worked out
  // from the rows given here.
  table: ({ filters, rows }) => {
    const layout = layoutOf(filters);
    return {
      id: `${filters.kind}-${filters.section}`,
      banner: layout.summaryTitle,
      badges: sectionSummary(layout, rows),
      columns: layout.columns.map((column, index) => ({
        key: column.key,
        title: column.title,
        numeric: column.type !== undefined && column.type !== 'date',
        footer: sectionFooter(column, index, rows),
      })),
    };
  },
  cells: (row, { filters }) =>
    Object.fromEntries(
      layoutOf(filters).columns.map(({ key, resolve, type }) => [
        key,
        formatGstCell(resolve(row), type),
      ]),
    ),
  // The first column becomes the title and the next three the subtitle. Of six columns, the last
  // two are thus left off the card. A layout without columns gives an empty title.
  card: (row, { filters }) => {
    const [title = '', ...others] = layoutOf(filters).columns.map(({ resolve, type }) =>
      formatGstCell(resolve(row), type),
    );
    return { title, subtitle: others.slice(0, 3).join(' • ') };
  },
  buttons: [
    {
      text: 'Excel',
      icon: downloadOutline,
      // The download starts only if the check passes; otherwise nothing is fetched and no notice
      // comes from here.
      run: ({ filters, check }) => check() && save(downloadGstrExcel, filters),
    },
    {
      text: 'JSON',
      icon: codeOutline,
      run: ({ filters, check }) => check() && save(downloadGstrJson, filters),
    },
  ],
};

/** Each section of both returns, and their files. */
export default function GstReturnsSpecimen() {
  return (
    <BrowserRouter>
      <ReportScreen report={sections} />
    </BrowserRouter>
  );
}
