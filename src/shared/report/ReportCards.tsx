import { useState } from 'react';
import { NextPage } from '../list/NextPage';
import { FigureList } from './FigureList';
import styles from './ReportCards.module.css';
import type { ReportCard } from './report-description';

interface ReportCardsProps<Row> {
  rows: readonly Row[];
  card: (row: Row) => ReportCard;
  /** Answers what a tap does; nothing where the row leads nowhere. */
  openerOf: (row: Row) => (() => void) | undefined;
}

const step = 100;

/** A card for each row. Of a long report the first ones are drawn, and more as they are reached. */
export function ReportCards<Row>({ rows, card, openerOf }: ReportCardsProps<Row>) {
  const [count, setCount] = useState(step);
  return (
    <>
      <ul className={styles.cards}>
        {rows.slice(0, count).map((row, index) => {
          const open = openerOf(row);
          const content = <Card {...card(row)} />;
          return (
            // biome-ignore lint/suspicious/noArrayIndexKey: rows of a report need have no id.
            <li key={index}>
              {open ? (
                <button type="button" className={styles.card} onClick={open}>
                  {content}
                </button>
              ) : (
                <div className={styles.card}>{content}</div>
              )}
            </li>
          );
        })}
      </ul>
      {count < rows.length && (
        <NextPage
          load={async () => setCount(count + step)}
          loadingText="Loading more records..."
          warning="Cards of a report:"
          fills
        />
      )}
    </>
  );
}

function Card({ title, subtitle, amount, tone, figures }: ReportCard) {
  return (
    <>
      <span className={styles.line}>
        <strong>{title}</strong>
        {amount && <b data-tone={tone}>{amount}</b>}
      </span>
      {subtitle && <span className={styles.subtitle}>{subtitle}</span>}
      {figures && <FigureList figures={figures} />}
    </>
  );
}
