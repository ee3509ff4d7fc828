/*
 * Draws one open entry as a card with its side, its amounts and a button to settle it. It keeps no
 * state: the figures come from the entry, and a click hands the id to the parent. The button needs
 * both an entry that can be settled and a user who may write.
 */
import { formatDate } from '@/core/dates';
import { Badge } from '@/shared/Badge';
import { type BillSettlementEntry, entryNumber, isDebit } from './bill-settlement';
import styles from './EntryCards.module.css';
import { plainRupees, settledShare } from './party-bills';

interface PendingEntryCardProps {
  entry: BillSettlementEntry;
  /** The user may settle; whether there is something to settle it with is the entry's own matter. */
  mayWrite: boolean;
  settle: (id: BillSettlementEntry['id']) => void;
}

/** What is still open of a bill, a receipt or another entry of a party. */
export function PendingEntryCard({ entry, mayWrite, settle }: PendingEntryCardProps) {
  // The sentence on the card follows can_settle alone, so it speaks of the entry and not of the
  // user's permission.
  const { id, vou_name_s, trans_date, net_amount, unsettled_amount, can_settle } = entry;
  // Used as a percentage for the width of the bar: 40 fills 40% of it, and at 0 the bar is left
  // out.
  const share = settledShare(entry);
  // Also goes into the label of the button, so that a screen reader can tell the Settle buttons of
  // several cards apart.
  const number = entryNumber(entry);
  return (
    <li className={styles.card} data-side={isDebit(entry) ? 'debit' : 'credit'}>
      <div className={styles.title}>
        <strong>{number}</strong>{' '}
        {isDebit(entry) ? <Badge tone="danger">Dr</Badge> : <Badge tone="success">Cr</Badge>}
      </div>
      <span
        className={styles.kind}
      >{`${vou_name_s || 'Voucher'} • ${formatDate(trans_date)}`}</span>
      <strong className={styles.amount}>{plainRupees(unsettled_amount)}</strong>
      <span className={styles.whole}>Amt: {plainRupees(net_amount)}</span>
      <span className={styles.state}>
        {can_settle ? 'Ready to match' : 'No unsettled entry of this party on the other side.'}
      </span>
      <button
        type="button"
        className="nv-button"
        aria-label={`Settle ${number}`}
        disabled={!can_settle || !mayWrite}
        onClick={() => settle(id)}
      >
        Settle
      </button>
      {share > 0 && (
        <div className={styles.bar}>
          <div style={{ width: `${share}%` }} />
        </div>
      )}
    </li>
  );
}
