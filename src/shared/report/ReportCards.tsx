import { type PropsWithChildren, useState } from 'react';
import { Badge } from '../Badge';
import { useFirstRows } from '../first-rows';
import { FigureList } from './FigureList';
import styles from './ReportCards.module.css';
import type { CardSection, CardText, ReportCard } from './report-rows';
import { Toned } from './Toned';

interface ReportCardsProps<Row> {
  rows: readonly Row[];
  card: (row: Row) => ReportCard;
  /** Answers what a tap does; nothing where the row leads nowhere. */
  openerOf: (row: Row) => (() => void) | undefined;
}

/** A card for each row. */
export function ReportCards<Row>({ rows, card, openerOf }: ReportCardsProps<Row>) {
  const { first, more } = useFirstRows(rows);
  const shown = first.map((row) => ({ card: card(row), open: openerOf(row) }));
  // The entries of a statement are read from top to bottom.
  const isStatement = shown.some(({ card }) => card.level !== undefined);
  return (
    <>
      <ul className={styles.cards} data-statement={isStatement || undefined}>
        {shown.map(({ card, open }, index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: rows of a report need have no id.
          <li key={index} className={styles.card} data-level={card.level}>
            {open ? (
              <button type="button" className={styles.top} onClick={open}>
                <Top {...card} />
              </button>
            ) : (
              <div className={styles.top}>
                <Top {...card} />
              </div>
            )}
            {card.sections?.map((section) => (
              <Section key={section.title} {...section} />
            ))}
          </li>
        ))}
      </ul>
      {more}
    </>
  );
}

function Top({ badge, ...text }: ReportCard) {
  return <Text {...text}>{badge && <Badge tone={badge.tone}>{badge.text}</Badge>}</Text>;
}

function Text({
  title,
  subtitle,
  amount,
  tone,
  figures,
  inColumns,
  children,
}: PropsWithChildren<CardText>) {
  return (
    <>
      <span className={styles.line}>
        <strong>{title}</strong>
        {children}
        {amount && <Toned tone={tone}>{amount}</Toned>}
      </span>
      {subtitle && <span className={styles.subtitle}>{subtitle}</span>}
      {figures && <FigureList figures={figures} inColumns={inColumns} />}
    </>
  );
}

/** A party may have hundreds of bills: they are drawn when somebody wants to see them. */
function Section({ title, items }: CardSection) {
  const [isOpen, setOpen] = useState(false);
  return (
    <details className={styles.section} onToggle={(event) => setOpen(event.currentTarget.open)}>
      <summary>{title}</summary>
      {isOpen && (
        <ul>
          {items.map((item, index) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: as above.
            <li key={index}>
              <Text {...item} />
            </li>
          ))}
        </ul>
      )}
    </details>
  );
}
