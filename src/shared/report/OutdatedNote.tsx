import { formatDate } from '@/core/dates';
import { NotRefreshed } from '../FailedRead';
import type { Field } from '../form/fields';
import styles from './OutdatedNote.module.css';
import type { ReportState } from './use-report';

interface OutdatedNoteProps<Filters extends object> {
  state: Pick<
    ReportState<Filters, unknown, unknown>,
    'isOutdated' | 'isLoading' | 'shown' | 'trouble' | 'renew'
  >;
  fields: readonly Field<Filters>[];
}

/**
 * Says that the rows on screen are old: they could not be read again, or the fields tell another period by now,
 * and theirs is named.
 */
export function OutdatedNote<Filters extends object>({
  state,
  fields,
}: OutdatedNoteProps<Filters>) {
  const { isOutdated, isLoading, shown, trouble, renew } = state;
  if (isLoading || !shown) return null;
  if (!isOutdated) return trouble?.isUntold ? <NotRefreshed again={renew} /> : null;
  const dates = fields
    .filter(({ key }) => key.endsWith('_date'))
    .map(({ key }) => formatDate(shown.filters[key]));
  return (
    <p role="status" className={styles.note}>
      {`Not loaded yet. The figures are still those of ${dates.join(' to ') || 'the filters before'}.`}
    </p>
  );
}
