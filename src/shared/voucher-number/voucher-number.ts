import { firstFilled, textOf, unwrapData } from '@/core/answers';
import { isRecord, type JsonRecord, recordOf } from '@/core/json';
import { findById, type RecordId } from '@/core/record-id';
import { fyShortLabel, padSeriesNumber } from '../code-tables/numbering';
import type { Check } from '../form/checks';

/** A voucher's number as forms hold it and the service stores it. */
export interface VoucherNumber {
  trans_prefix: string;
  /** As the service gave it, or the text that was typed. */
  trans_no: RecordId;
  /** Prefix and number, as printed. */
  trans_number: string;
}

/** The number as it is shown. Some vouchers are stored in its two parts alone. */
export function fullNumber({ trans_prefix, trans_no, trans_number }: VoucherNumber): string {
  return trans_number.trim() || `${trans_prefix}${trans_no}`.trim();
}

/** Taken out of its field and not replaced: the voucher would be saved under its prefix alone. */
export function lacksNumber(number: VoucherNumber): boolean {
  return textOf(number.trans_no) === '' && fullNumber(number) === number.trans_prefix.trim();
}

export const numberCheck: Check<VoucherNumber> = {
  key: 'trans_number',
  message: 'Voucher Number is required.',
  fails: lacksNumber,
};

/** A prefix under which vouchers of one type are counted, as the service keeps it. */
export interface VoucherSeries {
  id?: RecordId;
  /** The code of the vouchers that it counts. */
  vou_name_s?: string | null;
  vou_prefix?: string | null;
  vou_no_digit?: number | string | null;
  no_digit?: number | string | null;
  is_default?: number | string | null;
  order_type?: string | null;
}

/** The number that the service would give next. */
export interface NextNumber {
  trans_prefix?: string | null;
  trans_no?: RecordId | null;
  trans_number?: string | null;
  vou_no_digit?: number | string | null;
}

/** A voucher as it is stored, or as its form holds it. */
export interface NumberedVoucher extends NextNumber {
  doc_no?: string | null;
}

export interface Numbering {
  series: readonly VoucherSeries[];
  next: NextNumber;
}

export interface NumberRule {
  /** Holds the voucher's own full number; `trans_number` unless that is the supplier's. */
  field?: 'trans_number' | 'doc_no';
  /** Another prefix brings the number that the service gives next under it. Else the voucher keeps its own. */
  asksNext?: boolean;
  /** With the prefix of the service's answer, which may write the year into that of a series. */
  takesPrefix?: boolean;
  /** Begins the prefix of a firm without series: "SQ" of SQ/26-27/. */
  letters: string;
  /** That prefix does not name the year: STJV/. */
  withoutYear?: boolean;
  /** The series of a new voucher for which the service has no next number. */
  startsWith?: 'first series' | 'default series';
  /** The digits of such a first number; 4 when left out. */
  startWidth?: (series: VoucherSeries | undefined, next: NextNumber) => unknown;
  /** The digits of a number that was typed or follows another prefix; those of its series when left out. */
  digits?: number;
  /** The same for a number that the service names without its prefix, where that differs. */
  answeredDigits?: number;
  /** Stands for a number left blank, which the service gives with the save. Without it, blank is 1. */
  whenBlank?: string;
  /** In a firm without series the prefix is typed; without this it is the usual one. */
  typedPrefix?: boolean;
}

const usualWidth = 4;

/** The voucher's own number, whichever field holds it. */
export function numberOf(
  voucher: NumberedVoucher,
  { field = 'trans_number' }: NumberRule,
): VoucherNumber {
  const { trans_prefix, trans_no } = voucher;
  return {
    trans_prefix: textOf(trans_prefix),
    trans_no: trans_no ?? '',
    trans_number: textOf(voucher[field]),
  };
}

/** The same in the fields of a form, which may have the supplier's number, too. */
export function withNumber(
  { trans_number: other }: VoucherNumber,
  { trans_prefix, trans_no, trans_number }: VoucherNumber,
  { field = 'trans_number' }: NumberRule,
): VoucherNumber {
  return { trans_prefix, trans_no, trans_number: other, [field]: trans_number };
}

/** What the answer of a `form-data` path, or of `vouchers/next-number`, says about numbers. */
export function readNumbering(answer: unknown): Numbering {
  const formData = recordOf(unwrapData(answer));
  const next = recordOf(formData.next_number);
  const series = formData.series ?? next.series;
  return { series: Array.isArray(series) ? withYear(series.filter(isRecord), next) : [], next };
}

/** A series may be listed without the year that its numbers have. The proposed number tells it for its own one. */
function withYear(series: readonly VoucherSeries[], next: JsonRecord): readonly VoucherSeries[] {
  const vou_prefix = textOf(next.trans_prefix);
  if (!vou_prefix) return series;
  const prefixOf = (row: VoucherSeries | undefined) => textOf(row?.vou_prefix);
  const [longest] = series
    .map(prefixOf)
    .filter((prefix) => vou_prefix.startsWith(prefix))
    .sort((a, b) => b.length - a.length);
  const listed = prefixOf(findById(series, next.series_id)) || longest;
  return series.map((row) => (listed && prefixOf(row) === listed ? { ...row, vou_prefix } : row));
}

/** The prefix of a firm without series, such as SQ/26-27/. */
export function usualPrefix({ letters, withoutYear }: NumberRule): string {
  return withoutYear ? `${letters}/` : `${letters}/${fyShortLabel()}/`;
}

/**
 * The prefixes to choose from; a stored voucher's own one stays among them, an empty one too. None where it is
 * typed.
 */
export function prefixChoices(
  current: string,
  series: readonly VoucherSeries[],
  rule: NumberRule,
): string[] {
  const known = series.map(({ vou_prefix }) => textOf(vou_prefix));
  if (known.length === 0 && rule.typedPrefix) return [];
  const offered = new Set(known.length > 0 ? known : [usualPrefix(rule)]);
  // In one order whichever is chosen: the arrow keys choose on their way through the list.
  return offered.has(current) ? [...offered] : [current, ...offered];
}

/** The number under which a new voucher begins: the service's next one, else the first of a series. */
export function firstNumber(rule: NumberRule, { series, next }: Numbering): VoucherNumber {
  const { startsWith, startWidth = () => usualWidth } = rule;
  const marked = startsWith === 'default series' && series.find(isDefaultRow);
  const row = marked || series[0];
  const trans_prefix = textOf(next.trans_prefix) || textOf(row?.vou_prefix) || usualPrefix(rule);
  const trans_no = given(next.trans_no) ?? 1;
  const width = Number(startWidth(row, next)) || usualWidth;
  const trans_number = textOf(next.trans_number) || trans_prefix + padSeriesNumber(trans_no, width);
  return { trans_prefix, trans_no, trans_number };
}

/**
 * The same under a prefix of the voucher's own. The service may propose the next number of another series,
 * whose text would not do.
 */
export function firstNumberUnder(
  trans_prefix: string,
  rule: NumberRule,
  next: NextNumber,
): VoucherNumber {
  const isOwn = ['', trans_prefix].includes(textOf(next.trans_prefix));
  const { trans_no } = next;
  const series = [{ vou_prefix: trans_prefix }];
  return firstNumber(rule, { series, next: isOwn ? next : { trans_no } });
}

/** The number after its prefix or the number within the series was changed by hand. */
export function renumbered(
  number: VoucherNumber,
  change: Partial<Omit<VoucherNumber, 'trans_number'>>,
  rule: NumberRule,
  series: readonly VoucherSeries[],
): VoucherNumber {
  const { trans_prefix, trans_no } = { ...number, ...change };
  const isBlank = change.trans_no === undefined && !given(trans_no) && !rule.whenBlank;
  return whole({ trans_prefix, trans_no: isBlank ? 1 : trans_no }, rule, series, rule.digits);
}

/** The number after the service has named the next one under its prefix. */
export function continued(
  number: VoucherNumber,
  next: NextNumber,
  rule: NumberRule,
  series: readonly VoucherSeries[],
): VoucherNumber {
  const trans_prefix = (rule.takesPrefix && textOf(next.trans_prefix)) || number.trans_prefix;
  const trans_no = given(next.trans_no) ?? number.trans_no;
  const digits = rule.answeredDigits ?? rule.digits;
  const composed = whole({ trans_prefix, trans_no }, rule, series, digits);
  return { ...composed, trans_number: textOf(next.trans_number) || composed.trans_number };
}

function whole(
  { trans_prefix, trans_no }: Omit<VoucherNumber, 'trans_number'>,
  { whenBlank = '' }: NumberRule,
  series: readonly VoucherSeries[],
  digits = seriesWidth(seriesOf(trans_prefix, series)),
): VoucherNumber {
  const number = padSeriesNumber(textOf(trans_no) || whenBlank, digits);
  return { trans_prefix, trans_no, trans_number: trans_prefix + number };
}

export function seriesOf(
  prefix: string,
  series: readonly VoucherSeries[],
): VoucherSeries | undefined {
  return series.find(({ vou_prefix }) => textOf(vou_prefix) === textOf(prefix));
}

/** The everyday series of a type of voucher; none where the list does not tell the types apart. */
export function usualSeries(
  code: string,
  series: readonly VoucherSeries[],
): VoucherSeries | undefined {
  const own = series.filter(({ vou_name_s }) => vou_name_s === code);
  return own.find(isDefaultRow) ?? own[0];
}

/** The digits that a series wants. */
export function seriesWidth(row: VoucherSeries | undefined): number {
  return Number(firstFilled(row, ['vou_no_digit', 'no_digit'])) || usualWidth;
}

export function isDefaultRow({ is_default }: { is_default?: unknown }): boolean {
  return textOf(is_default) === '1';
}

function given(number: RecordId | null | undefined): RecordId | undefined {
  return textOf(number) === '' ? undefined : (number ?? undefined);
}
