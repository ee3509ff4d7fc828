import { useContext, useEffect, useRef } from 'react';
import { confirm } from '../feedback';
import { SheetSavingContext } from './SaveButton';
import type { SaveGuard } from './save-guard';

/** Asked wherever entries would be lost. */
export function mayDiscard(): Promise<boolean> {
  return confirm({
    title: 'Unsaved Changes',
    message: 'You have unsaved changes. Discard them and leave?',
    action: 'Discard',
    danger: true,
  });
}

/** The way out of a form without a save. */
export function useLeaving(isOpen: boolean, onClose: () => void, guard: SaveGuard): () => void {
  const { noteEntry } = useContext(SheetSavingContext);
  const state = useRef({ wasOpen: isOpen, isLeft: false });

  // What a sheet has saved or chosen by the time it closes is an entry of the form in which it was opened.
  // biome-ignore lint/correctness/useExhaustiveDependencies: only the closing tells.
  useEffect(() => {
    const { wasOpen, isLeft } = state.current;
    if (wasOpen && !isOpen && !isLeft) noteEntry();
    state.current = { wasOpen: isOpen, isLeft: false };
  }, [isOpen]);

  return async () => {
    if (guard.isLocked() || (guard.hasEntries() && !(await mayDiscard()))) return;
    state.current.isLeft = true;
    onClose();
  };
}
