import styles from './cards.module.css';
import { dateOf, numberOf, type ShownDocument } from './document-description';

export function FactsCard({ document, record }: ShownDocument) {
  const rows = [
    { label: `${document.title} No`, value: numberOf(document, record) },
    { label: document.dateLabel ?? 'Date', value: dateOf(document, record) },
    ...document.facts
      .map(({ label, value }) => ({ label, value: value(record, document) }))
      .filter(({ value }) => value),
  ];
  return (
    <dl className={`${styles.card} ${styles.facts}`}>
      {rows.map(({ label, value }) => (
        <div key={label}>
          <dt>{label}</dt>
          <dd>{value}</dd>
        </div>
      ))}
    </dl>
  );
}
