import { messageOf, reasonsOf } from '@/core/answer-signals';
import { firstFilled, recordsIn, textOf } from '@/core/answers';
import type { QueryParams } from '@/core/api-types';
import { ApiError } from '@/core/api-types';
import { formatDate } from '@/core/dates';
import { sumDecimals } from '@/core/decimal';
import { isRecord, type JsonRecord, recordOf } from '@/core/json';
import type { OptionalId, RecordId } from '@/core/record-id';
import type { CodeOption } from '@/shared/code-tables/options';
import { type ReportAnswer, type ReportReading, readReport } from '@/shared/report/fetchers';
import { parseAmount, signedBySide, yearMonthLabel } from '@/shared/report/formats';
import { optionOf } from '@/shared/report/option-lists';
import type { ReportPeriod } from '@/shared/report/report-filters';
import type { ReportLink } from '@/shared/report/report-rows';

/**
 * Ledgers as reports read them, and how one report leads into another: to the ledgers of a group, to
 * the statement of a ledger, to the page of a voucher.
 */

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

/** A ledger's figures are fresh, or there are none: then the failure says why in words to be shown. */
export async function ledgerApiGet(
  path: string,
  query: Readonly<Record<string, unknown>>,
): Promise<ReportAnswer> {
  const asked = Object.entries(query).map(([name, value]) => [name, textOf(value)]);
  try {
    return await readReport(path, Object.fromEntries(asked));
  } catch (error) {
    throw ledgerFailure(error);
  }
}

function ledgerFailure(error: unknown): AccountLedgerApiError {
  if (!(error instanceof ApiError)) {
    const text = 'Unable to connect to the server. Please check your internet connection.';
    return new AccountLedgerApiError(text, { status: 0 });
  }
  const { status = 0, response } = error;
  const { errors, code } = recordOf(response);
  return new AccountLedgerApiError(failureText(error), {
    status,
    code: textOf(code) || undefined,
    errors: isRecord(errors) ? errors : undefined,
  });
}

function failureText(error: ApiError): string {
  const { message, status, response, sessionReplaced, passwordChangeRequired } = error;
  // Their flags travel among the errors of fields, which would be read out.
  const endsWork = sessionReplaced || passwordChangeRequired;
  if (endsWork || status === undefined) return message;
  if (!response && status < 300) return 'Invalid JSON response from server.';
  const ofFields = reasonsOf(Object.values(recordOf(response?.errors)));
  if (ofFields.length > 0) return ofFields.join(', ');
  if (status === 401) return messageOf(response) || 'Session expired. Please login again.';
  return messageOf(response) || `Request failed (HTTP ${status})`;
}

export interface AccountGroup extends CodeOption {
  code: string;
}

export async function fetchAccountGroups(): Promise<AccountGroup[]> {
  const answer = await ledgerApiGet('groups', { per_page: 500 });
  return recordsIn(answer, ['', 'rows', 'groups'])
    .map((row) => ({
      ...optionOf(row, ['name', 'group_name'], 'Group'),
      code: textOf(row.group_code),
    }))
    .filter(({ value }) => value);
}

/** A ledger with what it held, took in and gave out in a period. */
export interface LedgerSummaryRow {
  /** Empty where the service names none: then the ledger cannot be opened. */
  id: string;
  ledger_name: string;
  village_name: string;
  district_name: string;
  group_name: string;
  group_code: string;
  op_balance: number;
  /** On which side a balance stands, as the service has written it. */
  op_type: string;
  cr_balance: number;
  dr_balance: number;
  cl_balance: number;
  cl_type: string;
  /** The closing balance as the bank has it, where that is known. */
  bank_cl_balance: number | undefined;
  bank_cl_type: string;
}

function ledgerRow(row: JsonRecord): LedgerSummaryRow {
  return {
    id: firstFilled(row, ['id', 'party_id', 'ledger_id']),
    ledger_name: firstFilled(row, ['ledger_name', 'party_name', 'name']),
    village_name: textOf(row.village_name),
    district_name: textOf(row.district_name),
    group_name: textOf(row.group_name),
    group_code: textOf(row.group_code),
    op_balance: parseAmount(row.op_balance),
    op_type: textOf(row.op_type),
    cr_balance: parseAmount(row.cr_balance),
    dr_balance: parseAmount(row.dr_balance),
    cl_balance: parseAmount(row.cl_balance),
    cl_type: textOf(row.cl_type),
    bank_cl_balance: textOf(row.bank_cl_balance) ? parseAmount(row.bank_cl_balance) : undefined,
    bank_cl_type: textOf(row.bank_cl_type),
  };
}

export interface LedgerSummary {
  total_ledgers: number;
  totals: { dr_balance: number; cr_balance: number };
  ledgers: readonly LedgerSummaryRow[];
}

export function ledgerSummary(answer: ReportAnswer): LedgerSummary {
  const ledgers = recordsIn(answer, ['ledgers', 'rows', '']).map(ledgerRow);
  const { dr_balance, cr_balance } = recordOf(answer.totals);
  return {
    total_ledgers: parseAmount(answer.total_ledgers ?? ledgers.length),
    totals: { dr_balance: parseAmount(dr_balance), cr_balance: parseAmount(cr_balance) },
    ledgers,
  };
}

export async function fetchLedgerSummary({
  from_date,
  to_date,
  group_id,
}: ReportPeriod & { group_id: string }): Promise<LedgerSummary> {
  const query = { from_date, to_date, group_id };
  return ledgerSummary(await ledgerApiGet('reports/ledger-summary', query));
}

export function fetchBankCashBook(
  kind: 'bank' | 'cash',
  query: QueryParams,
  reading?: ReportReading,
) {
  return readReport(`reports/${kind}-book`, query, reading);
}

/** The firm's bank accounts, or its cash boxes. */
export async function fetchBookLedgers(
  kind: 'bank' | 'cash',
  { from_date, to_date }: ReportPeriod,
  reading?: ReportReading,
): Promise<LedgerSummary> {
  return ledgerSummary(await fetchBankCashBook(kind, { from_date, to_date }, reading));
}

/** A voucher as it stands in the statement of a ledger. */
export interface LedgerStatementRow {
  /** The voucher's own. */
  id: string;
  trans_date: string;
  trans_number: string;
  vou_name_s: string;
  /** The ledger on the other side. */
  account_name: string;
  vou_acc_name: string;
  amount: number;
  /** 1 credits the ledger, -1 debits it. */
  p_or_m: 1 | -1;
  dr_amount: number;
  cr_amount: number;
  remark: string;
  /** Without a sign, which `balance_type` tells. */
  running_balance: number;
  balance_type: string;
}

function statementLine(line: JsonRecord): LedgerStatementRow {
  const [dr_amount, cr_amount] = [parseAmount(line.dr_amount), parseAmount(line.cr_amount)];
  const isCredit = textOf(line.c_or_d).toUpperCase().startsWith('CR') || cr_amount > dr_amount;
  const { p_or_m } = line;
  return {
    id: textOf(line.id),
    trans_date: textOf(line.trans_date).slice(0, 10),
    trans_number: textOf(line.trans_number),
    vou_name_s: textOf(line.vou_name_s),
    account_name: textOf(line.account_name),
    vou_acc_name: textOf(line.vou_acc_name),
    amount: parseAmount(line.amount),
    p_or_m: p_or_m === 1 || p_or_m === -1 ? p_or_m : isCredit ? 1 : -1,
    dr_amount,
    cr_amount,
    remark: textOf(line.remark),
    running_balance: parseAmount(line.running_balance),
    balance_type: textOf(line.balance_type),
  };
}

export interface LedgerStatement extends ReportPeriod {
  party: { party_name: string; party_code: string; gstin: string; contact: string };
  opening_balance: number;
  opening_type: string;
  total_debit: number;
  total_credit: number;
  closing_balance: number;
  closing_type: string;
  transactions: readonly LedgerStatementRow[];
}

export async function fetchLedgerStatement(
  query: ReportPeriod & { party_id: string },
): Promise<LedgerStatement> {
  return ledgerStatementOf(await ledgerApiGet('ledger/statement', { ...query }), query);
}

export function ledgerStatementOf(answer: ReportAnswer, asked: ReportPeriod): LedgerStatement {
  const party = recordOf(answer.party);
  return {
    party: {
      party_name: textOf(party.party_name),
      party_code: textOf(party.party_code),
      gstin: textOf(party.gstin),
      contact: textOf(party.contact),
    },
    from_date: textOf(answer.from_date) || asked.from_date,
    to_date: textOf(answer.to_date) || asked.to_date,
    opening_balance: parseAmount(answer.opening_balance),
    opening_type: textOf(answer.opening_type),
    total_debit: parseAmount(answer.total_debit),
    total_credit: parseAmount(answer.total_credit),
    closing_balance: parseAmount(answer.closing_balance),
    closing_type: textOf(answer.closing_type),
    transactions: recordsIn(answer, ['transactions']).map(statementLine),
  };
}

/** One day or one month of a statement. Balances with a sign count credit up and debit down. */
export interface StatementPeriod {
  /** YYYY-MM-DD or YYYY-MM. */
  key: string;
  label: string;
  opSigned: number;
  crAmount: number;
  drAmount: number;
  clSigned: number;
  txCount: number;
}

const granularities = {
  date: { keyLength: 10, labelOf: (key: string) => formatDate(key) },
  month: { keyLength: 7, labelOf: yearMonthLabel },
};

/** Lines without a date belong to no period. */
export function buildStatementPeriods(
  {
    transactions,
    opening_balance,
    opening_type,
  }: Pick<LedgerStatement, 'transactions' | 'opening_balance' | 'opening_type'>,
  granularity: keyof typeof granularities,
): StatementPeriod[] {
  const { keyLength, labelOf } = granularities[granularity];
  const linesOf = new Map<string, LedgerStatementRow[]>();
  for (const line of transactions) {
    const key = line.trans_date.slice(0, keyLength);
    const lines = linesOf.get(key);
    if (lines) lines.push(line);
    else if (key) linesOf.set(key, [line]);
  }
  let balance = signedBySide(opening_balance, opening_type);
  return [...linesOf]
    .sort(([one], [other]) => (one < other ? -1 : 1))
    .map(([key, lines]) => {
      const opSigned = balance;
      balance = sumDecimals([opSigned, ...lines.map(movementOf)]);
      return {
        key,
        label: labelOf(key),
        opSigned,
        crAmount: sumDecimals(lines.map(({ cr_amount }) => cr_amount)),
        drAmount: sumDecimals(lines.map(({ dr_amount }) => dr_amount)),
        clSigned: balance,
        txCount: lines.length,
      };
    });
}

function movementOf({ amount, cr_amount, dr_amount, p_or_m }: LedgerStatementRow): number {
  return (amount || Math.max(cr_amount, dr_amount)) * p_or_m;
}

/** What is handed over to the statement of a ledger. */
export interface LedgerStatementNavState extends ReportPeriod {
  party_id: RecordId;
  ledger_name: string;
  village_name?: string;
  group_code?: string;
  /** Of a bank account, as the bank has it at the end of the period. */
  bank_cl_balance?: number;
  bank_cl_type?: string;
}

/** What is handed over to the account ledgers: a group by its id, or by its name alone. */
export interface AccountLedgersNavState extends ReportPeriod {
  group_id?: OptionalId;
  group_name: string;
}

export const accountLedgersPath = '/reports/account-ledgers';

export function ledgerStatementLink(handed: LedgerStatementNavState): ReportLink {
  const { party_id, ...query } = handed;
  return linkWith(`${accountLedgersPath}/${encodeURIComponent(party_id)}`, query, handed);
}

export function accountLedgersLink({ group_id, ...named }: AccountLedgersNavState): ReportLink {
  const id = textOf(group_id);
  const handed = id && id !== '0' ? { group_id: id, ...named } : named;
  return linkWith(accountLedgersPath, handed, handed);
}

/** A copied address has no navigation state, so everything travels in the query too. */
function linkWith(path: string, query: object, state: object): ReportLink {
  const filled = Object.entries(query)
    .map(([name, value]) => [name, textOf(value)])
    .filter(([, text]) => text);
  return { path: `${path}?${new URLSearchParams(filled)}`, state };
}

const voucherPages: Readonly<Record<string, string>> = {
  SALE: '/sales/invoice',
  SINV: '/sales/invoice',
  SORD: '/sales/order',
  SQUOT: '/sales/quotation',
  SENQ: '/sales/enquiry',
  DCHL: '/sales/challan',
  DC: '/sales/challan',
  PURINV: '/purchase/invoice',
  PINV: '/purchase/invoice',
  PORD: '/purchase/order',
  PQUOT: '/purchase/quotation',
  PURENQ: '/purchase/enquiry',
  GRN: '/purchase/grn',
  BCRCT: '/accounting/payment',
  BCPMT: '/accounting/payment',
  JRNL: '/accounting/journal-entry',
  JV: '/accounting/journal-entry',
  CN: '/accounting/credit-note',
  CNOTE: '/accounting/credit-note',
  DN: '/accounting/debit-note',
  DNOTE: '/accounting/debit-note',
  GEXP: '/accounting/gst-expense',
  GINC: '/accounting/gst-income',
  BCGSTPMT: '/accounting/gst-payment',
  TDSPMT: '/accounting/tds-tcs',
  TCSPMT: '/accounting/tds-tcs',
};

/** The page of a voucher; some kinds have none. */
export function voucherDetailRoute(code: unknown, id: unknown): string | undefined {
  const page = voucherPages[textOf(code).toUpperCase()];
  return page && textOf(id) ? `${page}/view/${encodeURIComponent(textOf(id))}` : undefined;
}
