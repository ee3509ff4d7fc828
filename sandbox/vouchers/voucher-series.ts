import { voucherTypeCodes } from '../../src/config/masters/voucher-types';
import type { Row } from '../books';
import { type Desk, text } from '../desk';
import type { Series, VoucherType } from './voucher-types';

/** A series as a firm keeps it. */
export interface SeriesRow extends Row {
  vou_name_s: string;
  vou_name: string;
  vou_prefix: string;
  prefix_separator: string;
  fy_format: string;
  auto_start: number;
  vou_no_digit: number;
  /** 1 for the everyday one among those of its code. */
  is_default: number;
  /** 0 once it is discontinued. */
  is_active: number;
  order_type?: string;
}

const table = 'voucher-series';

/** What a firm begins with: the series that every type of voucher has. */
export function startingSeries(types: readonly VoucherType[]): SeriesRow[] {
  const all = types.flatMap(({ series }) => series);
  return all.map(({ code, title, prefix = '', order_type }, at) => ({
    id: at + 1,
    vou_name_s: code,
    vou_name: voucherTypeCodes.find((type) => type.code === code)?.name ?? title,
    vou_prefix: prefix,
    prefix_separator: '/',
    fy_format: 'yy-yy',
    auto_start: 1,
    vou_no_digit: 4,
    is_default: all.findIndex((each) => each.code === code) === at ? 1 : 0,
    is_active: 1,
    order_type,
  }));
}

/** A type of voucher with the series that the open firm offers for it, the everyday ones first. */
export function asNumbered<T extends Row>(type: VoucherType<T>, desk: Desk): VoucherType<T> {
  const isOffered = ({ vou_name_s, is_active }: Readonly<SeriesRow>) =>
    Number(is_active) === 1 && type.series.some(({ code }) => code === vou_name_s);
  const series = desk
    .read<SeriesRow>(table)
    .filter(isOffered)
    .sort((a, b) => Number(b.is_default) - Number(a.is_default))
    .map(
      (row): Series => ({
        id: row.id,
        code: row.vou_name_s,
        title: row.vou_name,
        prefix: text(row.vou_prefix),
        separator: row.prefix_separator ?? '',
        yearFormat: row.fy_format,
        start: Number(row.auto_start),
        digits: Number(row.vou_no_digit),
        order_type: row.order_type,
      }),
    );
  return { ...type, series };
}
