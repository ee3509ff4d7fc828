import type { ComponentType } from 'react';
import type { OptionalId } from '@/core/record-id';
import { DocumentFormSheet, type DocumentSheetProps } from './DocumentFormSheet';
import type { DocumentForm } from './document-form';
import type { StoredDocument } from './document-values';
import type { DocumentFormProps } from './use-document';

type KindFormProps<R extends object, Id extends string> = Omit<DocumentFormProps<R>, 'id'> & {
  [key in Id]?: OptionalId;
};

/**
 * The form of one kind of document. It takes the record's id under the kind's own name, and may be drawn in
 * a sheet of the kind's own.
 */
export function formOfKind<Id extends string>(
  form: DocumentForm,
  idProperty: Id,
  sheet?: ComponentType<DocumentSheetProps>,
) {
  return <R extends object = StoredDocument>(props: KindFormProps<R, Id>) => (
    <DocumentFormSheet {...props} form={form} id={props[idProperty]} sheet={sheet} />
  );
}
