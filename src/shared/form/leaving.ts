import { confirm } from '../feedback';
import type { SaveGuard } from './save-guard';

let isAsking = false;

/** Asked wherever entries would be lost. Answers nothing while the question stands already. */
export async function mayDiscard(): Promise<boolean | undefined> {
  if (isAsking) return undefined;
  isAsking = true;
  const question = {
    title: 'Unsaved Changes',
    message: 'You have unsaved changes. Discard them and leave?',
    action: 'Discard',
    danger: true,
  };
  return confirm(question).finally(() => {
    isAsking = false;
  });
}

/** The way out of a form without a save. */
export async function leaveForm(guard: SaveGuard, onClose: () => void): Promise<void> {
  if (guard.isLocked() || (guard.hasEntries() && !(await mayDiscard()))) return;
  onClose();
}
