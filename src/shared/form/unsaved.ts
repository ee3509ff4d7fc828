import { useEffect, useRef } from 'react';
import { apiClient } from '@/core/api-client';
import { isLeavingPage } from '@/core/leave-page';

/** Forms in which something stands that no save has taken. */
const unsaved = new Set<object>();
/** Forms that are being saved. */
const saving = new Set<object>();

/** Says so of a form, or that it is over. */
export function markUnsaved(form: object, isUnsaved: boolean): void {
  if (isUnsaved) unsaved.add(form);
  else unsaved.delete(form);
}

export function isUnsaved(form: object): boolean {
  return unsaved.has(form);
}

/** The user has agreed to lose all of them. Their screen stands until the next one is there. */
export function forgetEntries(): void {
  unsaved.clear();
}

/**
 * For whatever holds entries without being a sheet: a page, or a part of one. With a place of its own, others can
 * ask about these entries alone.
 */
export function useUnsaved(isChanged: boolean, ownPlace?: object): void {
  const anyPlace = useRef(null);
  const place = ownPlace ?? anyPlace;
  useEffect(() => {
    markUnsaved(place, isChanged);
    return () => markUnsaved(place, false);
  }, [isChanged, place]);
}

export function markSaving(form: object, isSaving: boolean): void {
  if (isSaving) saving.add(form);
  else saving.delete(form);
}

/** Nobody can say any more whether the entries are discarded or booked. */
export function isSavingEntries(): boolean {
  return saving.size > 0;
}

/** Neither the window's own close button nor the end of a session takes them along unasked. */
export function keepEntries(): void {
  apiClient.holdsEntries = () => unsaved.size > 0;
  addEventListener('beforeunload', (event) => {
    if (unsaved.size > 0 && !isLeavingPage()) event.preventDefault();
  });
}
