import { clockTime, formatDate, today, toIsoDate } from '@/core/dates';
import type { FigureState } from './figure-run';
import styles from './ReadAgain.module.css';

interface ReadAgainProps {
  /** What was read, in words. */
  name: string;
  state: FigureState<unknown>;
  again: () => void;
}

/** After a failure: says so, or of when the older figure is that still stands there, and offers another try. */
export function ReadAgain({ name, state: { figure, status }, again }: ReadAgainProps) {
  if (status !== 'failed') return null;
  return (
    <span className={styles.unread}>
      {figure ? `As of ${momentText(figure.since)}` : 'Could not be read'}
      <button type="button" className="nv-link" aria-label={`Try again: ${name}`} onClick={again}>
        Try again
      </button>
    </span>
  );
}

/** The time alone for today. */
function momentText(moment: number): string {
  const date = new Date(moment);
  return toIsoDate(date) === today() ? clockTime(date) : formatDate(date);
}
