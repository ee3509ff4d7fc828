import { useEffect, useEffectEvent, useMemo, useRef, useState } from 'react';
import { textOf, unwrapData } from '@/core/answers';
import { apiClient } from '@/core/api-client';
import { type JsonRecord, recordOf } from '@/core/json';
import { answerInTime } from '@/core/patience';
import type { RecordId } from '@/core/record-id';
import { lostSaves, type RecordSaving } from '../form/record-save';
import type { NewestWork } from '../newest-work';
import { maySaveAnother } from './taken-number';
import {
  continued,
  type NextNumber,
  type NumberedVoucher,
  type NumberRule,
  numberOf,
  prefixChoices,
  renumbered,
  seriesOf,
  type VoucherNumber,
  type VoucherSeries,
  withNumber,
} from './voucher-number';

export interface NextNumberRequest {
  vou_name_s: string;
  trans_prefix: string;
  series_id?: RecordId | undefined;
}

/**
 * Never from memory: a remembered number would be given to two vouchers. None when the service cannot
 * say; then the number on screen stays, and the service judges it with the save.
 */
export async function askNextNumber(question: NextNumberRequest): Promise<NextNumber | undefined> {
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
  record?: NumberedVoucher | undefined;
}

interface VoucherKind {
  /** Lists the vouchers. */
  path: string;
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
  /** For the form: goes on with a new voucher whose proposed number was given away meanwhile. */
  resend: (failure: unknown, sent: object) => ReturnType<NonNullable<RecordSaving['resend']>>;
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
  const isTyped = useRef(false);
  const [lostBefore] = useState(() => lostSaves(kind.path));
  return useMemo(() => {
    const ask = (trans_prefix: string, vou_name_s = latest.current.code) => {
      const series_id = seriesOf(trans_prefix, latest.current.series)?.id;
      return askNextNumber({ vou_name_s, trans_prefix, series_id });
    };
    const put = (by: (number: VoucherNumber) => VoucherNumber) =>
      change((values) => withNumber(values, by(values), latest.current.rule));
    const follow = (trans_prefix: string, code = latest.current.code) => {
      const { rule, series, stored } = latest.current;
      if (stored && textOf(stored.trans_prefix) === trans_prefix) {
        // Back to its own prefix, a voucher has its own number, and not the next free one.
        late('number').drop();
        return put(() => numberOf(stored, rule));
      }
      isTyped.current = false;
      put((number) => renumbered(number, { trans_prefix }, rule, series));
      if (!rule.asksNext) return;
      late('number').run(
        ask(trans_prefix, code),
        (next) => next && put((number) => continued(number, next, rule, series)),
      );
    };
    return {
      follow,
      async resend(failure, body) {
        const { path, rule, series, stored } = latest.current;
        let sent = body as VoucherNumber;
        const { trans_number: number } = numberOf(sent, rule);
        if (stored || isTyped.current || !number) return undefined;
        const isAnother = await maySaveAnother(failure, {
          path,
          number,
          field: rule.field,
          sent: body as JsonRecord,
          isUncertain: lostSaves(path) !== lostBefore,
          async renumber() {
            const next = await ask(sent.trans_prefix);
            if (!next) return undefined;
            const number = continued(sent, next, rule, series);
            put(() => number);
            sent = { ...sent, ...withNumber(sent, number, rule) };
            return number.trans_number;
          },
        });
        return isAnother && sent;
      },
      change(part, text) {
        const { rule, series } = latest.current;
        // Where there is none to choose, the prefix is typed, letter by letter.
        const isChosen = prefixChoices(text, series, rule).length > 0;
        if (part === 'trans_prefix' && isChosen) return follow(text);
        late('number').drop();
        isTyped.current = true;
        put((number) => renumbered(number, { [part]: text }, rule, series));
      },
    };
  }, [change, late, lostBefore]);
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
