import { Fragment, type ReactNode } from 'react';
import { type RecordId, rowKey } from '@/core/record-id';
import styles from './cards.module.css';

export interface CardRow {
  id: RecordId;
  name: string;
  /** Beside the name. */
  marks?: readonly ReactNode[];
  amount?: string | undefined;
  /** Beneath them; the first text is the one to read. */
  texts?: readonly ReactNode[];
  note?: string;
}

/** The rows of a card: what a document or a master record consists of. Empty texts are left out. */
export function RowList({ rows }: { rows: readonly CardRow[] }) {
  return (
    <ol className={styles.rows}>
      {rows.map(({ id, name, marks, amount, texts, note }, at) => (
        <li key={rowKey(id, at)}>
          <div className={styles.rowHead}>
            <strong>{name}</strong>
            <Texts texts={marks} />
          </div>
          {amount && <span className={styles.rowAmount}>{amount}</span>}
          <div className={styles.rowTexts}>
            <Texts texts={texts} />
          </div>
          {note && <p className={styles.rowNote}>{note}</p>}
        </li>
      ))}
    </ol>
  );
}

function Texts({ texts = [] }: { texts: readonly ReactNode[] | undefined }) {
  return texts.map((text, place) => {
    const Plain = typeof text === 'string' ? 'span' : Fragment;
    // biome-ignore lint/suspicious/noArrayIndexKey: the texts of a row keep their places.
    return text && <Plain key={place}>{text}</Plain>;
  });
}
