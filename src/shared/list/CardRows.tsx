/*
 * Draws the rows of a list as detailed cards or compact lines, and decides what a tap on one does.
 * Each row has a main button that goes through openRow, a span beside it for the phone link and
 * the actions marked onRow, and a menu button where rowButtons finds something to offer. openRow
 * prefers the row's own target and falls back to the action sheet; it is exported so that another
 * layout can react to a tap in the same way.
 */
import { IonIcon } from '@ionic/react';
import { callOutline, ellipsisVertical } from 'ionicons/icons';
import { memo } from 'react';
import { formatDate } from '@/core/dates';
import { rowKey } from '@/core/record-id';
import { Badge } from '../Badge';
import { IconButton } from '../IconButton';
import styles from './CardRows.module.css';
import type { TransactionListItem } from './row';
import { type RowActions, rowButtons, tapOf } from './row-menu';
import { openRowSheet } from './row-sheet';

interface CardRowsProps<R extends object> {
  rows: readonly TransactionListItem<R>[];
  actions: RowActions<R>;
  isCompact: boolean;
}

/** The rows of a list with all that they have to say, or a line each. */
export function CardRows<R extends object>({ rows, actions, isCompact }: CardRowsProps<R>) {
  // The phone link and the action buttons stand beside the main button, since HTML allows no
  // interactive element inside a button. An onRow action without a condition is shown. For false,
  // `|| undefined` leaves data-compact out, where React would otherwise write "false" and an
  // attribute selector would still match.
  return (
    <ul className={styles.rows} data-compact={isCompact || undefined}>
      {rows.map((row, at) => (
        <li key={rowKey(row.id, at)} className={styles.row}>
          <button type="button" className={styles.open} onClick={() => openRow(row, actions)}>
            {isCompact ? <CompactRow row={row} /> : <DetailedRow row={row} />}
          </button>
          <span className={styles.beside}>
            {row.phone !== undefined && <PhoneLink number={row.phone} />}
            {actions.customActions
              ?.filter(({ onRow, condition }) => onRow && (condition?.(row) ?? true))
              .map((action) => (
                <button
                  key={action.text(row)}
                  type="button"
                  className="nv-button"
                  onClick={() => action.handler(row)}
                >
                  <IonIcon icon={action.icon} aria-hidden="true" />
                  {action.text(row)}
                </button>
              ))}
          </span>
          {rowButtons(row, actions).length > 0 && (
            <IconButton
              className={styles.more}
              icon={ellipsisVertical}
              label={`More Options: ${row.title}`}
              title="More Options"
              onClick={() => openRowSheet(row, actions)}
            />
          )}
        </li>
      ))}
    </ul>
  );
}

/** What a tap on a row does, be it a card or a line of a table. */
export function openRow<R extends object>(
  row: TransactionListItem<R>,
  actions: RowActions<R>,
): void {
  const tap = tapOf(row, actions);
  if (tap) tap();
  else openRowSheet(row, actions);
}

interface RowProps {
  row: TransactionListItem<object>;
}

/**
 * Redrawn only when the row is another object, so a change must come as a new row; one made in
 * place would not show.
 */
const DetailedRow = memo(function DetailedRow({ row }: RowProps) {
  return (
    <>
      <span className={styles.line}>
        <strong className={styles.title}>{row.title}</strong>
        <span className={styles.amount}>{row.amount}</span>
      </span>
      {row.subtitle && <span className={styles.subtitle}>{row.subtitle}</span>}
      {row.details && row.details.length > 0 && (
        <span className={styles.details}>
          {row.details.map(({ label, value }) => (
            <span key={label}>
              {label}: <b>{value}</b>
            </span>
          ))}
        </span>
      )}
      <RowState row={row} />
    </>
  );
});

/**
 * Leaves out the details, and writes a dash for a missing subtitle where the detailed row drops
 * the element.
 */
const CompactRow = memo(function CompactRow({ row }: RowProps) {
  return (
    <>
      <strong className={styles.title}>{row.title}</strong>
      <span className={styles.amount}>{row.amount}</span>
      <span className={styles.subtitle}>{row.subtitle || '-'}</span>
      <RowState row={row} />
    </>
  );
});

function RowState({ row }: RowProps) {
  return (
    <span className={styles.state}>
      {row.badge && <Badge tone={row.badgeColor}>{row.badge}</Badge>}
      {row.tag && <Badge tone={row.tag.tone}>{row.tag.text}</Badge>}
      {formatDate(row.date, '')}
    </span>
  );
}

/** As it was written; dialled without its blanks. */
function PhoneLink({ number }: { number: string }) {
  // An undefined number never gets here, as the caller checks for it; one of blanks only gets a
  // dash and no link.
  if (!number.trim()) return <span className={styles.phone}>—</span>;
  // "12 345 67" is shown with its blanks but dials tel:1234567.
  return (
    <a className={styles.phone} href={`tel:${number.replace(/\s/g, '')}`}>
      <IonIcon icon={callOutline} aria-hidden="true" />
      {number}
    </a>
  );
}
