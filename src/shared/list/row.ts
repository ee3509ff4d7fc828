import type { BadgeTone } from '../Badge';

/** Compared as text everywhere: the service sends the same id as a number and as a text. */
export type RecordId = number | string;

/** A record as the service gave it. */
export type ServiceRecord = Record<string, unknown>;

export type PaymentStatus = 'paid' | 'due' | 'overdue';

/** One row of a list. Amounts come formatted, since each list knows its own decimal places. */
export interface TransactionListItem<R extends object = ServiceRecord> {
  id: RecordId;
  title: string;
  subtitle?: string;
  amount?: string;
  date?: string;
  badge?: string;
  badgeColor?: BadgeTone;
  statusType?: PaymentStatus;
  dueAmount?: string;
  details?: { label: string; value: string }[];
  /** What the row was made from; every action works on it. */
  raw?: R;
}

/** An action that a list adds to its rows, and its detail view to the record it shows. */
export interface TransactionListAction<R extends object = ServiceRecord> {
  text(row: TransactionListItem<R>): string;
  icon: string;
  handler(row: TransactionListItem<R>): void;
  condition?(row: TransactionListItem<R>): boolean;
}

/** The record that a row stands for: a row without one is its own. */
export function rowRecord<R extends object>(row: TransactionListItem<R>): R {
  return row.raw ?? (row as unknown as R);
}

export function sameId(a: unknown, b: unknown): boolean {
  return a !== null && a !== undefined && b !== null && b !== undefined && String(a) === String(b);
}
