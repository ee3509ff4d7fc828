import { textOf } from '@/core/answers';
import { comparable } from '@/core/typed-text';
import type { LoadedReport, ReportSearch } from './report-answer';
import type { ReportDescription } from './report-description';

/**
 * The rows of an answer, and those of them that hold a text in one of their searched fields. All of
 * them where the service searches. The fields are read once, at the first search.
 */
export function rowSearch<Filters extends object, Answer, Row extends object>(
  report: Pick<ReportDescription<Filters, Answer, Row>, 'rows' | 'search'>,
  loaded: LoadedReport<Filters, Answer>,
): (text: string) => readonly Row[] {
  const rows = report.rows(loaded.answer, loaded.filters);
  const { fields, keeps }: Partial<ReportSearch<Filters, Answer, Row>> = report.search ?? {};
  if (!fields) return () => rows;
  let texts: string[] | undefined;
  return (text) => {
    if (!text) return rows;
    texts ??= rows.map((row) => comparable(fields(row, loaded).map(textOf).join('\n')));
    const sought = comparable(text);
    return rows.filter((row, index) => texts?.[index]?.includes(sought) || keeps?.(row));
  };
}
