import type { FirmSettingsSummary } from '@/core/settings';
import { comparable } from '@/core/typed-text';
import { monthNames, parseAmount, signedBySide } from '../formats';
import { formatReportCell, stripHtmlTags } from './cell-text';
import { columnHeading, isNumericColumn } from './column-headings';

export interface ReportColumn {
  /** Field of the row records; a point in it is part of the name. */
  key: string;
  title: string;
  /** A total. When any column has one, the grid shows a footer line. */
  footer?: string;
  numeric?: boolean;
  /** Drawn as a link where the rows lead somewhere. */
  clickable?: boolean;
  /** Whether a text in it calls for attention: it stands there in red. */
  isUrgent?: (text: string) => boolean;
  /** Whether a record sums up others: it stands there in heavier type. */
  isStrong?(record: object): boolean;
  /** A line parts it from the columns before it. */
  startsPart?: boolean;
}

/** What a record of the caller takes in the grid: one line or several, which stay together. */
export type GridRow<Row> = readonly GridLine<Row>[];

export interface GridLine<Row> {
  record: Row;
  /** Of the record in the caller's rows, whatever the order on screen. */
  position: number;
  /** Counts the lines from 1 over all pages. */
  number: number;
  /** One text for each column, written when somebody first asks for them. */
  readonly cells: readonly string[];
  /** Stands over the further lines of its row. */
  isHeading: boolean;
}

export interface GridOrder {
  /** Position of the column; the row number when it is none. */
  column: number | undefined;
  isDescending: boolean;
}

type Fields = Readonly<Record<string, unknown>>;

const sampledRows = 50;

/** Columns for rows that came without: a field that only later rows have gets none. */
export function foundColumns(rows: readonly object[]): ReportColumn[] {
  const fields = new Set(rows.slice(0, sampledRows).flatMap((row) => Object.keys(row)));
  fields.delete('id');
  fields.delete('_id');
  return [...fields].map((key) => ({
    key,
    title: columnHeading(key),
    numeric: isNumericColumn(key, rows as readonly Fields[]),
  }));
}

const namedIds = new Set(['category_id', 'item_id', 'party_id']);

export interface GridTexts {
  settings: FirmSettingsSummary;
  /** Names to show for ids. */
  namesMap?: Readonly<Record<string, string>>;
  /** Figures and dates come as they are to be read, and not with the firm's own decimals. */
  hasReadyCells?: boolean;
}

/** The cells of each line that a record takes. */
export type LineCells<Row> = (record: Row) => readonly (readonly string[])[];

/**
 * Makes the texts of each record once: while somebody types into a search, the same thousands of
 * records come again and again.
 */
export function lineCells<Row extends object>(
  keys: readonly string[],
  { settings, namesMap = {}, hasReadyCells = false }: GridTexts,
  linesOf: (record: Row) => readonly object[] = (record) => [record],
): LineCells<Row> {
  const textOf = (line: Fields, key: string) => {
    const value = line[key];
    if (hasReadyCells) return stripHtmlTags(String(value ?? ''));
    const name = namedIds.has(key) ? namesMap[String(value)] : undefined;
    return formatReportCell(name ?? value, key, settings);
  };
  const made = new WeakMap<Row, readonly string[][]>();
  return (record) => {
    const known = made.get(record);
    if (known) return known;
    const cells = linesOf(record).map((line) => keys.map((key) => textOf(line as Fields, key)));
    made.set(record, cells);
    return cells;
  };
}

/** A year has tens of thousands of lines, of which a page shows 25: the others are written in their own time. */
class Line<Row> implements GridLine<Row> {
  readonly #cellsOf: LineCells<Row>;

  constructor(
    readonly record: Row,
    readonly position: number,
    readonly number: number,
    cellsOf: LineCells<Row>,
    private readonly line = 0,
    readonly isHeading = false,
  ) {
    this.#cellsOf = cellsOf;
  }

  get cells(): readonly string[] {
    return this.#cellsOf(this.record)[this.line] ?? [];
  }
}

interface Numbering<Row> {
  /** On the pages before. */
  rowsBefore?: number;
  numberOf?: ((record: Row) => number) | undefined;
  /** To count their lines, all rows are written at once. */
  takeSeveralLines?: boolean;
}

export function gridRows<Row>(
  records: readonly Row[],
  cellsOf: LineCells<Row>,
  { rowsBefore = 0, numberOf, takeSeveralLines = false }: Numbering<Row> = {},
): GridRow<Row>[] {
  let last = rowsBefore;
  const nextNumber = (record: Row) => {
    last = numberOf?.(record) ?? last + 1;
    return last;
  };
  return records.map((record, position) => {
    if (!takeSeveralLines) return [new Line(record, position, nextNumber(record), cellsOf)];
    return cellsOf(record).map(
      (_, line, { length }) =>
        new Line(record, position, nextNumber(record), cellsOf, line, line === 0 && length > 1),
    );
  });
}

/** The rows that show every word of the search, in whichever cells. */
export function searchGridRows<Row>(rows: GridRow<Row>[], search: string): GridRow<Row>[] {
  const words = comparable(search).split(/\s+/).filter(Boolean);
  if (words.length === 0) return rows;
  return rows.filter((lines) => {
    const text = comparable(lines.map(({ cells }) => cells.join('\n')).join('\n'));
    return words.every((word) => text.includes(word));
  });
}

/** The lines of all rows, in their natural order where there is no other. */
export function inOrder<Row>(rows: GridRow<Row>[], order: GridOrder | undefined): GridLine<Row>[] {
  return (order ? sortGridRows(rows, order) : rows).flat();
}

export function sortGridRows<Row>(
  rows: GridRow<Row>[],
  { column, isDescending }: GridOrder,
): GridRow<Row>[] {
  const direction = isDescending ? -1 : 1;
  return rows
    .map((row) => ({ row, key: rowKey(row, column) }))
    .sort((a, b) => {
      // Cells without a value stand last in both directions.
      if (a.key === undefined || b.key === undefined) {
        return Number(a.key === undefined) - Number(b.key === undefined);
      }
      return direction * compareKeys(a.key, b.key);
    })
    .map(({ row }) => row);
}

/** A row of several lines is sorted by the first one that has a value there. */
function rowKey<Row>(row: GridRow<Row>, column: number | undefined): number | string | undefined {
  if (column === undefined) return row[0]?.number;
  for (const { cells } of row) {
    const key = sortKey(cells[column] ?? '');
    if (key !== undefined) return key;
  }
  return undefined;
}

function compareKeys(a: number | string, b: number | string): number {
  if (typeof a !== typeof b) return typeof a === 'number' ? -1 : 1;
  if (a === b) return 0;
  return a < b ? -1 : 1;
}

const amount = /^([-+]?)₹?([-+]?\d[\d,]*(?:\.\d+)?)\s?(%|[CD]R\.?)?$/i;
const date = /^(\d{2})-(\d{2})-(\d{4})(.*)$/;
const month = new RegExp(`^(${monthNames.join('|')})[ -]+(\\d{4})$`);
/** As the tax office writes them: 05-Apr-2025. */
const shortMonths = monthNames.map((name) => name.slice(0, 3));
const namedDate = new RegExp(`^(\\d{2})-(${shortMonths.join('|')})-(\\d{4})$`);

/**
 * What a cell is sorted by. Cells come as texts that are ready to be read, so the value is found in
 * the text: 1,500.00 DR. stands below 200.00 CR., and 01-04-2025 after 31-03-2025.
 */
function sortKey(text: string): number | string | undefined {
  if (text === '' || text === '-') return undefined;
  const [, sign, figure, side] = amount.exec(text) ?? [];
  if (figure) return signedBySide(parseAmount(`${sign}${figure}`), side);
  const [, day, monthOfDay, year, time] = date.exec(text) ?? [];
  if (day) return `${year}-${monthOfDay}-${day}${time}`;
  const [, name, ofYear] = month.exec(text) ?? [];
  if (name) return `${ofYear}-${placeIn(monthNames, name)}`;
  const [, dayOfMonth, shortName, yearOfDay] = namedDate.exec(text) ?? [];
  if (shortName) return `${yearOfDay}-${placeIn(shortMonths, shortName)}-${dayOfMonth}`;
  // Numbers inside a text count by their size: INV/9 comes before INV/10.
  return text.toLowerCase().replace(/\d+/g, (digits) => digits.padStart(12, '0'));
}

function placeIn(months: readonly string[], name: string): string {
  return String(months.indexOf(name) + 1).padStart(2, '0');
}
