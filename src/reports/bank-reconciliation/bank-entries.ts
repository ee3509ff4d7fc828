import { textOf } from '@/core/answers';
import { subtractDecimal, toNumber } from '@/core/decimal';
import { isRecord, type JsonRecord, recordOf } from '@/core/json';
import type { RecordId } from '@/core/record-id';
import type { ReportAnswer } from '@/shared/report/fetchers';
import { formatInr, sideOfAmount } from '@/shared/report/formats';
import type { Figure } from '@/shared/report/report-rows';

/** What a voucher has done to a bank account, and when the bank has done the same. */
export interface BankReconciliationRow {
  id: RecordId;
  /** YYYY-MM-DD, as the clearance date is. */
  trans_date: string;
  trans_number: string;
  vou_name_s: string;
  /** The other account or party. */
  account_name: string;
  trans_mode: string;
  doc_no: string;
  remark: string;
  /** Deposited. */
  dr_amount: number;
  /** Withdrawn. */
  cr_amount: number;
  /** Empty until the bank has cleared it. */
  recon_date: string;
}

/** From the balance of the books to that of the bank. Both are credit above 0, the others have no sign. */
export interface BankReconciliationSummary {
  book_cl_balance: number;
  unreconciled_cr: number;
  unreconciled_dr: number;
  bank_cl_balance: number;
}

export interface BankReconciliation {
  rows: readonly BankReconciliationRow[];
  summary: BankReconciliationSummary;
}

export function readBankReconciliation({ rows, summary }: ReportAnswer): BankReconciliation {
  const { book_cl_balance, unreconciled_cr, unreconciled_dr, bank_cl_balance } = recordOf(summary);
  return {
    rows: (Array.isArray(rows) ? rows : []).filter(isRecord).map(readEntry),
    summary: {
      book_cl_balance: toNumber(book_cl_balance),
      unreconciled_cr: toNumber(unreconciled_cr),
      unreconciled_dr: toNumber(unreconciled_dr),
      bank_cl_balance: toNumber(bank_cl_balance),
    },
  };
}

function readEntry(row: JsonRecord): BankReconciliationRow {
  return {
    id: row.id as RecordId,
    trans_date: dayOf(row.trans_date),
    trans_number: textOf(row.trans_number),
    vou_name_s: textOf(row.vou_name_s),
    account_name: textOf(row.account_name),
    trans_mode: textOf(row.trans_mode),
    doc_no: textOf(row.doc_no),
    remark: textOf(row.remark),
    dr_amount: toNumber(row.dr_amount),
    cr_amount: toNumber(row.cr_amount),
    recon_date: dayOf(row.recon_date),
  };
}

const dayOf = (date: unknown) => textOf(date).slice(0, 10);

/** A balance with a sign, as its magnitude and the side that it stands on. */
export function formatBalanceCrDr(balance: number): string {
  const side = sideOfAmount(balance);
  return side ? `${formatInr(Math.abs(balance))} ${side}` : '0.00';
}

/** How far the closing balance of a printed statement, as it was typed, is from the bank's as we know it. */
export function differenceFigure(typed: string, bankBalance: number): Omit<Figure, 'label'> {
  const balance = typed.trim() === '' ? Number.NaN : Number(typed);
  if (Number.isNaN(balance)) return { value: '-' };
  const difference = subtractDecimal(balance, Math.abs(bankBalance), 2);
  return difference === 0
    ? { value: '0.00', tone: 'success' }
    : { value: formatInr(difference), tone: 'danger' };
}
