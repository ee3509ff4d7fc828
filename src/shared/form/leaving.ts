import { apiClient } from '@/core/api-client';
import { confirm, notify } from '../feedback';
import type { SaveGuard } from './save-guard';
import { isSavingEntries } from './unsaved';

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

/** For whatever takes the whole screen away. Answers nothing where there was nothing to decide. */
export async function mayLeaveScreen(): Promise<boolean | undefined> {
  if (!apiClient.holdsEntries()) return true;
  if (!isSavingEntries()) return mayDiscard();
  notify('What you have entered is still being saved.');
  return undefined;
}
