import { unwrapData } from '@/core/answers';
import { apiClient } from '@/core/api-client';
import type { QueryParams } from '@/core/api-types';
import { toNumber } from '@/core/decimal';
import { recordOf } from '@/core/json';
import type { RecordId } from '@/core/record-id';

export type ReportAnswer = Record<string, unknown>;

/** Strict: what a report shows can be exported, and an old copy would pass for today's figures. */
export async function readReport(path: string, query: QueryParams): Promise<ReportAnswer> {
  const answer = await apiClient.get(path, query, { strict: true });
  return unwrapData<ReportAnswer | null>(answer) || {};
}

const report =
  (path: string) =>
  (query: QueryParams = {}) =>
    readReport(path, query);

const reportOfKind =
  <Kind extends string>(paths: Record<Kind, string>) =>
  (kind: Kind, query: QueryParams = {}) =>
    readReport(paths[kind], query);

export const fetchBankCashBook = reportOfKind({
  bank: 'reports/bank-book',
  cash: 'reports/cash-book',
});
export const fetchDayBook = report('reports/day-book');
export const fetchTrialBalance = report('reports/trial-balance');
export const fetchProfitLoss = report('reports/profit-loss');
export const fetchBalanceSheet = report('reports/balance-sheet');
export const fetchOutstandings = report('reports/outstandings');
export const fetchDuePayments = report('reports/due-payments');
export const fetchPeriodSummary = reportOfKind({
  sales: 'reports/sales-summary',
  purchase: 'reports/purchase-summary',
});
export const fetchAnalysis = reportOfKind({
  sales: 'reports/sales-analysis',
  purchase: 'reports/purchase-analysis',
});
export const fetchTdsQuarters = report('tax-payments/tds/quarters');
export const fetchTdsTcsReport = reportOfKind({ tds: 'reports/tds', tcs: 'reports/tcs' });

interface RegisterQuery {
  from_date: string;
  to_date: string;
  report_type: string;
  /** One voucher code, or several with commas between them. */
  vou_name_s: string;
  party_id: string;
  search: string;
  /** Any of these; all when there are none. */
  tax_class_ids: readonly string[];
}

/** Each tax class is a parameter of its own. */
export function fetchRegister(
  kind: 'sales' | 'purchase',
  { tax_class_ids, ...query }: RegisterQuery,
): Promise<ReportAnswer> {
  const classes = tax_class_ids.map((id) => `tax_class_id[]=${encodeURIComponent(id)}`).join('&');
  return readReport(`reports/${kind}-register${classes && `?${classes}`}`, query);
}

export const fetchBankReconciliation = report('reports/bank-reconciliation');

export interface ReconciledItem {
  id: RecordId;
  /** Empty takes the date away again. */
  recon_date: string;
}

/** Answers how many entries were changed; all of them where the service does not say. */
export async function saveBankReconciliation(
  bankAccountId: RecordId,
  items: readonly ReconciledItem[],
): Promise<{ updated: number }> {
  const body = { bank_acc_id: bankAccountId, items };
  const answer = unwrapData(await apiClient.post('reports/bank-reconciliation', body));
  const { updated } = recordOf(answer);
  return { updated: toNumber(updated ?? items.length) };
}

export interface AccountLedgerFailure {
  /** 0 when the service could not be reached. */
  status: number;
  code?: string;
  errors?: Record<string, unknown>;
}

/** A failed read of the ledger reports; `message` can be shown as it stands. */
export class AccountLedgerApiError extends Error {
  override readonly name = 'AccountLedgerApiError';
  readonly status: number;
  readonly code: string | undefined;
  readonly errors: Record<string, unknown> | undefined;

  constructor(message: string, { status, code, errors }: AccountLedgerFailure) {
    super(message);
    this.status = status;
    this.code = code;
    this.errors = errors;
  }
}
