import styles from './ReportSkeleton.module.css';

/** Stands in for the rows until the first answer. */
export function ReportSkeleton({ count = 5 }: { count?: number }) {
  return (
    <div className={styles.cards} role="status" aria-label="Loading report">
      {Array.from({ length: count }, (_, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: the cards are all alike.
        <div key={index} className={styles.card}>
          <span />
          <span />
          <span />
          <span />
        </div>
      ))}
    </div>
  );
}
