import { unwrapData } from '@/core/answers';
import { apiClient } from '@/core/api-client';
import type { QueryParams, ReadOptions } from '@/core/api-types';
import { longestWait } from '@/core/ask-service';

export type ReportAnswer = Record<string, unknown>;

/** Lets keys and clicks go first. To read a year of entries, to sum them up and to draw them is work enough for three. */
export function pause(): Promise<void> {
  return new Promise((goOn) => setTimeout(goOn));
}

/** Told by whoever wants figures without showing the report. */
export type ReportReading = Pick<ReadOptions, 'isInPassing'>;

/** Strict: what a report shows can be exported, and an old copy would pass for today's figures. */
export async function readReport(
  path: string,
  query: QueryParams,
  reading?: ReportReading,
): Promise<ReportAnswer> {
  const options = { ...reading, strict: true, wait: longestWait.work };
  const answer = await apiClient.get(path, query, options);
  await pause();
  return unwrapData<ReportAnswer | null>(answer) || {};
}

/** The reader of the report under a path. */
export const reportReader =
  (path: string) =>
  (query: QueryParams = {}, reading?: ReportReading) =>
    readReport(path, query, reading);

export const fetchTdsQuarters = reportReader('tax-payments/tds/quarters');
