/*
 * Turns a report's table into the title, headers and rows of a file, taking the columns from the
 * table and the values from the report's cells, or from the raw row where it has none.
 */
import type { CsvTable } from '@/shared/report/csv';
import type { LoadedReport, ShownReport } from '@/shared/report/report-answer';
import type { ReportTable } from '@/shared/report/report-rows';

interface TabledReport<Filters, Answer, Row extends object> {
  title: string;
  table(shown: ShownReport<Filters, Answer, Row>): ReportTable;
  cells?(row: Row, loaded: LoadedReport<Filters, Answer>): object;
}

/** What the table writes into its file, for the cards, which have no "Excel" of their own. */
export function tableFile<Filters, Answer, Row extends object>(
  report: TabledReport<Filters, Answer, Row>,
  shown: ShownReport<Filters, Answer, Row>,
): CsvTable {
  const { title = report.title, columns = [] } = report.table(shown);
  const lines = shown.rows.map((row) => report.cells?.(row, shown) ?? row);
  return {
    title,
    headers: ['#', ...columns.map((column) => column.title)],
    rows: lines.map((line, index) => {
      // Values are looked up by column key, so their order in the row does not matter.
      const cells = new Map(Object.entries(line));
      return [index + 1, ...columns.map(({ key }) => cells.get(key))];
    }),
  };
}
