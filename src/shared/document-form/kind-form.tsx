import type { ComponentType } from 'react';
import { DocumentFormSheet, type DocumentSheetProps } from './DocumentFormSheet';
import type { DocumentForm } from './document-form';
import type { StoredDocument } from './document-values';
import type { DocumentFormProps } from './use-document';

/** The form of one kind of document, which may be drawn in a sheet of the kind's own. */
export function formOfKind(form: DocumentForm, sheet?: ComponentType<DocumentSheetProps>) {
  return <R extends object = StoredDocument>(props: DocumentFormProps<R>) => (
    <DocumentFormSheet {...props} form={form} sheet={sheet} />
  );
}
