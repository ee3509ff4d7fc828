/*
 * Shows one row in full: its title and badge, the buttons that rowButtons gives for it, and its
 * details as pairs of label and value. It keeps no state, so another row simply replaces what is
 * drawn, and a click goes straight to the handler that came with the button.
 */
import { IonIcon } from '@ionic/react';
import { Badge } from '../Badge';
import styles from './RowPane.module.css';
import type { TransactionListItem } from './row';
import { type RowActions, rowButtons } from './row-menu';

interface RowPaneProps<R extends object> {
  row: TransactionListItem<R> | undefined;
  actions: RowActions<R>;
}

/** Beside a list whose records have no view of their own: what the row knows, and its actions. */
export function RowPane<R extends object>({ row, actions }: RowPaneProps<R>) {
  // With no row selected nothing is drawn, not even the frame, and rowButtons below can count on a
  // row.
  if (!row) return null;
  return (
    <article className={styles.pane}>
      <header className={styles.header}>
        <h2>{row.title}</h2>
        {row.badge && <Badge tone={row.badgeColor}>{row.badge}</Badge>}
      </header>
      <div className={styles.actions}>
        {rowButtons(row, actions).map(({ text, icon, role, handler }) => (
          <button
            key={text}
            type="button"
            className={`nv-button ${role ? 'nv-danger' : ''}`}
            onClick={handler}
          >
            <IonIcon icon={icon} aria-hidden="true" />
            {text}
          </button>
        ))}
      </div>
      <dl className={styles.details}>
        {row.details?.map(({ label, value }) => (
          <div key={label}>
            <dt>{label}</dt>
            <dd>{value}</dd>
          </div>
        ))}
      </dl>
    </article>
  );
}
