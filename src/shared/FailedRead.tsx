import type { PropsWithChildren } from 'react';
import styles from './FailedRead.module.css';

/** Says across a sheet or a page what could not be read, and offers another try. */
export function FailedRead({ again, children }: PropsWithChildren<{ again: () => void }>) {
  return (
    <div role="alert" className={styles.bar}>
      <span>{children}</span>
      <button type="button" className="nv-button" onClick={again}>
        Try again
      </button>
    </div>
  );
}
