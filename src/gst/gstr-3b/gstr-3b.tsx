/*
 * Describes the GSTR-3B screen: its filters, its one request, the two parts made from the answer,
 * and the sheet about notices. A month field and a pair of dates stand side by side, and the
 * follow rule keeps them in step whichever is changed. The request is made from the dates and the
 * report type. The body receives the built parts and draws them, while the sheet takes its period
 * from the same filters.
 */
import { shieldCheckmarkOutline } from 'ionicons/icons';
import { textOf } from '@/core/answers';
import type { ReportAnswer } from '@/shared/report/fetchers';
import { reportScreen } from '@/shared/report/ReportScreen';
import type { ReportSheetProps } from '@/shared/report/report-controls';
import type { ReportWithOwnBody } from '@/shared/report/report-description';
import { fetchGstr3bSummary } from '../gst-api';
import { periodRules } from '../period-rules';
import { getCurrentMonthRange, getMonthRangeFromYm, wholeMonthOf } from '../return-periods';
import { DrcShieldModal } from './DrcShieldModal';
import { type Gstr3bFilters, type Gstr3bPart, Gstr3bTables } from './Gstr3bTables';
import { buildGstr3bInwardRows, buildGstr3bOutwardRows } from './rows';

/** The monthly return that sums up what was sold and bought, and the tax that is due on it. */

const gstr3b: ReportWithOwnBody<Gstr3bFilters, ReportAnswer, Gstr3bPart> = {
  title: 'GSTR-3B Report',
  backPath: '/reports/gst',
  texts: { empty: '', failed: 'Failed to load GSTR-3B.' },
  filters: {
    // Month and dates come from the same range, so the fields agree from the start.
    start: () => {
      const { period, from_date, to_date } = getCurrentMonthRange();
      return { month: period, report_type: '1', from_date, to_date };
    },
    fields: () => [
      {
        kind: 'choice',
        key: 'report_type',
        label: 'Report Type',
        options: [
          { value: '1', label: 'As Per Book' },
          { value: '2', label: 'As Per Online(2B)' },
        ],
        width: 'quarter',
      },
      { kind: 'month', key: 'month', label: 'Month', width: 'quarter' },
    ],
    hasPeriod: true,
    ...periodRules('Invalid Date.'),
    // There are three cases. A change without a month, such as a new date, has the month worked
    // out again from the dates. A picked month sets the dates to its range. An emptied month is
    // undone by putting the former one back, so the dates never lose the month they were set from.
    follow: (filters, { month }, before) => {
      if (month === undefined) return { month: wholeMonthOf(filters) };
      return month ? getMonthRangeFromYm(month) : { month: before.month };
    },
    loadAtOnce: ['month'],
  },
  // The month stays behind: it is a help for setting the dates, and these are what the service is
  // asked for.
  load: ({ from_date, to_date, report_type }) =>
    fetchGstr3bSummary({ from_date, to_date, report_type }),
  failures: { 403: { text: 'You do not have permission to view GSTR-3B Report.' } },
  // There are two parts whatever the answer holds, so this list is never empty, and the lines that
  // are always present show up even without figures.
  rows: (answer) => [
    {
      heading: 'Part A — Outward Supplies & RCM (Tables 3.1 & 3.2)',
      rows: buildGstr3bOutwardRows(answer),
    },
    {
      heading: 'Part B — Eligible ITC & Exempt Inward (Tables 4 & 5)',
      rows: buildGstr3bInwardRows(answer),
    },
  ],
  // A figure whose text is empty is dropped together with its label, so no bare label is left
  // standing.
  figures: ({ answer }) =>
    [
      { label: 'GSTIN', value: textOf(answer.gstin) },
      { label: 'Filing Period', value: textOf(answer.fp) },
    ].filter(({ value }) => value),
  body: Gstr3bTables,
  buttons: [
    {
      text: 'DRC-01B / 01C Shield',
      icon: shieldCheckmarkOutline,
      corvelTask: 'GST_AUDIT',
      // The sheet is held to the same check of the filters as other actions, because it sends the
      // dates on.
      mayOpen: ({ check }) => check(),
      sheet: Shield,
    },
  ],
};

/**
 * Being a function declaration it is hoisted, which lets the description above refer to it. A
 * period that runs from April into May is asked about as April, while both dates go along
 * unchanged.
 */
function Shield({
  isOpen,
  onClose,
  filters: { from_date, to_date },
}: ReportSheetProps<Gstr3bFilters, ReportAnswer, Gstr3bPart>) {
  return (
    <DrcShieldModal
      isOpen={isOpen}
      onClose={onClose}
      fromDate={from_date}
      toDate={to_date}
      // The field names none where the dates are no whole month.
      period={from_date.slice(0, 7)}
    />
  );
}

/**
 * The screen is built once, when the module loads, and not on each render.
 */
const Gstr3bScreen = reportScreen(gstr3b);
export default Gstr3bScreen;
