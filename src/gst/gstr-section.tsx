/*
 * Shows the vouchers of one section, named by the address, for either kind of return. `sectionOf`
 * describes the screen: `load` asks the service by section, period and GSTIN, `sectionRecords`
 * turns the answer into vouchers, and `rows` narrows them by the GSTIN now in the filter. The
 * answer keeps the text it was asked with, because the filter can move on before the next request.
 * `SectionBody` compares the two and reads again when the answer is too narrow.
 */
import { useEffect, useEffectEvent } from 'react';
import { sumDecimals } from '@/core/decimal';
import { isRecord, recordOf } from '@/core/json';
import { finding } from '@/core/typed-text';
import { formatInr } from '@/shared/report/formats';
import { InsteadOfRows } from '@/shared/report/InsteadOfRows';
import { ReportBody } from '@/shared/report/ReportBody';
import { reportScreenOfKind } from '@/shared/report/ReportScreen';
import type { ReportBodyProps } from '@/shared/report/report-controls';
import type { ReportDescription } from '@/shared/report/report-description';
import type { ReportPeriod } from '@/shared/report/report-filters';
import { fetchGstrSection, type GstReturnKind } from './gst-api';
import { getCurrentMonthRange } from './return-periods';
import {
  amountColumns,
  searchedTexts,
  type TaxedVoucher,
  taxedVoucherOf,
  voucherBadges,
  voucherCard,
  voucherCells,
  voucherTotals,
} from './taxed-vouchers';

/** The vouchers of any section of GSTR-1 or GSTR-2, all in the same columns. The address names it. */

interface SectionFilters extends ReportPeriod {
  section: string;
  gstin: string;
}

interface SectionAnswer {
  records: readonly TaxedVoucher[];
  /** The service was asked for GSTINs with this text in them. */
  gstin: string;
}

type SectionReport = ReportDescription<SectionFilters, SectionAnswer, TaxedVoucher>;

const failed = 'Failed to load section records.';

/** The list under the first of its names that has any value, be it an empty list or no list at all. */
export function sectionRecords(answer: unknown): readonly TaxedVoucher[] {
  const { records, rows, invoices } = recordOf(answer);
  // An empty array counts as a value: `{ records: [], rows: [x] }` gives no vouchers. An answer
  // that is itself an array is reached by the last alternative, and entries that are not records
  // are dropped before they are converted.
  const list = records || rows || invoices || answer;
  return Array.isArray(list)
    ? list
        .filter(isRecord)
        .map((row) => taxedVoucherOf(row, ['place_of_supply', 'state_name', 'pos']))
    : [];
}

function sectionOf(kind: GstReturnKind): SectionReport {
  // Held in a constant so that `body` can pass the finished report to `SectionBody`; the arrow
  // function reads it only when called, after the assignment.
  const report: SectionReport = {
    title: kind.toUpperCase(),
    heading: (_, { address }) => `${kind} • ${address.section}`.toUpperCase(),
    backPath: `/reports/gst/${kind}`,
    texts: { empty: ({ filters }) => `No records in ${filters.section.toUpperCase()}.`, failed },
    filters: {
      // Each value falls back by itself when the address lacks it. An address with only
      // `from_date` keeps that date and takes `to_date` from the current month.
      start: ({ address }) => {
        const month = getCurrentMonthRange();
        return {
          section: address.section || 'b2b',
          from_date: address.from_date || month.from_date,
          to_date: address.to_date || month.to_date,
          gstin: '',
        };
      },
      fields: () => [
        {
          kind: 'text',
          key: 'gstin',
          label: 'GSTIN',
          placeholder: 'Filter by GSTIN...',
          autoComplete: 'off',
        },
      ],
      drawAtOnce: ['gstin'],
    },
    // Returns the trimmed text along with the records, since `SectionBody` must know what this
    // answer was limited to, whatever the filter says by then.
    load: async ({ section, from_date, to_date, gstin }) => {
      const asked = gstin.trim();
      const answer = await fetchGstrSection(kind, section, { from_date, to_date, gstin: asked });
      return { records: sectionRecords(answer), gstin: asked };
    },
    // Narrows the loaded records without a request. It can only take away: records that the
    // service left out for the asked GSTIN come back through a new `load`.
    rows: ({ records }, filters) => {
      const isFound = finding(filters.gstin);
      return records.filter(({ gstin }) => isFound([gstin]));
    },
    search: { placeholder: 'Search party, invoice no...', fields: searchedTexts },

    table: ({ filters: { section }, rows }) => {
      const totals = voucherTotals(rows);
      return {
        id: `${kind}-${section}`,
        title: `${kind} - ${section}`.toUpperCase(),
        badges: voucherBadges(rows.length, totals, 'Total'),
        columns: [
          { key: 'date', title: 'Date', footer: `Total (${rows.length})` },
          { key: 'number', title: 'Invoice No.' },
          { key: 'party', title: 'Party Name' },
          { key: 'gstin', title: 'GSTIN' },
          { key: 'place', title: 'Place of Supply' },
          ...amountColumns(totals, 'Taxable', 'Total'),
        ],
      };
    },
    cells: voucherCells,
    // CGST and SGST share one figure to save room on the card; the table has the amounts from
    // `amountColumns`. They are added with `sumDecimals`, not with a plain plus.
    card: (record) => {
      const { igst, cgst, sgst } = record.amounts;
      return voucherCard(record, [
        { label: 'IGST', value: formatInr(igst) },
        { label: 'CGST + SGST', value: formatInr(sumDecimals([cgst, sgst])) },
      ]);
    },
    body: (props) => <SectionBody {...props} report={report} />,
  };
  return report;
}

interface SectionBodyProps extends ReportBodyProps<SectionFilters, SectionAnswer, TaxedVoucher> {
  report: SectionReport;
}

/** An answer for one GSTIN must not pass for all records once the filter asks for more. */
function SectionBody({ report, ...props }: SectionBodyProps) {
  const { shown, filters, reload } = props;
  // Looks for the asked text inside the present filter. Asked with `27A`, the answer still serves
  // a filter of `27AB`, whose records are among those loaded. A filter of `27` does not contain
  // `27A`, so the answer is partial.
  const partial = finding(shown.answer.gstin)([filters.gstin]) ? undefined : shown.answer;
  // An effect event calls the latest `reload` without making it a dependency. Were `reload` in the
  // list, a new function on a later drawing could start another request for the same answer.
  const readAnew = useEffectEvent(() => void reload());
  // Once for each such answer: after a failure the user decides.
  useEffect(() => {
    // The dependency is the answer object itself, so typing on while the same answer stays partial
    // asks no second time. A new answer that is again too narrow does.
    if (partial) readAnew();
  }, [partial]);
  return partial ? (
    <InsteadOfRows isTrouble text={failed} again={() => void reload()} />
  ) : (
    <ReportBody report={report} {...props} />
  );
}

const GstrSectionScreen = reportScreenOfKind({
  'gstr-1': sectionOf('gstr-1'),
  'gstr-2': sectionOf('gstr-2'),
});
export default GstrSectionScreen;
