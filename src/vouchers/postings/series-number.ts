import { useEffect, useEffectEvent, useMemo, useState } from 'react';
import { textOf } from '@/core/answers';
import {
  askNextNumber,
  type NumberedForm,
  useVoucherNumber,
} from '@/shared/voucher-number/next-number';
import type { NumberParts } from '@/shared/voucher-number/number-field';
import {
  continued,
  readNumbering,
  type VoucherNumber,
  type VoucherSeries,
} from '@/shared/voucher-number/voucher-number';
import { journalPath } from '../journals/entry-modes';
import { journalCode } from '../journals/journal-entry';
import { havalaNumber } from './havala';

interface FirstNumber {
  series: readonly VoucherSeries[];
  number: VoucherNumber;
}

/** The next number of the series that the key marks; of the everyday one where there is none. */
export async function firstHavalaNumber(key: string): Promise<FirstNumber> {
  const usual = (await askNextNumber({ vou_name_s: journalCode, trans_prefix: '' })) ?? {};
  const { series } = readNumbering(usual);
  const own = series.find(({ vou_prefix }) => textOf(vou_prefix).toUpperCase().includes(key));
  const proposed = textOf(usual.trans_prefix);
  const trans_prefix = textOf(own?.vou_prefix) || proposed || `${key}/`;
  const { trans_no } = usual;
  const next =
    trans_prefix === proposed
      ? usual
      : own
        ? await askNextNumber({ vou_name_s: journalCode, trans_prefix, series_id: own.id })
        : { trans_no };
  const first = { trans_prefix, trans_no: 1, trans_number: '' };
  return { series, number: continued(first, next ?? {}, havalaNumber(key), series) };
}

/** The number of a journal that the service posts. Its sheet is mounted anew at each opening. */
export function useHavalaSeriesNumber({ change, late }: NumberedForm, key: string): NumberParts {
  const [series, setSeries] = useState<readonly VoucherSeries[]>([]);
  const rule = useMemo(() => havalaNumber(key), [key]);
  const work = useVoucherNumber(
    { change, late },
    { path: journalPath, code: journalCode, rule, series },
  );
  const begin = useEffectEvent(() => {
    const first = firstHavalaNumber(key);
    // They are offered also to somebody who has typed a number meanwhile.
    void first.then(({ series }) => setSeries(series));
    late('number').run(first, ({ number }) => change(() => number));
  });
  useEffect(() => begin(), []);
  return useMemo(() => ({ series, rule, work }), [series, rule, work]);
}
