import styles from './cards.module.css';

export interface AmountRow {
  label: string;
  amount: string;
  tone?: 'danger';
}

export interface Amounts {
  /** "Amount Breakdown" when left out. */
  title?: string;
  /** The last one stands for all of them. */
  rows: readonly AmountRow[];
  /** Beneath them. */
  note?: string;
}

/** A card of amounts one below the other. */
export function AmountList({ title = 'Amount Breakdown', rows, note }: Amounts) {
  return (
    <section className={`${styles.card} ${styles.amounts}`}>
      <h2>{title}</h2>
      <dl>
        {rows.map(({ label, amount, tone }) => (
          <div key={label} data-tone={tone}>
            <dt>{label}</dt>
            <dd>{amount}</dd>
          </div>
        ))}
      </dl>
      {note && <p>{note}</p>}
    </section>
  );
}
