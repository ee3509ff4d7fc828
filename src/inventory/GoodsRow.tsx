import type { ReactNode } from 'react';
import styles from './GoodsRow.module.css';

interface GoodsRowProps {
  name: string;
  /** Smaller, under the name. */
  children: ReactNode;
  /** Stands at the right: a figure, or what becomes of the goods. */
  end?: ReactNode;
}

/** One product in a list that is only read. */
export function GoodsRow({ name, children, end }: GoodsRowProps) {
  return (
    <div className={styles.row}>
      <div className={styles.texts}>
        <strong>{name}</strong>
        <small>{children}</small>
      </div>
      {end}
    </div>
  );
}
