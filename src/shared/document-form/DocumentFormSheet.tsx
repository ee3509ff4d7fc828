import { useState } from 'react';
import { textOf } from '@/core/answers';
import { FormSection } from '../form/FormFields';
import { FormSheet } from '../form/FormSheet';
import { useOpening } from '../form/opening';
import styles from './DocumentFormSheet.module.css';
import type { DocumentForm } from './document-form';
import { HeaderSection, type ShowMore } from './HeaderSection';
import { LineSection } from './LineSection';
import { PartyField } from './PartyField';
import { ShipToField } from './ShipToField';
import { SummaryCard } from './SummaryCard';
import { TermsButton } from './TermsButton';
import { type DocumentFormProps, useDocument } from './use-document';

interface SheetProps extends DocumentFormProps {
  form: DocumentForm;
}

export interface DocumentFormSheetProps<R extends object> extends DocumentFormProps<R> {
  form: DocumentForm;
}

/** The form of a document with lines, drawn from its description. */
export function DocumentFormSheet<R extends object>(given: DocumentFormSheetProps<R>) {
  // The form reads and answers records field by field; only the opener knows their type.
  const props = given as unknown as SheetProps;
  const opening = useOpening(props.isOpen, textOf(props.id ?? props.initialData?.id));
  const [showsMore, setShowsMore] = useState(false);
  if (opening === 0) return null;
  return <Sheet key={opening} {...props} showsMore={showsMore} onShowMore={setShowsMore} />;
}

function Sheet({ form, showsMore, onShowMore, ...props }: SheetProps & ShowMore) {
  const document = useDocument(form, props);
  const { values } = document;
  return (
    <FormSheet {...document.sheet}>
      {values && (
        <div className={styles.columns}>
          <div>
            <FormSection title={form.texts.sections.party}>
              <PartyField document={document} values={values} />
              {form.shipTo && values.party_id && (
                <ShipToField document={document} values={values} rule={form.shipTo} />
              )}
            </FormSection>
            <LineSection document={document} values={values} />
          </div>
          <div>
            <HeaderSection {...{ document, values, showsMore, onShowMore }} />
            {form.totals.rows && (
              <FormSection title={form.texts.sections.totals}>
                <SummaryCard
                  rows={form.totals.rows(values.totals, values.lines)}
                  places={document.context.settings.amount_decimal}
                  isCalculating={document.isCalculating}
                />
              </FormSection>
            )}
            <TermsButton document={document} values={values} />
          </div>
        </div>
      )}
    </FormSheet>
  );
}
