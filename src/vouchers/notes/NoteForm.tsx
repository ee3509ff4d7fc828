/*
 * Lays out the sheet of a note and connects sections that do not know each other. useDocument
 * supplies the values and the context, which reach most sections as props. Fields deeper down use
 * NoteWork instead: its change writes to the note, and its takeFrom passes a source on to the line
 * section. Scanned goods enter the lines through the same ref. The sheet stays empty until there
 * are values.
 */
import { useMemo, useRef } from 'react';
import type { DocumentSheetProps } from '@/shared/document-form/DocumentFormSheet';
import { HeaderSection } from '@/shared/document-form/HeaderSection';
import { type LineRequests, LineSection } from '@/shared/document-form/lines/LineSection';
import { PartyField } from '@/shared/document-form/PartyField';
import { TermsButton } from '@/shared/document-form/TermsButton';
import { TotalsSection } from '@/shared/document-form/TotalsSection';
import { useDocument } from '@/shared/document-form/use-document';
import { FormColumns } from '@/shared/form/FormColumns';
import { FormSection } from '@/shared/form/FormFields';
import { FormSheet } from '@/shared/form/FormSheet';
import { NoteWork } from './note-work';
import { PartyLine } from './PartyLine';
import { ScanSection } from './ScanSection';

/** The form of a note: beside fields and lines, it finds the invoice that it corrects and goods by their code. */
export function NoteForm({
  form: description,
  showsMore,
  onShowMore,
  ...props
}: DocumentSheetProps) {
  const document = useDocument(description, { ...props, onShowMore });
  const { values, change, context } = document;
  const { form, lookups } = context;
  // LineSection fills this ref. Until it is mounted the ref is null, and requests through ?. do
  // nothing.
  const lines = useRef<LineRequests>(null);
  // The object stays the same as long as change does, so a render of the form alone does not
  // render the readers of the context. The ref is read at the time of the call and needs no place
  // among the dependencies.
  const work = useMemo<NoteWork>(
    () => ({ change, takeFrom: (source) => lines.current?.takeFrom(source) }),
    [change],
  );
  // The lot mode decides, not the type of note; a form without lots has no scan section.
  const goodsGoBack = form.lines.lots?.mode === 'sales';
  return (
    <FormSheet {...document.sheet}>
      {values && (
        <NoteWork value={work}>
          <FormColumns>
            <div>
              <FormSection title={form.texts.sections.party}>
                <PartyField document={document} values={values} />
                <PartyLine {...values} />
              </FormSection>
              {goodsGoBack && (
                <ScanSection
                  items={lookups.items}
                  isReading={document.lists.items?.isLoading === true}
                  onFound={(found) => lines.current?.add(found)}
                />
              )}
              <LineSection ref={lines} document={document} values={values} />
            </div>
            <div>
              <HeaderSection
                title={`${lookups.code || form.code} Details`}
                {...{ document, values, showsMore, onShowMore }}
              />
              <TotalsSection document={document} values={values} />
              <TermsButton document={document} values={values} />
            </div>
          </FormColumns>
        </NoteWork>
      )}
    </FormSheet>
  );
}
