/*
 * Shows a summary for each supplier from the last answer of the run, as a table or as cards
 * according to the user's view mode. ReadContent deals with loading and failure before any
 * supplier is drawn. Both views take their figures from figuresOf, so labels, order and formats
 * are settled in one place; the table spreads them over columns, while a card splits them between
 * subtitle and figures.
 */
import { formatInr } from '@/shared/report/formats';
import { InsteadOfRows } from '@/shared/report/InsteadOfRows';
import { ReportCards } from '@/shared/report/ReportCards';
import type { Figure } from '@/shared/report/report-rows';
import { useReportViewMode } from '@/shared/report/view-mode';
import styles from '../tables.module.css';
import { ReadContent } from './ReadContent';
import type { ReconSupplierSummary } from './records';
import type { RunLines } from './use-run-lines';

/** How each supplier stands in the lines that were asked for last. */
export function SuppliersTab({ run }: { run: RunLines }) {
  // The props named after the spread win over those of the same name in run. Without an answer the
  // empty list is passed on, so the user reads that there is no summary; undefined would leave the
  // space blank.
  return (
    <ReadContent
      {...run}
      data={run.answer?.supplierSummary ?? noSuppliers}
      again={() => run.loadReconLines()}
      failed="Failed to load reconciliation lines."
    >
      {(suppliers) => <Suppliers suppliers={suppliers} />}
    </ReadContent>
  );
}

/**
 * A single shared array, so the fallback is the same object on every render.
 */
const noSuppliers: readonly ReconSupplierSummary[] = [];

function Suppliers({ suppliers }: { suppliers: readonly ReconSupplierSummary[] }) {
  // Has to stand above the early returns, since React needs the same hooks to run on every render.
  const { isTableView } = useReportViewMode();
  // The first supplier serves twice: its absence means an empty list, and its figures supply the
  // column headings. Only their labels are used there, so any supplier would do.
  const [first] = suppliers;
  if (!first) return <InsteadOfRows text="No supplier summary available." />;
  if (!isTableView) {
    // No card gets an opener, as the summary has nothing further to open.
    return <ReportCards rows={suppliers} card={cardOf} openerOf={() => undefined} />;
  }
  return (
    <div className={styles.scroller}>
      <table className={styles.table}>
        <thead>
          <tr>
            <th scope="col">Supplier</th>
            <th scope="col">GSTIN</th>
            {figuresOf(first).map(({ label }) => (
              <th key={label} scope="col" data-numeric>
                {label}
              </th>
            ))}
          </tr>
        </thead>
        <tbody>
          {suppliers.map((supplier, place) => (
            <tr key={supplier.ctin || place}>
              <td>{supplier.party_name || '-'}</td>
              <td>{supplier.ctin || '-'}</td>
              {figuresOf(supplier).map(({ label, value }) => (
                <td key={label} data-numeric>
                  {value}
                </td>
              ))}
            </tr>
          ))}
        </tbody>
      </table>
    </div>
  );
}

/**
 * The order is relied on: headings and cells line up by it, and cardOf cuts the list after the
 * third entry. A figure inserted near the top would move another out of the card's subtitle.
 * Labels must differ from one another because they are used as keys.
 */
function figuresOf(supplier: ReconSupplierSummary): Figure[] {
  return [
    { label: 'Lines', value: `${supplier.line_count}` },
    { label: 'Matched', value: `${supplier.matched_count}` },
    { label: 'Other', value: `${supplier.other_count}` },
    { label: 'Not in 2B', value: `${supplier.not_in_2b_count}` },
    { label: 'Not in books', value: `${supplier.not_in_books_count}` },
    { label: 'ITC at risk', value: formatInr(supplier.itc_at_risk) },
    { label: 'ITC not booked', value: formatInr(supplier.itc_unclaimed) },
    { label: 'Tax diff.', value: formatInr(supplier.diff_tax) },
  ];
}

/** Of its figures a card tells the first three, the counts, beside the GSTIN. */
function cardOf(supplier: ReconSupplierSummary) {
  // With no ctin, 9 lines, 6 matched and 3 other, the subtitle is "- • Lines: 9 • Matched: 6 •
  // Other: 3", and the remaining five entries become the figures of the card.
  const figures = figuresOf(supplier);
  const counts = figures.slice(0, 3).map(({ label, value }) => `${label}: ${value}`);
  return {
    title: supplier.party_name || '-',
    subtitle: [supplier.ctin || '-', ...counts].join(' • '),
    figures: figures.slice(3),
  };
}
