import type { OptionalId } from '@/core/record-id';
import { DocumentFormSheet } from './DocumentFormSheet';
import type { DocumentForm } from './document-form';
import type { StoredDocument } from './document-values';
import type { DocumentFormProps } from './use-document';

type KindFormProps<R extends object, Id extends string> = Omit<DocumentFormProps<R>, 'id'> & {
  [key in Id]?: OptionalId;
};

/** The form of one kind of document. It takes the record's id under the kind's own name. */
export function formOfKind<Id extends string>(form: DocumentForm, idProperty: Id) {
  return <R extends object = StoredDocument>(props: KindFormProps<R, Id>) => (
    <DocumentFormSheet {...props} form={form} id={props[idProperty]} />
  );
}
