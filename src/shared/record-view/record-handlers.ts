import type { JsonRecord } from '@/core/json';
import type { TransactionListAction } from '../list/row';

/**
 * What the opener of a view lets the user do with its record. Lists know their records by types of
 * their own, so that here any record will do.
 */
export interface RecordHandlers {
  onClose?(): void;
  onEdit?(record: object): void;
  onDelete?(record: object): void;
  /** Absent, every record may be edited. */
  canEdit?(record: object): boolean;
  canDelete?(record: object): boolean;
  customActions?: readonly TransactionListAction<object>[];
}

/** The properties that a list hands to every view. */
export interface RecordViewProps extends RecordHandlers {
  isOpen?: boolean;
  /** Shown until the whole record has been read. */
  initialData?: object;
  isTabletPane?: boolean;
  /** A change reads the record again. */
  refreshKey?: number;
}

type Change = (() => void) | undefined;

/** Edit and Delete, as far as the opener and the record allow them. A sheet closes before either. */
export function changesOf(
  record: JsonRecord | undefined,
  handlers: RecordHandlers,
  isLocked = false,
): { edit: Change; remove: Change } {
  const { onClose, onEdit, onDelete, canEdit, canDelete } = handlers;
  const whenAllowed = (
    act: RecordHandlers['onEdit'],
    isAllowed: RecordHandlers['canEdit'],
  ): Change => {
    if (!record || !act || isLocked || !(isAllowed?.(record) ?? true)) return undefined;
    return () => {
      onClose?.();
      act(record);
    };
  };
  return { edit: whenAllowed(onEdit, canEdit), remove: whenAllowed(onDelete, canDelete) };
}
