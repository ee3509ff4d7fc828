import { textOf } from '@/core/answers';
import type { ReportSearch } from './report-description';

/** The rows that hold the text in one of their searched fields; all of them where the service searches. */
export function searchReportRows<Row>(
  rows: readonly Row[],
  { fields }: Partial<ReportSearch<Row>> = {},
  search: string,
): readonly Row[] {
  const text = search.trim().toLowerCase();
  if (!fields || !text) return rows;
  return rows.filter((row) =>
    fields(row).some((part) => textOf(part).toLowerCase().includes(text)),
  );
}
