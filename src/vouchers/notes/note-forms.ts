/*
 * Pairs NoteForm with the description of each note type's default kind.
 */
import { formOfKind } from '@/shared/document-form/kind-form';
import { NoteForm } from './NoteForm';
import { noteForm } from './note-form';

export const CreditNoteForm = formOfKind(noteForm('credit'), NoteForm);
export const DebitNoteForm = formOfKind(noteForm('debit'), NoteForm);
