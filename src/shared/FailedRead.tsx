import type { ReactNode } from 'react';
import styles from './FailedRead.module.css';

interface FailedReadProps {
  again: () => void;
  label?: string;
  children: ReactNode;
}

/** Says across a sheet or a page what could not be read, and offers another try. */
export function FailedRead({ again, label = 'Try again', children }: FailedReadProps) {
  return (
    <div role="alert" className={styles.bar}>
      <span>{children}</span>
      <button type="button" className="nv-button" onClick={again}>
        {label}
      </button>
    </div>
  );
}
