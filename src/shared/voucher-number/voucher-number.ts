import { firstFilled, textOf } from '@/core/answers';
import type { JsonRecord } from '@/core/json';
import type { RecordId } from '@/core/record-id';
import { fyShortLabel, padSeriesNumber } from '../code-tables/numbering';

/** A prefix under which vouchers of one type are counted, as the service keeps it. */
export interface VoucherSeries {
  id?: RecordId;
  vou_prefix?: string | null;
  vou_no_digit?: number | string | null;
  no_digit?: number | string | null;
  is_default?: number | string | null;
}

/** The number that the service would give next. */
export interface NextNumber {
  trans_prefix?: string | null;
  trans_no?: RecordId | null;
  trans_number?: string | null;
  vou_no_digit?: number | string | null;
}

export interface Numbering {
  series: readonly VoucherSeries[];
  next: NextNumber;
}

export interface NumberRule {
  /** Begins the prefix of a firm without series: "SQ" of SQ/26-27/. */
  letters: string;
  /** The series of a new voucher for which the service has no next number. */
  startsWith?: 'first series' | 'default series';
  /** The digits of such a first number; 4 when left out. */
  startWidth?: (series: VoucherSeries | undefined, next: NextNumber) => unknown;
}

export interface VoucherNumber {
  trans_prefix: string;
  trans_no: RecordId;
  /** Prefix and padded number. */
  full: string;
}

const usualWidth = 4;

/** The prefix of a firm without series, such as SQ/26-27/. */
export function usualPrefix(letters: string): string {
  return `${letters}/${fyShortLabel()}/`;
}

/** The prefixes to choose from; a stored voucher's own one stays among them, an empty one too. */
export function prefixChoices(
  current: string,
  series: readonly VoucherSeries[],
  letters: string,
): string[] {
  const offered = series.map(({ vou_prefix }) => textOf(vou_prefix));
  return [...new Set([current, ...(offered.length > 0 ? offered : [usualPrefix(letters)])])];
}

/** The number under which a new voucher begins: the service's next one, else the first of a series. */
export function firstNumber(rule: NumberRule, { series, next }: Numbering): VoucherNumber {
  const { letters, startsWith, startWidth = () => usualWidth } = rule;
  const marked = startsWith === 'default series' && series.find(isDefaultRow);
  const row = marked || series[0];
  const trans_prefix = textOf(next.trans_prefix) || textOf(row?.vou_prefix) || usualPrefix(letters);
  const trans_no = next.trans_no && textOf(next.trans_no) ? next.trans_no : 1;
  const width = Number(startWidth(row, next)) || usualWidth;
  const full = textOf(next.trans_number) || trans_prefix + padSeriesNumber(trans_no, width);
  return { trans_prefix, trans_no, full };
}

/** The full number after the prefix or the number within its series has been changed. */
export function fullNumber(
  trans_prefix: string,
  trans_no: RecordId,
  series: readonly VoucherSeries[],
): string {
  const row = series.find(({ vou_prefix }) => textOf(vou_prefix) === textOf(trans_prefix));
  return trans_prefix + padSeriesNumber(trans_no, seriesWidth(row));
}

/** The digits that a series wants. */
export function seriesWidth(row: VoucherSeries | undefined): number {
  const digits = firstFilled({ ...row } as JsonRecord, ['vou_no_digit', 'no_digit']);
  return Number(digits) || usualWidth;
}

export function isDefaultRow({ is_default }: { is_default?: unknown }): boolean {
  return textOf(is_default) === '1';
}
