/*
 * Draws one settlement as a list item: the numbers and voucher codes of both entries, their dates,
 * the amount, and when and by whom it was made. The Unsettle button is there only when a handler
 * is passed, and it hands back the whole record, since unsettleQuestion needs its id for the
 * request and its numbers and amount for the wording.
 */
import { formatDate } from '@/core/dates';
import styles from './EntryCards.module.css';
import { type BillSettlementRecord, plainRupees } from './party-bills';

interface SettledRecordCardProps {
  record: BillSettlementRecord;
  /** Left out for a user who may not. */
  unsettle: ((record: BillSettlementRecord) => void) | undefined;
}

/** Two entries that have been set against each other. */
export function SettledRecordCard({ record, unsettle }: SettledRecordCardProps) {
  const { trans_number, vou_name_s, bill_trans_number, bill_vou_name_s } = record;
  const { trans_date, bill_trans_date, created_at, created_by_name, amount } = record;
  // An empty text or a 0 becomes a dash just as null does, so number 12 without a code reads "12
  // (-)".
  const named = (number: unknown, code: unknown) => `${number || '-'} (${code || '-'})`;
  return (
    <li className={`${styles.card} ${styles.settled}`}>
      <strong className={styles.title}>
        {`${named(trans_number, vou_name_s)} → ${named(bill_trans_number, bill_vou_name_s)}`}
      </strong>
      <span className={styles.kind}>
        {`${formatDate(trans_date)} vs ${formatDate(bill_trans_date)}`}
      </span>
      <strong className={styles.amount}>{plainRupees(amount)}</strong>
      <span className={styles.state}>
        {`Settled On: ${formatDate(created_at)} ${created_by_name ? `• By: ${created_by_name}` : ''}`}
      </span>
      {unsettle && (
        <button type="button" className="nv-button nv-danger" onClick={() => unsettle(record)}>
          Unsettle
        </button>
      )}
    </li>
  );
}
