/*
 * A page for trying both note forms by hand. The buttons set which form is open and for which
 * note; saving remembers type and id, which enables "Edit".
 */
import { useState } from 'react';
import { textOf } from '@/core/answers';
import type { NoteType } from '@/shared/code-tables/notes';
import { CreditNoteForm, DebitNoteForm } from './note-forms';

interface Opened {
  isOpen: boolean;
  noteType?: NoteType;
  /**
   * Missing for a new note. The Add buttons replace the whole state, which also clears the id of a
   * note opened before.
   */
  noteId?: string;
}

const forms = { credit: CreditNoteForm, debit: DebitNoteForm };

/** Both notes until their lists open them; "Edit" opens the note that was saved last. */
export default function NoteFormSpecimen() {
  const [{ isOpen, noteType = 'credit', noteId }, setOpened] = useState<Opened>({ isOpen: false });
  // The type is kept with the id, so "Edit" finds the right form even after the other one was
  // opened.
  const [saved, setSaved] = useState<Omit<Opened, 'isOpen'>>();
  // The form stays mounted while closed; closing changes isOpen alone and keeps type and id.
  const Form = forms[noteType];
  return (
    <main style={{ display: 'flex', gap: 8, padding: 16 }}>
      {(['credit', 'debit'] as const).map((type) => (
        <button
          key={type}
          type="button"
          className="nv-button"
          onClick={() => setOpened({ isOpen: true, noteType: type })}
        >
          Add {type} note
        </button>
      ))}
      <button
        type="button"
        className="nv-button"
        disabled={!saved}
        onClick={() => setOpened({ isOpen: true, ...saved })}
      >
        Edit
      </button>
      <Form
        key={noteType}
        isOpen={isOpen}
        noteId={noteId}
        onClose={() => setOpened((current) => ({ ...current, isOpen: false }))}
        onSaved={(record: { id?: unknown }) => setSaved({ noteType, noteId: textOf(record.id) })}
      />
    </main>
  );
}
