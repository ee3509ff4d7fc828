import styles from './FigureList.module.css';
import type { Figure } from './report-rows';
import { Toned } from './Toned';

/** Figures side by side, each with its name. */
export function FigureList({ figures }: { figures: readonly Figure[] }) {
  return (
    <span className={styles.figures}>
      {figures.map(({ label, value, tone }) => (
        <span key={label}>
          {label}: <Toned tone={tone}>{value}</Toned>
        </span>
      ))}
    </span>
  );
}
