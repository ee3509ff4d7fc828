/*
 * Shows the summary of a document, with rows that the form builds from the totals and the lines,
 * followed by those of billTotalRow.
 */
import { FormSection } from '../form/FormFields';
import { SummaryCard } from '../form/SummaryCard';
import type { DocumentValues } from './document-values';
import { billTotalRow } from './summaries';
import type { DocumentWork } from './use-document';

interface TotalsSectionProps {
  document: DocumentWork;
  values: DocumentValues;
}

/** What the document comes to; nothing where its totals are sent and not shown. */
export function TotalsSection({ document, values }: TotalsSectionProps) {
  const { form, settings } = document.context;
  // Here rows is a function that a form may leave out; without it the whole section is dropped,
  // including what billTotalRow would add.
  if (!form.totals.rows) return null;
  return (
    <FormSection title={form.texts.sections.totals}>
      <SummaryCard
        rows={[...form.totals.rows(values.totals, values.lines), ...billTotalRow(values)]}
        places={settings.amount_decimal}
        isCalculating={document.isCalculating}
      />
    </FormSection>
  );
}
