/*
 * Draws the follow-ups of an enquiry as cards, together with the state of the read that brings
 * them. The section takes the rows as they come and passes the remaining props on to each card. A
 * card has its texts and status worked out by the kind, and hands the whole row back when it is to
 * be edited or deleted.
 */
import { IonSpinner } from '@ionic/react';
import { createOutline, trashOutline } from 'ionicons/icons';
import { textOf } from '@/core/answers';
import type { JsonRecord } from '@/core/json';
import { rowKey } from '@/core/record-id';
import { Badge } from '../Badge';
import { FailedRead } from '../FailedRead';
import { FormSection } from '../form/FormFields';
import { IconButton } from '../IconButton';
import type { RecordRead } from '../reads';
import { type FollowUpKind, statusOf } from './follow-up-kind';
import styles from './follow-ups.module.css';

interface HistoryProps {
  kind: FollowUpKind;
  read: RecordRead<JsonRecord[]>;
  users: readonly JsonRecord[];
  /** Of the follow-up in the entry fields. */
  editedId: string;
  /** Both left out, the history can only be read. */
  onEdit?: (row: JsonRecord) => void;
  /**
   * A card shows its buttons only if both handlers are given; one alone has no effect.
   */
  onDelete?: (row: JsonRecord) => void;
}

/** The follow-ups in the order of the service, the newest first. */
export function FollowUpHistory({ read, ...cards }: HistoryProps) {
  const { data: rows = [], isLoading, error, again } = read;
  // A failed read still counts as known if rows are at hand: with 3 rows the title says (3) beside
  // the failure. With none, neither a count nor the text for an empty history appears, since
  // nothing is known about the enquiry.
  const isKnown = !isLoading && (!error || rows.length > 0);
  return (
    <FormSection title={isKnown ? `Follow-up History (${rows.length})` : 'Follow-up History'}>
      {error && (
        <FailedRead error={error} again={again}>
          The follow-ups could not be read.
        </FailedRead>
      )}
      {isLoading && <IonSpinner name="circular" aria-label="Loading follow-ups" />}
      {isKnown && rows.length === 0 && <p className={styles.none}>{cards.kind.texts.none}</p>}
      <ul className={styles.cards}>
        {rows.map((row, position) => (
          <FollowUpCard key={rowKey(row.id, position)} row={row} {...cards} />
        ))}
      </ul>
    </FormSection>
  );
}

function FollowUpCard({
  row,
  kind,
  users,
  editedId,
  onEdit,
  onDelete,
}: Omit<HistoryProps, 'read'> & { row: JsonRecord }) {
  const { time, by, status, note } = kind.shown(row, users);
  // A status that the kind does not list gets the label and tone of its first one.
  const { label, tone } = statusOf(kind, status);
  // Ids are compared as text, so a row's 3 matches "3". While a follow-up is added editedId is
  // empty, and without the first test a row whose id reads as empty text would be marked.
  const isEdited = editedId !== '' && textOf(row.id) === editedId;
  return (
    <li className={styles.card} aria-current={isEdited || undefined}>
      <div className={styles.head}>
        <strong>{time}</strong> <Badge tone={tone}>{label}</Badge>
      </div>
      <div>
        By: <strong>{by}</strong>
      </div>
      {note && (
        <p className={styles.note} data-keeps-lines={kind.keepsLines}>
          {note}
        </p>
      )}
      {onEdit && onDelete && (
        <div className={styles.buttons}>
          <IconButton icon={createOutline} label="Edit followup" onClick={() => onEdit(row)} />
          <IconButton icon={trashOutline} label="Delete followup" onClick={() => onDelete(row)} />
        </div>
      )}
    </li>
  );
}
