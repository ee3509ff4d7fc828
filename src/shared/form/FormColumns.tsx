import type { ReactNode } from 'react';
import styles from './FormColumns.module.css';

interface FormColumnsProps {
  /** The first column is the wider one, in place of the second. */
  leads?: boolean;
  /** An element for each column. */
  children: ReactNode;
}

/** The two columns of a form, one below the other on a phone. */
export function FormColumns({ leads, children }: FormColumnsProps) {
  return (
    <div className={styles.columns} data-leads={leads || undefined}>
      {children}
    </div>
  );
}
