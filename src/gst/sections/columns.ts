import { textOf } from '@/core/answers';
import { sumDecimals } from '@/core/decimal';
import type { JsonRecord } from '@/core/json';
import { formatGstCell, type GstCellType } from './cells';

type Rows = readonly JsonRecord[];
type Value = (row: JsonRecord) => unknown;

/** A column of a section. */
export interface GstrSectionColumn {
  /** Names the cell in a row of the table. A key that begins with `_` is no member of the rows. */
  key: string;
  title: string;
  type?: GstCellType;
  resolve: Value;
  /** Of the badge above the table. */
  summaryLabel?: string;
  computeSummary?: (rows: Rows) => string;
  /** Added up over all rows, or once for each document. */
  footerSum?: boolean;
  footerDedupById?: boolean;
}

type Names = readonly [string, ...string[]];

/** The first of these members that says something; 0 says nothing. */
export function firstSet(row: JsonRecord, ...names: Names): string {
  const found = names.map((name) => row[name]).find(Boolean);
  return found === undefined ? '' : String(found);
}

/** The first of these members that the row has, be it 0 or empty. */
function firstPresent(otherwise: unknown, names: Names): Value {
  return (row) =>
    names.map((name) => row[name]).find((value) => value !== undefined && value !== null) ??
    otherwise;
}

/** Each kind of column reads the members that it is given, and is called by the first of them. */
export function text(title: string, ...names: Names): GstrSectionColumn {
  return { key: names[0], title, resolve: (row) => firstSet(row, ...names) };
}

export function date(title: string, ...names: Names): GstrSectionColumn {
  return { ...text(title, ...names), type: 'date' };
}

export function number(title: string, ...names: Names): GstrSectionColumn {
  return { key: names[0], title, type: 'number', resolve: firstPresent(0, names) };
}

/** A text in which 0 is an answer too. */
export function textAsSent(title: string, name: string, otherwise = ''): GstrSectionColumn {
  return { key: name, title, resolve: firstPresent(otherwise, [name]) };
}

/**
 * An invoice takes a row for each of its rates. Its number and its value count once. Vouchers of two kinds
 * may share an id.
 */
export function dedupeRowsById<Row extends { id?: unknown; vou_name_s?: unknown }>(
  rows: readonly Row[],
): readonly Row[] {
  const seen = new Set<string>();
  return rows.filter(({ id, vou_name_s }) => {
    if (textOf(id) === '') return true;
    const document = `${textOf(vou_name_s)} ${textOf(id)}`;
    const isNew = !seen.has(document);
    seen.add(document);
    return isNew;
  });
}

export function sumOf({ resolve, type }: GstrSectionColumn, rows: Rows): string {
  return formatGstCell(sumDecimals(rows.map(resolve)), type ?? 'number');
}

/** A badge tells how many different ones there are. */
export function distinct(summaryLabel: string, column: GstrSectionColumn): GstrSectionColumn {
  const computeSummary = (rows: Rows) => {
    const texts = new Set(rows.map((row) => textOf(column.resolve(row))));
    texts.delete('');
    return String(texts.size);
  };
  return { ...column, summaryLabel, computeSummary };
}

/** A badge tells how many documents there are. */
export function documents(summaryLabel: string, column: GstrSectionColumn): GstrSectionColumn {
  return {
    ...column,
    summaryLabel,
    computeSummary: (rows) => String(dedupeRowsById(rows).length),
  };
}

/** The value of a whole document, which each of its rows repeats. */
export function ofDocument(summaryLabel: string, column: GstrSectionColumn): GstrSectionColumn {
  return {
    ...column,
    summaryLabel,
    computeSummary: (rows) => sumOf(column, dedupeRowsById(rows)),
    footerDedupById: true,
  };
}

export function totalled(column: GstrSectionColumn): GstrSectionColumn {
  return { ...column, footerSum: true };
}

/** The total stands below the column and in a badge. */
export function summed(summaryLabel: string, column: GstrSectionColumn): GstrSectionColumn {
  return { ...totalled(column), summaryLabel, computeSummary: (rows) => sumOf(column, rows) };
}
