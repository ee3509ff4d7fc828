import type { Row } from '../books';
import { financialYearOf } from '../calendar';
import { text } from '../desk';
import { refuseFields } from '../envelope';
import type { Entry } from './postings';

/** A run of numbers. The first one of a code is for everyday use. */
export interface Series {
  /** The voucher code, `vou_name_s`. */
  code: string;
  title: string;
  /** Stands before the year: "INV" in INV/26-27/0001. Without it, the numbers are not the firm's own. */
  prefix?: string;
  order_type?: string;
  /** What a firm has set for it; without these it is numbered as INV/26-27/0001. */
  id?: number;
  separator?: string;
  yearFormat?: string;
  start?: number;
  digits?: number;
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
  const offered = series.filter(
    (each) => each.prefix !== undefined && (!code || each.code === code),
  );
  return offered.map((each, at) => ({
    id: each.id,
    vou_name_s: each.code,
    vou_prefix: fullPrefix(each, year),
    auto_start: each.start ?? 1,
    vou_no_digit: each.digits ?? 4,
    is_default: offered.findIndex((other) => other.code === each.code) === at ? 1 : 0,
    order_type: each.order_type ?? '',
  }));
}

/** "INV/26-27/": what all numbers of a series begin with in a year. */
function fullPrefix({ prefix, separator = '/', yearFormat = 'yy-yy' }: Series, year: string) {
  const years = year.split('-');
  const written = yearFormat
    .split('-')
    .map((form, at) => (form === 'Y' ? years[at] : years[at]?.slice(2)))
    .join('-');
  return [...(prefix ? [prefix] : []), written, ''].join(separator);
}

/** The next free number of a prefix, of the year's everyday one when none is named. */
export function nextNumber(
  type: Pick<VoucherType, 'series'>,
  rows: readonly Row[],
  year: string,
  prefix?: string,
) {
  const offered = seriesOf(type, year);
  const trans_prefix = prefix ?? offered[0]?.vou_prefix ?? '';
  const series = offered.find(({ vou_prefix }) => vou_prefix === trans_prefix);
  const { auto_start = 1, vou_no_digit = 4 } = series ?? {};
  const used = rows
    .filter((row) => row.trans_prefix === trans_prefix)
    .map(({ trans_no }) => Number(trans_no) || 0);
  const trans_no = Math.max(auto_start - 1, ...used) + 1;
  const trans_number = trans_prefix + String(trans_no).padStart(vou_no_digit, '0');
  return { trans_prefix, trans_no, trans_number, vou_no_digit };
}

/** A number serves once, whatever the date says; a revision keeps that of the document whose place it takes. */
export function requireFreeNumber(type: VoucherType, row: Row, rows: readonly Row[]): void {
  const isOurs = type.series.some(({ code, prefix }) => prefix && code === row.vou_name_s);
  if (!isOurs) return;
  const number = text(row[type.numberField]);
  const isUsed = rows.some(
    (other) =>
      other.id !== row.id &&
      !other.revised_by &&
      other.vou_name_s === row.vou_name_s &&
      text(other[type.numberField]) === number,
  );
  if (isUsed) throw refuseFields({ [type.numberField]: `Number ${number} is already in use.` });
}
