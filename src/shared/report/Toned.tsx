import type { FigureTone } from './report-rows';
import styles from './Toned.module.css';

/** A figure in the colour of what it means. */
export function Toned({ tone, children }: { tone?: FigureTone; children: string }) {
  return (
    <b className={styles.toned} data-tone={tone}>
      {children}
    </b>
  );
}
