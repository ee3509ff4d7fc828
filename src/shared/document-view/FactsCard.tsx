/*
 * Lists a document's number and date, followed by those further facts of its description that have
 * a value.
 */
import { FactList } from '../record-view/FactList';
import { dateOf, numberOf, type ShownDocument } from './document-description';

export function FactsCard({ document, record }: ShownDocument) {
  // Defaults replace undefined alone, so an empty dateLabel survives and leaves the date out.
  const { title, numberLabel = `${title} No`, dateLabel = 'Date', facts } = document;
  const further = facts.map(({ label, value }) => ({ label, value: value(record, document) }));
  return (
    <FactList
      facts={[
        { label: numberLabel, value: numberOf(document, record) },
        ...(dateLabel ? [{ label: dateLabel, value: dateOf(document, record) }] : []),
        ...further.filter(({ value }) => value),
      ]}
    />
  );
}
