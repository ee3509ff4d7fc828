/*
 * Lays out figures as a description list of labels and toned values. The label is also the React
 * key, so no two figures of one call may share it.
 */
import type { Figure } from '@/shared/report/report-rows';
import { Toned } from '@/shared/report/Toned';
import styles from './FigureTiles.module.css';

/** The sums of what stands below them. */
export function FigureTiles({ figures }: { figures: readonly Figure[] }) {
  return (
    <dl className={styles.tiles}>
      {figures.map(({ label, value, tone }) => (
        <div key={label}>
          <dt>{label}</dt>
          <dd>
            <Toned tone={tone}>{value}</Toned>
          </dd>
        </div>
      ))}
    </dl>
  );
}
