import type { CellObject, WorkBook } from '@e965/xlsx';
import { formatDate } from '@/core/dates';

/** A number, a date as DD-MM-YYYY, or any other text; an empty cell is an empty text. */
export type Cell = string | number;

export interface SheetOfCells {
  name: string;
  /** Down to the last filled one, empty ones included, and all equally long. */
  rows: Cell[][];
}

const megabyte = 2 ** 20;
const largestFile = 20 * megabyte;

const unreadable = 'The file is damaged, locked with a password, or no spreadsheet.';

/**
 * Every sheet of an xlsx, xls or csv file, in its order. What a csv holds stays as it is written:
 * whoever knows the file can tell whether 03/04/2026 lies in March or in April.
 */
export async function readSpreadsheet(file: Blob): Promise<SheetOfCells[]> {
  if (file.size > largestFile) {
    throw new Error(`The file is larger than ${largestFile / megabyte} MB.`);
  }
  const [{ read, SSF }, bytes] = await Promise.all([import('@e965/xlsx'), file.arrayBuffer()]);
  const text = textIn(new Uint8Array(bytes));
  const type = text === undefined ? 'array' : 'string';
  let book: WorkBook;
  try {
    book = read(text ?? bytes, { type, dense: true, cellNF: true, raw: true });
  } catch (cause) {
    throw new Error(unreadable, { cause });
  }
  const { date1904 = false } = book.Workbook?.WBProps ?? {};

  const cellOf = ({ t: type, v: value, w: shown = '', z: format }: CellObject): Cell => {
    if (type === 's') return String(value);
    if (type !== 'n' || typeof value !== 'number') return shown;
    if (!SSF.is_date(format)) return value;
    // A time of day, without a date.
    if (value < 1) return shown;
    const { y, m, d }: Record<'y' | 'm' | 'd', number> = SSF.parse_date_code(value, { date1904 });
    return formatDate(`${y}-${m}-${d}`);
  };
  const sheets = book.SheetNames.map((name) => {
    const cells = book.Sheets[name]?.['!data'] ?? [];
    // Both lists have gaps where nothing was entered.
    const rows = Array.from(cells, (row) =>
      Array.from(row ?? [], (cell) => (cell ? cellOf(cell) : '')),
    );
    return { name, rows: evenRows(rows) };
  });
  // Anything can be read as text; a picture shows by signs that no text has.
  if (sheets.some(({ rows }) => rows.flat().some((cell) => String(cell).includes('\0')))) {
    throw new Error(unreadable);
  }
  return sheets;
}

/**
 * The text of a file that is no workbook, whatever its name says: many a bank's .xls is a table of
 * plain text.
 */
function textIn(bytes: Uint8Array): string | undefined {
  const startsWith = (...start: number[]) => start.every((byte, at) => bytes[at] === byte);
  const isWorkbook = startsWith(0x50, 0x4b, 0x03, 0x04) || startsWith(0xd0, 0xcf, 0x11, 0xe0);
  if (isWorkbook) return undefined;
  if (startsWith(0xff, 0xfe)) return new TextDecoder('utf-16le').decode(bytes);
  try {
    return new TextDecoder('utf-8', { fatal: true }).decode(bytes);
  } catch {
    return new TextDecoder('windows-1252').decode(bytes);
  }
}

/** Without the empty cells at the right and the bottom, which some programs keep by the million. */
function evenRows(rows: Cell[][]): Cell[][] {
  const lengths = rows.map((row) => row.findLastIndex((cell) => cell !== '') + 1);
  const width = lengths.reduce((most, length) => Math.max(most, length), 0);
  const height = lengths.findLastIndex((length) => length > 0) + 1;
  return rows
    .slice(0, height)
    .map((row) => Array.from({ length: width }, (_, at) => row[at] ?? ''));
}
