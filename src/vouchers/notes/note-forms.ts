import { formOfKind } from '@/shared/document-form/kind-form';
import { NoteSheet } from './NoteSheet';
import { noteForm } from './note-form';

export const CreditNoteForm = formOfKind(noteForm('credit'), NoteSheet);
export const DebitNoteForm = formOfKind(noteForm('debit'), NoteSheet);
