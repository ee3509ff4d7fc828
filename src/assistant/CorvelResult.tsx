import type { PropsWithChildren, ReactNode } from 'react';
import { Badge } from '@/shared/Badge';
import type { Figure } from '@/shared/report/report-rows';
import { Toned } from '@/shared/report/Toned';
import styles from './CorvelResult.module.css';

/** What Corvel has found out, for the inside of a `CorvelSheet`: headlines first, then cards. */
export function CorvelResult({ children }: PropsWithChildren) {
  return <div className={styles.result}>{children}</div>;
}

export interface Headline extends Figure {
  /** It is a word and no amount. */
  isBadge?: boolean;
}

export function Headlines({ figures }: { figures: readonly Headline[] }) {
  return (
    <div className={styles.headlines}>
      {figures.map(({ label, value, tone, isBadge }) => (
        <section key={label} className={styles.card}>
          <span>{label}</span>
          {isBadge ? <Badge tone={tone}>{value}</Badge> : <Toned tone={tone}>{value}</Toned>}
        </section>
      ))}
    </div>
  );
}

interface ResultCardProps {
  heading: ReactNode;
  children: ReactNode;
}

export function ResultCard({ heading, children }: ResultCardProps) {
  return (
    <section className={styles.card}>
      <h2>{heading}</h2>
      {children}
    </section>
  );
}

/** A model may write a text where a list is due, and nothing or a bare number into one. */
export function listed<T>(list: readonly T[] | null | undefined): readonly T[] {
  const entries: readonly T[] = Array.isArray(list) ? list : [];
  return entries.filter(
    (entry) => typeof entry === 'string' || (typeof entry === 'object' && entry !== null),
  );
}
