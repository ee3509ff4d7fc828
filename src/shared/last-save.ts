import { readText, writeText } from '@/core/storage';

/** All windows of the user know it, and it goes with the sign-out. */
const key = 'nv_user_last_save';

/** What is worked out below this path while somebody types changes nothing. */
const calculations = 'transactions';

export function noteSave(collection: string): void {
  if (collection !== calculations) writeText(key, String(Date.now()));
}

/** Whether the user has saved anything after a moment, in whichever window. */
export function isSavedSince(moment: number): boolean {
  const saved = Number(readText(key));
  // After the clock was set back, a save yet to come would be one since every moment.
  return saved > moment && saved <= Date.now();
}
