import { type ComponentType, useState } from 'react';
import { textOf } from '@/core/answers';
import { FormColumns } from '../form/FormColumns';
import { FormSection } from '../form/FormFields';
import { FormSheet } from '../form/FormSheet';
import { useOpening } from '../form/opening';
import type { DocumentForm } from './document-form';
import { HeaderSection, type ShowMore } from './HeaderSection';
import { LineSection } from './lines/LineSection';
import { PartyField } from './PartyField';
import { ShipToField } from './ShipToField';
import { TermsButton } from './TermsButton';
import { TotalsSection } from './TotalsSection';
import { type DocumentFormProps, useDocument } from './use-document';

/** What one opening of a form draws. It is mounted anew for the next one. */
export interface DocumentSheetProps extends DocumentFormProps, ShowMore {
  form: DocumentForm;
}

export interface DocumentFormSheetProps<R extends object> extends DocumentFormProps<R> {
  form: DocumentForm;
  /** In place of the usual sheet, for a document that needs more than fields and lines. */
  sheet?: ComponentType<DocumentSheetProps> | undefined;
}

/** The form of a document with lines, drawn from its description. */
export function DocumentFormSheet<R extends object>({
  sheet: Sheet = DocumentSheet,
  ...given
}: DocumentFormSheetProps<R>) {
  // The form reads and answers records field by field; only the opener knows their type.
  const props = given as unknown as Omit<DocumentSheetProps, keyof ShowMore>;
  const opening = useOpening(props.isOpen, textOf(props.initialData?.id));
  const [showsMore, setShowsMore] = useState(false);
  if (opening === 0) return null;
  return <Sheet key={opening} {...props} showsMore={showsMore} onShowMore={setShowsMore} />;
}

function DocumentSheet({ form, showsMore, onShowMore, ...props }: DocumentSheetProps) {
  const document = useDocument(form, { ...props, onShowMore });
  const { values } = document;
  return (
    <FormSheet {...document.sheet}>
      {values && (
        <FormColumns>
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
            <TotalsSection document={document} values={values} />
            <TermsButton document={document} values={values} />
          </div>
        </FormColumns>
      )}
    </FormSheet>
  );
}
