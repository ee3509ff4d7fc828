import { formatAmount } from '@/core/decimal';
import styles from './SummaryCard.module.css';

export interface SummaryRow {
  label: string;
  amount: number;
  kind?: 'head' | 'part' | 'total';
}

interface SummaryCardProps {
  rows: readonly SummaryRow[];
  places: number;
  /** The figures are those from before the last change. */
  isCalculating: boolean;
}

export function SummaryCard({ rows, places, isCalculating }: SummaryCardProps) {
  return (
    <dl className={styles.card} aria-busy={isCalculating}>
      {rows.map(({ label, amount, kind = 'part' }, position) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: a tax at two rates comes under one name twice.
        <div key={position} className={styles[kind]}>
          <dt>{label}</dt>
          <dd>{`₹${formatAmount(amount, places)}`}</dd>
        </div>
      ))}
    </dl>
  );
}
