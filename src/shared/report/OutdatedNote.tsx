import { formatDate } from '@/core/dates';
import type { Field } from '../form/fields';
import styles from './OutdatedNote.module.css';
import type { ReportState } from './use-report';

interface OutdatedNoteProps<Filters extends object> {
  state: Pick<ReportState<Filters, unknown, unknown>, 'isOutdated' | 'isLoading' | 'shown'>;
  fields: readonly Field<Filters>[];
}

/** Names the period of the rows on screen, while the fields already tell another one. */
export function OutdatedNote<Filters extends object>({
  state,
  fields,
}: OutdatedNoteProps<Filters>) {
  const { isOutdated, isLoading, shown } = state;
  if (!isOutdated || isLoading || !shown) return null;
  const dates = fields
    .filter(({ key }) => key.endsWith('_date'))
    .map(({ key }) => formatDate(shown.filters[key]));
  return (
    <p role="status" className={styles.note}>
      {`Not loaded yet. The figures are still those of ${dates.join(' to ') || 'the filters before'}.`}
    </p>
  );
}
