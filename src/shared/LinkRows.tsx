import { IonIcon } from '@ionic/react';
import { chevronForward } from 'ionicons/icons';
import type { PropsWithChildren } from 'react';
import { Link } from 'react-router';
import styles from './LinkRows.module.css';

/** For a row that does something else than lead to a screen. */
export const rowClass = styles.row;

/** A page of rows for a thumb, in titled groups. */
export function RowPage({ children }: PropsWithChildren) {
  return <div className={styles.page}>{children}</div>;
}

export function RowGroup({ title, children }: PropsWithChildren<{ title: string }>) {
  return (
    <section aria-label={title}>
      <h2>{title}</h2>
      <ul>{children}</ul>
    </section>
  );
}

interface LinkRowProps {
  icon: string;
  title: string;
  hint?: string;
  path: string;
}

export function LinkRow({ icon, title, hint, path }: LinkRowProps) {
  return (
    <li>
      <Link to={path} className={styles.row}>
        <IonIcon icon={icon} aria-hidden="true" />
        <span>
          {title}
          {hint && <small>{hint}</small>}
        </span>
        <IonIcon icon={chevronForward} aria-hidden="true" />
      </Link>
    </li>
  );
}
