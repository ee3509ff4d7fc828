import { IonSpinner } from '@ionic/react';
import type { ReactNode } from 'react';
import { listRows } from '@/core/answers';
import { type OptionalId, recordPath } from '@/core/record-id';
import { useRecord } from '../reads';
import { useInvalidated } from '../remembered';
import styles from './cards.module.css';
import { type CardRow, RowList } from './RowList';
import type { RecordCardProps } from './record-description';
import { useReadAgain } from './use-shown-record';

interface SublistCardProps<Row>
  extends Pick<RecordCardProps<never>, 'id' | 'refreshKey' | 'actionOf'> {
  title: string;
  /** Where the record itself is kept, and what its list is called below it. */
  collection: string;
  name: string;
  /** The list's action that changes these rows, behind "Manage". */
  action: string;
  /** Said when there are none. */
  empty: string;
  /** Above the rows. */
  summary?: (rows: readonly Row[]) => ReactNode;
  row: (row: Row) => Omit<CardRow, 'id'>;
}

/** What belongs to a record and is kept in a list of its own: its addresses, its prices. */
export function SublistCard<Row extends { id?: OptionalId }>({
  id,
  refreshKey,
  actionOf,
  title,
  collection,
  name,
  action,
  empty,
  summary,
  row,
}: SublistCardProps<Row>) {
  const path = id === undefined ? '' : `${recordPath(collection, id)}/${name}`;
  // A failure must not pass for "there are none".
  const { data, error, again } = useRecord(path || undefined, {}, { strict: true });
  const readAgain = () => path && again();
  useReadAgain(refreshKey, readAgain);
  useInvalidated(path, readAgain);
  const rows = listRows<Row>(data);
  const manage = actionOf(action);
  return (
    <section className={styles.card}>
      <header className={styles.manage}>
        <h2>
          {title}
          {data !== undefined && ` (${rows.length})`}
        </h2>
        {manage && (
          <button type="button" className="nv-link" onClick={manage}>
            Manage
          </button>
        )}
      </header>
      {error && (
        <p>
          They could not be read.{' '}
          <button type="button" className="nv-link" onClick={again}>
            Try again
          </button>
        </p>
      )}
      {data === undefined && !error && (
        <IonSpinner name="circular" aria-label={`Loading ${title}`} />
      )}
      {data !== undefined && rows.length === 0 && <p>{empty}</p>}
      {rows.length > 0 && (
        <>
          {summary && <div className={styles.summary}>{summary(rows)}</div>}
          <RowList rows={rows.map((each, place) => ({ id: each.id ?? place, ...row(each) }))} />
        </>
      )}
    </section>
  );
}
