import { firstFilled } from '@/core/answers';
import type { QueryParams } from '@/core/api-types';
import { isRecord, type JsonRecord } from '@/core/json';
import { type ReportAnswer, type ReportReading, readReport } from '@/shared/report/fetchers';

/** What the service tells of sales or purchases, month by month. */

export type SummaryKind = 'sales' | 'purchase';

export function fetchPeriodSummary(kind: SummaryKind, query: QueryParams, reading?: ReportReading) {
  return readReport(`reports/${kind}-summary`, query, reading);
}

/** The months in the order of the answer. One without a record still has its place. */
export function monthsOf({ padded_months, months }: ReportAnswer): readonly JsonRecord[] {
  const list = [padded_months, months].find(Array.isArray) ?? [];
  return list.map((month: unknown, index) =>
    isRecord(month) ? month : { month_name: `Month ${index + 1}` },
  );
}

export function monthName(month: JsonRecord): string {
  return firstFilled(month, ['month_name', 'month', 'label']) || '-';
}
