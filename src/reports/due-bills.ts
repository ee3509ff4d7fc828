import { recordsIn } from '@/core/answers';
import { type JsonRecord, recordOf } from '@/core/json';
import { type ReportAnswer, reportReader } from '@/shared/report/fetchers';
import { parseAmount } from '@/shared/report/formats';

/** What the service tells of the bills that are open on a day. */

export type DueAmount = 'net_amount' | 'rop_amount' | 'due_amount';

export const fetchDuePayments = reportReader('reports/due-payments');

export const billsOf = (party: JsonRecord) => recordsIn(party, ['rows', 'bills']);
export const daysOf = ({ due_days }: JsonRecord) => parseAmount(due_days);
export const isOverdue = (days: unknown) => parseAmount(days) > 0;

/** The service's own total over everything that it has sent. */
export function dueTotal({ totals, total_due_amount }: ReportAnswer, amount: DueAmount): number {
  const total = recordOf(totals)[amount];
  return parseAmount(amount === 'due_amount' ? (total ?? total_due_amount) : total);
}
