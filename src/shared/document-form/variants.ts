import type { DocumentEntries, DocumentForm } from './document-form';
import type { DocumentValues } from './document-values';
import type { DocumentContext } from './lookups';

/** A pure function that makes the next values of the last ones. */
export type DocumentChange = (values: DocumentValues, context: DocumentContext) => DocumentValues;

export function formFor(form: DocumentForm, entries: DocumentEntries = {}): DocumentForm {
  return form.variant?.(entries) ?? form;
}

/** What was entered a moment ago may ask for another description than what stood there before. */
export function contextFor(entries: DocumentEntries, context: DocumentContext): DocumentContext {
  return { ...context, form: formFor(context.form, entries) };
}

/** A document after a change, with all that follows from it. The same one when nothing was changed. */
export function changeDocument(
  before: DocumentValues,
  change: DocumentChange,
  context: DocumentContext,
): DocumentValues {
  const after = change(before, contextFor(before, context));
  if (after === before) return before;
  return { ...after, ...context.form.follow?.(after, before, contextFor(after, context)) };
}
