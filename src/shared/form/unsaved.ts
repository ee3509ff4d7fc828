import { apiClient } from '@/core/api-client';
import { isLeavingPage } from '@/core/leave-page';

/** Forms in which something stands that no save has taken. */
const unsaved = new Set<object>();

/** Says so of a form, or that it is over. */
export function markUnsaved(form: object, isUnsaved: boolean): void {
  if (isUnsaved) unsaved.add(form);
  else unsaved.delete(form);
}

export function isUnsaved(form: object): boolean {
  return unsaved.has(form);
}

/** Neither the window's own close button nor the end of a session takes them along unasked. */
export function keepEntries(): void {
  apiClient.holdsEntries = () => unsaved.size > 0;
  addEventListener('beforeunload', (event) => {
    if (unsaved.size > 0 && !isLeavingPage()) event.preventDefault();
  });
}
