import { selectedYearKey } from './session';

/**
 * What the browser keeps of the signed-in user. The choices of the device (tabs, quick actions, view
 * modes) and unfinished firm drafts outlive the sign-in.
 */

function ofUser(key: string): boolean {
  return (
    /^nv_(cache_|user|auth|firm|perm)/.test(key) ||
    key === selectedYearKey ||
    /firm_setting/i.test(key)
  );
}

function ofUserThisRun(key: string): boolean {
  return key.startsWith('nv_') || /firm|setting/i.test(key);
}

function removeWhere(storage: () => Storage, matches: (key: string) => boolean): void {
  try {
    const store = storage();
    for (const key of Object.keys(store).filter(matches)) store.removeItem(key);
  } catch {
    // A store that refuses holds nothing that could be left behind.
  }
}

export function clearUserStorage(): void {
  removeWhere(() => localStorage, ofUser);
  removeWhere(() => sessionStorage, ofUserThisRun);
}

/** A text that lives as long as the window. */
export const windowText = {
  read(key: string): string {
    try {
      return sessionStorage.getItem(key) ?? '';
    } catch {
      return '';
    }
  },
  write(key: string, text: string): void {
    try {
      sessionStorage.setItem(key, text);
    } catch {
      // The notification that goes with the text still reaches the open screen.
    }
  },
  remove(key: string): void {
    try {
      sessionStorage.removeItem(key);
    } catch {
      // Nothing was kept either.
    }
  },
};
