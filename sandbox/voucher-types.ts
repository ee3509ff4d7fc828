import type { Row } from './books';
import { financialYearOf, shortYear } from './calendar';
import { text } from './desk';
import { refuseFields } from './envelope';
import type { Entry } from './postings';

/** A run of numbers. The first one of a code is for everyday use. */
export interface Series {
  /** The voucher code, `vou_name_s`. */
  code: string;
  title: string;
  /** Stands before the year: "INV" in INV/26-27/0001. Without it, the numbers are not the firm's own. */
  prefix?: string;
  order_type?: string;
}

/** What is filed under a code and a number: documents with lines and all other vouchers. */
export interface VoucherType<T extends Row = Row> {
  table: string;
  series: readonly Series[];
  /** Where the firm's own number and date stand. */
  numberField: 'trans_number' | 'doc_no';
  dateField: 'trans_date' | 'doc_date';
  /** The ledgers that a record debits and credits; what moves no money has none. */
  posts?(row: Readonly<T>): Entry[];
}

const types = new Map<string, VoucherType>();

/** Gives the records of a table their place in the books. */
export function fileVouchers<T extends Row>(type: VoucherType<T>): void {
  types.set(type.table, type);
}

export function voucherTypes(): VoucherType[] {
  return [...types.values()];
}

export function voucherTypeOf(code: string): VoucherType | undefined {
  return voucherTypes().find(({ series }) => series.some((each) => each.code === code));
}

export function yearOf(row: Row, { dateField }: Pick<VoucherType, 'dateField'>): string {
  return financialYearOf(text(row[dateField]));
}

/** The series as they are offered in a year, all of them or those of a code. */
export function seriesOf({ series }: Pick<VoucherType, 'series'>, year: string, code?: string) {
  return series
    .map(({ code: vou_name_s, prefix, order_type }, at) => ({
      id: at + 1,
      vou_name_s,
      vou_prefix: prefix ? `${prefix}/${shortYear(year)}/` : '',
      vou_no_digit: 4,
      is_default: series.findIndex((each) => each.code === vou_name_s) === at ? 1 : 0,
      order_type: order_type ?? '',
    }))
    .filter(({ vou_name_s, vou_prefix }) => vou_prefix && (!code || vou_name_s === code));
}

/** The next free number of a prefix in a year, of the everyday one when none is named. */
export function nextNumber(
  type: Pick<VoucherType, 'series' | 'dateField'>,
  rows: readonly Row[],
  year: string,
  prefix?: string,
) {
  const trans_prefix = prefix ?? seriesOf(type, year)[0]?.vou_prefix ?? '';
  const used = rows
    .filter((row) => row.trans_prefix === trans_prefix && yearOf(row, type) === year)
    .map(({ trans_no }) => Number(trans_no) || 0);
  const trans_no = Math.max(0, ...used) + 1;
  const trans_number = trans_prefix + String(trans_no).padStart(4, '0');
  return { trans_prefix, trans_no, trans_number, vou_no_digit: 4 };
}

/** A number serves once in a year; a revision keeps that of the document whose place it takes. */
export function requireFreeNumber(type: VoucherType, row: Row, rows: readonly Row[]): void {
  const isOurs = type.series.some(({ code, prefix }) => prefix && code === row.vou_name_s);
  if (!isOurs) return;
  const number = text(row[type.numberField]);
  const isUsed = rows.some(
    (other) =>
      other.id !== row.id &&
      !other.revised_by &&
      other.vou_name_s === row.vou_name_s &&
      text(other[type.numberField]) === number &&
      yearOf(other, type) === yearOf(row, type),
  );
  if (isUsed) throw refuseFields({ [type.numberField]: `Number ${number} is already in use.` });
}
