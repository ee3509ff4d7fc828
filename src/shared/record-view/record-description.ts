import type { ComponentType } from 'react';
import type { JsonRecord } from '@/core/json';
import type { RecordId } from '@/core/record-id';

/** All that the view of one kind of master record knows and `RecordView` does not. */
export interface RecordDescription<R extends object = JsonRecord> {
  /** As in the middle of a sentence: "customer". */
  noun: string;
  /** The record is read below this path. */
  path: string;
  /** The member in which the answer to a single read may hold the record. */
  member?: string;
  /** The fields of its name; the first filled one heads the view. */
  name: readonly (keyof R & string)[];
  /** What the edit button says, "Edit Customer". */
  editLabel?: string;
  /** From top to bottom. */
  body: readonly ComponentType<RecordCardProps<R>>[];
}

/** What a card of the body gets to show. */
export interface RecordCardProps<R extends object = JsonRecord> {
  record: R;
  id: RecordId | undefined;
  /** A change reads anew what the card has read itself. */
  refreshKey: number;
  /** The list's own action of this name, where it offers one for the record. */
  actionOf(text: string): (() => void) | undefined;
}
