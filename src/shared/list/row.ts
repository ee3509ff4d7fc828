import type { JsonRecord } from '@/core/json';
import type { RecordId } from '@/core/record-id';
import type { BadgeTone } from '../Badge';

export type PaymentStatus = 'paid' | 'due' | 'overdue';

/** One row of a list. Amounts come formatted, since each list knows its own decimal places. */
export interface TransactionListItem<R extends object = JsonRecord> {
  id: RecordId;
  title: string;
  subtitle?: string;
  amount?: string;
  date?: string;
  badge?: string;
  badgeColor?: BadgeTone;
  /** What sort of record it is: stands beside the badge of a card. */
  tag?: { text: string; tone: BadgeTone } | undefined;
  statusType?: PaymentStatus;
  dueAmount?: string;
  details?: { label: string; value: string }[];
  /** A search looks here, too, and nobody sees it. */
  hidden?: string;
  /** A number to dial; an empty one shows that there is none. */
  phone?: string;
  /** What the row was made from; every action works on it. */
  raw?: R;
}

/** An action that a list adds to its rows, and its detail view to the record it shows. */
export interface TransactionListAction<R extends object = JsonRecord> {
  text(row: TransactionListItem<R>): string;
  icon: string;
  handler(row: TransactionListItem<R>): void;
  condition?(row: TransactionListItem<R>): boolean;
  /** Also stands as a button on the row itself, and leads the others in the menu. */
  onRow?: boolean;
}

/** The record that a row stands for: a row without one is its own. */
export function rowRecord<R extends object>(row: TransactionListItem<R>): R {
  return row.raw ?? (row as unknown as R);
}
