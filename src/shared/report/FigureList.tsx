import styles from './FigureList.module.css';
import type { Figure } from './report-rows';
import { Toned } from './Toned';

interface FigureListProps {
  figures: readonly Figure[];
  /** Three to a row, each under its name. */
  inColumns?: boolean;
}

/** Figures side by side, each with its name. */
export function FigureList({ figures, inColumns }: FigureListProps) {
  return (
    <span className={inColumns ? styles.columns : styles.figures}>
      {figures.map(({ label, value, tone }) => (
        <span key={label}>
          {label}: <Toned tone={tone}>{value}</Toned>
        </span>
      ))}
    </span>
  );
}
