import { useMemo } from 'react';
import { unwrapData } from '@/core/answers';
import { apiClient } from '@/core/api-client';
import type { ApiResponse, QueryParams } from '@/core/api-types';
import { recordOf } from '@/core/json';
import { type RecordId, recordPath } from '@/core/record-id';
import { type RecordRead, useRecord } from '@/shared/reads';
import { type ReportAnswer, readReport } from '@/shared/report/fetchers';
import { monthlyItcOf, reconLinesOf, reconRunsOf } from './reconciliation/answers';
import type {
  ItcClaimed,
  MonthlyItc,
  ReconLineFilter,
  ReconLineOp,
  ReconLinesResult,
  ReconRun,
  ReconRunRequest,
} from './reconciliation/records';

/**
 * What the GST screens ask of the service. Every read is strict: figures are exported, filed and decided
 * on, and an old copy would pass for today's.
 */

export type GstReturnKind = 'gstr-1' | 'gstr-2';

export function fetchGstrSection(
  kind: GstReturnKind,
  section: string,
  query: QueryParams,
): Promise<ReportAnswer> {
  return readReport(recordPath(`gst/${kind}/section`, section), query);
}

export function fetchGstr3bSummary(query: QueryParams): Promise<ReportAnswer> {
  return readReport('gst/gstr-3b', query);
}

export function fetchGstr3bTransactions(query: QueryParams): Promise<ReportAnswer> {
  return readReport('gst/gstr-3b/transactions', query);
}

const runs = 'gst/reconciliation/runs';

/** A strict read is repeated by its `again` alone: whoever shows the record calls that after a write. */
function useReconRecord<T>(
  path: string | undefined,
  params: QueryParams,
  read: (answer: unknown) => T,
): RecordRead<T> {
  const record = useRecord(path, params, { strict: true });
  const { data: answer, isLoading, error } = record;
  // An empty answer is one too: there is nothing yet.
  const isAnswered = path !== undefined && !isLoading && (answer !== undefined || !error);
  const data = useMemo(
    () => (isAnswered ? read(unwrapData(answer)) : undefined),
    [isAnswered, answer, read],
  );
  return { ...record, data };
}

export function useReconRuns(): RecordRead<readonly ReconRun[]> {
  return useReconRecord(runs, {}, reconRunsOf);
}

/** Without a run nothing is read. */
export function useReconLines(
  runId: RecordId | undefined,
  filter: ReconLineFilter = {},
): RecordRead<ReconLinesResult> {
  const path = runId ? `${recordPath(runs, runId)}/lines` : undefined;
  return useReconRecord(path, { ...filter }, reconLinesOf);
}

export function useMonthlyItc(period: string): RecordRead<MonthlyItc> {
  return useReconRecord('gst/reconciliation/itc', { period }, monthlyItcOf);
}

async function write(path: string, body: unknown): Promise<unknown> {
  return unwrapData(await apiClient.post(path, body));
}

/** `createdRunId` finds the new run in the answer. */
export function createReconRun(body: ReconRunRequest): Promise<unknown> {
  return write(runs, body);
}

export function createPortalReconRun(body: ReconRunRequest): Promise<unknown> {
  return write(`${runs}/portal`, body);
}

export function deleteReconRun(runId: RecordId): Promise<ApiResponse> {
  return apiClient.delete(recordPath(runs, runId));
}

export function postReconLineAction(runId: RecordId, operation: ReconLineOp): Promise<unknown> {
  return write(`${recordPath(runs, runId)}/lines`, operation);
}

export function saveMonthlyItc(body: { period: string } & ItcClaimed): Promise<unknown> {
  return write('gst/reconciliation/itc', body);
}

/** Whether the service can ask the tax portal in the firm's name. */
export async function checkPortalSession(): Promise<boolean> {
  try {
    const path = 'gst/reconciliation/portal-session';
    const answer = unwrapData(await apiClient.get(path, {}, { strict: true }));
    return Boolean(recordOf(answer).session);
  } catch {
    return false;
  }
}

export function requestPortalOtp(): Promise<unknown> {
  return write('gst/reconciliation/portal-otp', {});
}

export function verifyPortalOtp(otp: string): Promise<unknown> {
  return write('gst/reconciliation/portal-session', { otp });
}
