import styles from './FigureList.module.css';
import type { Figure } from './report-description';

/** Figures side by side, each with its name. */
export function FigureList({ figures }: { figures: readonly Figure[] }) {
  return (
    <span className={styles.figures}>
      {figures.map(({ label, value }) => (
        <span key={label}>
          {label}: <b>{value}</b>
        </span>
      ))}
    </span>
  );
}
