/*
 * Fetches the closing balances of the GST ledgers for a day and turns them into lines of a journal
 * entry. `useClosingLoad` gives a form its load action, and `closingLine` converts each row of the
 * answer. Lines and the day they belong to are put into the entry in one change, so that a later
 * change of date can be noticed.
 */
import { useMemo, useState } from 'react';
import { listRows, textOf } from '@/core/answers';
import { apiClient } from '@/core/api-client';
import { bookedAmount, toNumber } from '@/core/decimal';
import { apiErrorText } from '@/core/failure-text';
import type { JsonRecord } from '@/core/json';
import { notify, type Tone } from '@/shared/feedback';
import { type GstSetOff, journalPath } from './entry-modes';
import type { JournalValues } from './journal-entry';
import { type LedgerLine, sideOf, storedLine } from './ledger-lines';

/** The balance of a GST ledger, as the line that sets it off. */
export function closingLine(row: JsonRecord, { remark }: Pick<GstSetOff, 'remark'>): LedgerLine {
  // The sign of the balance only helps to choose the side; the line itself carries a positive
  // amount. A balance of 3000 without a side becomes CR 3000, and one of -5 becomes DR 5.
  const balance = toNumber(row.cl_balance);
  // An amount that is missing or zero, such as "0.00", gives way to the balance.
  const amount = toNumber(row.amount) || balance;
  const usualSide = balance > 0 ? 'CR' : 'DR';
  return {
    ...storedLine(row),
    id: '',
    c_or_d: textOf(row.c_or_d) ? sideOf(row) : usualSide,
    amount: Math.abs(bookedAmount(amount)),
    remark,
    lockedAcc: true,
  };
}

/**
 * Absent for entries without a GST set-off, so a caller can tell by it whether to offer loading at
 * all.
 */
export interface ClosingLoad {
  isLoading: boolean;
  load: () => Promise<void>;
}

/** Puts what the GST ledgers hold on a day in place of all lines of an entry. */
export function useClosingLoad(
  gst: GstSetOff | undefined,
  to_date: string,
  change: (by: () => Partial<JournalValues>) => void,
): ClosingLoad | undefined {
  const [isLoading, setLoading] = useState(false);
  // The result keeps its identity until one of the listed values changes, `isLoading` among them
  // since it is part of the result.
  return useMemo(() => {
    if (!gst) return undefined;
    const loadGstClosingBalances = async () => {
      setLoading(true);
      try {
        // The codes go out as one text, each in single quotes and parted by commas, as in
        // 'CLIGSTACC','CLIGSTINTACC'.
        const answer = await apiClient.post(`${journalPath}/gst-closing`, {
          to_date,
          system_code: gst.systemCodes.map((code) => `'${code}'`).join(),
          balance_condition: gst.condition,
        });
        const lines = listRows(answer).map((row) => closingLine(row, gst));
        // An empty answer leaves the lines of the entry as they are; only found balances replace
        // them.
        if (lines.length > 0) {
          change(() => ({ lines, balances_of: to_date }));
          tell(`Loaded ${lines.length} ledger record(s) from GST closing.`, 'success');
        } else tell('No GST closing balances found for the selected date.', 'danger');
      } catch (failure) {
        console.warn('Error loading GST closing balances:', failure);
        tell(apiErrorText(failure, 'Failed to load GST closing balances.'), 'danger');
      } finally {
        // Runs after failures too, so that a failed load does not leave the form waiting.
        setLoading(false);
      }
    };
    return { isLoading, load: loadGstClosingBalances };
  }, [gst, to_date, change, isLoading]);
}

const tell = (message: string, tone: Tone) => notify(message, { tone, duration: 2500 });
