import { unwrapData } from '@/core/answers';
import { apiClient } from '@/core/api-client';
import { formatDate } from '@/core/dates';
import { toNumber } from '@/core/decimal';
import { recordOf } from '@/core/json';
import type { RecordId } from '@/core/record-id';
import type { BankReconciliation, BankReconciliationRow } from './bank-entries';

export interface ReconciledItem {
  id: RecordId;
  /** Empty takes the date away again. */
  recon_date: string;
}

/** An entry with another clearance date than it was loaded with; an empty one takes the date away. */
export interface DatedEntry {
  entry: BankReconciliationRow;
  date: string;
}

/** What is to be saved, by the ids of the entries. A search may have hidden some of them meanwhile. */
export type ClearanceDates = ReadonlyMap<string, DatedEntry>;

export const idOf = ({ id }: BankReconciliationRow) => String(id);

/** A date set back to what it was is no change any more. */
export function withDates(
  dates: ClearanceDates,
  entries: readonly BankReconciliationRow[],
  dateOf: (entry: BankReconciliationRow) => string,
): ClearanceDates {
  const entered = new Map(dates);
  for (const entry of entries) {
    const date = dateOf(entry);
    if (date === entry.recon_date) entered.delete(idOf(entry));
    else entered.set(idOf(entry), { entry, date });
  }
  return entered;
}

/** Why the dates cannot be saved: no bank clears what has not been booked yet. */
export function datesRefusal(
  dates: ClearanceDates,
  rows: readonly BankReconciliationRow[],
): string | undefined {
  const onScreen = rows.flatMap((row) => dates.get(idOf(row)) ?? []);
  const early = [...onScreen, ...dates.values()].find(
    ({ entry, date }) => date !== '' && date < entry.trans_date,
  );
  if (!early) return undefined;
  const { trans_date, trans_number } = early.entry;
  return `Clearance date cannot be earlier than voucher date (${formatDate(trans_date)}) for ${trans_number}.`;
}

/** The entries once their dates have been saved. */
export function withSavedDates(
  answer: BankReconciliation,
  dates: ClearanceDates,
): BankReconciliation {
  const rows = answer.rows.map((row) => {
    const changed = dates.get(idOf(row));
    return changed ? { ...row, recon_date: changed.date } : row;
  });
  return { ...answer, rows };
}

export function datesAsSent(dates: ClearanceDates): ReconciledItem[] {
  return [...dates.values()].map(({ entry: { id }, date }) => ({ id, recon_date: date }));
}

interface ClearanceDateUpdate {
  bank_acc_id: RecordId;
  items: readonly ReconciledItem[];
}

/** Answers how many entries were changed; all of them where the service does not say. */
export async function saveBankReconciliation(
  bankAccountId: RecordId,
  items: readonly ReconciledItem[],
): Promise<{ updated: number }> {
  const body: ClearanceDateUpdate = { bank_acc_id: bankAccountId, items };
  const answer = unwrapData(await apiClient.post('reports/bank-reconciliation', body));
  const { updated } = recordOf(answer);
  return { updated: toNumber(updated ?? items.length) };
}
