import { useState } from 'react';
import { type ReconLinesResult, statusLabel, statusStyle } from './records';
import styles from './StatusChips.module.css';

type Summary = ReconLinesResult['summary'];

interface StatusChipsProps {
  /** While the lines are read the counts of before stay: they are those of the whole run. */
  summary: Summary | undefined;
  status: string;
  choose: (status: string) => void;
}

/** How many lines of a run have each status. A tap shows those alone, a second one all again. */
export function StatusChips({ summary, status: chosen, choose }: StatusChipsProps) {
  const [known, setKnown] = useState<Summary>({});
  if (summary && summary !== known) setKnown(summary);
  const counted = Object.entries(summary ?? known).filter(([, { count }]) => count > 0);
  if (counted.length === 0) return null;
  return (
    // biome-ignore lint/a11y/useSemanticElements: a fieldset does not wrap its buttons.
    <div role="group" aria-label="Lines by status" className={styles.chips}>
      {counted.map(([status, { count, label }]) => (
        <button
          key={status}
          type="button"
          className="nv-chip"
          data-tone={statusStyle(status).tone}
          aria-pressed={status === chosen}
          onClick={() => choose(status === chosen ? '' : status)}
        >
          {`${statusLabel(status, label)}: ${count}`}
        </button>
      ))}
    </div>
  );
}
