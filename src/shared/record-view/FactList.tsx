import type { ReactNode } from 'react';
import styles from './cards.module.css';

export interface ShownFact {
  label: string;
  value: ReactNode;
  /** Takes a row of its own. */
  isLong?: boolean;
}

/** A card of details side by side, each with its name. */
export function FactList({ title, facts }: { title?: string; facts: readonly ShownFact[] }) {
  return (
    <section className={styles.card}>
      {title && <h2>{title}</h2>}
      <dl className={styles.facts}>
        {facts.map(({ label, value, isLong }) => (
          <div key={label} data-long={isLong || undefined}>
            <dt>{label}</dt>
            <dd>{value}</dd>
          </div>
        ))}
      </dl>
    </section>
  );
}
