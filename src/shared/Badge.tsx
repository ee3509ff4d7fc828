import type { ReactNode } from 'react';
import styles from './Badge.module.css';

export type BadgeTone =
  'success' | 'warning' | 'danger' | 'primary' | 'secondary' | 'tertiary' | 'medium';

/** The state of a record in a word or two. */
export function Badge({ tone = 'medium', children }: { tone?: BadgeTone; children: ReactNode }) {
  return (
    <span className={styles.badge} data-tone={tone}>
      {children}
    </span>
  );
}
