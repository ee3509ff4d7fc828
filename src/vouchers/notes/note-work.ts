import { createContext } from 'react';
import type { LineRequests } from '@/shared/document-form/lines/LineSection';
import type { DocumentChange } from '@/shared/document-form/variants';

/** What a field of a note's header can do to the rest of the sheet. */
export interface NoteWork {
  change: (by: DocumentChange) => void;
  takeFrom: LineRequests['takeFrom'];
}

export const NoteWork = createContext<NoteWork | undefined>(undefined);
