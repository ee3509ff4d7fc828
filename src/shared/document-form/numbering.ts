import { textOf } from '@/core/answers';
import type { RecordId } from '@/core/record-id';
import { fyShortLabel, padSeriesNumber } from '../code-tables/numbering';
import type { DocumentForm } from './document-form';
import { firstFieldThat, isFilled } from './else-rules';
import type { DocumentContext, VoucherSeries } from './lookups';

const usualWidth = 4;

export interface DocumentNumber {
  trans_prefix: string;
  trans_no: RecordId;
  /** Prefix and padded number. */
  full: string;
}

/** The prefix of a firm without series, such as SQ/26-27/. */
export function usualPrefix({ number }: DocumentForm): string {
  return `${number.letters}/${fyShortLabel()}/`;
}

/** The prefixes to choose from; a stored document's own one stays among them, an empty one too. */
export function prefixChoices(
  current: string,
  series: readonly VoucherSeries[],
  form: DocumentForm,
): string[] {
  const offered = series.map(({ vou_prefix }) => textOf(vou_prefix));
  return [...new Set([current, ...(offered.length > 0 ? offered : [usualPrefix(form)])])];
}

/** The number under which a new document begins: the service's next one, else the first of a series. */
export function firstNumber(context: DocumentContext): DocumentNumber {
  const { form, lookups } = context;
  const { startsWith, startWidth = () => usualWidth } = form.number;
  const { series, next } = lookups;
  const marked = startsWith === 'default series' && series.find(isDefaultRow);
  const row = marked || series[0];
  const trans_prefix = textOf(next.trans_prefix) || textOf(row?.vou_prefix) || usualPrefix(form);
  const trans_no = isFilled(next.trans_no) ? (next.trans_no as RecordId) : 1;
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
  return Number(firstFieldThat(isFilled, row, ['vou_no_digit', 'no_digit'])) || usualWidth;
}

export function isDefaultRow({ is_default }: { is_default?: unknown }): boolean {
  return textOf(is_default) === '1';
}
