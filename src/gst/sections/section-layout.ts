import type { JsonRecord } from '@/core/json';
import type { CodeOption, Labels } from '@/shared/code-tables/options';
import type { Figure } from '@/shared/report/report-rows';
import { dedupeRowsById, type GstrSectionColumn, sumOf } from './columns';

export interface GstrSectionLayout {
  summaryTitle: string;
  columns: readonly GstrSectionColumn[];
}

/** By their keys, in the order of the return. */
export interface GstrSections {
  /** Every return begins with it. */
  readonly b2b: GstrSectionLayout;
  readonly [section: string]: GstrSectionLayout;
}

/** The choice of a section, by the names that the sheets of the offline tool have. */
export function sectionOptions(sections: GstrSections, labels: Labels = {}): CodeOption[] {
  return Object.keys(sections).map((value) => ({ value, label: labels[value] ?? value }));
}

/** What stands above the rows, such as the number of invoices. */
export function sectionSummary(
  { columns }: GstrSectionLayout,
  rows: readonly JsonRecord[],
): Figure[] {
  return columns.flatMap(({ summaryLabel, computeSummary }) =>
    summaryLabel && computeSummary ? [{ label: summaryLabel, value: computeSummary(rows) }] : [],
  );
}

/** The cell of a column below its rows. */
export function sectionFooter(
  column: GstrSectionColumn,
  index: number,
  rows: readonly JsonRecord[],
): string {
  if (column.footerDedupById) return sumOf(column, dedupeRowsById(rows));
  if (column.footerSum) return sumOf(column, rows);
  return index === 0 ? `Rows (${rows.length})` : '';
}
