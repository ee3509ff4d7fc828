import { useEffect, useEffectEvent, useMemo, useRef } from 'react';
import { textOf, unwrapData } from '@/core/answers';
import { apiClient } from '@/core/api-client';
import { recordOf } from '@/core/json';
import type { RecordId } from '@/core/record-id';
import { answerInTime } from '../answer-time';
import type { NewestWork } from '../newest-work';
import {
  continued,
  type NextNumber,
  type NumberRule,
  renumbered,
  seriesOf,
  type VoucherNumber,
  type VoucherSeries,
} from './voucher-number';

export interface NextNumberQuestion {
  vou_name_s: string;
  trans_prefix: string;
  series_id?: RecordId | undefined;
}

/**
 * Never from memory: a remembered number would be given to two vouchers. None when the service cannot
 * say; then the number on screen stays, and the service judges it with the save.
 */
export async function askNextNumber(question: NextNumberQuestion): Promise<NextNumber | undefined> {
  try {
    const read = apiClient.get('vouchers/next-number', { ...question }, { strict: true });
    return recordOf(unwrapData(await answerInTime(read)));
  } catch (error) {
    console.warn('Failed to fetch next voucher number for series:', error);
    return undefined;
  }
}

/** What a form of vouchers offers to their number; `useRecordForm` does. */
export interface NumberedForm {
  change: (by: (values: VoucherNumber) => VoucherNumber) => void;
  late: (name: string) => NewestWork;
  /** Empty for a new voucher. */
  id?: string;
  /** As it is stored. */
  record?: NextNumber | undefined;
}

interface VoucherKind {
  /** The voucher code. */
  code: string;
  rule: NumberRule;
  series: readonly VoucherSeries[];
}

export interface NumberWork {
  /** For the number row. */
  change: (part: 'trans_prefix' | 'trans_no', text: string) => void;
  /** Another prefix, and the next number under it; the code where the type of the voucher changes too. */
  follow: (trans_prefix: string, code?: string) => void;
}

/**
 * Changes the number of a voucher in its form. The service's answer counts only for the prefix that is
 * chosen last, a number typed meanwhile stays, and Save waits for it.
 */
export function useVoucherNumber(
  { change, late, id, record }: NumberedForm,
  kind: VoucherKind,
): NumberWork {
  const now = { ...kind, stored: id ? record : undefined };
  const latest = useRef(now);
  latest.current = now;
  return useMemo(() => {
    const follow = (trans_prefix: string, code = latest.current.code) => {
      const { rule, series, stored } = latest.current;
      if (stored && textOf(stored.trans_prefix) === trans_prefix) {
        // Back to its own prefix, a voucher has its own number, and not the next free one.
        late('number').drop();
        const { trans_no, trans_number } = stored;
        const own = { trans_prefix, trans_no: trans_no ?? '', trans_number: textOf(trans_number) };
        return change((values) => ({ ...values, ...own }));
      }
      change((values) => renumbered(values, { trans_prefix }, rule, series));
      const series_id = seriesOf(trans_prefix, series)?.id;
      late('number').run(
        askNextNumber({ vou_name_s: code, trans_prefix, series_id }),
        (next) => next && change((values) => continued(values, next, rule, series)),
      );
    };
    return {
      follow,
      change(part, text) {
        const { rule, series } = latest.current;
        // Without series, the prefix is typed, letter by letter.
        if (part === 'trans_prefix' && series.length > 0) return follow(text);
        late('number').drop();
        change((values) => renumbered(values, { [part]: text }, rule, series));
      },
    };
  }, [change, late]);
}

/** What the form data propose may count under another series: then a new voucher asks for its own number. */
export function useOwnNumber(
  { follow }: NumberWork,
  { trans_prefix }: VoucherNumber,
  proposed: NextNumber | undefined,
): void {
  const ask = useEffectEvent(() => {
    const prefix = textOf(proposed?.trans_prefix);
    if (prefix && prefix !== trans_prefix) follow(trans_prefix);
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: once, when the proposal is there.
  useEffect(() => ask(), [proposed]);
}
