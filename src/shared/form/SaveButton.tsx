import { createContext, useContext } from 'react';
import styles from './SaveButton.module.css';
import type { Save } from './save-guard';

/** How the sheet around saves: one save at a time, and none over a date that cannot be read. */
export interface SheetSaving {
  isLocked: boolean;
  /** What its own Save button does, or something else. */
  save: (other?: Save) => void;
  /** Tells of an entry that no field of the sheet has taken. */
  noteEntry: () => void;
}

/** Locked where there is no sheet around. */
export const SheetSavingContext = createContext<SheetSaving>({
  isLocked: true,
  save: () => {},
  noteEntry: () => {},
});

interface SaveButtonProps {
  /** Left out, it does what the Save button of the sheet does. */
  onSave?: Save;
  canSave?: boolean;
  /** Stands in place of the text while anything is under way. */
  busyText?: string;
  children: string;
}

/** A button inside a sheet that saves or sends something, beside the Save button at its head. */
export function SaveButton({ onSave, canSave = true, busyText, children }: SaveButtonProps) {
  const { isLocked, save } = useContext(SheetSavingContext);
  return (
    <button
      type="button"
      className={`nv-button nv-primary ${styles.wide}`}
      disabled={isLocked || !canSave}
      onClick={({ detail }) => detail < 2 && save(onSave)}
    >
      {isLocked && busyText ? busyText : children}
    </button>
  );
}
