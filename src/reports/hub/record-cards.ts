/*
 * Makes titled cards and an exportable table out of rows whose fields are not known beforehand.
 * Both card builders and the file send each value through reportCellText, so a value reads the
 * same on a card and in the file. The builders differ in what they leave out and in how they find
 * a title.
 */
import { firstFilled, textOf } from '@/core/answers';
import { formatDate } from '@/core/dates';
import { isRecord, type JsonRecord, recordOf } from '@/core/json';
import { indianFormat } from '@/core/rupees';
import type { CsvTable } from '@/shared/report/csv';
import type { Figure, ReportCard } from '@/shared/report/report-rows';
import { dateIn, formatReportCell, stripHtmlTags } from '@/shared/report/table/cell-text';
import { columnHeading, fieldWords } from '@/shared/report/table/column-headings';
import { foundColumns } from '@/shared/report/table/grid-rows';

/** How rows of any fields read as cards, and in the file of the cards. */

export function reportCellText(value: unknown, field?: string): string {
  // Numbers return before the date check, so a numeric value is never taken for a date.
  if (typeof value === 'number') return indianFormat(0, 3).format(value);
  const hasWords = Array.isArray(value) || isRecord(value) || typeof value === 'boolean';
  const text = stripHtmlTags(hasWords ? formatReportCell(value) : textOf(value));
  const date = dateIn(text, field);
  // Text that is empty once its tags are stripped becomes '-', so a cell is never blank.
  return (date ? formatDate(date) : text) || '-';
}

/** The names that an answer gives for the ids in its rows. */
export function namesIn(answer: unknown): Record<string, string> {
  const names = Object.entries(recordOf(recordOf(answer).names));
  return Object.fromEntries(names.map(([id, name]) => [id, textOf(name)]));
}

/** With all its columns, empty ones as well: a missing follow-up tells something, too. */
export function monitoringCard(row: JsonRecord, number: number): ReportCard {
  // The first filled number wins, in this order; without one the title is just the position, such
  // as "#3".
  const document = firstFilled(row, ['enq_no', 'pq_no', 'sq_no', 'po_no', 'so_no']);
  return {
    title: document ? `#${number} • ${document}` : `#${number}`,
    figures: Object.entries(row).map(([field, value]) => ({
      label: columnHeading(field),
      value: reportCellText(value, field),
    })),
  };
}

const shownFields = 8;

export function recordCard(
  row: JsonRecord,
  number: number,
  names: Readonly<Record<string, string>>,
): ReportCard {
  // The order of steps matters: id takes no place among the eight, but an empty field does. If two
  // of the first eight are empty, the card shows six figures and the ninth field does not move up.
  // Zero and false count as filled.
  const figures = Object.entries(row)
    .filter(([field]) => field !== 'id')
    .slice(0, shownFields)
    .filter(([, value]) => value !== undefined && value !== null && value !== '')
    .map(
      ([field, value]): Figure => ({
        label: fieldWords(field),
        value: reportCellText(value, field),
      }),
    );
  return { title: recordTitle(row, names) || `Record #${number}`, figures };
}

/**
 * Goes from the most telling fields to the least and stops at the first match, so moving a branch
 * changes the titles of rows that fill several of these fields.
 */
function recordTitle(row: JsonRecord, names: Readonly<Record<string, string>>): string {
  const of = (field: string) => textOf(row[field]);
  const [party, challan, section, table] = ['party_name', 'chl_no', 'section', 'table'].map(of);
  // A challan outranks the rest, with the party before it if there is one; otherwise the section
  // code follows in brackets, or nothing if that is empty.
  if (challan) {
    if (party) return `${party} (Challan #${challan})`;
    const code = of('section_code');
    return `Challan #${challan}${code && ` (${code})`}`;
  }
  if (section) return `${table && `${table} - `}Section ${section}`;
  if (of('run_id')) return `Run #${of('run_id')} (${of('period')})`;
  if (of('file_name')) return `Run: ${of('file_name')}`;
  // A month comes before party and item names, so a row with both is titled by its month. Names
  // looked up by id serve only rows that carry no name themselves.
  return (
    firstFilled(row, ['ledger_name', 'group_name']) ||
    (of('month') && `Month: ${of('month')}`) ||
    firstFilled(row, ['party_name', 'item_name', 'batch_no']) ||
    names[firstFilled(row, ['category_id', 'item_id', 'party_id'])] ||
    firstFilled(row, ['trans_number', 'doc_no', 'bill_no', 'account_name', 'particulars'])
  );
}

/** The file of the cards, headed by the plain names of the fields. */
export function recordsFile(title: string, rows: readonly JsonRecord[]): CsvTable {
  // Headers and cells are both built from this one list, which keeps them aligned. The limit of
  // eight fields does not apply here, and id is not filtered out.
  const fields = foundColumns(rows).map(({ key }) => key);
  return {
    title,
    headers: ['#', ...fields.map(fieldWords)],
    rows: rows.map((row, index) => [
      index + 1,
      ...fields.map((field) => reportCellText(row[field], field)),
    ]),
  };
}
